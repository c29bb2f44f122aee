#pragma once

#include "UI/Widgets/PanelWidget.h"
#include "Overlay.generated.h"

/** Lays its children over each other, the last one in front. */
UCLASS()
class UOverlay : public UPanelWidget
{
	GENERATED_BODY()

protected:
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
};
