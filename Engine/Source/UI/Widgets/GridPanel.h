#pragma once

#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/PanelWidget.h"
#include "GridPanel.generated.h"

struct FLengthShare;

UCLASS()
class UGridSlot : public UAlignedSlot
{
	GENERATED_BODY()

public:
	UPROPERTY()
	int32 Row;
	UPROPERTY()
	int32 Column;
};

/** Places its children in rows and columns, which fit the largest in them and share evenly what is left over. */
UCLASS()
class UGridPanel : public UPanelWidget
{
	GENERATED_BODY()

public:
	UGridSlot* AddChildToGrid(UWidget* Content, int32 InRow = 0, int32 InColumn = 0);

protected:
	virtual UClass* GetSlotClass() const override { return UGridSlot::StaticClass(); }
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;

private:
	void Measure(TArray<FLengthShare>& Columns, TArray<FLengthShare>& Rows) const;
};
