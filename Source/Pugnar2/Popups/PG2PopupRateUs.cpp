#include "Popups/PG2PopupRateUs.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/TournamentGround.h"
#include "Core/OnScreenMessages.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2ControllerOptions.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/PlatformProcess.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"

namespace
{
constexpr uint64 RatedFlag = 1;
constexpr uint64 NeverFlag = 2;
constexpr uint64 PendingFlag = 4;
/** No boxer gets there. */
constexpr int32 NoLevel = 5764801;
const TCHAR* const Table = TEXT("POPUPS");
}

void UPG2PopupRateUs::RequestRateUs(UPG2PlayerProfile& Profile)
{
	Profile.GetMenuMarks().RateUsFlags |= PendingFlag;
}

void UPG2PopupRateUs::RequestAfterPurchase(UPG2PlayerProfile& Profile, int32 LevelBefore)
{
	constexpr int32 VeteranLevel = 77;
	if (LevelBefore >= VeteranLevel || Profile.GetCurrentFighter()->GetLevel() < VeteranLevel)
		return;
	FOnScreenMessages::Get().Add(60.0f, FColor::Green, TEXT("RateUs Trigger Level77"));
	RequestRateUs(Profile);
}

void UPG2PopupRateUs::RequestAfterFight(UPG2PlayerProfile& Profile)
{
	UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	if (!Fighter || Fighter->RateUsLevel > Fighter->GetLevel())
		return;
	RequestRateUs(Profile);
	Fighter->RateUsLevel = NoLevel;
	Profile.Save();
}

bool UPG2PopupRateUs::ShouldShow(UPG2PlayerProfile& Profile)
{
	return (Profile.GetMenuMarks().RateUsFlags & (RatedFlag | NeverFlag | PendingFlag)) == PendingFlag;
}

bool UPG2PopupRateUs::OpenIfDue(APG2HUD& HUD)
{
	UPG2PlayerProfile& Profile = *HUD.GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
	if (!ShouldShow(Profile))
		return false;
	UPG2PopupRateUs* Popup = Make<UPG2PopupRateUs>(HUD.GetPopupController());
	Popup->Open();
	Profile.GetMenuMarks().RateUsFlags &= ~PendingFlag;
	Profile.Save();
	return true;
}

void UPG2PopupRateUs::Init(UTWHUDObject* NewParent)
{
	constexpr int32 HeaderType = 2;
	Super::Init(NewParent);
	GetAssets().AppendLayoutPopupRateUs(LayoutsArray);
	const UPG2ControllerOnlineSettings* Settings = GetGame().GetControllerOnlineSettings();
	bFiveStarMode = Settings && Settings->GetBool(TEXT("5StarRateUs"), TEXT("RateUs"));
	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_rate_us_bg"));
	AddTournamentGround(*Frame);
	UPG2ControlFrameHeader::Create(
		Frame, TEXT("area_header"), HeaderType, GetText(Table, TEXT("RATE_HEADER")), TEXT("area_text_header"));
	UTWHUDImage* Glow = MakeImage(Frame, TEXT("area_glow"), TEXT("IT_Tournaments_gold_glow"));
	TurnForever(*Glow);
	MakeImage(Frame, TEXT("area_icon_gold_finger"), TEXT("IT_gold_finger_stars"));
	for (const TCHAR* Shadow : {TEXT("area_shadow1"), TEXT("area_shadow2")})
		UPG2ControlRectangle::Create(Frame, Shadow, FLinearColor(0.0f, 0.0f, 0.0f, 0.3f));
	MakeText(Frame, TEXT("area_text_des_2"), GetText(Table, TEXT("POP_RTUS")), GetAssets().FontHandle52);
	MakeButtons(Frame);
}

void UPG2PopupRateUs::MakeButtons(UTWHUDObject* Frame)
{
	const auto GetCaption = [this](const TCHAR* Key, const TCHAR* Stars)
	{ return bFiveStarMode && Stars ? FString(Stars) : GetText(Table, Key); };
	MakeButton(Frame, TEXT("area_btn_rate_us"), GetCaption(TEXT("RATE_RATING"), TEXT("5 <star>")), PaletteGreen,
		[this] { OnRate(); });
	MakeButton(Frame, TEXT("area_btn_thanks"), GetCaption(TEXT("LATER_RATING"), TEXT("1-4 <star>")), PaletteGrey24,
		[this] { bFiveStarMode ? OnFeedback() : OnLater(); });
	MakeButton(Frame, TEXT("area_btn_no"),
		GetCaption(bFiveStarMode ? TEXT("LATER_RATING") : TEXT("NO_RATING"), nullptr), PaletteGrey24,
		[this] { bFiveStarMode ? OnLater() : OnClose(); });
	if (bFiveStarMode)
		MakeCross(Frame, TEXT("area_btn_close"), TEXT("area_btn_close"), [this] { OnClose(); });
}

void UPG2PopupRateUs::SetFlag(uint64 Flag) const
{
	GetProfile().GetMenuMarks().RateUsFlags |= Flag;
	GetProfile().Save();
}

void UPG2PopupRateUs::SendDecision(const TCHAR* Decision) const
{
	PopupReport::SendDecision(GetGame(), TEXT("popup_rateUs"), Decision);
}

void UPG2PopupRateUs::OnRate()
{
	SendDecision(bFiveStarMode ? TEXT("5stars") : TEXT("rateus"));
	Act(TEXT("rateshowlink : web : ") + UPG2ControllerGameLaunch::GetStorePage());
	Dismiss();
	SetFlag(RatedFlag);
}

void UPG2PopupRateUs::OnFeedback()
{
	SendDecision(TEXT("1-4stars"));
	const UPG2ControllerServer* Server = GetGame().GetControllerServer();
	const FString Device = FString::FromInt(Server ? Server->GetDeviceId() : 0);
	const FString Page = GetGame().GetOptionsController()->GetConfiguration().SupportURL;
	FPlatformProcess::LaunchURL(*Page.Replace(TEXT("<DEVICEID>"), *Device));
	DeclineForGood();
}

void UPG2PopupRateUs::OnLater()
{
	SendDecision(TEXT("later"));
	Dismiss();
}

void UPG2PopupRateUs::OnClose()
{
	SendDecision(TEXT("close"));
	DeclineForGood();
}

void UPG2PopupRateUs::Act(const FString& Command) const
{
	constexpr int32 Usual = 1;
	if (UPG2ControllerAnalytics* Analytics = GetGame().GetControllerAnalytics())
		Analytics->HandleRateUsAction(Usual, Command);
}

void UPG2PopupRateUs::DeclineForGood()
{
	Act(TEXT("ratedontshow"));
	Dismiss();
	SetFlag(NeverFlag);
}

void UPG2PopupRateUs::OnCloseRequested()
{
	// The back key presses the button that means no more than it says.
	if (bFiveStarMode)
		OnClose();
	else
		OnLater();
}
