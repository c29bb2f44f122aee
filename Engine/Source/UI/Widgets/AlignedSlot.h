#pragma once

#include "UI/Widgets/Layout.h"
#include "UI/Widgets/PanelSlot.h"
#include "AlignedSlot.generated.h"

/** A slot with a padding, in which the child fills its room or stands at one side. */
UCLASS()
class UAlignedSlot : public UPanelSlot
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FMargin Padding;
	UPROPERTY()
	EHorizontalAlignment HorizontalAlignment;
	UPROPERTY()
	EVerticalAlignment VerticalAlignment;

	UFUNCTION()
	void SetPadding(FMargin InPadding);
	UFUNCTION()
	void SetHorizontalAlignment(EHorizontalAlignment InHorizontalAlignment);
	UFUNCTION()
	void SetVerticalAlignment(EVerticalAlignment InVerticalAlignment);

	/** The child's desired size with its padding; nothing for a collapsed one. */
	FVector2D GetDesiredSize() const;
	/** Gives the child its place in the room that its panel has for it. */
	void ArrangeContent(const FLayoutArea& Room, const FVector2D& Scale = FVector2D::UnitVector);
};
