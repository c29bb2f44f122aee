#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/PG2FrameCenterBackground.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BoxerMenu.h"
#include "Online/OnlineFightConfig.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
constexpr float CountDownSeconds = 6.0f;

FString GetText(const TCHAR* Key)
{
	return FText::FromStringTable(TEXT("CAREER"), Key).ToString();
}
}

void UPG2PanelMenuCarrierFight::PrepareOnlineFight()
{
	OnlineSearch = IsOnlineFight() ? EOnlineSearch::Idle : EOnlineSearch::None;
	bOpponentReady = false;
	StopPvpCountdown();
	BackButton->SetActive(true);
	ShowOpponentSide(!IsOnlineFight());
	if (IsOnlineFight())
		CenterBackground->SetNotice(GetGameInstance()->GetControllerOnlineFight()->GetRegionalRankingName(), FString(),
			GetText(TEXT("PRESS_FIGHT_TO_SEARCH")));
}

void UPG2PanelMenuCarrierFight::ShowOpponentSide(bool bShown)
{
	PanelStatsP2->SetActive(bShown);
	OpponentMove->Parent->SetActive(bShown);
	if (OpponentPicture)
		OpponentPicture->SetActive(bShown);
	if (IsValid(OpponentBoxer))
		OpponentBoxer->SetActorHiddenInGame(!bShown);
}

void UPG2PanelMenuCarrierFight::StartOnlineFightCountdown()
{
	if (OnlineSearch != EOnlineSearch::Idle)
		return;
	const UPG2ControllerOnlineSettings& Settings = *GetGameInstance()->GetControllerOnlineSettings();
	const int32 Least = Settings.GetInt(TEXT("EstimatedTimeMin"), OnlineFightConfig::Section, 5);
	const int32 Most = Settings.GetInt(TEXT("EstimatedTimeMax"), OnlineFightConfig::Section, 10);
	SearchTime = static_cast<float>(FMath::RandRange(Least, FMath::Max(Least, Most)));
	// Nobody believes in an estimate that is always right.
	FoundAt = FMath::FRandRange(-0.1f, 0.5f) * SearchTime;
	OnlineSearch = EOnlineSearch::Searching;
	ButtonFight->Disable();
	ButtonFight->SetActive(false);
	OnOnlineFightCountdownUpdate();
	GetGameInstance()->GetControllerOnlineFight()->FindOpponent(
		FSimpleDelegate::CreateWeakLambda(this, [this] { bOpponentReady = true; }));
}

void UPG2PanelMenuCarrierFight::OnOnlineFightCountdownUpdate()
{
	const int32 Seconds = FMath::Max(FMath::TruncToInt(SearchTime), 0);
	CenterBackground->SetNotice(GetText(TEXT("SEARCHING_OPPONENT")), FString(),
		GetText(TEXT("ESTIMATED_TIME")).Replace(TEXT("<X>"), *FString::FromInt(Seconds)));
	if (SearchTime > FoundAt || !bOpponentReady)
		return;
	OnlineSearch = EOnlineSearch::Found;
	SetupOpponentProfile();
	ShowEvent();
	const int32 Points = GetGameInstance()->GetControllerOnlineFight()->GetGhostInfo().RegionalScore;
	CenterBackground->SetNotice(GetText(TEXT("OPPONENT_FOUND")),
		FText::FromStringTable(TEXT("ONLINE FIGHTS"), TEXT("X_POINTS"))
			.ToString()
			.Replace(TEXT("<X>"), *FString::FromInt(Points)),
		FString());
	ShowOpponentSide(true);
	BackButton->SetActive(false);
	StartPvpCountdown(FSimpleDelegate::CreateWeakLambda(this, [this] { Leave(true); }));
}

void UPG2PanelMenuCarrierFight::StopOnlineSearch()
{
	if (OnlineSearch == EOnlineSearch::Searching)
		GetGameInstance()->GetControllerOnlineFight()->CancelOpponentSearch();
	OnlineSearch = EOnlineSearch::None;
	StopPvpCountdown();
	ButtonFight->SetActive(true);
}

void UPG2PanelMenuCarrierFight::StartPvpCountdown(const FSimpleDelegate& OnFinished)
{
	CountDown = CountDownSeconds;
	OnCountDownFinished = OnFinished;
}

void UPG2PanelMenuCarrierFight::StopPvpCountdown()
{
	CountDown = 0.0f;
	OnCountDownFinished.Unbind();
	CountDownText->SetActive(false);
}

void UPG2PanelMenuCarrierFight::TickOnlineFight(float DeltaSeconds)
{
	if (OnlineSearch == EOnlineSearch::Searching)
	{
		SearchTime -= DeltaSeconds;
		OnOnlineFightCountdownUpdate();
	}
	if (CountDown <= 0.0f)
		return;
	const int32 Before = FMath::CeilToInt(CountDown);
	CountDown -= DeltaSeconds;
	const int32 Now = FMath::CeilToInt(CountDown);
	// The last second is for the look at the opponent.
	CountDownText->SetText(FString::FromInt(Now - 1));
	CountDownText->SetActive(Now > 1);
	if (Now != Before && Now > 1)
		Owner->PlayUISound(GetAssets()->GetSound(GetAssets()->FindSound(TEXT("CUE_GUI_SubMenuReveal_type_A"))));
	if (CountDown <= 0.0f)
		std::exchange(OnCountDownFinished, {}).ExecuteIfBound();
}
