#include "EventScreens/PG2PopupTournamentsPostFight.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlImageContent.h"
#include "Events/Deeds.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/PG2ControllerWinStreak.h"
#include "EventScreens/PG2TournamentRewardLine.h"
#include "Fight/PG2FightTypes.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "Profile/KeyedRecord.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

/** Whoever wins gets half as much again. */
static FString RaiseReward(const FString& Reward)
{
	constexpr float WinFactor = 1.5f;
	FString Kind, Amount;
	if (!Reward.Split(TEXT(" "), &Kind, &Amount) || !Amount.IsNumeric())
		return Reward;
	return Kind + TEXT(" ")
		+ FString::FromInt(FMath::TruncToInt(static_cast<float>(PG2StoreUtils::GetRewardAmount(Reward)) * WinFactor));
}

void UPG2PopupTournamentsPostFight::Open(APG2HUD& HUD)
{
	UPG2PopupTournamentsPostFight* Popup = NewObject<UPG2PopupTournamentsPostFight>();
	Popup->Init(HUD.GetPopupController());
	HUD.GetPopupController()->ShowPopup(Popup);
}

void UPG2PopupTournamentsPostFight::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	const EFightResult Result = Game.GetControllerCareer()->GetLastFightResult();
	const bool bDraw = Result == EFightResult::EFR_Draw;
	const int32 Points = Tournaments.GetPointsChange(Result);
	for (const FString& Part :
		PG2Utils::SplitString(Tournaments.GetFightRecord().BaseMatchReward, TEXT(";"), true, true))
		Rewards.Add(IsWin(Result) ? RaiseReward(Part) : Part);

	UPG2HUDAssets::Get()->AppendLayoutPopupTournamentsPostFight(LayoutsArray);
	MakeFrame(TEXT("area_popup_battle_bg"),
		GetText(IsWin(Result) ? TEXT("TOUR_BWON")
				: bDraw		  ? TEXT("TOUR_DRAW")
							  : TEXT("TOUR_BLOST")));
	ShowPoints(Points);
	// This win counts for its own reward.
	if (UPG2ControllerWinStreak* Streak = Game.GetControllerWinStreak())
		Streak->OnFightResult(Result, ECareerEventType::CareerEventType_Tournament);
	ShowRewards();
	MakeButton(TEXT("area_btn_claim"), TEXT("BtnClaimTournamentFight"), ::GetText(TEXT("LOTTERY"), TEXT("CLAIM")),
		[this] { OnClaimClicked(); });

	// Whoever fought on beyond its end did so for the reward alone.
	if (Tournaments.IsPlayerInCurrentTournament() && Tournaments.GetTournamentSecondsLeft() > 0)
		Tournaments.AddTournamentPoints(Points);
	// Each tournament counts once.
	FKeyedRecord& LiveOpsData = Game.GetPlayerProfile()->GetLiveOpsData();
	if (LiveOpsData.GetInt(TEXT("ParticipateInTournament")) == 0)
	{
		LiveOpsData.SetInt(TEXT("ParticipateInTournament"), 1);
		Deeds::Tell(&Game, EDeed::TournamentEntered);
	}
	CountFight(Result);
}

void UPG2PopupTournamentsPostFight::CountFight(EFightResult Result) const
{
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	const TCHAR* const Word = IsWin(Result) ? TEXT("Win")
		: Result == EFightResult::EFR_Draw	? TEXT("Draw")
											: TEXT("Lose");
	GetTournaments()->Count(TournamentEvents::Fight,
		{{.Name = TEXT("fightResult"), .StringValue = Word},
			{.Name = TEXT("fightResultKD"), .StringValue = IsKnockout(Result) ? TEXT("1") : TEXT("0")}});
	if (UPG2ControllerMarketingAnalyticsAttribution* Attribution = Game.GetControllerMarketingAnalyticsAttribution())
		Attribution->SendEvent(TEXT("gameplay_online"));
	if (UPG2ControllerGameDifficulty* Difficulty = Game.GetControllerGameDifficulty())
		Difficulty->ComputePlayerSkillScore(Difficulty->GetFightKind());
}

void UPG2PopupTournamentsPostFight::ShowPoints(int32 Points)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	MakeShade(TEXT("area_shadow2"));
	UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon"))
		->ShowPicture(GetTournaments()->GetFightRecord().Logo);
	MakeText(TEXT("area_text_value_of_points"), (Points > 0 ? TEXT("+") : TEXT("")) + FString::FromInt(Points),
		Assets.FontHandle100, Points > 0 ? PaletteGold : PaletteGrey70);
	MakeText(TEXT("area_text_points"), ::GetText(TEXT("CAREER"), TEXT("CAREER_POINTS")) + TEXT("!"), Assets.FontHandle72,
		PaletteWhite);
	MakeText(TEXT("area_text_des"), GetText(TEXT("TOUR_RESUPDT")), Assets.FontHandle40, PaletteGrey70);
}

void UPG2PopupTournamentsPostFight::ShowRewards()
{
	constexpr int32 LineCount = 2;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	MakeShade(TEXT("area_shadow1"));
	MakeText(TEXT("area_text_your_rewards"), GetText(TEXT("TOUR_YREW")) + TEXT(":"), Assets.FontHandle52, PaletteGold);
	// There is room for two; the others are given all the same.
	for (int32 Index = 0; Index < FMath::Min(Rewards.Num(), LineCount); ++Index)
	{
		MakeGlow(*FString::Printf(TEXT("area_battle_popup_glow_%d"), Index + 1));
		FPG2TournamentRewardLine::Make(
			this, TEXT("area_text_valoe_of_reward"), Index + 1, Assets.FontHandle72, TBA_Centered)
			.SetReward(Rewards[Index], true);
	}
}

void UPG2PopupTournamentsPostFight::OnClaimClicked()
{
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerWinStreak* Streak = Game.GetControllerWinStreak();
	for (const FString& Reward : Rewards)
	{
		constexpr int32 Percent = 100;
		const bool bExperience = PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::XP;
		GrantEventReward(Game, Reward, bExperience ? TEXT("TournamentFight") : TEXT("Tournament"));
		const int32 Bonus = Streak && Streak->IsActive() && bExperience
			? PG2StoreUtils::GetRewardAmount(Reward) * Streak->GetProgressPercent() / Percent
			: 0;
		if (Bonus > 0)
			GrantEventReward(Game, FString::Printf(TEXT("XP %d"), Bonus), TEXT("TournamentFightWinStreak"));
	}
	Rewards.Empty();
	Game.GetPlayerProfile()->Save();
	Dismiss();
	// It ended while he fought.
	if (GetTournaments()->IsRewardWaiting())
		GetTournaments()->Enter();
	constexpr int32 AfterTournamentFight = 10;
	if (UPG2ControllerOffers* Offers = Game.GetControllerOffers())
		Offers->ShowTriggerOffer(AfterTournamentFight);
}
