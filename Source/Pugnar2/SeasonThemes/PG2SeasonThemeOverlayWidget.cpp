#include "SeasonThemes/PG2SeasonThemeOverlayWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "UMG/Common/PG2ParticleEmitterWidget.h"

void UPG2SeasonThemeOverlayWidget::SetUp(bool ParticlesEnabled, int32 ParticlesCount)
{
	if (!ParticlesEmiterRef)
		return;
	ParticlesEmiterRef->SetVisibility(
		ParticlesEnabled ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	if (!ParticlesEnabled)
		return;
	if (ParticlesCount > 0)
		ParticlesEmiterRef->MaxParticles = ParticlesCount;
	ParticlesEmiterRef->SetupParticlesAndStartEmitting();
}

void UPG2SeasonThemeOverlayWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (UWidget* Top = GetTop())
		Top->SetVisibility(IsNewsBarShown() ? ESlateVisibility::Collapsed : ESlateVisibility::SelfHitTestInvisible);
}

bool UPG2SeasonThemeOverlayWidget::IsNewsBarShown() const
{
	const UPG2ControllerNewsBar* NewsBar = GetPG2GameInstance()->GetControllerNewsBar();
	return NewsBar && NewsBar->IsNewsBarShown();
}
