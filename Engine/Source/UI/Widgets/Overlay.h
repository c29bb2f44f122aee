#pragma once

#include "UI/Widgets/PanelWidget.h"
#include "Overlay.generated.h"

/** Lays its children over each other, the last one in front. */
UCLASS()
class UOverlay : public UPanelWidget
{
	GENERATED_BODY()

public:
	/** What turns or moves in it stays inside. */
	UPROPERTY()
	bool bClipsContent = false;

protected:
	virtual bool ClipsContent() const override { return bClipsContent; }
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
};
