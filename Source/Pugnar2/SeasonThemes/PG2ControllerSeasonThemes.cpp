#include "SeasonThemes/PG2ControllerSeasonThemes.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Core/DateTime.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/ConfigSection.h"
#include "SeasonThemes/PG2ControllerSeasonThemeWidgets.h"
#include "SeasonThemes/PG2SeasonThemeBottomBarOverlayWidget.h"
#include "SeasonThemes/PG2SeasonThemeCarouselMenuSlotOverlayWidget.h"
#include "SeasonThemes/PG2SeasonThemeWidgetInterface.h"

namespace
{
/** "12-24" is 1224, so that days can be compared. */
int64 ParseDay(const FString& Text)
{
	FString Month, Day;
	return Text.Split(TEXT("-"), &Month, &Day) ? int64{FCString::Atoi(*Month)} * 100 + FCString::Atoi(*Day) : 0;
}
}

FString UPG2ControllerSeasonThemes::GetThemeName() const
{
	const FString Name = GetThemeParameter(TEXT("Type"));
	return Name.IsEmpty() ? TEXT("NONE") : Name;
}

FString UPG2ControllerSeasonThemes::GetThemeParameter(const FString& Key) const
{
	const FString Theme = FindTheme();
	return Theme.IsEmpty() ? FString() : GameInstance->GetControllerOnlineSettings()->GetString(Key, Theme);
}

FString UPG2ControllerSeasonThemes::FindTheme() const
{
	const TArray<FString> Themes =
		GameInstance->GetControllerOnlineSettings()->GetStringArray(TEXT("Themes"), TEXT("SeasonThemes"));
	const FString* Theme = Themes.FindByPredicate([this](const FString& Name) { return IsSeason(Name); });
	return Theme ? *Theme : FString();
}

bool UPG2ControllerSeasonThemes::IsSeason(const FString& Theme) const
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), Theme);
	const int64 First = ParseDay(Settings.GetString(TEXT("FirstDay")));
	const int64 Last = ParseDay(Settings.GetString(TEXT("LastDay")));
	const int64 Now = ServerTime::GetNow();
	if (First == 0 || Last == 0 || Now < 0)
		return false;
	const FDateTime Date = FDateTime::FromUnixTimestamp(Now);
	const int32 Today = Date.GetMonth() * 100 + Date.GetDay();
	// A season may go on into the next year.
	return First <= Last ? Today >= First && Today <= Last : Today >= First || Today <= Last;
}

void UPG2ControllerSeasonThemes::Tick(float DeltaTime)
{
	constexpr float SecondsBetweenLooks = 10.0f;
	if ((SecondsToNextLook -= DeltaTime) > 0.0f || DecoratedMenu.IsEmpty())
		return;
	SecondsToNextLook = SecondsBetweenLooks;
	if (FindTheme() != ShownTheme && GameInstance->GetMenuHUD())
		DecorateMenu(FString(DecoratedMenu));
}

void UPG2ControllerSeasonThemes::DecorateMenu(const FString& MenuName)
{
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	const UPG2ControllerSeasonThemeWidgets* Classes = GameInstance->GetControllerSeasonThemeWidgets();
	if (!Widgets || !Classes)
		return;
	Widgets->ReleaseWidget(std::exchange(Overlay, nullptr));
	const FString Theme = FindTheme();
	DecoratedMenu = MenuName;
	ShownTheme = Theme;
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), Theme);
	UClass* Class = Classes->GetOverlayClass(GetThemeName());
	if (!Class || !Settings.GetStringArray(TEXT("Menus")).Contains(MenuName))
		return;
	Overlay = Widgets->CreateWidget<UPG2UserWidget>(Class, EWA_SeasonTheme);
	if (IPG2SeasonThemeWidgetInterface* Decoration = Cast<IPG2SeasonThemeWidgetInterface>(Overlay))
		Decoration->SetUp(Settings.GetBool(TEXT("ParticlesEnabled")), Settings.GetCount(TEXT("ParticlesCount")));
}

UPG2SeasonThemeBottomBarOverlayWidget* UPG2ControllerSeasonThemes::CreateBottomBarOverlay() const
{
	const UPG2ControllerSeasonThemeWidgets* Classes = GameInstance->GetControllerSeasonThemeWidgets();
	UClass* Class = Classes ? Classes->BottomBarSeasonThemeOverlayWidgets.FindRef(GetThemeName()).Get() : nullptr;
	return Class ? CreateWidget<UPG2SeasonThemeBottomBarOverlayWidget>(GameInstance.Get(), Class) : nullptr;
}

UPG2SeasonThemeCarouselMenuSlotOverlayWidget* UPG2ControllerSeasonThemes::CreateCarouselMenuSlotOverlay(
	ECareerCarouselMenuSlotType SlotType) const
{
	const UPG2ControllerSeasonThemeWidgets* Classes = GameInstance->GetControllerSeasonThemeWidgets();
	UClass* Class =
		Classes ? Classes->CarouselMenuSlotSeasonThemeOverlayWidgets.FindRef(GetThemeName()).Get() : nullptr;
	if (!Class)
		return nullptr;
	auto* Card = CreateWidget<UPG2SeasonThemeCarouselMenuSlotOverlayWidget>(GameInstance.Get(), Class);
	Card->SetSlotType(SlotType);
	return Card;
}
