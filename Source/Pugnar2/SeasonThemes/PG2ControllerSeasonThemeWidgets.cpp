#include "SeasonThemes/PG2ControllerSeasonThemeWidgets.h"

#include "Object/AssetLoading.h"
#include "SeasonThemes/PG2SeasonThemeBlackFridayWidget.h"
#include "SeasonThemes/PG2SeasonThemeBottomBarOverlayWidget.h"
#include "SeasonThemes/PG2SeasonThemeCarouselMenuSlotOverlayWidget.h"
#include "SeasonThemes/PG2SeasonThemeHalloweenWidget.h"
#include "SeasonThemes/PG2SeasonThemeNewYearWidget.h"

template <typename T>
static TSubclassOf<T> LoadDesign(const TCHAR* Name)
{
	return LoadClass<T>(nullptr, *FString::Printf(TEXT("/Game/GUI/UMG/SeasonThemes/%s.%s_C"), Name, Name));
}

UPG2ControllerSeasonThemeWidgets::UPG2ControllerSeasonThemeWidgets()
{
	BlackFridayOverlayWidget = UPG2SeasonThemeBlackFridayWidget::StaticClass();
	ChristmasOverlayWidget = UPG2SeasonThemeChristmasWidget::StaticClass();
	NewYearOverlayWidget = UPG2SeasonThemeNewYearWidget::StaticClass();
	HalloweenOverlayWidget = UPG2SeasonThemeHalloweenWidget::StaticClass();

	const auto LightsBar = LoadDesign<UPG2SeasonThemeBottomBarOverlayWidget>(TEXT("BottomBarWinter"));
	const auto WinterCard = LoadDesign<UPG2SeasonThemeCarouselMenuSlotOverlayWidget>(TEXT("CardWinter"));
	BottomBarSeasonThemeOverlayWidgets = {{TEXT("CHRISTMAS"), LightsBar}, {TEXT("NEWYEAR"), LightsBar},
		{TEXT("HALLOWEEN"), LoadDesign<UPG2SeasonThemeBottomBarOverlayWidget>(TEXT("BottomBarHalloween"))}};
	CarouselMenuSlotSeasonThemeOverlayWidgets = {{TEXT("CHRISTMAS"), WinterCard}, {TEXT("NEWYEAR"), WinterCard},
		{TEXT("HALLOWEEN"), LoadDesign<UPG2SeasonThemeCarouselMenuSlotOverlayWidget>(TEXT("CardHalloween"))}};
}

UClass* UPG2ControllerSeasonThemeWidgets::GetOverlayClass(const FString& Theme) const
{
	const TMap<FString, UClass*> Classes = {{TEXT("BLACKFRIDAY"), BlackFridayOverlayWidget.Get()},
		{TEXT("CHRISTMAS"), ChristmasOverlayWidget.Get()}, {TEXT("NEWYEAR"), NewYearOverlayWidget.Get()},
		{TEXT("HALLOWEEN"), HalloweenOverlayWidget.Get()}};
	return Classes.FindRef(Theme);
}
