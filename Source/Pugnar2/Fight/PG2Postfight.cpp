#include "Fight/PG2Postfight.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2Boxer.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PlayMontage.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "World/CameraActor.h"

namespace
{
// A wait, a reaction and a mood of one boxer have their counterparts for the other one.
constexpr int32 LastWait = 9;
constexpr int32 FirstAndLastReaction = 10 + 25;
constexpr int32 FirstAndLastLoop = 26 + 35;

/** Animations that fit equally well. */
struct FChoice
{
	uint8 Options[6];
	uint8 Count;

	template <typename... T>
	constexpr FChoice(T... InOptions) : Options{static_cast<uint8>(InOptions)...}, Count(sizeof...(T))
	{
	}
	int32 Pick() const { return Options[FMath::RandHelper(Count)]; }
};

constexpr FChoice GoodReactions(10, 11, 12, 15, 16, 21);
constexpr FChoice BadReactions(20, 23, 24, 25);
constexpr FChoice GoodMoods(26, 27, 28);

/** In the order of EPostfightAnimSet. */
constexpr struct
{
	FChoice Wait;
	FChoice Reaction;
	FChoice Loop;
	bool bOtherSocket;
} Sets[] = {
	{{0, 1}, GoodReactions, GoodMoods, true},
	{{0, 1}, {11}, {27}, true},
	{{2, 3}, GoodReactions, GoodMoods, true},
	{{2, 3}, {13}, {30, 31}, true},
	{{2, 3}, {14}, {32, 33}, false},
	{{4, 5}, {15}, {28, 29}, true},
	{{4, 5}, {16}, {26, 27}, true},
	{{4}, {17, 18}, {30, 31}, true},
	{{4, 5}, {19}, {32, 33}, false},
	{{4, 5}, {20}, {34, 35}, false},
	{{6, 7}, {21}, {28, 29}, true},
	{{6, 7}, {22}, {30, 31}, false},
	{{6, 7}, BadReactions, {34, 35}, false},
	{{8, 9}, {24}, {34}, true},
	{{9}, BadReactions, {35}, false},
};
static_assert(std::size(Sets) == static_cast<size_t>(EPostfightAnimSet::EPAS_Max));

/** What somebody plays who was better by that much. */
EPostfightAnimSet ChooseWinnersSet(const FFightResults& Results)
{
	const float Mine = Results.Boxer1LanedHits;
	const float Others = Results.Boxer2LandedHits;
	if (Mine >= 1.5f * Others)
		return EPostfightAnimSet::EPAS_A2V;
	if (Mine >= 1.2f * Others || Results.Boxer2Damage >= 1.5f * Results.Boxer1Damage)
		return EPostfightAnimSet::EPAS_B2V;
	if (Others < 1.2f * Mine && Results.Boxer2Damage < 1.3f * Results.Boxer1Damage)
		return FMath::RandBool() ? EPostfightAnimSet::EPAS_C2Q : EPostfightAnimSet::EPAS_C2V;
	return EPostfightAnimSet::EPAS_D2Q;
}

EPostfightAnimSet ChooseLosersSet(const FFightResults& Results)
{
	const float Mine = Results.Boxer1LanedHits;
	const float Others = Results.Boxer2LandedHits;
	if (Others >= 1.5f * Mine)
		return EPostfightAnimSet::EPAS_E2Z;
	if (Others >= 1.2f * Mine || Results.Boxer1Damage >= 1.5f * Results.Boxer2Damage)
		return EPostfightAnimSet::EPAS_D2Z;
	if (Mine < 1.2f * Others && Results.Boxer1Damage < 1.3f * Results.Boxer2Damage)
		return FMath::RandBool() ? EPostfightAnimSet::EPAS_C2Y : EPostfightAnimSet::EPAS_C2Z;
	return EPostfightAnimSet::EPAS_B2Y;
}

void AddRounds(const TArray<FFightStatistic>& Rounds, int32& Knockdowns, int32& Damage, int32& Landed, int32& Blocked)
{
	for (const FFightStatistic& Round : Rounds)
	{
		Knockdowns += Round.OpponentsKDs;
		Damage += static_cast<int32>(Round.DealedDamage);
		Landed += Round.PunchLanded;
		Blocked += Round.Blocks;
	}
}
}

APG2Postfight::APG2Postfight()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2Postfight::PreInit()
{
	constexpr float SecondsBetweenLooks = 0.1f;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (GetNetMode() != NM_Client || !Fight)
		return OnInitReady.Broadcast();
	if (Fight->IsResultKnown())
	{
		FOnScreenMessages::Get().Add(30.0f, FColor::Yellow, TEXT("On Init Ready brodcasted!!!! "));
		return OnInitReady.Broadcast();
	}
	FOnScreenMessages::Get().Add(30.0f, FColor::Yellow, TEXT("On Init Ready Waiting... "));
	FTimerHandle Next;
	GetWorldTimerManager().SetTimer(Next, this, &APG2Postfight::PreInit, SecondsBetweenLooks);
}

void APG2Postfight::Init(APG2Boxer* Player, APG2Boxer* Opponent, ACameraActor* cam,
	ASkeletalMeshActor* playerCamHandler, ASkeletalMeshActor* opponentCamHandler, ASkeletalMeshActor* commonCamHandler)
{
	PlayerBoxer = Player;
	OpponentBoxer = Opponent;
	Camera = cam;
	PlayerCameraHandler = playerCamHandler;
	OpponentCameraHandler = opponentCamHandler;
	CommonCameraHandler = commonCamHandler;
	isPlayerShown = true;
	bCommonCamera = true;
	PostfightState = EPostfightState::EPS_None;

	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	if (UPG2ControllerSound* Sound = Game ? Game->GetControllerSound() : nullptr)
		Sound->PlaySound2D(ESounds::Applause);
	SetSequence(ReadResults());
	FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("Postfight choosen!"));
}

FFightResults APG2Postfight::ReadResults() const
{
	FFightResults Results;
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2CurrentFightController* Fight = Game ? Game->GetFightController() : nullptr;
	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	if (!Fight || !Career)
		return Results;

	const EFightResult Result = Career->GetLastFightResult();
	Results.Boxer1isWinner = IsWin(Result);
	Results.Draw = Result == EFightResult::EFR_Draw;
	Results.Boxer1KO = Result == EFightResult::EFR_WinByKD;
	Results.Boxer2KO = Result == EFightResult::EFR_LoseByKD;

	int32 PlayerBlocks = 0;
	int32 OpponentBlocks = 0;
	AddRounds(
		Fight->PlayerRoundStatistics, Results.Boxer1KD, Results.Boxer1Damage, Results.Boxer1LanedHits, PlayerBlocks);
	AddRounds(Fight->OpponentRoundStatistics, Results.Boxer2KD, Results.Boxer2Damage, Results.Boxer2LandedHits,
		OpponentBlocks);
	Results.Boxer1LanedHits = FMath::Max(Results.Boxer1LanedHits - OpponentBlocks, 0);
	Results.Boxer2LandedHits = FMath::Max(Results.Boxer2LandedHits - PlayerBlocks, 0);
	if (Fight->PlayerRoundStatistics.IsValidIndex(Fight->GetCurrentRound()))
	{
		Results.Boxer1HP = Fight->PlayerRoundStatistics[Fight->GetCurrentRound()].Hpleft;
		Results.Boxer2HP = Fight->OpponentRoundStatistics[Fight->GetCurrentRound()].Hpleft;
	}
	return Results;
}

void APG2Postfight::SetSequence(const FFightResults& FightResult)
{
	AddExperience(FightResult);
	SetPlayerSequence(ChooseAnimSet(FightResult));
}

void APG2Postfight::AddExperience(const FFightResults& Results) const
{
	UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	const APG2GameStateFight* State = GetGameStateFight(this);
	if (!Fight || Fight->PlayerRoundStatistics.IsEmpty())
		return;
	FFightStatistic& Statistic = Fight->PlayerRoundStatistics[0];
	if (Results.Boxer1isWinner && State)
	{
		const FFightConfig& Config = State->FightConfig;
		const int32 SecondsLeft = Config.RoundLength - State->RoundTime
			+ FMath::Max(0, Config.RoundLength * (Config.RoundsCount - State->RoundIndex - 1));
		const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
		if (UPG2ControllerSound* Sound = Game && SecondsLeft > 0 ? Game->GetControllerSound() : nullptr)
			Sound->PlaySound2D(ESounds::Bell);
		Statistic.AddExperience(FMath::Max(FMath::TruncToInt(EXPERIENCE_TIME_LEFT_BONUS * SecondsLeft), 0));
		Statistic.AddExperience(FMath::Max(FMath::TruncToInt(EXPERIENCE_HP_LEFT_BONUS * Results.Boxer1HP), 0));
	}
	if (Results.Draw)
		Statistic.AddExperience(EXPERIENCE_DRAW_FIGHT);
	if (Results.Boxer1KD == 0)
		Statistic.AddExperience(EXPERIENCE_CLEAN_SHEET);
}

EPostfightAnimSet APG2Postfight::ChooseAnimSet(const FFightResults& Results)
{
	const auto IsEasy = [&Results](float HP, int32 Knockdowns)
	{ return Results.Rounds <= 2 && HP >= 0.2f && Knockdowns < 2; };
	if (Results.Boxer1KO)
		return IsEasy(Results.Boxer1HP, Results.Boxer1KD) || Results.KOSpecial ? EPostfightAnimSet::EPAS_A2V
																			   : EPostfightAnimSet::EPAS_B2V;
	if (Results.Boxer2KO)
		return IsEasy(Results.Boxer2HP, Results.Boxer2KD) || Results.KOSpecial ? EPostfightAnimSet::EPAS_E2Z
																			   : EPostfightAnimSet::EPAS_D2Z;
	if (Results.Draw)
	{
		// Also for whoever fell more often.
		const int32 Lead = Results.Boxer1KD - Results.Boxer2KD;
		const bool bUneven = Lead < 0 || Lead >= 2;
		return bUneven && FMath::RandHelper(4) != 0 ? EPostfightAnimSet::EPAS_B2X : EPostfightAnimSet::EPAS_C2X;
	}
	return Results.Boxer1isWinner ? ChooseWinnersSet(Results) : ChooseLosersSet(Results);
}

void APG2Postfight::SetPlayerSequence(EPostfightAnimSet AnimSet)
{
	if (AnimSet >= EPostfightAnimSet::EPAS_Max)
		return;
	const auto& Set = Sets[static_cast<int32>(AnimSet)];
	PlayerSequence = {Set.Wait.Pick(), Set.Reaction.Pick(), Set.Loop.Pick()};
	OpponentSequence = {LastWait - PlayerSequence.Wait, FirstAndLastReaction - PlayerSequence.Reaction,
		FirstAndLastLoop - PlayerSequence.Loop};
	bCameraSocketFlag |= Set.bOtherSocket;
}

int32 APG2Postfight::FSequence::Get(EPostfightState State) const
{
	if (State < EPostfightState::EPS_Reaction)
		return Wait;
	return State == EPostfightState::EPS_Reaction ? Reaction : Loop;
}

float APG2Postfight::PlayNextAnim()
{
	constexpr float FirstOrbitTime = -PI / 3.0f;
	constexpr float UsualWait = 3.5f;
	const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	if (Career && IsKnockout(Career->GetLastFightResult()) && PostfightState < EPostfightState::EPS_Reaction)
	{
		// Nobody waits for the jury, but the camera is in front of the winner just as late.
		PostfightState = EPostfightState::EPS_Reaction;
		CameraOrbitTime = FirstOrbitTime + UsualWait;
	}
	else if (PostfightState < EPostfightState::EPS_Loop)
		PostfightState = static_cast<EPostfightState>(static_cast<int32>(PostfightState) + 1);
	if (PostfightState == EPostfightState::EPS_Wait1)
		CameraOrbitTime = FirstOrbitTime;

	const auto Play = [this](const APG2Boxer* Boxer, int32 Index)
	{
		if (!BoxerAnims.IsValidIndex(Index) || !BoxerAnims[Index])
			return 0.0f;
		// Whoever waits goes on with it.
		const UAnimInstance* Animation = Boxer ? Boxer->Mesh->GetAnimInstance() : nullptr;
		return Animation && Animation->Montage_IsPlaying(BoxerAnims[Index]) ? BoxerAnims[Index]->GetPlayLength()
																			: PlayMontage(Boxer, BoxerAnims[Index]);
	};
	constexpr uint64 AnimationLine = 7;
	FOnScreenMessages::Get().Add(AnimationLine, 1.0f, FColor::Red,
		PostfightState < EPostfightState::EPS_Reaction		  ? TEXT("Wait loop is playing")
			: PostfightState == EPostfightState::EPS_Reaction ? TEXT("Reaction is playing")
															  : TEXT("Reaction loop is playing"));
	Play(OpponentBoxer, OpponentSequence.Get(PostfightState));
	const float Length = Play(PlayerBoxer, PlayerSequence.Get(PostfightState));
	PlayCameraAnims(PlayerSequence.Get(PostfightState));
	if (PostfightState == EPostfightState::EPS_Reaction)
	{
		if (UPG2ControllerSound* Sound = Game ? Game->GetControllerSound() : nullptr)
			Sound->PlaySound2D(ESounds::CrowdApplause);
		OnReaction();
	}
	return Length;
}

void APG2Postfight::PlayCameraAnims(int32 Index) const
{
	if (!CameraAnims.IsValidIndex(Index))
		return;
	if (PostfightState == EPostfightState::EPS_Reaction)
	{
		PlayMontage(CommonCameraHandler, CameraAnims[Index]);
		return;
	}
	PlayMontage(PlayerCameraHandler, CameraAnims[Index]);
	PlayMontage(OpponentCameraHandler, CameraAnims[Index]);
}

// --- Cameras

void APG2Postfight::ChangeCamera()
{
	if (PostfightState < EPostfightState::EPS_Wait2)
		return;
	if (bCommonCamera)
	{
		bCommonCamera = false;
		return;
	}
	isPlayerShown = !isPlayerShown;
	bCommonCamera = isPlayerShown;
}

void APG2Postfight::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	CameraOrbitTime += DeltaSeconds;
	if (Camera && PlayerBoxer && OpponentBoxer)
		UpdateCamera();
}

void APG2Postfight::ShowSequences() const
{
	uint64 Line = 1;
	const auto ShowSequence = [&Line](const TCHAR* Boxer, const FSequence& Sequence)
	{
		const std::pair<const TCHAR*, int32> Parts[] = {{TEXT("wait loop"), Sequence.Wait},
			{TEXT("reaction"), Sequence.Reaction}, {TEXT("reaction loop"), Sequence.Loop}};
		for (const auto& [Part, Animation] : Parts)
			FOnScreenMessages::Get().Add(
				Line++, 1.0f, FColor::Green, FString::Printf(TEXT("%s %s%d"), Boxer, Part, Animation));
	};
	ShowSequence(TEXT("RightBoxer"), PlayerSequence);
	ShowSequence(TEXT("LeftBoxer"), OpponentSequence);
}

void APG2Postfight::UpdateCamera() const
{
	ShowSequences();
	const bool bLoop = PostfightState == EPostfightState::EPS_Loop;
	const FVector Middle = (PlayerBoxer->GetActorLocation() + OpponentBoxer->GetActorLocation()) * 0.5f;
	const FName Socket = bCameraSocketFlag == isPlayerShown ? TEXT("Camera2") : TEXT("Camera1");
	Camera->GetCameraComponent()->SetFieldOfView(bLoop ? 75.0f : 60.0f);

	const auto FindEye = [&](const ASkeletalMeshActor* Handler)
	{ return Handler ? Handler->GetSkeletalMeshComponent()->GetSocketLocation(Socket) : GetOrbitLocation(Middle); };
	if (!bCommonCamera)
	{
		const APG2Boxer* Shown = isPlayerShown ? PlayerBoxer : OpponentBoxer;
		LookFrom(FindEye(isPlayerShown ? PlayerCameraHandler : OpponentCameraHandler),
			Shown->Mesh->GetBoneLocation(TEXT("b_Cam")));
	}
	else if (bLoop || PostfightState == EPostfightState::EPS_Wait1)
	{
		LookFrom(GetOrbitLocation(Middle), Middle - FVector(0.0f, 0.0f, 50.0f));
	}
	else
	{
		LookFrom(FindEye(CommonCameraHandler), Middle + FVector(0.0f, 0.0f, 25.0f));
	}
}

FVector APG2Postfight::GetOrbitLocation(const FVector& Middle) const
{
	constexpr float Radius = 300.0f;
	constexpr float Height = 220.0f;
	const FVector Between = OpponentBoxer->GetActorLocation() - PlayerBoxer->GetActorLocation();
	const FVector Side = FVector(-Between.Y, Between.X, 0.0f).GetSafeNormal();
	const FVector Along(-Side.Y, Side.X, 0.0f);
	const float Angle = CameraOrbitTime * 0.5f;
	return Middle + Side * (Radius * FMath::Cos(Angle)) + Along * (Radius * FMath::Sin(Angle))
		+ FVector(0.0f, 0.0f, Height);
}

void APG2Postfight::LookFrom(const FVector& Eye, const FVector& Target) const
{
	Camera->SetActorLocationAndRotation(Eye, (Target - Eye).Rotation());
}
