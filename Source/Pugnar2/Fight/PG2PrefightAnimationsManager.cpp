#include "Fight/PG2PrefightAnimationsManager.h"

#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2Boxer.h"
#include "Fight/PlayMontage.h"
#include "Offers/PG2PanelBoosts.h"
#include "World/CameraActor.h"
#include "World/MatineeActor.h"

APG2PrefightAnimationsManager::APG2PrefightAnimationsManager()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2PrefightAnimationsManager::Init(APG2Boxer* boxerA, APG2Boxer* boxerB, ACameraActor* cameraActor,
	ASkeletalMeshActor* camhandler, AMatineeActor* FadeMatinee)
{
	Boxer1 = boxerA;
	Boxer2 = boxerB;
	Camera = cameraActor;
	CameraHandler = camhandler;
	Fade = FadeMatinee;
	SequenceIndex = 0;
	isInit = true;
}

void APG2PrefightAnimationsManager::AddSequence(
	PrefightCameraAnims CameraAnim, PrefightBoxersAnimations BoxerAnim, bool LookAtPlayer)
{
	const auto Find = [](const TArray<UAnimMontage*>& Montages, int32 Index)
	{ return Montages.IsValidIndex(Index) ? Montages[Index] : nullptr; };
	FCameraSequence Shot;
	Shot.Camera = Find(CameraAnims, static_cast<int32>(CameraAnim));
	Shot.BoxerAnim = Find(BoxerAnims, static_cast<int32>(BoxerAnim));
	Shot.Boxer = LookAtPlayer ? Boxer1 : Boxer2;
	Shot.LookAtPlayer = LookAtPlayer;
	Sequences.Add(Shot);
}

int32 APG2PrefightAnimationsManager::RandomAnimation() const
{
	constexpr int32 ShotsPerVariant = 3;
	return ShotsPerVariant * FMath::RandHelper(3);
}

bool APG2PrefightAnimationsManager::ChangeBoxerAnimation()
{
	if (SequenceIndex >= Sequences.Num())
		return true;
	const FCameraSequence& Shot = Sequences[SequenceIndex++];
	PlayMontage(Shot.Boxer, Shot.BoxerAnim);
	PlayMontage(CameraHandler, Shot.Camera);
	bLookAtPlayer = Shot.LookAtPlayer;
	PlayFade();
	UpdateCameraPosition();

	constexpr int32 Wait = static_cast<int32>(PrefightBoxersAnimations::PBA_PrefightWait);
	if (BoxerAnims.IsValidIndex(Wait))
		PlayMontage(Shot.Boxer == Boxer1 ? Boxer2 : Boxer1, BoxerAnims[Wait]);
	return false;
}

void APG2PrefightAnimationsManager::PlayFade()
{
	if (Fade)
		Fade->Play();
}

void APG2PrefightAnimationsManager::Tick(float DeltaTime)
{
	Super::Tick(DeltaTime);
	UpdateCameraPosition();
}

void APG2PrefightAnimationsManager::UpdateCameraPosition()
{
	const APG2Boxer* Shown = bLookAtPlayer ? Boxer1 : Boxer2;
	if (!CameraHandler || !Camera || !Shown)
		return;
	CameraHandler->SetActorRotation(FRotator(0.0f, bLookAtPlayer ? 0.0f : 90.0f, 0.0f));
	const FVector Eye = CameraHandler->GetSkeletalMeshComponent()->GetSocketLocation(TEXT("Camera1"));
	const FVector Target = Shown->Mesh->GetBoneLocation(TEXT("b_Cam"));
	FRotator Rotation = (Target - Eye).Rotation();
	Rotation.Yaw += UPG2PanelBoosts::GetCameraTurn(*Camera);
	Camera->SetActorLocationAndRotation(Eye, Rotation);
}
