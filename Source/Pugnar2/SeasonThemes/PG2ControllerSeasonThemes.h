#pragma once

#include "Controllers/PG2Controller.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "PG2ControllerSeasonThemes.generated.h"

class UPG2SeasonThemeBottomBarOverlayWidget;
class UPG2SeasonThemeCarouselMenuSlotOverlayWidget;
class UPG2UserWidget;

/** Decorates the menus around the holidays. The configuration says when, which menus, and with how much snow. */
UCLASS()
class UPG2ControllerSeasonThemes : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** The menu is decorated anew when a season begins or ends. */
	virtual void Tick(float DeltaTime) override;

	/** "CHRISTMAS" and the like; "NONE" on most days. */
	FString GetThemeName() const;
	/** Empty when today's theme says nothing about that. */
	FString GetThemeParameter(const FString& Key) const;

	/** Called for each menu that opens. */
	void DecorateMenu(const FString& MenuName);
	/** These are null without a theme. */
	UPG2SeasonThemeBottomBarOverlayWidget* CreateBottomBarOverlay() const;
	UPG2SeasonThemeCarouselMenuSlotOverlayWidget* CreateCarouselMenuSlotOverlay(
		ECareerCarouselMenuSlotType SlotType) const;

private:
	UPROPERTY()
	UPG2UserWidget* Overlay;
	FString DecoratedMenu;
	FString ShownTheme;
	float SecondsToNextLook = 0.0f;

	/** The configuration's section for today, or nothing. */
	FString FindTheme() const;
	bool IsSeason(const FString& Theme) const;
};
