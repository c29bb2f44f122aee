#include "FightHUD/PG2KnockdownMinigameBar.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Palette.h"

void UPG2KnockdownMinigameBar::Build()
{
	GetAssets()->FillLayoutKnockdownMinigameBar(LayoutsArray);
	Bar = UPG2ControlRectangle::Create(this, TEXT("area_knockdown_bar"), PaletteDarkGrey.CopyWithNewOpacity(0.85f));
	GetUpArea = UPG2ControlRectangle::Create(this, TEXT("area_knockdown_bar_get_up_area"), PaletteLime);
	Indicator = UTWHUDImage::Create(this, TEXT("KD_indicator"));
	Indicator->AlignToY(Bar, 0.5f, 0.5f);
	MakeDots();

	CountText = UTWHUDTextBox::Create(
		this, TEXT("area_text_time_counter"), FString(), GetAssets()->FontHandle200, false, TBA_Centered);
	TapText = UTWHUDTextBox::Create(this, TEXT("knockdown_tapnow_textbox"),
		NSLOCTEXT("INGAME", "TAP NOW", "TAP NOW!").ToString(), GetAssets()->FontHandle72, false, TBA_Centered);
	StandUpButton = UPG2ControlButtonRhomboidCash::Create(this, TEXT("area_btn_stnd_diamonts"),
		NSLOCTEXT("INGAME", "INSTAND_STAND_UP", "STAND UP").ToString(), FString(), {1},
		{ECurrencyType::ECT_StandUpTicket});
	StandUpButton->Name = TEXT("BtnStandUp");
	StandUpButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { StandUp(); });
	SetActive(false);
}

void UPG2KnockdownMinigameBar::MakeDots()
{
	for (int32 Line = 1; Line < DotCount; ++Line)
		Lines.Add(UTWHUDImage::Create(this, FName(FString::Printf(TEXT("knockdown_white_line_%d"), Line))));
	Dots.Add(UTWHUDImage::Create(this, TEXT("knockdown_dot_green")));
	for (int32 Dot = 1; Dot < DotCount; ++Dot)
		Dots.Add(UTWHUDImage::Create(this, FName(FString::Printf(TEXT("knockdown_dot_gray_%d"), Dot))));
}

void UPG2KnockdownMinigameBar::Start()
{
	const APG2GameStateFight* Fight = GetFight();
	const bool bPlayer = Fight && Fight->Knockdown->GetKnockedDownBoxer() == GetBoxer();
	for (UTWHUDObject* Object : Children)
		Object->SetActive(bPlayer || Object == CountText);
	if (bPlayer)
	{
		++Knockdowns;
		OfferStandUp();
	}
	SetActive(true);
}

/** A ticket, when the player has one; otherwise whatever the game sells it for. */
void UPG2KnockdownMinigameBar::OfferStandUp()
{
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	const FString Section = TEXT("InstatntStandUp.Config");
	const int32 Factor = Knockdowns < 2 ? 1 : Settings->GetInt(TEXT("InstantStandUpPriceMultiplier"), Section, 1);
	const int32 Gems = Factor * Settings->GetInt(TEXT("InstantStandUpPriceHC"), Section, 1);
	const int32 Coins = Factor * Settings->GetInt(TEXT("InstantStandUpPriceSC"), Section, 1);
	const UPG2PlayerProfileManager* Purse = GetHUD()->GetPlayerProfileManager();

	const TCHAR* const TicketKey = GetFight()->IsPvP() ? TEXT("KDTicketButtonOnlineFight") : TEXT("KDTicketButton");
	const bool bTicket = Settings->GetBool(TicketKey, TEXT("GameSettings"), true)
		&& Purse->GetCurrencyAmount(ECurrencyType::ECT_StandUpTicket) > 0;
	const bool bForGems =
		Settings->GetBool(TEXT("CanStandUpForHC"), Section) && Purse->GetCurrencyAmount(ECurrencyType::ECT_Gems) > Gems;
	const bool bForCoins = Settings->GetBool(TEXT("CanStandUpForSC"), Section);
	if (bTicket)
		StandUpButton->SetPriceList({1}, {ECurrencyType::ECT_StandUpTicket});
	else if (bForGems)
		StandUpButton->SetPriceList({Gems}, {ECurrencyType::ECT_Gems});
	else
		StandUpButton->SetPriceList({Coins}, {ECurrencyType::ECT_Coins});
	StandUpButton->SetActive(bTicket || bForGems || bForCoins);
}

void UPG2KnockdownMinigameBar::StandUp()
{
	APG2FightKDMinigame* Game = GetFight() ? GetFight()->Knockdown : nullptr;
	if (!Game || !Game->IsActive())
		return;
	const ECurrencyType Currency = StandUpButton->GetCurrency();
	const TCHAR* const Reason = Currency == ECurrencyType::ECT_StandUpTicket ? TEXT("Stand up for Ticket")
		: Currency == ECurrencyType::ECT_Gems								 ? TEXT("Instant stand up for HC")
																			 : TEXT("Instant stand up for SC");
	if (GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(StandUpButton->GetPrice(), Currency, Reason))
		Game->FinishMinigame(1);
}

void UPG2KnockdownMinigameBar::Tick(float DeltaSeconds)
{
	const APG2GameStateFight* Fight = GetFight();
	if (!Fight || !Fight->Knockdown || !Fight->Knockdown->IsActive())
		return SetActive(false);
	ShowGame(*Fight->Knockdown);
}

void UPG2KnockdownMinigameBar::ShowGame(const APG2FightKDMinigame& Game)
{
	// The referee counts up.
	const int32 Count = FMath::Clamp(FMath::CeilToInt(Game.GetCountTime() - Game.GetTimeLeft()), 1, 10);
	CountText->SetText(Game.IsCountStopped() ? FString() : FString::FromInt(Count));
	if (Game.GetKnockedDownBoxer() != GetBoxer())
		return;

	const bool bCanGetUp = Game.CanGetUp();
	const FVector2D BarSize = Bar->GetSize();
	GetUpArea->SetSize({Game.GetAreaWidth() * BarSize.X, BarSize.Y});
	GetUpArea->AlignTo(Bar, {0.5f, 0.5f}, {0.5f, 0.5f});
	Indicator->AlignToX(Bar, Game.GetIndicatorPosition(), 0.5f);
	const bool bNow = FMath::Abs(Game.GetIndicatorPosition() - 0.5f) < Game.GetAreaWidth() * 0.5f;
	TapText->Alpha = bNow ? 1.0f : 0.3f;
	for (UTWHUDObject* Object : {static_cast<UTWHUDObject*>(Bar), static_cast<UTWHUDObject*>(GetUpArea),
			 static_cast<UTWHUDObject*>(Indicator), static_cast<UTWHUDObject*>(TapText)})
		Object->bVisible = bCanGetUp;
	ShowDots(Game);
}

void UPG2KnockdownMinigameBar::ShowDots(const APG2FightKDMinigame& Game)
{
	const int32 Needed = Game.CanGetUp() ? Game.GetCurrentDifficultyLevel() : 0;
	const float Step = Dots[1]->Layout.Position.X - Dots[0]->Layout.Position.X;
	for (int32 Dot = 0; Dot < DotCount; ++Dot)
	{
		Dots[Dot]->bVisible = Dot < Needed;
		Dots[Dot]->SetColor(Dot < Game.GetCurrentStep() ? PaletteLime : PaletteGrey61);
		Dots[Dot]->AlignToX(Bar, 0.5f, 0.5f);
		Dots[Dot]->SetPositionX(
			Dots[Dot]->GetPosition().X + Step * (static_cast<float>(Dot) - 0.5f * static_cast<float>(Needed - 1)));
		if (Dot == 0)
			continue;
		Lines[Dot - 1]->bVisible = Dot < Needed;
		Lines[Dot - 1]->AlignToX(Dots[Dot], 0.5f, 0.5f);
		Lines[Dot - 1]->SetPositionX(Lines[Dot - 1]->GetPosition().X - 0.5f * Step);
	}
}
