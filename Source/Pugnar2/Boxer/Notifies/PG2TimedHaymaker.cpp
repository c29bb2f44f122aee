#include "Boxer/Notifies/PG2TimedHaymaker.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"

void UPG2TimedHaymaker::NotifyBegin(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration)
{
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->BeginHaymakerWindow(TotalDuration);
}

void UPG2TimedHaymaker::NotifyTick(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime)
{
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->AdvanceHaymakerWindow(FrameDeltaTime);
}

void UPG2TimedHaymaker::NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->EndHaymakerWindow();
}
