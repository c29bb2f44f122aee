#pragma once

#include "UI/Widgets/CanvasPanelSlot.h"
#include "UI/Widgets/PanelWidget.h"
#include "CanvasPanel.generated.h"

/** Puts each child where its slot says: at a distance from some point of the panel, or stretched between two. */
UCLASS()
class UCanvasPanel : public UPanelWidget
{
	GENERATED_BODY()

public:
	/** What has left it isn't seen. */
	UPROPERTY()
	bool bClipsContent = false;

	UCanvasPanelSlot* AddChildToCanvas(UWidget* Content) { return static_cast<UCanvasPanelSlot*>(AddChild(Content)); }

protected:
	virtual bool ClipsContent() const override { return bClipsContent; }
	virtual UClass* GetSlotClass() const override { return UCanvasPanelSlot::StaticClass(); }
	virtual void OnSlotRemoved(UPanelSlot* Slot) override { BackToFront.Remove(Slot); }
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
	virtual int32 GetShownCount() const override { return BackToFront.Num(); }
	virtual UWidget* GetShown(int32 Index) const override { return BackToFront[Index]->Content; }

private:
	/** The slots by their z-order, as of the last layout. */
	UPROPERTY(Transient)
	TArray<UPanelSlot*> BackToFront;
};
