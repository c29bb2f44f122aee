#include "FightHUD/PG2KnockdownMinigameBar.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/CareerFightReport.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlPurse.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Net/NetDriver.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Palette.h"
#include "Shared/PayingTap.h"
#include "Store/PG2ControllerStore.h"
#include "World/PlayerController.h"
#include "World/World.h"

void UPG2KnockdownMinigameBar::Build()
{
	GetAssets()->FillLayoutKnockdownMinigameBar(LayoutsArray);
	Bar = UPG2ControlRectangle::Create(this, TEXT("area_knockdown_bar"), PaletteDarkGrey.CopyWithNewOpacity(0.85f));
	GetUpArea = UPG2ControlRectangle::Create(this, TEXT("area_knockdown_bar_get_up_area"), PaletteLime);
	Indicator = UTWHUDImage::Create(this, TEXT("KD_indicator"));
	Indicator->AlignToY(Bar, 0.5f, 0.5f);
	MakeDots();

	CountText =
		UPG2ControlShadowText::Create(this, TEXT("knockdown_tapnow_textbox"), FString(), GetAssets()->FontHandle200);
	StandUpButton = UPG2ControlButtonRhomboidCash::Create(this, TEXT("area_btn_stnd_diamonts"),
		NSLOCTEXT("INGAME", "INSTAND_STAND_UP", "STAND UP").ToString(), FString(), {1},
		{ECurrencyType::ECT_StandUpTicket});
	StandUpButton->Name = TEXT("BtnStandUp");
	// As wide as the purse above it, so that its words stand on one line.
	StandUpButton->SetSize(StandUpButton->GetSize() * FVector2D(1.55f, 1.0f));
	StandUpButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { StandUp(); });
	AdButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_stnd_adds"),
		NSLOCTEXT("INGAME", "INSTAND_STAND_UP", "STAND UP").ToString() + TEXT(" <icon_watch_ad> "));
	AdButton->Name = TEXT("BtnStandUpForVideo");
	AdButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { StandUpForVideo(); });
	for (UTWHUDButton* Button : {static_cast<UTWHUDButton*>(StandUpButton), static_cast<UTWHUDButton*>(AdButton)})
		Button->OnCancelled.AddWeakLambda(this, [this](UTWHUDButton*) { TapOn(); });
	MakePurse();
	SetActive(false);
}

void UPG2KnockdownMinigameBar::MakePurse()
{
	// Elsewhere it is at the top, where the opponent's name and health are now.
	AddArea(TEXT("area_text_coins"), {90, 1040}, {270, 90});
	AddArea(TEXT("area_text_diamonds"), {370, 1040}, {220, 90});
	AddArea(TEXT("area_text_tickets"), {600, 1040}, {170, 90});
	Purse = UPG2ControlPurse::Create(this);
}

void UPG2KnockdownMinigameBar::MakeDots()
{
	for (int32 Line = 1; Line < DotCount; ++Line)
		Lines.Add(UTWHUDImage::Create(this, FName(FString::Printf(TEXT("knockdown_white_line_%d"), Line))));
	Dots.Add(UTWHUDImage::Create(this, TEXT("knockdown_dot_green")));
	for (int32 Dot = 1; Dot < DotCount; ++Dot)
		Dots.Add(UTWHUDImage::Create(this, FName(FString::Printf(TEXT("knockdown_dot_gray_%d"), Dot))));
	for (int32 Dot = 0; Dot < DotCount; ++Dot)
	{
		UTWHUDTextBox* Number = UPG2ControlShadowText::Create(
			Dots[Dot], NAME_None, FString::FromInt(Dot + 1), GetAssets()->FontHandle52, TBA_Centered);
		Number->SetSize(Dots[Dot]->GetSize());
	}
}

void UPG2KnockdownMinigameBar::Start()
{
	const APG2GameStateFight* Fight = GetFight();
	const bool bPlayer = Fight && Fight->Knockdown->GetKnockedDownBoxer() == GetBoxer();
	for (UTWHUDObject* Object : Children)
		Object->SetActive(bPlayer);
	if (bPlayer)
	{
		++Knockdowns;
		Fade = 1.0f;
		OfferStandUp();
		Purse->Refresh(true);
		// Who lies there may still be boxing.
		FPayingTap::NoteView();
	}
	SetActive(true);
}

/** A ticket, when the player has one; otherwise whatever the game sells it for. */
void UPG2KnockdownMinigameBar::OfferStandUp()
{
	const UPG2ControllerStore& Store = *GetGameInstance()->GetControllerStore();
	const FInstantStandUpConfig& Config = Store.GetInstantStandUp();
	const int32 Stage = GetGameInstance()->GetControllerCareer()->GetCurrentStageProgressNumber();
	const int32 Factor = Knockdowns < 2 ? 1 : Config.InstantStandUpPriceMultiplier;
	const int32 Gems = Factor * Store.GetInstantStandUpPrice(TEXT("HC"), Stage);
	const int32 Coins = Factor * Store.GetInstantStandUpPrice(TEXT("SC"), Stage);
	const UPG2PlayerProfileManager* Money = GetHUD()->GetPlayerProfileManager();

	const TCHAR* const TicketKey = GetFight()->IsPvP() ? TEXT("KDTicketButtonOnlineFight") : TEXT("KDTicketButton");
	const bool bTicket =
		GetGameInstance()->GetControllerOnlineSettings()->GetBool(TicketKey, TEXT("GameSettings"), true)
		&& Money->GetCurrencyAmount(ECurrencyType::ECT_StandUpTicket) > 0;
	const bool bForGems = Config.CanStandUpForHC && Money->GetCurrencyAmount(ECurrencyType::ECT_Gems) > Gems;
	if (bTicket)
		StandUpButton->SetPriceList({1}, {ECurrencyType::ECT_StandUpTicket});
	else if (bForGems)
		StandUpButton->SetPriceList({Gems}, {ECurrencyType::ECT_Gems});
	else
		StandUpButton->SetPriceList({Coins}, {ECurrencyType::ECT_Coins});
	StandUpButton->SetActive(bTicket || bForGems || Config.CanStandUpForSC);
	Purse->SetActive(StandUpButton->bActive);
	AdButton->SetActive(
		!GetFight()->IsPvP() && GetGameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_InstantStandUp));
}

void UPG2KnockdownMinigameBar::StandUp()
{
	struct FWay
	{
		const TCHAR* Reason;
		const TCHAR* Decision;
		const TCHAR* Currency;
	};
	static const TMap<ECurrencyType, FWay> Ways = {
		{ECurrencyType::ECT_StandUpTicket, {TEXT("Stand up for Ticket"), TEXT("Stand up for Ticket"), TEXT("Ticket")}},
		{ECurrencyType::ECT_Gems, {TEXT("Instant stand up for HC"), TEXT("Stand up for HC"), TEXT("HC")}},
		{ECurrencyType::ECT_Coins, {TEXT("Instant stand up for SC"), TEXT("Stand up for SC"), TEXT("SC")}}};
	APG2FightKDMinigame* Game = GetFight() ? GetFight()->Knockdown : nullptr;
	const FWay& Way = Ways[StandUpButton->GetCurrency()];
	const int32 Price = StandUpButton->GetPrice();
	// Nobody counts while the line is silent, and if it never comes back, he would have paid for nothing.
	if (FNetDriver::IsSilentIn(*Owner->GetWorld()))
		return;
	// Nobody pays for what he has just done himself, nor once he is counted out, which a guest's host tells him late.
	if (!Game || !Game->IsActive() || Game->HasAllPoints() || Game->GetTimeLeft() <= 0.0f || bVideoRuns
		|| !GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Price, StandUpButton->GetCurrency(), Way.Reason))
		return;
	Game->ServerInstantWin(GetBoxer());
	Report(Way.Decision, true, Way.Currency, Price);
}

/** Whoever has tapped there before he could pay still wants to get up by himself, as long as he can. */
void UPG2KnockdownMinigameBar::TapOn()
{
	const APG2FightKDMinigame* Game = GetFight() ? GetFight()->Knockdown : nullptr;
	if (!Game || !Game->CanGetUp() || !GetBoxer())
		return;
	// In the end he pays: nobody presses STAND UP all the time and is counted out with his diamonds in hand.
	constexpr float LastSeconds = 3.0f;
	if (Game->GetTimeLeft() > LastSeconds)
		FPayingTap::NoteView();
	GetBoxer()->TapKDMinigame();
}

void UPG2KnockdownMinigameBar::SetGamePaused(bool bPaused) const
{
	if (APlayerController* Player = GetHUD()->GetOwningPlayerController())
		Player->SetPause(bPaused);
}

void UPG2KnockdownMinigameBar::StandUpForVideo()
{
	const APG2FightKDMinigame* Game = GetFight() ? GetFight()->Knockdown : nullptr;
	if (!Game || !Game->IsActive() || Game->HasAllPoints() || std::exchange(bVideoRuns, true))
		return;
	// The referee doesn't count on meanwhile.
	SetGamePaused(true);
	const auto OnFinished = [this](ERVPlacement, bool bWatched)
	{
		bVideoRuns = false;
		Report(TEXT("Stand up for RV"), bWatched, TEXT("RV"), 1);
		// Some videos begin so late that he has gone on without, and is up by himself or was counted out.
		if (!GetFight()->Knockdown->IsActive())
			return;
		// Or he is in the pause menu.
		SetGamePaused(GetHUD()->GetNavigation()->IsPauseMenuOpen());
		GetFight()->Knockdown->FinishMinigame(bWatched);
		// Whoever has just watched something may need a moment.
		if (bWatched && GetGameInstance()->GetControllerStore()->GetInstantStandUp().ReturnToPause)
			GetHUD()->GetNavigation()->OpenPanel(TEXT("pause"));
	};
	GetGameInstance()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_InstantStandUp, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2KnockdownMinigameBar::Report(const FString& Decision, bool bSuccess, const TCHAR* Currency, int32 Cost) const
{
	FPG2EventParameters Parameters;
	const UPG2ControllerCareer& Career = *GetGameInstance()->GetControllerCareer();
	if (Career.GetNewCareerManager()->IsRegularStageFight())
		CareerFightReport::AddPlace(Career, Parameters);
	Parameters.Texts.Add(TEXT("decision"), Decision);
	Parameters.Texts.Add(TEXT("currency"), Currency);
	Parameters.Integers.Add(TEXT("success"), bSuccess);
	Parameters.Integers.Add(TEXT("cost"), Cost);
	GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("career.knockdown"), Parameters);
}

void UPG2KnockdownMinigameBar::Tick(float DeltaSeconds)
{
	const APG2FightKDMinigame* Game = GetFight() ? GetFight()->Knockdown : nullptr;
	if (Game && Game->IsActive())
		return ShowGame(*Game, DeltaSeconds);
	if (Game && Game->HasAllPoints() && Game->GetKnockedDownBoxer() == GetBoxer())
		Report(TEXT("MiniGame Win"), true, TEXT(""), 0);
	SetActive(false);
}

void UPG2KnockdownMinigameBar::ShowGame(const APG2FightKDMinigame& Game, float DeltaSeconds)
{
	constexpr int32 MostSeconds = 10;
	if (Game.GetKnockedDownBoxer() != GetBoxer())
		return;
	// In the last second there is still one left.
	CountText->SetText(FString::FromInt(FMath::Min(FMath::TruncToInt(Game.GetTimeLeft()) + 1, MostSeconds)));
	// Thumbs that still box, or tap to get up, don't pay for it before anybody has read the price.
	const bool bCanPay = Game.IsCountStopped() || Game.GetCountTime() - Game.GetTimeLeft() > 1.0f;
	const bool bCanGetUp = Game.CanGetUp();
	// The last time only paying helps, however fast somebody taps.
	if (!std::exchange(bInputEnabled, bCanPay) && bCanPay && bCanGetUp)
		FPayingTap::NoteView();

	const FVector2D BarSize = Bar->GetSize();
	GetUpArea->SetSize({Game.GetAreaWidth() * BarSize.X, BarSize.Y});
	GetUpArea->AlignTo(Bar, {0.5f, 0.5f}, {0.5f, 0.5f});
	Indicator->AlignToX(Bar, Game.GetIndicatorPosition(), 0.5f);
	for (UTWHUDObject* Object :
		{static_cast<UTWHUDObject*>(Bar), static_cast<UTWHUDObject*>(GetUpArea), static_cast<UTWHUDObject*>(Indicator)})
		Object->bVisible = bCanGetUp;
	ShowDots(Game);
	FadeOut(Game, DeltaSeconds);
}

void UPG2KnockdownMinigameBar::FadeOut(const APG2FightKDMinigame& Game, float DeltaSeconds)
{
	if (Game.GetCurrentStep() >= Game.GetCurrentDifficultyLevel())
		Fade = FMath::Max(Fade - DeltaSeconds, 0.0f);
	CountText->Alpha = Fade;
	for (UTWHUDImage* Dot : Dots)
		Dot->Alpha = Fade;
	for (UTWHUDImage* Line : Lines)
		Line->Alpha = Fade;
}

void UPG2KnockdownMinigameBar::ShowDots(const APG2FightKDMinigame& Game)
{
	// In the picture of a dot there is some air around it.
	constexpr float LineGap = 0.75f;
	const int32 Needed = Game.CanGetUp() ? Game.GetCurrentDifficultyLevel() : 0;
	const float Step = Dots[1]->Layout.Position.X - Dots[0]->Layout.Position.X;
	for (int32 Dot = 0; Dot < DotCount; ++Dot)
	{
		Dots[Dot]->bVisible = Dot < Needed;
		// Their areas have one in green and the others in grey.
		const int32 Picture = Dots[Dot < Game.GetCurrentStep() ? 0 : 1]->Layout.ImageId;
		if (Dots[Dot]->GetImageIndex() != Picture)
			Dots[Dot]->SetImageIndex(Picture);
		Dots[Dot]->AlignToX(Bar, 0.5f, 0.5f);
		Dots[Dot]->SetPositionX(
			Dots[Dot]->GetPosition().X + Step * (static_cast<float>(Dot) - 0.5f * static_cast<float>(Needed - 1)));
		if (Dot == 0)
			continue;
		Lines[Dot - 1]->bVisible = Dot < Needed;
		// From dot to dot, however wide the screen is.
		Lines[Dot - 1]->SetSize(
			{FMath::Max(Step - Dots[Dot]->GetSize().X * LineGap, 0.0f), Lines[Dot - 1]->GetSize().Y});
		Lines[Dot - 1]->AlignToX(Dots[Dot], 0.5f, 0.5f);
		Lines[Dot - 1]->SetPositionX(Lines[Dot - 1]->GetPosition().X - 0.5f * Step);
	}
}
