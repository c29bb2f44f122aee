#include "Scene/PictureMood.h"

#include "Core/IntRect.h"
#include "Platform/Picture.h"
#include "UI/Canvas/MaterialInterface.h"
#include "World/Actor.h"
#include "World/CameraComponent.h"

FPictureMood FPictureMood::Read(const AActor* ViewTarget)
{
	FPictureMood Mood;
	const UCameraComponent* Camera = ViewTarget ? ViewTarget->FindComponentByClass<UCameraComponent>() : nullptr;
	if (!Camera)
		return Mood;
	const FPostProcessSettings& Settings = Camera->PostProcessSettings;
	Mood.Blur = FMath::Clamp(Settings.DepthOfFieldScale, 0.0f, 1.0f);
	Mood.SharpDistance = Settings.DepthOfFieldFocalRegion;
	constexpr float ShareOfIntensity = 0.004f;
	if (Settings.bOverride_SceneFringeIntensity)
		Mood.Fringe = Settings.SceneFringeIntensity * ShareOfIntensity;
	if (Settings.bOverride_ChromaticAberrationStartOffset)
		Mood.ClearShare = Settings.ChromaticAberrationStartOffset;
	for (const FWeightedBlendable& Blendable : Settings.Blendables)
	{
		if (!Blendable.Material || Blendable.Weight <= 0.0f)
			continue;
		Blendable.Material->GetScalarParameterValue(TEXT("Desaturate"), Mood.Desaturation);
		Blendable.Material->GetScalarParameterValue(TEXT("DarkenAmount"), Mood.Darkening);
		Blendable.Material->GetScalarParameterValue(TEXT("DarkenTreshold"), Mood.DarkeningThreshold);
	}
	return Mood;
}

void FPictureMood::ApplyTo(FPicture& Picture, const FIntRect& Area) const
{
	const float Gray = FMath::Clamp(Desaturation, 0.0f, 1.0f), Dark = FMath::Clamp(Darkening, 0.0f, 1.0f);
	if (Gray <= 0.0f && Dark <= 0.0f)
		return;
	for (int32 Row = Area.Min.Y; Row < Area.Max.Y; ++Row)
	{
		FColor* const First = Picture.Pixels.GetData() + Row * Picture.Size.X + Area.Min.X;
		for (FColor* Pixel = First; Pixel < First + Area.Width(); ++Pixel)
		{
			const float Brightness = 0.3f * Pixel->R + 0.59f * Pixel->G + 0.11f * Pixel->B;
			const float Share = Brightness < DarkeningThreshold * 255.0f ? 1.0f - Dark : 1.0f;
			const auto Change = [&](uint8 Channel)
			{ return static_cast<uint8>(FMath::Lerp(static_cast<float>(Channel), Brightness, Gray) * Share); };
			*Pixel = FColor(Change(Pixel->R), Change(Pixel->G), Change(Pixel->B), Pixel->A);
		}
	}
}
