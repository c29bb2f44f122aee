#include "Fight/PG2EntranceManager.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2Ring.h"
#include "Fight/PlayMontage.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2PanelBoosts.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/PG2VipManager.h"
#include "Training/PG2TutorialManager.h"
#include "TWAudioStatics.h"
#include "World/CapsuleComponent.h"
#include "World/MatineeActor.h"

namespace
{
const TCHAR* const EntranceTracks[] = {TEXT("1_Entrance_80sELECTRO_105bpm_L"), TEXT("2_Entrance_Darkstep_120bpm"),
	TEXT("3_Entrance_EDM_TRAP_130bpm_L"), TEXT("4_Entrance_HEAVY_120bpm_L"), TEXT("5_Entrance_HIPHOP_120bpm_L"),
	TEXT("6_Entrance_ROCK_150bpm_L"), TEXT("7_Entrance_ROCK_TRAP_75bpm_L"), TEXT("8_Entrance_SEMIPOP_170bpm"),
	TEXT("9_Entrance_TECHNO_128bpm"), TEXT("10_Entrance_150bpm_L2")};
constexpr float MusicFadeTime = 1.0f;
/** From the middle of the ring, while the boxers are presented. */
constexpr float PrefightDistance = 120.0f;
/** First there is something to see: how the boxers meet, and how they go to their corners. */
constexpr float PrefightBoostDelay = 1.5f;
constexpr float BreakBoostDelay = 3.5f;
}

void APG2EntranceManager::Initialize(
	APG2BoxerFight* InPlayerBoxer, APG2BoxerFight* InOpponentBoxer, const FTransform& InStartPoint)
{
	PlayerBoxer = InPlayerBoxer;
	OpponentBoxer = InOpponentBoxer;
	StartPoint = InStartPoint;
	FightState = GetGameStateFight(this);
	if (FightState)
		FightState->OnFightStateChanged.AddDynamic(this, &APG2EntranceManager::OnFightStateChanged);
	if (UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>())
		Game->OnApplicationWillDeactivate.AddUObject(this, &APG2EntranceManager::HideToTapSkippPanel);
}

void APG2EntranceManager::HideToTapSkippPanel()
{
	// Whoever comes back taps to see the game again, not to miss the scene.
	bSceneSeen = false;
}

void APG2EntranceManager::AddPhaseSettings(EntrancePhase Phase, const FEntrancePhaseSetting& Setting)
{
	PhaseSetting.Add(Phase, Setting);
	if (Setting.Matinee)
		Setting.Matinee->OnFinished.AddWeakLambda(this,
			[this, Phase]
			{
				if (CurrentPhase == Phase)
					FinishEntrancePhase(FightState->EntrancePhase);
			});
}

void APG2EntranceManager::OnFightStateChanged(uint8 NewState, bool force, bool onlyBroadcast)
{
	const EFightState State = static_cast<EFightState>(NewState);
	if (State == EFightState::FS_GettingUp || State == EFightState::FS_ClinchOut || State == EFightState::FS_SpecialOut)
		return;
	// The next scene of the same entrance.
	if (!onlyBroadcast)
	{
		bSkipHandled = false;
		bWaitsForOpponent = false;
		GetWorldTimerManager().ClearTimer(SkipTimer);
	}
	// Each scene of the entrance has its own song, and two beats at once are noise.
	UTWAudioStatics::StopAllMusic(State == EFightState::FS_Entrance ? 0.0f : MusicFadeTime);
	ShowProps(false);
	if (State == EFightState::FS_Entrance)
		return PlayCurrentEntrance();
	UPG2ControllerSound::StartHall();
	CurrentPhase = EntrancePhase::EP_Max;
	GetWorldTimerManager().ClearTimer(BoostTimer);
	if (State == EFightState::FS_PreFight || State == EFightState::FS_Break)
		GetWorldTimerManager().SetTimer(BoostTimer, this, &APG2EntranceManager::ShowBoostPanel,
			State == EFightState::FS_PreFight ? PrefightBoostDelay : BreakBoostDelay);
	if (State == EFightState::FS_PreFight)
	{
		UTWAudioStatics::PlayMusic(TEXT("breakmusic2"));
		PlacePrefight();
	}
}

void APG2EntranceManager::ShowBoostPanel()
{
	if (WillOfferBoosts())
		GetGameInstance<UPG2GameInstance>()->GetMenuHUD()->ChangeMenuState(UPG2PanelBoosts::StaticClass());
}

bool APG2EntranceManager::WillOfferBoosts() const
{
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	const bool bOver = FightState->RoundIndex >= FightState->FightConfig.RoundsCount;
	return Career && !Career->SkipBoostScreen && !bOver && !FightState->GetIsInStage0() && Game->GetMenuHUD();
}

// --- The phases

void APG2EntranceManager::PlayCurrentEntrance()
{
	if (FightState->EntrancePhase != EEntrancePhase::EP_ArenaShowing && !FightState->GetIsInStage0())
		FOnScreenMessages::Get().Add(5.0f, FColor::Cyan, TEXT("APG2EntranceManager::ChooseAndPlayEntranceForBoxer()"));
	switch (FightState->EntrancePhase)
	{
	case EEntrancePhase::EP_ArenaShowing:
		UTWAudioStatics::PlayMusic(TEXT("arenashowing"));
		return PlayPhase(EntrancePhase::EP_ArenaShowing, PlayerBoxer);
	case EEntrancePhase::EP_PlayerEntrance:
		PlayTrack();
		return PlayPhase(ChooseEntrance(PlayerBoxer), PlayerBoxer);
	case EEntrancePhase::EP_OpponentEntrance:
		PlayTrack();
		return PlayPhase(ChooseEntrance(OpponentBoxer), OpponentBoxer);
	}
}

EntrancePhase APG2EntranceManager::ChooseEntrance(const APG2BoxerFight* Boxer) const
{
	if (FightState->GetIsInStage0())
		return Boxer == PlayerBoxer ? EntrancePhase::EP_Stage0Player : EntrancePhase::EP_Stage0Opponent;
	static constexpr EntrancePhase VipEntrances[] = {
		EntrancePhase::EP_BoxerVIPEntrance1, EntrancePhase::EP_BoxerVIPEntrance2, EntrancePhase::EP_BoxerVIPEntrance3};
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2PlayerProfile* Owner = Boxer ? Boxer->GetPlayerProfile() : nullptr;
	const UPG2VipManager* Vips = UPG2VipManager::Find(Game);
	const int32 VipLevel = Owner && Vips ? Vips->GetVipLevelForProfile(*Owner) : 0;
	if (VipLevel > 0 && PhaseSetting.Contains(VipEntrances[VipLevel - 1]))
		return VipEntrances[VipLevel - 1];

	const bool bBoss = Boxer == OpponentBoxer && Game && FFightMode::Chosen(*Game).bBoss;
	return bBoss && PhaseSetting.Contains(EntrancePhase::EP_BossEntrance1) ? EntrancePhase::EP_BossEntrance1
																		   : EntrancePhase::EP_BoxerNormalEntrance1;
}

void APG2EntranceManager::PlayPhase(EntrancePhase Phase, APG2BoxerFight* Boxer)
{
	CurrentPhase = Phase;
	const FEntrancePhaseSetting* Setting = PhaseSetting.Find(Phase);
	if (!Setting || !Setting->Matinee)
		return FinishEntrancePhase(FightState->EntrancePhase);

	// Each player sees his own boxer come first. The other one waits where he isn't in the way.
	const FVector Start = StartPoint.GetLocation();
	for (APG2BoxerFight* Other : {PlayerBoxer, OpponentBoxer})
	{
		if (!Other)
			continue;
		Other->SetActorHiddenInGame(Other != Boxer);
		Other->TeleportTo(Other == Boxer ? Start : FVector(-Start.X, -Start.Y, Start.Z), StartPoint.Rotator());
	}
	PlayMontage(Boxer, Setting->BoxerAnimation);
	ShowProps(true);
	AllowTapLater();
	FightState->SetCurrentActiveMatineeAndPlay(Setting->Matinee);
}

void APG2EntranceManager::AllowTapLater()
{
	constexpr float FirstLook = 2.0f;
	bSceneSeen = false;
	GetWorldTimerManager().SetTimer(
		TapTimer, [this] { bSceneSeen = true; }, FirstLook);
}

void APG2EntranceManager::PlayTrack()
{
	// The first song is heard every other time.
	LastTrack = LastTrack == 0 ? 1 + FMath::RandHelper(static_cast<int32>(std::size(EntranceTracks)) - 1) : 0;
	UTWAudioStatics::PlayMusic(EntranceTracks[LastTrack]);
}

void APG2EntranceManager::ShowProps(bool bShown) const
{
	// Who comes in first is announced by the arena's lights.
	const bool bArena = CurrentPhase == EntrancePhase::EP_ArenaShowing;
	const FEntrancePhaseSetting* Setting = PhaseSetting.Find(bArena ? ChooseEntrance(PlayerBoxer) : CurrentPhase);
	for (const APG2BoxerFight* Boxer : {PlayerBoxer, OpponentBoxer})
		ShowCloak(Boxer, bShown && Setting ? Setting->Cloak : ECloakRule::None);
	if (!Setting)
		return;
	for (AActor* Prop : Setting->Props)
	{
		if (Prop)
			Prop->SetActorHiddenInGame(!bShown);
	}
}

void APG2EntranceManager::ShowCloak(const APG2BoxerFight* Boxer, ECloakRule Rule)
{
	if (!Boxer)
		return;
	const bool bUsualBody = !Boxer->CustomizationComponent->GetWornItem(ECustomizableAppearanceType::ECAT_Body);
	Boxer->MeshCloak->SetVisibility(Rule == ECloakRule::Always || (Rule == ECloakRule::OverUsualBody && bUsualBody));
}

void APG2EntranceManager::FinishEntrancePhase(EEntrancePhase Phase)
{
	FightState->EntrancePhaseFinished(Phase);
}

void APG2EntranceManager::PlacePrefight() const
{
	if (!PlayerBoxer || !OpponentBoxer)
		return;
	FVector Middle = FightState->Ring ? FightState->Ring->GetActorLocation() : FVector::ZeroVector;
	Middle.Z += PlayerBoxer->CapsuleComponent->GetScaledCapsuleHalfHeight();
	const FVector Aside(0.0f, PrefightDistance, 0.0f);
	PlayerBoxer->TeleportTo(Middle - Aside, FRotator(0.0f, 90.0f, 0.0f));
	OpponentBoxer->TeleportTo(Middle + Aside, FRotator(0.0f, -90.0f, 0.0f));
	PlayerBoxer->SetActorHiddenInGame(false);
	OpponentBoxer->SetActorHiddenInGame(false);
}

bool APG2EntranceManager::IsTapToSkipEnabled() const
{
	const EFightState State = FightState->FightState;
	// There are other ways to look at it, and then the result.
	if (State == EFightState::FS_Summary)
		return true;
	// Whoever is in a ring for the first time sees all of it.
	if (FightState->TutorialManager && FightState->TutorialManager->IsInStage0())
		return false;
	if (State == EFightState::FS_Entrance)
		return bSceneSeen;
	// Whoever taps his way through the entrance, or still taps his punches, shall see what he can take into the ring.
	return (State == EFightState::FS_PreFight || State == EFightState::FS_Break) && !WillOfferBoosts();
}

void APG2EntranceManager::OnTapToSkip()
{
	if (!IsTapToSkipEnabled())
		return;
	if (FightState->FightState == EFightState::FS_Summary)
		return FightState->OnPlayerSkip.Broadcast();
	if (std::exchange(bSkipHandled, true))
		return;
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerOnlineFight* Online = Game ? Game->GetControllerOnlineFight() : nullptr;
	if (FightState->FightState == EFightState::FS_Entrance && Online && Online->IsOnlineFightInProgress())
		SkipWithOpponent();
	else
		FightState->RequestSkip();
}

void APG2EntranceManager::SkipWithOpponent()
{
	bWaitsForOpponent = true;
	const float Delay = GetGameInstance<UPG2GameInstance>()->GetControllerOnlineFight()->GetEntranceSkipDelay();
	if (Delay > 0.0f)
		GetWorldTimerManager().SetTimer(SkipTimer, this, &APG2EntranceManager::SkipEntrance, Delay);
}

void APG2EntranceManager::SkipEntrance()
{
	if (FightState->FightState == EFightState::FS_Entrance)
		FightState->RequestSkip();
}
