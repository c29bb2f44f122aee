#pragma once

#include "World/World.h"

/** Walks the actors of a class: `for (TActorIterator<ARing> It(World); It; ++It)`. Those that come meanwhile are left
 * out. */
template <typename T>
class TActorIterator
{
public:
	explicit TActorIterator(const UWorld* World, TSubclassOf<T> Class = T::StaticClass())
	{
		for (AActor* Actor : World ? World->GetActors() : TArray<AActor*>())
		{
			if (Actor->IsA(Class))
				Found.Add(static_cast<T*>(Actor));
		}
	}

	explicit operator bool() const { return Index < Found.Num(); }
	T* operator*() const { return Found[Index]; }
	T* operator->() const { return Found[Index]; }
	TActorIterator& operator++()
	{
		do
			++Index;
		while (*this && Found[Index]->IsActorBeingDestroyed());
		return *this;
	}

private:
	TArray<T*> Found;
	int32 Index = 0;
};
