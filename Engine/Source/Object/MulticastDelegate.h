#pragma once

#include "Core/Function.h"
#include "Object/Delegate.h"

/** The handlers of an event, of whatever types. */
class FMulticastDelegateBase
{
public:
	FMulticastDelegateBase() = default;
	FMulticastDelegateBase(const FMulticastDelegateBase& Other);
	FMulticastDelegateBase& operator=(const FMulticastDelegateBase& Other);
	~FMulticastDelegateBase() { Clear(); }

	bool IsBound() const;
	bool IsBoundToObject(const void* Object) const;
	bool Remove(const FDelegateHandle& Handle);
	/** All handlers of that object. */
	int32 RemoveAll(const void* Object);
	void Clear();

protected:
	struct FEntry
	{
		FBindingRef Binding;
		/** Not valid for a handler that was removed during a broadcast. */
		FDelegateHandle Handle;
	};

	/** Lives as long as a broadcast needs it, which may be longer than the event itself. */
	struct FList
	{
		TArray<FEntry> Entries;
		int32 Broadcasts = 0;
		bool bHasRemoved = false;

		void RemoveAt(int32 Index);
		/** Drops what was removed, unless a broadcast still walks the list. */
		void Tidy();
	};

	/** Removes the entries that match. */
	int32 RemoveIf(TFunctionRef<bool(const FEntry&)> Matches);
	bool Contains(TFunctionRef<bool(const FEntry&)> Matches) const;
	FDelegateHandle AddBinding(FBindingRef Binding);

	std::shared_ptr<FList> List;
};

/**
 * Any number of handlers. The newest is called first. Handlers may add and remove handlers, destroy objects and
 * broadcast again; those added meanwhile wait for the next broadcast.
 */
template <typename Signature>
class TMulticastDelegate;

template <typename... Arguments>
class TMulticastDelegate<void(Arguments...)> : public FMulticastDelegateBase
{
	using FBindings = TBindings<void(Arguments...)>;

public:
	using FDelegate = TDelegate<void(Arguments...)>;

	FDelegateHandle Add(const FDelegate& Delegate) { return AddBinding(Delegate.GetBinding()); }

	template <typename... Parameters>
	FDelegateHandle AddUObject(Parameters&&... Values)
	{
		return AddBinding(FBindings::Object(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	FDelegateHandle AddRaw(Parameters&&... Values)
	{
		return AddBinding(FBindings::Raw(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	FDelegateHandle AddSP(Parameters&&... Values)
	{
		return AddBinding(FBindings::Shared(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	FDelegateHandle AddLambda(Parameters&&... Values)
	{
		return AddBinding(FBindings::Lambda(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	FDelegateHandle AddWeakLambda(Parameters&&... Values)
	{
		return AddBinding(FBindings::WeakLambda(Forward<Parameters>(Values)...));
	}
	template <typename... Parameters>
	FDelegateHandle AddStatic(Parameters&&... Values)
	{
		return AddLambda(Forward<Parameters>(Values)...);
	}
	FDelegateHandle AddUFunction(UObject* Object, const FName& FunctionName)
	{
		return AddBinding(FBindings::Function(Object, FunctionName));
	}

	void Broadcast(Arguments... Values) const
	{
		if (!List)
			return;
		const std::shared_ptr<FList> Kept = List;
		++Kept->Broadcasts;
		for (int32 Index = Kept->Entries.Num() - 1; Index >= 0; --Index)
		{
			const FEntry& Entry = Kept->Entries.GetData()[Index];
			if (!Entry.Handle.IsValid())
				continue;
			// Removed handlers stay in memory until the broadcast is over, so this one may remove itself.
			if (!static_cast<TDelegateBinding<void(Arguments...)>*>(Entry.Binding.Get())->CallIfAlive(Values...))
				Kept->RemoveAt(Index);
		}
		--Kept->Broadcasts;
		Kept->Tidy();
	}
};

using FSimpleMulticastDelegate = TMulticastDelegate<void()>;
