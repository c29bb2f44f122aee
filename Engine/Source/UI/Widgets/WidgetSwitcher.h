#pragma once

#include "UI/Widgets/PanelWidget.h"
#include "WidgetSwitcher.generated.h"

/** Shows one of its children, like the open page of a book. */
UCLASS()
class UWidgetSwitcher : public UPanelWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	int32 ActiveWidgetIndex;

	UFUNCTION()
	int32 GetNumWidgets() const { return GetChildrenCount(); }
	/** An index beyond the last child counts as the last. */
	UFUNCTION()
	int32 GetActiveWidgetIndex() const { return FMath::Clamp(ActiveWidgetIndex, 0, GetChildrenCount() - 1); }
	UFUNCTION()
	UWidget* GetActiveWidget() const { return GetChildAt(GetActiveWidgetIndex()); }
	UFUNCTION()
	void SetActiveWidgetIndex(int32 Index);
	UFUNCTION()
	void SetActiveWidget(UWidget* Widget) { SetActiveWidgetIndex(GetChildIndex(Widget)); }

protected:
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
	virtual int32 GetShownCount() const override { return HasAnyChildren() ? 1 : 0; }
	virtual UWidget* GetShown(int32 Index) const override { return GetActiveWidget(); }
};
