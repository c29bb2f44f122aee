#include "Popups/PG2PopupBlackFriday.h"

#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"

UPG2PopupBlackFriday* UPG2PopupBlackFriday::Create(UTWHUDObject* Parent)
{
	const TCHAR* const Section = TEXT("BlackFridayPopupConfig");
	UPG2PopupBlackFriday* Popup = Make<UPG2PopupBlackFriday>(Parent);
	const UPG2GameInstance* Game = Popup->Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	if (Settings && Settings->GetBool(TEXT("Enabled"), Section))
		Popup->Build(Settings->GetString(TEXT("Bonus"), Section, TEXT("50%")));
	else
		Popup->SetActive(false);
	return Popup;
}

void UPG2PopupBlackFriday::Build(const FString& Bonus)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("POPUPS"), Key); };
	Assets.AppendLayoutPopupBlackFriday(LayoutsArray);
	MakePicture(TEXT("area_popup_black_friday"), TEXT("IT_popup_black_friday"));
	MakeText(TEXT("area_text_black_friday"), GetText(TEXT("BLACK_FRIDAY")), Assets.FontHandle200);
	const FString Description =
		(GetText(TEXT("BF_EVERY_DIAMONDS_BONUS_1")) + GetText(TEXT("BF_EVERY_DIAMONDS_BONUS_2")))
			.Replace(TEXT("<C1>"), TEXT("<color=f8dc67>"))
			.Replace(TEXT("<C2>"), TEXT("</color>"))
			.Replace(TEXT("~"), *Bonus);
	MakeText(TEXT("area_text_description"), Description, Assets.FontHandle52);
	MakeText(TEXT("area_text_bonus_amount"), TEXT("+") + Bonus, Assets.FontHandle200);
	MakeButtons();
}
