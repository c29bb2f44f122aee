#include "Popups/PG2PopupUpdateReward.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/PlatformProcess.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/ConfigSection.h"

namespace
{
const TCHAR* const Section = TEXT("UpdateRewardConfig");
const TCHAR* const Table = TEXT("POPUPS");
/** Of the profile's small values: the session in which the player was last asked to update. */
const TCHAR* const AskedKey = TEXT("Session");
}

bool UPG2PopupUpdateReward::OpenIfDue(APG2HUD& HUD)
{
	UPG2PopupUpdateReward* Popup = Make<UPG2PopupUpdateReward>(HUD.GetPopupController());
	if (Popup->State == EState::Nothing)
	{
		Popup->Destroy();
		return false;
	}
	Popup->Open();
	return true;
}

UPG2PopupUpdateReward::EState UPG2PopupUpdateReward::FindState() const
{
	const FConfigSection Settings(*GetGame().GetControllerOnlineSettings(), Section);
	const FString Debug = Settings.GetString(TEXT("DebugCurrentGameVersion"));
	const auto ToNumber = &UPG2ControllerGameLaunch::VersionStringToNumber;
	const int32 Current = ToNumber(Debug.IsEmpty() ? UPG2ControllerGameLaunch::GetGameVersion() : Debug);
	const FString& Promised = GetProfile().GetUpdateRewardTargetVersion();
	if (Current >= ToNumber(TargetVersion))
		return ToNumber(Promised) > 0 && Current >= ToNumber(Promised) ? EState::Claim : EState::Nothing;
	const bool bAsked = GetProfile().GetNamedRecord(Section).GetInt(AskedKey) == GetProfile().GetSessionCount();
	return Settings.GetBool(TEXT("Enabled")) && Promised.IsEmpty() && !bAsked ? EState::Offer : EState::Nothing;
}

void UPG2PopupUpdateReward::Init(UTWHUDObject* NewParent)
{
	constexpr int32 HeaderType = 2;
	Super::Init(NewParent);
	const FConfigSection Settings(*GetGame().GetControllerOnlineSettings(), Section);
	TargetVersion = Settings.GetString(TEXT("TargetIOSVersion"), TEXT("0.0.0.0"));
	HCReward = Settings.GetInt(TEXT("HCReward"));
	SCReward = Settings.GetInt(TEXT("SCReward"));
	State = FindState();
	if (State == EState::Nothing)
		return SetActive(false);

	const bool bClaim = State == EState::Claim;
	if (bClaim)
		GetAssets().AppendLayoutPopupUpdateRewardBoxingNight(LayoutsArray);
	else
		GetAssets().AppendLayoutPopupUpdateReward(LayoutsArray);
	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_bg"));
	UPG2ControlFrameHeader::Create(Frame, TEXT("area_header"), HeaderType,
		GetText(Table, bClaim ? TEXT("POP REWARD") : TEXT("NEW_VERSION_IS_READY")), TEXT("area_text_header"));
	if (bClaim)
		BuildClaim(Frame);
	else
		BuildOffer(Frame);
}

void UPG2PopupUpdateReward::MakeLaurel(
	UTWHUDObject* Frame, const TCHAR* Left, const TCHAR* Right, const TCHAR* Glow) const
{
	MakeImage(Frame, Glow, TEXT("IT_Tournaments_gold_glow"));
	MakeImage(Frame, Left);
	MakeImage(Frame, Right);
}

void UPG2PopupUpdateReward::BuildOffer(UTWHUDObject* Frame)
{
	GetProfile().GetNamedRecord(Section).SetInt(AskedKey, GetProfile().GetSessionCount());
	GetProfile().Save();
	MakeLaurel(
		Frame, TEXT("icon_prize_leaves_gold_2"), TEXT("icon_prize_leaves_gold_1"), TEXT("area_tournaments_gold_glow"));
	UTWHUDImage* Treasure = MakeImage(Frame, TEXT("area_tournaments_reward_coins_diamonds"));
	Treasure->SetImageIndex(GetAssets().GetImageId(TEXT("IT_hc_big")), false, true);
	const int32 Font = GetAssets().FontHandle52;
	MakeText(Frame, TEXT("area_text_description"), GetText(Table, TEXT("UPDATE_AND_GET")), Font);
	MakeText(Frame, TEXT("area_reward_hc"), FString::Printf(TEXT("%d <diamond_store_large>"), HCReward), Font,
		PaletteWhite, TBA_Right | TBA_Middle);
	MakeText(Frame, TEXT("area_reward_sc"), FString::Printf(TEXT("%d <coins_store_large>"), SCReward), Font,
		PaletteWhite, TBA_Left | TBA_Middle);
	MakeButton(Frame, TEXT("area_btn_later"), GetText(Table, TEXT("LATER_RATING")), PaletteMidGrey,
		[this] { CloseWithDecision(TEXT("Later")); });
	MakeButton(Frame, TEXT("area_btn_update"), GetText(Table, TEXT("UPDATE_BUTTON")), PaletteGreen,
		[this] { OnUpdateClicked(); });
}

void UPG2PopupUpdateReward::BuildClaim(UTWHUDObject* Frame)
{
	const int32 Font = GetAssets().FontHandle52;
	MakeText(Frame, TEXT("area_text_description_top"), GetText(Table, TEXT("THANK_YOU_FOR_UPDATING")), Font);
	MakeText(Frame, TEXT("area_text_description_bottom"), GetText(Table, TEXT("CLAIM_YOUR_REWARD_AND_GET_INTO")), Font);
	MakeLaurel(Frame, TEXT("icon_prize_leaves_gold_2"), TEXT("icon_prize_leaves_gold_1"),
		TEXT("area_tournaments_gold_glow_1"));
	MakeLaurel(Frame, TEXT("icon_prize_leaves_gold_4"), TEXT("icon_prize_leaves_gold_3"),
		TEXT("area_tournaments_gold_glow_2"));
	const UPG2PlayerProfile& Profile = GetProfile();
	MakeText(Frame, TEXT("area_reward_hc"),
		FString::Printf(TEXT("%d <diamond_store_large>"), Profile.GetUpdateRewardHC()), Font);
	MakeText(Frame, TEXT("area_reward_sc"),
		FString::Printf(TEXT("%d <coins_store_large>"), Profile.GetUpdateRewardSC()), Font);
	MakeButton(Frame, TEXT("area_btn_claim"), GetText(Table, TEXT("CLAIM_BUTTON")), PaletteGreen,
		[this] { OnClaimClicked(); });
}

void UPG2PopupUpdateReward::OnUpdateClicked()
{
	UPG2PlayerProfile& Profile = GetProfile();
	Profile.SetUpdateRewardHC(HCReward);
	Profile.SetUpdateRewardSC(SCReward);
	Profile.SetUpdateRewardTargetVersion(TargetVersion);
	Profile.Save();
	FPlatformProcess::LaunchURL(*UPG2ControllerGameLaunch::GetStorePage());
	CloseWithDecision(TEXT("Update"));
}

void UPG2PopupUpdateReward::OnClaimClicked()
{
	const TCHAR* const Source = TEXT("UpgradeReward");
	UPG2PlayerProfile& Profile = GetProfile();
	UPG2PlayerProfileManager& Purse = *GetHUD().GetPlayerProfileManager();
	Purse.AddCurrency(Profile.GetUpdateRewardHC(), ECurrencyType::ECT_Gems, true, Source);
	Purse.AddCurrency(Profile.GetUpdateRewardSC(), ECurrencyType::ECT_Coins, true, Source);
	// Whoever presses twice finds nothing more.
	Profile.SetUpdateRewardHC(0);
	Profile.SetUpdateRewardSC(0);
	Profile.SetUpdateRewardTargetVersion(FString());
	Profile.Save();
	CloseWithDecision(TEXT("Claim"));
}

void UPG2PopupUpdateReward::OnCloseRequested()
{
	if (State == EState::Claim)
		OnClaimClicked();
	else
		CloseWithDecision(TEXT("Later"));
}

void UPG2PopupUpdateReward::CloseWithDecision(const TCHAR* Decision)
{
	PopupReport::SendDecision(GetGame(), TEXT("popup.UpdateReward"), Decision);
	Dismiss();
}
