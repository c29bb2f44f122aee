#pragma once

#include "HUD/TWHUDScrollbox.h"
#include "PG2ControlStandardScrollbox.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;

/**
 * The scroll box of the game's lists. An end fades out below an arrow as long as there is more that way, and a thin bar
 * shows where the list is while it moves.
 */
UCLASS()
class UPG2ControlStandardScrollbox : public UTWHUDScrollbox
{
	GENERATED_BODY()

public:
	/** The bar stands beside the box, that many of its widths away. */
	static UPG2ControlStandardScrollbox* Create(
		UTWHUDObject* Parent, const FName& LayoutName, bool bNewHorizontal = false, float NewScrollbarOffset = 0.0f)
	{
		return Make<UPG2ControlStandardScrollbox>(Parent, LayoutName, bNewHorizontal, NewScrollbarOffset);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewHorizontal, float NewScrollbarOffset);

	/** What lies behind the list. */
	void SetGradientColor(const FLinearColor& Color);
	void SetGradientsHidden(bool bHidden);

	virtual void Destroy() override;
	virtual void SetActive(bool bNewActive) override;
	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void SetPosition(const FVector2D& NewPosition) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	/** At the start and at the end. */
	UPROPERTY()
	UPG2ControlRectangle* Gradients[2];
	UPROPERTY()
	UTWHUDImage* Arrows[2];
	/** The layout has places for the ends and their arrows. */
	bool bHasBands = false;
	UPROPERTY()
	UPG2ControlRectangle* ScrollbarTrack;
	UPROPERTY()
	UPG2ControlRectangle* ScrollbarThumb;
	float ScrollbarOffset = 0.0f;
	float SecondsSinceMove = 0.0f;
	/** There is more beyond the start, and beyond the end. */
	bool bMore[2] = {};

	void MakeEnds();
	void MakeScrollbar();
	void PlaceParts();
	void OnMoved(UTWHUDScrollbox* Box, float X, float Y);
	void FadeTo(UTWHUDObject* Object, float TargetAlpha, float Duration);
	void UpdateEnds();
};
