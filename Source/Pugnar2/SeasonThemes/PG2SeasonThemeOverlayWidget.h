#pragma once

#include "SeasonThemes/PG2SeasonThemeWidgetInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2SeasonThemeOverlayWidget.generated.h"

class UPG2ParticleEmitterWidget;

/** Particles over the whole screen, and something along its upper edge that makes room for the news. */
UCLASS(Abstract)
class UPG2SeasonThemeOverlayWidget : public UPG2UserWidget, public IPG2SeasonThemeWidgetInterface
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2ParticleEmitterWidget* ParticlesEmiterRef;

	virtual void SetUp(bool ParticlesEnabled, int32 ParticlesCount) override;

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	/** Null for nothing. */
	virtual UWidget* GetTop() const { return nullptr; }
	bool IsNewsBarShown() const;
};
