#pragma once

#include "UI/Widgets/Layout.h"
#include "UI/Widgets/PanelSlot.h"
#include "CanvasPanelSlot.generated.h"

UCLASS()
class UCanvasPanelSlot : public UPanelSlot
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FAnchorData LayoutData;
	/** The child has its desired size instead of the one in the offsets. */
	UPROPERTY()
	bool bAutoSize;
	/** Higher ones are in front. */
	UPROPERTY()
	int32 ZOrder;

	const FAnchorData& GetLayout() const { return LayoutData; }
	void SetLayout(const FAnchorData& InLayoutData);
	FVector2D GetPosition() const { return LayoutData.Offsets.GetTopLeft(); }
	UFUNCTION()
	void SetPosition(FVector2D InPosition);
	FVector2D GetSize() const { return {LayoutData.Offsets.Right, LayoutData.Offsets.Bottom}; }
	UFUNCTION()
	void SetSize(FVector2D InSize);
	const FMargin& GetOffsets() const { return LayoutData.Offsets; }
	UFUNCTION()
	void SetOffsets(FMargin InOffset);
	const FAnchors& GetAnchors() const { return LayoutData.Anchors; }
	UFUNCTION()
	void SetAnchors(FAnchors InAnchors);
	const FVector2D& GetAlignment() const { return LayoutData.Alignment; }
	UFUNCTION()
	void SetAlignment(FVector2D InAlignment);
	bool GetAutoSize() const { return bAutoSize; }
	UFUNCTION()
	void SetAutoSize(bool bInbAutoSize);
	int32 GetZOrder() const { return ZOrder; }
	UFUNCTION()
	void SetZOrder(int32 InZOrder);

	/** The room that the panel needs to show the child whole. */
	FVector2D GetDesiredSize() const;
	void ArrangeContent(const FVector2D& PanelSize);

private:
	FVector2D GetContentSize() const;
};
