#include "Boxer/Notifies/PG2NotifySlomo.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Fight/PG2WorldSettings.h"
#include "World/World.h"

void UPG2NotifySlomo::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2WorldSettings* Settings = Cast<APG2WorldSettings>(MeshComp->GetWorld()->GetWorldSettings());
	if (!Settings)
		return;
	if (Duration < 0.0f)
		Settings->SlowMotion.BlendTo(FinalSlomo, BlendInTime, BlendFunc);
	else
		Settings->SlowMotion.Start(
			{.Dilation = FinalSlomo, .Hold = Duration, .BlendIn = BlendInTime, .BlendOut = BlendOutTime});
}
