#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2Border.generated.h"

class UTWHUDImage;

/** A glow around an area, or along the inside of its edges, that marks it. */
UCLASS()
class UPG2Border : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Without an area it goes around the parent. Hidden at first. */
	static UPG2Border* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UPG2Border>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	void SetInnerGlow(bool bNewInnerGlow);
	/** How thick the glow is. */
	void SetScale(float Factor);
	/** Fades it in. */
	void StartMarkTween();
	/** Fades it out, if it is there. */
	void Mark();

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	/** Top, left, right and bottom. */
	UPROPERTY()
	UTWHUDImage* Outer[4];
	UPROPERTY()
	UTWHUDImage* Inner[4];
	/** Top left, top right, bottom left and bottom right. */
	UPROPERTY()
	UTWHUDImage* Corners[4];
	bool bInnerGlow = false;
	float Thickness = 1.0f;

	void PlacePieces();
	void FadeTo(float TargetAlpha);
	void OnFaded(UObject* Target, FName TweenName);
};
