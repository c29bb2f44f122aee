#include "EventScreens/PG2PopupTournamentsPostFight.h"

#include "Controls/PG2ControlImageContent.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/PG2TournamentRewardLine.h"
#include "Fight/PG2FightTypes.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PlayerPurse.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/DueGifts.h"

void UPG2PopupTournamentsPostFight::Open(APG2HUD& HUD)
{
	UPG2PopupTournamentsPostFight* Popup = NewObject<UPG2PopupTournamentsPostFight>();
	Popup->Init(HUD.GetPopupController());
	HUD.GetPopupController()->ShowPopup(Popup);
}

void UPG2PopupTournamentsPostFight::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	FPostFightSummaryData& Fight = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerPostFight()->GetSummary();
	// From now on, nobody else asks for them.
	Rewards = MoveTemp(Fight.KeptRewards);
	Fight.KeptRewards.Empty();

	UPG2HUDAssets::Get()->AppendLayoutPopupTournamentsPostFight(LayoutsArray);
	MakeFrame(TEXT("area_popup_battle_bg"),
		GetText(IsWin(Fight.FightResult)					  ? TEXT("TOUR_BWON")
				: Fight.FightResult == EFightResult::EFR_Draw ? TEXT("TOUR_DRAW")
															  : TEXT("TOUR_BLOST")));
	ShowPoints();
	ShowRewards();
	MakeButton(TEXT("area_btn_claim"), TEXT("BtnClaimTournamentFight"), ::GetText(TEXT("LOTTERY"), TEXT("CLAIM")),
		[this] { OnClaimClicked(); });
}

void UPG2PopupTournamentsPostFight::ShowPoints()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const TOptional<int32> Points = GetTournaments()->GetPointsOfFight();
	MakeShade(TEXT("area_shadow2"));
	UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon"))
		->ShowPicture(GetTournaments()->GetFightRecord().Logo);
	UTWHUDTextBox* Note = MakeText(TEXT("area_text_des"), GetText(Points ? TEXT("TOUR_RESUPDT") : TEXT("TOUR_OVER")),
		Assets.FontHandle40, PaletteGrey70);
	if (!Points)
		return;
	UTWHUDTextBox* Value =
		MakeText(TEXT("area_text_value_of_points"), (*Points > 0 ? TEXT("+") : TEXT("")) + FString::FromInt(*Points),
			Assets.FontHandle100, *Points > 0 ? PaletteGold : PaletteGrey70);
	UTWHUDTextBox* Unit = MakeText(TEXT("area_text_points"),
		::GetText(TEXT("CAREER"), TEXT("CAREER_POINTS")) + TEXT("!"), Assets.FontHandle72, PaletteWhite);
	// They stay together above the note, however far apart the areas are.
	constexpr float WidthWithGap = 1.2f;
	for (UTWHUDTextBox* Text : {Value, Unit})
		Text->SetAlignment(TBA_Left | TBA_Middle);
	Value->SetPositionX(Note->GetPosition().X + (Note->GetSize().X - Note->GetTextSize().X) / 2.0f);
	Unit->SetPositionX(Value->GetPosition().X + WidthWithGap * Value->GetTextSize().X);
}

void UPG2PopupTournamentsPostFight::ShowRewards()
{
	constexpr int32 LineCount = 2;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	MakeShade(TEXT("area_shadow1"));
	MakeText(TEXT("area_text_your_rewards"), GetText(TEXT("TOUR_YREW")) + TEXT(":"), Assets.FontHandle52, PaletteGold);
	TArray<FString> Shown;
	for (const auto& [Source, Kept] : Rewards)
	{
		// What the streak adds stands beside the experience.
		if (Source != TEXT("TournamentFightWinStreak"))
			Shown.Append(Kept);
	}
	// There is room for two; the others are given all the same.
	for (int32 Index = 0; Index < FMath::Min(Shown.Num(), LineCount); ++Index)
	{
		MakeGlow(*FString::Printf(TEXT("area_battle_popup_glow_%d"), Index + 1));
		FPG2TournamentRewardLine::Make(
			this, TEXT("area_text_valoe_of_reward"), Index + 1, Assets.FontHandle72, TBA_Centered)
			.SetReward(Shown[Index], true);
	}
}

void UPG2PopupTournamentsPostFight::OnClaimClicked()
{
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	for (const auto& [Source, Kept] : Rewards)
		DueGifts::Give(GetPlayerPurse(Game), Source, Source);
	Rewards.Empty();
	Dismiss();
	// It ended while he fought.
	if (GetTournaments()->IsRewardWaiting())
		GetTournaments()->Enter();
	Game.GetControllerPostFight()->OfferLostStreak();
	if (UPG2ControllerOffers* Offers = Game.GetControllerOffers())
		Offers->ShowTriggerOffer(EOfferTrigger::Tournament);
}
