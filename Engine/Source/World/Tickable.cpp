#include "World/Tickable.h"

#include "Core/Array.h"
#include "Core/Forever.h"
#include "Object/Object.h"

static TArray<FTickableGameObject*>& GetTickables()
{
	static auto& Tickables = MakeForever<TArray<FTickableGameObject*>>();
	return Tickables;
}

FTickableGameObject::FTickableGameObject()
{
	GetTickables().Add(this);
}

FTickableGameObject::~FTickableGameObject()
{
	// The list may be in use right now, so the place stays until the frame is over.
	*GetTickables().FindByKey(this) = nullptr;
}

/** A class's default object is one of the list, too, and so is what only waits for the garbage collector. */
static bool IsAlive(const FTickableGameObject* Tickable)
{
	const UObject* Object = dynamic_cast<const UObject*>(Tickable);
	return !Object || (::IsValid(Object) && !Object->IsTemplate());
}

void FTickableGameObject::TickObjects(float DeltaTime, bool bPaused)
{
	TArray<FTickableGameObject*>& Tickables = GetTickables();
	const int32 Count = Tickables.Num();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		FTickableGameObject* Tickable = Tickables[Index];
		if (Tickable && IsAlive(Tickable) && Tickable->IsTickable() && (!bPaused || Tickable->IsTickableWhenPaused()))
			Tickable->Tick(DeltaTime);
	}
	Tickables.RemoveAll([](const FTickableGameObject* Tickable) { return !Tickable; });
}
