#include "Menu/PG2ControllerArenasIntroduction.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupArenasIntroductionWidget.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"

static const TCHAR* const Section = TEXT("ArenasIntroduction");

void UPG2ControllerArenasIntroduction::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	if (!Store)
		return;
	Store->OnPurchaseResult.AddWeakLambda(this,
		[this](EStoreResult Result, const FStorePurchase&, bool bRestored)
		{
			if (IsStoreSuccess(Result) && !bRestored)
				Show(EArenasIntroduction::AfterPurchase, TEXT("AfterIAPPurchase"));
		});
}

FString UPG2ControllerArenasIntroduction::GetSetting(const TCHAR* Key, int32 Index, const TCHAR* Default) const
{
	const TArray<FString> Values = FPG2PlayerParameters(*GameInstance, Section).GetTexts(Key, FString(), TEXT(";"));
	return Values.IsValidIndex(Index) ? Values[Index] : FString(Default);
}

FString UPG2ControllerArenasIntroduction::GetArenasText(const FString& Key) const
{
	return GameInstance->GetControllerOnlineSettings()->GetGlossetText(TEXT("ARENAS"), Key);
}

bool UPG2ControllerArenasIntroduction::HasPaid() const
{
	return !GameInstance->GetPlayerProfile()->GetLastPurchaseCurrencyCode().IsEmpty();
}

bool UPG2ControllerArenasIntroduction::Show(EArenasIntroduction Reason, const FString& Source)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const bool bAfterPurchase = Reason == EArenasIntroduction::AfterPurchase;
	if (!HUD || HasPaid() != bAfterPurchase)
		return false;
	if (bAfterPurchase
		&& (!GetSetting(TEXT("PayersPopup"), 0).Equals(TEXT("true"))
			|| Profile.GetMenuMarks().bArenasIntroductionShown))
		return false;
	if (HUD->GetPopupController()->IsPopupKnown(ShownPopup.Get()))
		ShownPopup->Dismiss();
	auto* Popup = UPG2PopupWidget::Make<UPG2PopupArenasIntroductionWidget>(
		HUD, GameInstance->GetControllerWidgets()->PopupArenasIntroductionWidgetClass);
	if (!Popup)
		return false;
	ShownPopup = Popup;
	Popup->Setup(Reason, Source);
	Popup->Present();
	if (bAfterPurchase)
	{
		Profile.GetMenuMarks().bArenasIntroductionShown = true;
		Profile.Save();
	}
	return true;
}

bool UPG2ControllerArenasIntroduction::IsBadgeShownForOffer(const FString& OfferId) const
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), Section);
	return Settings.GetBool(TEXT("BadgeEnabled")) && !HasPaid()
		&& Settings.GetStringArray(TEXT("BadgeOffersList")).Contains(OfferId);
}

FString UPG2ControllerArenasIntroduction::GetArenaName(int32 Index) const
{
	static constexpr const TCHAR* Keys[] = {TEXT("ARENA_AIRPORT"), TEXT("ARENA_CHINATOWN"), TEXT("ARENA_METRODOME")};
	return Index >= 0 && Index < GetArrayCount(Keys) ? GetArenasText(Keys[Index]) : FString();
}

FArenasIntroductionTexts UPG2ControllerArenasIntroduction::GetTexts(EArenasIntroduction Reason) const
{
	const auto GetNamedText = [this](const TCHAR* Key, int32 Index, const TCHAR* Default)
	{ return GetArenasText(GetSetting(Key, Index, Default)); };
	if (Reason == EArenasIntroduction::AfterPurchase)
		return {.Title = GetNamedText(TEXT("PayersPopup"), 2, TEXT("PAYERS_TITLE")),
			.Text = GetNamedText(TEXT("PayersPopup"), 1, TEXT("PAYERS_TEXT")),
			.Button = GetText(TEXT("POPUPS"), TEXT("OK_BUTTON"))};
	return {.Title = GetNamedText(TEXT("Popup"), 0, TEXT("TITLE")),
		.Text = GetNamedText(TEXT("Popup"), 1, TEXT("TEXT")),
		.Button = GetNamedText(TEXT("Popup"), 2, TEXT("BUTTON"))};
}

FString UPG2ControllerArenasIntroduction::GetTip() const
{
	return GetSetting(TEXT("TipsText"), 0).Equals(TEXT("true")) && !HasPaid()
		? GetArenasText(GetSetting(TEXT("TipsText"), 1))
		: FString();
}

FString UPG2ControllerArenasIntroduction::GetLink() const
{
	return GetSetting(TEXT("Popup"), 3, TEXT("goto-shop"));
}
