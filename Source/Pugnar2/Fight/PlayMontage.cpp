#include "Fight/PlayMontage.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "World/Actor.h"

float PlayMontage(const AActor* Actor, UAnimMontage* Montage)
{
	const USkeletalMeshComponent* Mesh = Actor ? Actor->FindComponentByClass<USkeletalMeshComponent>() : nullptr;
	UAnimInstance* Animation = Mesh ? Mesh->GetAnimInstance() : nullptr;
	return Animation && Montage ? Animation->Montage_Play(Montage) : 0.0f;
}
