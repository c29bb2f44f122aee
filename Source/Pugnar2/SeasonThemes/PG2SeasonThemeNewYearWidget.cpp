#include "SeasonThemes/PG2SeasonThemeNewYearWidget.h"

#include "Game/PG2GameInstance.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/CanvasPanelSlot.h"
#include "UI/Widgets/Image.h"

namespace
{
constexpr FLinearColor FireworkColors[] = {{1.0f, 0.0f, 0.0f}, {0.0f, 0.988235f, 1.0f}, {0.0f, 0.682353f, 0.937255f},
	{0.92549f, 0.0f, 0.54902f}, {0.635294f, 0.0f, 1.0f}, {0.627451f, 1.0f, 0.0f}, {1.0f, 0.94902f, 0.0f},
	{1.0f, 0.541176f, 0.0f}, {0.0f, 1.0f, 0.517647f}};

const FName ColorParameter(TEXT("AnimationColor")), PhaseParameter(TEXT("AnimationPhase"));
}

void FFireworkObject::Launch()
{
	Delay = FMath::FRandRange(0.5f, 3.0f);
	Phase = 0.0f;
	const FVector2D Place(FMath::FRand(), FMath::FRand());
	if (UCanvasPanelSlot* Slot = Cast<UCanvasPanelSlot>(FireworkImageRef->Slot))
		Slot->SetAnchors({Place.X, Place.Y, Place.X + AnchorSpan.X, Place.Y + AnchorSpan.Y});
	const float Scale = FMath::FRandRange(0.5f, 1.5f);
	FireworkImageRef->SetRenderScale({Scale, Scale});
	FireworkImageRef->SetRenderOpacity(0.0f);
	if (UMaterialInstanceDynamic* Material = FireworkImageRef->GetDynamicMaterial())
		Material->SetVectorParameterValue(
			ColorParameter, FireworkColors[FMath::RandRange(0, static_cast<int32>(std::size(FireworkColors)) - 1)]);
}

void FFireworkObject::Update(float DeltaSeconds)
{
	constexpr float Ignition = 0.05f;
	if (!IsValid(FireworkImageRef))
		return;
	if (Delay > 0.0f)
	{
		Delay -= DeltaSeconds;
		return;
	}
	Phase += DeltaSeconds / Duration;
	if (Phase >= 1.0f)
		Launch();
	else
		FireworkImageRef->SetRenderOpacity(Phase < Ignition ? 0.0f : 1.0f - Phase);
	if (UMaterialInstanceDynamic* Material = FireworkImageRef->GetDynamicMaterial())
		Material->SetScalarParameterValue(PhaseParameter, Phase);
}

void UPG2SeasonThemeNewYearWidget::SetUp(bool ParticlesEnabled, int32 ParticlesCount)
{
	// There is more than snow in the air.
	constexpr int32 FewParticles = 20;
	Super::SetUp(ParticlesEnabled, FewParticles);
}

void UPG2SeasonThemeNewYearWidget::AddFireworkImageToPool(UImage* FireworkImage)
{
	if (FireworkImage)
		FireworkImages.Add(FireworkImage);
}

void UPG2SeasonThemeNewYearWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (bNeedsFireworksSetup)
		return SetupFireworks();
	for (FFireworkObject& Firework : FireworksPool)
		Firework.Update(InDeltaTime);
}

void UPG2SeasonThemeNewYearWidget::SetupFireworks()
{
	bNeedsFireworksSetup = false;
	const UPG2ControllerSeasonThemes* Themes = GetPG2GameInstance()->GetControllerSeasonThemes();
	if (!Themes || Themes->GetThemeParameter(TEXT("DisableFireworks")).Equals(TEXT("true"), ESearchCase::IgnoreCase))
		return;
	if (FireworksCanvasPanelRef)
	{
		for (UWidget* Child : FireworksCanvasPanelRef->GetAllChildren())
			AddFireworkImageToPool(Cast<UImage>(Child));
	}
	for (UImage* Image : FireworkImages)
	{
		FFireworkObject& Firework = FireworksPool.AddDefaulted_GetRef();
		Firework.FireworkImageRef = Image;
		if (const UCanvasPanelSlot* Slot = Cast<UCanvasPanelSlot>(Image->Slot))
			Firework.AnchorSpan = Slot->GetAnchors().Maximum - Slot->GetAnchors().Minimum;
		Firework.Launch();
	}
}

void UPG2SeasonThemeNewYearWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	FireworksPool.Empty();
	FireworkImages.Empty();
	bNeedsFireworksSetup = true;
	Super::ReleaseSlateResources(bReleaseChildren);
}
