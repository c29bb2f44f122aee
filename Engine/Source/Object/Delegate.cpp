/*
 * Holds the parts of delegates that don't depend on argument types: finding a function by name,
 * counting references to a binding, and keeping the list of a multicast delegate. Removal takes
 * two steps, since the list may change during a broadcast. An entry first loses its handle and
 * counts as gone from then on; Tidy takes it out once no broadcast is running.
 */
#include "Object/MulticastDelegate.h"

#include "Core/Log.h"
#include "Object/Class.h"

DEFINE_LOG_CATEGORY_STATIC(LogDelegate, Log, All);

const UFunction* FindDelegateTarget(
	const UObject* Object, const FName& FunctionName, std::initializer_list<const FTypeTag*> Types)
{
	const UFunction* Function = Object ? Object->FindFunction(FunctionName) : nullptr;
	if (Function && Function->Accepts(Types))
		return Function;
	PG_LOG(LogDelegate, Error, TEXT("%s of %s can't be bound: %s."), *FunctionName.ToString(),
		Object ? *Object->GetClass()->GetName() : TEXT("nobody"),
		Function ? TEXT("it takes other arguments") : TEXT("it is no UFUNCTION"));
	return nullptr;
}

void FBindingRef::Release()
{
	// Decrement and test are one atomic step, so a single holder sees zero and deletes.
	if (Binding && --Binding->References == 0)
		delete Binding;
}

FDelegateHandle FDelegateHandle::GenerateNewHandle()
{
	// Counting starts at 1, because an Id of 0 means an invalid handle. All events share the
	// counter, so a handle from one doesn't fit an entry of another.
	static uint64 LastId = 0;
	FDelegateHandle Handle;
	Handle.Id = ++LastId;
	return Handle;
}

FMulticastDelegateBase::FMulticastDelegateBase(const FMulticastDelegateBase& Other)
{
	*this = Other;
}

FMulticastDelegateBase& FMulticastDelegateBase::operator=(const FMulticastDelegateBase& Other)
{
	// Copied before Clear, so that assigning a delegate to itself doesn't lose its handlers. The
	// bindings are shared but get new handles: one from Other removes nothing here.
	const TArray<FEntry> Entries = Other.List ? Other.List->Entries : TArray<FEntry>();
	Clear();
	for (const FEntry& Entry : Entries)
		if (Entry.Handle.IsValid())
			AddBinding(Entry.Binding);
	return *this;
}

bool FMulticastDelegateBase::IsBound() const
{
	return Contains([](const FEntry& Entry) { return Entry.Binding->IsAlive(); });
}

bool FMulticastDelegateBase::IsBoundToObject(const void* Object) const
{
	return Contains([Object](const FEntry& Entry) { return Entry.Binding->IsFor(Object); });
}

bool FMulticastDelegateBase::Remove(const FDelegateHandle& Handle)
{
	return RemoveIf([&Handle](const FEntry& Entry) { return Entry.Handle == Handle; }) > 0;
}

int32 FMulticastDelegateBase::RemoveAll(const void* Object)
{
	// Compares the owner alone, because IsFor is false for an object that has gone, and its
	// handlers should go too.
	return RemoveIf([Object](const FEntry& Entry) { return Entry.Binding->Owner == Object; });
}

void FMulticastDelegateBase::Clear()
{
	RemoveIf([](const FEntry& Entry) { return true; });
}

int32 FMulticastDelegateBase::RemoveIf(TFunctionRef<bool(const FEntry&)> Matches)
{
	if (!List)
		return 0;
	// Destroying a handler in Tidy may destroy this delegate as well, so the list is held until
	// the end.
	const std::shared_ptr<FList> Kept = List;
	int32 Removed = 0;
	for (int32 Index = 0; Index < Kept->Entries.Num(); ++Index)
	{
		if (!Kept->Entries[Index].Handle.IsValid() || !Matches(Kept->Entries[Index]))
			continue;
		Kept->RemoveAt(Index);
		++Removed;
	}
	Kept->Tidy();
	return Removed;
}

bool FMulticastDelegateBase::Contains(TFunctionRef<bool(const FEntry&)> Matches) const
{
	return List
		&& List->Entries.ContainsByPredicate(
			[&](const FEntry& Entry) { return Entry.Handle.IsValid() && Matches(Entry); });
}

// When 4 entries fill room for 4, those whose object has gone are removed first, and the array
// grows only if that freed no place.
FDelegateHandle FMulticastDelegateBase::AddBinding(FBindingRef Binding)
{
	if (!Binding)
		return {};
	if (!List)
		List = std::make_shared<FList>();
	// Nobody may broadcast for a whole evening, while each new screen wants to hear of it.
	if (List->Entries.Num() == List->Entries.Max())
		RemoveIf([](const FEntry& Entry) { return !Entry.Binding->IsAlive(); });
	return List->Entries.Add_GetRef({MoveTemp(Binding), FDelegateHandle::GenerateNewHandle()}).Handle;
}

void FMulticastDelegateBase::FList::RemoveAt(int32 Index)
{
	// The entry and its binding stay for now, so the indices of a running broadcast remain right.
	Entries[Index].Handle.Reset();
	bHasRemoved = true;
}

void FMulticastDelegateBase::FList::Tidy()
{
	// During a broadcast the flag stays set, and a later call does the work.
	if (!bHasRemoved || Broadcasts > 0)
		return;
	bHasRemoved = false;
	// A handler's own belongings may use this event again while they go.
	TArray<FEntry> Removed;
	// These copies hold the bindings through RemoveAll. Destructors run when Removed leaves scope,
	// with Entries already in order.
	for (const FEntry& Entry : Entries)
		if (!Entry.Handle.IsValid())
			Removed.Add(Entry);
	Entries.RemoveAll([](const FEntry& Entry) { return !Entry.Handle.IsValid(); });
}
