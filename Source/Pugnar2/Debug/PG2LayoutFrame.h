#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2LayoutFrame.generated.h"

/** Marks an area whose content only its screen knows. */
UCLASS()
class UPG2LayoutFrame : public UTWHUDObject
{
	GENERATED_BODY()

public:
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
};
