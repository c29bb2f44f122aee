#include "UMG/Common/PG2SnowParticleWidget.h"

#include "UMG/Common/PG2Image.h"

void UPG2SnowParticleWidget::Spawn(UPG2ParticleEmitterWidget* EmitterWidget)
{
	Super::Spawn(EmitterWidget);
	const float Scale = FMath::FRandRange(RandomScaleRange.X, RandomScaleRange.Y);
	SetRenderScale({Scale, Scale});
	if (ImageRef && !TextureIdsToRandomizeRef.IsEmpty())
		ImageRef->ShowAtlasItem(TextureIdsToRandomizeRef[FMath::RandRange(0, TextureIdsToRandomizeRef.Num() - 1)]);
}
