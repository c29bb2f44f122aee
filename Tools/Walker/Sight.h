#pragma once

#include "CoreMinimal.h"

/** What a player sees, and where a finger would find something. */
struct FSight
{
	struct FThing
	{
		/** What stands on it; empty for pictures. */
		FString Label;
		/** In the window. */
		FVector2D Place;
	};

	/** The menu and the popup over it, or the level. */
	FString Place;
	bool bMenu = false;
	TArray<FThing> Things;
	TArray<FString> Words;
	/** What can be touched though a popup lies over it. */
	TArray<FString> Behind;
	/** What can be touched though it isn't shown. */
	TArray<FString> Unseen;

	static FSight Look();
	/** Some number on the screen, however it is written. */
	bool Shows(int32 Number) const;
	/** Nothing that could be read or touched is different. */
	bool IsSameAs(const FSight& Other) const;
};
