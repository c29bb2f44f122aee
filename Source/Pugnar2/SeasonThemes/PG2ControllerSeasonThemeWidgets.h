#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerSeasonThemeWidgets.generated.h"

class UPG2SeasonThemeBottomBarOverlayWidget;
class UPG2SeasonThemeCarouselMenuSlotOverlayWidget;
class UPG2UserWidget;

/** What each season looks like. The maps go by the theme's name. */
UCLASS()
class UPG2ControllerSeasonThemeWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerSeasonThemeWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> BlackFridayOverlayWidget;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> ChristmasOverlayWidget;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> NewYearOverlayWidget;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> HalloweenOverlayWidget;
	UPROPERTY(EditDefaultsOnly) TMap<FString, TSubclassOf<UPG2SeasonThemeBottomBarOverlayWidget>> BottomBarSeasonThemeOverlayWidgets;
	UPROPERTY(EditDefaultsOnly) TMap<FString, TSubclassOf<UPG2SeasonThemeCarouselMenuSlotOverlayWidget>> CarouselMenuSlotSeasonThemeOverlayWidgets;
	// clang-format on

	/** Null for a theme that nobody knows. */
	UClass* GetOverlayClass(const FString& Theme) const;
};
