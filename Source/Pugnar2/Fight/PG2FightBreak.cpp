#include "Fight/PG2FightBreak.h"

#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2Boxer.h"
#include "Fight/PlayMontage.h"
#include "Offers/PG2PanelBoosts.h"
#include "World/CameraActor.h"

APG2FightBreak::APG2FightBreak()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2FightBreak::Init(
	APG2Boxer* InPlayerBoxer, APG2Boxer* InOpponentBoxer, ASkeletalMeshActor* hostess, ACameraActor* cam)
{
	PlayerBoxer = InPlayerBoxer;
	OpponentBoxer = InOpponentBoxer;
	Hostess = hostess;
	BreakCamera = cam;
	AnimStep = BreakBoxerAnimStep::BBAS_Start;
	Elapsed = 0.0f;
	bInited = true;
	bCameraOnBoxer = true;
	bHostessStarted = false;
	CameraTurn = 0.0f;
}

void APG2FightBreak::Tick(float DeltaSeconds)
{
	constexpr float HostessTime = 8.4f, TurnSpeed = 6.0f;
	Super::Tick(DeltaSeconds);
	if (!bInited)
		return;
	Elapsed += DeltaSeconds;
	// Whoever chooses sees only one half of the ring.
	const float Turn = BreakCamera ? UPG2PanelBoosts::GetCameraTurn(*BreakCamera) : 0.0f;
	CameraTurn = FMath::FInterpTo(CameraTurn, Turn, DeltaSeconds, TurnSpeed);
	PlaceCamera();
	// The camera follows in the next frame, when she has taken her pose.
	if (!bHostessStarted && Elapsed >= HostessTime)
		StartHostess();
}

void APG2FightBreak::StartHostess()
{
	bHostessStarted = true;
	PlayMontage(Hostess, HostessMontage);
	// She comes too late for boxers who are on their way back.
	if (!Hostess || AnimStep >= BreakBoxerAnimStep::BBAS_ToCenter)
		return;
	Hostess->SetActorHiddenInGame(false);
	bCameraOnBoxer = false;
}

void APG2FightBreak::PlaceCamera() const
{
	if (!BreakCamera)
		return;
	if (bCameraOnBoxer && PlayerBoxer)
	{
		// He sits lower than he stands, and the camera is made for both.
		const FVector Eye = PlayerBoxer->Mesh->GetSocketLocation(TEXT("b_CamSocket"));
		BreakCamera->SetActorLocationAndRotation(Eye, (PlayerBoxer->GetSpineLocation() - Eye).Rotation());
	}
	else if (!bCameraOnBoxer && Hostess)
		BreakCamera->SetActorTransform(Hostess->GetSkeletalMeshComponent()->GetSocketTransform(TEXT("b_Cam")));
	FRotator Rotation = BreakCamera->GetActorRotation();
	Rotation.Yaw += CameraTurn;
	BreakCamera->SetActorRotation(Rotation);
}

void APG2FightBreak::ShowBoxer()
{
	bCameraOnBoxer = true;
	if (Hostess)
		Hostess->SetActorHiddenInGame(true);
	// Until the next frame, it would show the ring without her.
	PlaceCamera();
}

void APG2FightBreak::OnBreakEnd()
{
	ShowBoxer();
	bInited = false;
}

float APG2FightBreak::PlayNextAnim(APG2Boxer* boxer)
{
	/** What is played in a step, and where the player's boxer goes from there. */
	static constexpr struct
	{
		BreakBoxerAnim Animation;
		BreakBoxerAnimStep Next;
	} Steps[] = {
		{BreakBoxerAnim::BBA_Start1, BreakBoxerAnimStep::BBAS_ToCorner},
		{BreakBoxerAnim::BBA_Start2, BreakBoxerAnimStep::BBAS_Loop},
		{BreakBoxerAnim::BBA_Loop1, BreakBoxerAnimStep::BBAS_Loop},
		{BreakBoxerAnim::BBA_End1, BreakBoxerAnimStep::BBAS_End},
		{BreakBoxerAnim::BBA_End2, BreakBoxerAnimStep::BBAS_End},
	};
	constexpr int32 LoopCount = 3;
	if (AnimStep > BreakBoxerAnimStep::BBAS_End)
		return 0.0f;
	const auto& Step = Steps[static_cast<int32>(AnimStep)];
	int32 Index = static_cast<int32>(Step.Animation);
	if (AnimStep == BreakBoxerAnimStep::BBAS_Loop)
		Index += FMath::RandHelper(LoopCount);
	if (boxer == PlayerBoxer)
		AnimStep = Step.Next;
	return BoxerMontages.IsValidIndex(Index) ? PlayMontage(boxer, BoxerMontages[Index]) : 0.0f;
}

void APG2FightBreak::SetAnimStep(BreakBoxerAnimStep Step)
{
	AnimStep = Step;
	if (Step != BreakBoxerAnimStep::BBAS_ToCenter)
		return;
	ShowBoxer();
	// The player's boxer comes last, since he ends the step.
	PlayNextAnim(OpponentBoxer);
	PlayNextAnim(PlayerBoxer);
}
