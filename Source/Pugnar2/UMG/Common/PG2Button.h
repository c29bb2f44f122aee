#pragma once

#include "UI/Widgets/Button.h"
#include "PG2Button.generated.h"

/** An area to tap. What it looks like is up to its content, which shrinks a little while it is pressed. */
UCLASS()
class UPG2Button : public UButton
{
	GENERATED_BODY()

public:
	UPG2Button();

	/** No sounds but those that somebody chose for the release. */
	UPROPERTY(EditAnywhere)
	bool bDisableTWSounds = false;
	/** Numbers of sounds in the HUD's assets; -1 for none, and for the usual one. */
	int32 ClickedSoundIndex = INDEX_NONE;
	int32 ReleasedSoundIndex = INDEX_NONE;

	/** As if it had been tapped; the back key does this. */
	void SimulateClick();

protected:
	virtual void RebuildWidget() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void Paint(FWidgetPainter& Painter) const override;

	UFUNCTION()
	void PlayClickedSound();
	UFUNCTION()
	void PlayReleasedSound();

private:
	void PlaySound(int32 Index) const;
};
