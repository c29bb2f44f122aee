#pragma once

#include "Core/String.h"

class UPG2GameInstance;

/** The part of the world that a boxing night belongs to. Pictures are items of the atlases. */
struct FBoxingNightRegion
{
	/** Of table "CAREER". */
	const TCHAR* NameKey;
	const TCHAR* CardImage;
	const TCHAR* LargeImage;
	const TCHAR* Sign;

	FString GetName() const;
	/** That of the last night is no continent. */
	bool IsWorld() const;
	/** The nights go around the world in the order of the campaign. One that nobody knows is that of the whole world.
	 */
	static const FBoxingNightRegion& Get(const UPG2GameInstance& Game, int32 Night);
};
