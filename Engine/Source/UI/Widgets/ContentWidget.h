#pragma once

#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/PanelWidget.h"
#include "ContentWidget.generated.h"

/** Holds one widget at most. */
UCLASS(Abstract)
class UContentWidget : public UPanelWidget
{
	GENERATED_BODY()

public:
	UFUNCTION()
	UWidget* GetContent() const { return GetChildAt(0); }
	/** Replaces what is there; null empties the widget. */
	UFUNCTION()
	UPanelSlot* SetContent(UWidget* Content);
	UPanelSlot* GetContentSlot() const { return HasAnyChildren() ? Slots[0] : nullptr; }

	virtual bool CanHaveMultipleChildren() const override { return false; }

protected:
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
};
