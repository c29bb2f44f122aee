#pragma once

#include "UI/Widgets/BoxSlot.h"
#include "UI/Widgets/PanelWidget.h"
#include "BoxPanel.generated.h"

/** Lines its children up, one after the other. */
UCLASS(Abstract)
class UBoxPanel : public UPanelWidget
{
	GENERATED_BODY()

protected:
	virtual EOrientation GetOrientation() const = 0;
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
};
