/*
 * Gives a snow particle a random picture and size for each flight. Without a picture to draw it
 * flies on with the looks it had.
 */
#include "UMG/Common/PG2SnowParticleWidget.h"

#include "UMG/Common/PG2Image.h"

void UPG2SnowParticleWidget::Spawn(UPG2ParticleEmitterWidget* EmitterWidget)
{
	Super::Spawn(EmitterWidget);
	const int32 Count = TextureIdsToRandomizeRef.Num();
	const FString Picture = Count > 0 ? TextureIdsToRandomizeRef[FMath::RandHelper(Count)] : FString();
	if (!ImageRef || Picture.IsEmpty())
		return;
	ImageRef->ShowAtlasItem(Picture);
	const float Scale = FMath::FRandRange(RandomScaleRange.X, RandomScaleRange.Y);
	ImageRef->SetRenderScale({Scale, Scale});
}
