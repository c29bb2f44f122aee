#pragma once

#include "Core/Function.h"
#include "Core/Optional.h"
#include "Core/Vector.h"

class UObject;

/** Something on the screen that has a name. */
struct FNamedThing
{
	/** Whose properties can be read; may be null. */
	UObject* Object = nullptr;
	FVector2D Position;
	FVector2D Size;
	/** A finger would touch something else that lies over it. */
	bool bCovered = false;

	FVector2D GetCentre() const { return Position + Size / 2.0f; }
	/** Leaves the part inside these edges. */
	void CutTo(const FVector2D& Corner, const FVector2D& Extent);
	bool IsEmpty() const { return Size.X <= 0.0f || Size.Y <= 0.0f; }
};

/**
 * Finds buttons, panels and texts by name, as a person finds them by sight. Whoever puts things on the screen adds a
 *way to find them:
 *
 *	static const FScreenNames Widgets([](const FString& Name) -> TOptional<FNamedThing> { … });
 */
class FScreenNames
{
public:
	/** Answers nothing for what can't be seen at the moment, and otherwise the part that can. */
	using FFinder = TFunction<TOptional<FNamedThing>(const FString& Name)>;

	explicit FScreenNames(FFinder Finder) { GetFinders().Add(MoveTemp(Finder)); }

	static TOptional<FNamedThing> Find(const FString& Name);

private:
	static TArray<FFinder>& GetFinders();
};
