/*
 * Asks the registered finders for a name until one has something uncovered, and otherwise settles
 * for the first covered thing.
 */
#include "Host/Play/ScreenNames.h"

#include "Core/Forever.h"

void FNamedThing::CutTo(const FVector2D& Corner, const FVector2D& Extent)
{
	const FVector2D End = Position + Size, Edge = Corner + Extent;
	Position = {FMath::Max(Position.X, Corner.X), FMath::Max(Position.Y, Corner.Y)};
	// Without an overlap a size turns negative, which IsEmpty tells.
	Size = FVector2D(FMath::Min(End.X, Edge.X), FMath::Min(End.Y, Edge.Y)) - Position;
}

TOptional<FNamedThing> FScreenNames::Find(const FString& Name)
{
	TOptional<FNamedThing> Covered;
	for (const FFinder& Finder : GetFinders())
	{
		const TOptional<FNamedThing> Found = Finder(Name);
		if (Found && !Found->bCovered)
			return Found;
		if (!Covered)
			Covered = Found;
	}
	return Covered;
}

TArray<FScreenNames::FFinder>& FScreenNames::GetFinders()
{
	// Made at the first call, so static finders can register in any order.
	static auto& Finders = MakeForever<TArray<FFinder>>();
	return Finders;
}
