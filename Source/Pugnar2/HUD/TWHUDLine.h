#pragma once

#include "HUD/TWHUDObject.h"
#include "UI/Canvas/CanvasUVTri.h"
#include "TWHUDLine.generated.h"

class UTWHUDImage;

/** A line made of pictures: whole, or in dashes, with caps at its ends, and with a shadow. */
UCLASS()
class UTWHUDLine : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UTWHUDLine* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UTWHUDLine>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	/** The points are relative to the object. The picture is that of the line itself; -1 leaves it as it is. */
	void SetLine(const FVector2D& NewStart, const FVector2D& NewEnd, int32 ImageIndex, float NewThickness,
		const FLinearColor& NewColor, const FVector2D& NewShadowOffset = FVector2D::ZeroVector);
	/** -1 leaves a picture, or the length, as it is. */
	void SetImages(int32 StartCapIndex, int32 MiddleIndex, int32 EndCapIndex, float NewCapLength = -1.0f);

	/** Dashes and gaps are as long; 0 for a whole line. */
	float DashLength = 0.0f;

	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	// Never drawn themselves.
	UPROPERTY()
	UTWHUDImage* StartCap;
	UPROPERTY()
	UTWHUDImage* Middle;
	UPROPERTY()
	UTWHUDImage* EndCap;
	FVector2D Start;
	FVector2D End;
	FLinearColor Color = FLinearColor::White;
	float Thickness = 1.0f;
	float CapLength = 0.0f;
	/** No shadow unless both are above 0. */
	FVector2D ShadowOffset;

	void DrawSegment(UTWDraw& Drawer, UTWHUDImage* Image, const FVector2D& From, const FVector2D& To,
		const FLinearColor& SegmentColor);
	void DrawWithShadow(UTWDraw& Drawer, const FVector2D& From, const FVector2D& To, const FLinearColor& LineColor);
	void DrawDashes(UTWDraw& Drawer, const FVector2D& From, const FVector2D& To, const FLinearColor& LineColor);
};
