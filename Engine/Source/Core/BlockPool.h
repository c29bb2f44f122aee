#pragma once

#include "Core/CoreTypes.h"

#include <algorithm>
#include <memory>
#include <mutex>
#include <utility>

/**
 * An allocator for very many small objects of one size, such as the values of a large JSON text. Blocks that come one
 * after the other lie side by side, and a block that is given back is the next to be used. Each thread keeps its own,
 * and leaves them to the others when it ends.
 */
template <typename T>
class TBlockPool
{
public:
	using value_type = T;

	TBlockPool() = default;
	template <typename Other>
	TBlockPool(const TBlockPool<Other>&)
	{
	}
	bool operator==(const TBlockPool&) const { return true; }

	T* allocate(size_t Count)
	{
		check(Count == 1);
		FFreeBlocks& Free = GetFreeBlocks();
		if (!Free.First)
			Free.Refill();
		FBlock* Taken = Free.First;
		Free.First = Taken->Next;
		return reinterpret_cast<T*>(Taken);
	}
	void deallocate(T* Memory, size_t)
	{
		FFreeBlocks& Free = GetFreeBlocks();
		FBlock* Block = reinterpret_cast<FBlock*>(Memory);
		Block->Next = Free.First;
		Free.First = Block;
	}

private:
	union FBlock
	{
		FBlock* Next;
		alignas(T) std::byte Memory[sizeof(T)];
	};
	struct FLeftBlocks
	{
		std::mutex Mutex;
		FBlock* First = nullptr;
	};
	struct FFreeBlocks
	{
		FBlock* First = nullptr;
		/** Few blocks take little memory, and very many lie in long rows, which the processor fetches ahead. */
		int32 NextCount = 256;

		void Refill()
		{
			FLeftBlocks& Left = GetLeftBlocks();
			std::scoped_lock Lock(Left.Mutex);
			First = std::exchange(Left.First, nullptr);
			if (First)
				return;
			const int32 Count = NextCount;
			NextCount = std::min(2 * Count, 16384);
			FBlock* Blocks = new FBlock[Count];
			for (int32 Index = 0; Index < Count; ++Index)
				Blocks[Index].Next = Index + 1 < Count ? Blocks + Index + 1 : nullptr;
			First = Blocks;
		}
	};
	/** Only this one ends with its thread: the blocks themselves may still be given back later. */
	struct FThreadEnd
	{
		FFreeBlocks& Free;

		~FThreadEnd()
		{
			FLeftBlocks& Left = GetLeftBlocks();
			std::scoped_lock Lock(Left.Mutex);
			while (FBlock* Block = Free.First)
			{
				Free.First = Block->Next;
				Block->Next = std::exchange(Left.First, Block);
			}
		}
	};
	/** Never destroyed, as values may outlive everything else. */
	static FLeftBlocks& GetLeftBlocks()
	{
		static FLeftBlocks* const Blocks = new FLeftBlocks;
		return *Blocks;
	}
	static FFreeBlocks& GetFreeBlocks()
	{
		thread_local FFreeBlocks Blocks;
		thread_local FThreadEnd End{Blocks};
		return Blocks;
	}
};
