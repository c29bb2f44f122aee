#pragma once

#include "Core/Hash.h"
#include "Object/Class.h"

/** A class that is T or derives from it. Any other class reads as null. */
template <typename T>
class TSubclassOf
{
public:
	TSubclassOf() = default;
	TSubclassOf(std::nullptr_t) {}
	TSubclassOf(const UClass* InClass) : Class(const_cast<UClass*>(InClass)) {}
	template <typename Other>
		requires std::is_base_of_v<T, Other> TSubclassOf(const TSubclassOf<Other>& Child) : Class(Child.Get()) {}

		UClass* Get() const
		{
			return Class && Class->IsChildOf(T::StaticClass()) ? Class : nullptr;
		}
		UClass* operator*() const
		{
			return Get();
		}
		UClass* operator->() const
		{
			return Get();
		}
		operator UClass*() const
		{
			return Get();
		}

		T* GetDefaultObject() const
		{
			return Get() ? Get()->template GetDefaultObject<T>() : nullptr;
		}

		bool operator==(const TSubclassOf& Other) const
		{
			return Class == Other.Class;
		}
		bool operator==(const UClass* Other) const
		{
			return Get() == Other;
		}

		friend uint32 GetTypeHash(const TSubclassOf& Subclass)
		{
			return GetTypeHash(Subclass.Class);
		}

	private:
		UClass* Class = nullptr;
};
