#pragma once

#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/Picture.h"
#include "Support/GameFixture.h"

/** The game in one of its own levels, on a small screen. */
class FMenuFixture : public FGameFixture
{
public:
	explicit FMenuFixture(const TCHAR* Level = TEXT("Menu_Back"));

	UPG2GameInstance* GameInstance;

	APG2HUD* GetHUD() const;
	/** Runs one frame and draws it. */
	void Frame(float DeltaSeconds = 0.1f) const;
	void TapKey(const FKey& Key) const;
};
