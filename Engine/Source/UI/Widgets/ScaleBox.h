/*
 * A box for one child whose scale follows from how it shall stretch and in which direction.
 * Changes through the setters reach the screen by way of a new layout.
 */
#pragma once

#include "UI/Widgets/ContentWidget.h"
#include "ScaleBox.generated.h"

/** Draws its content larger or smaller, so that it fits. */
UCLASS()
class UScaleBox : public UContentWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	EStretch::Type Stretch = EStretch::ScaleToFit;
	UPROPERTY()
	EStretchDirection::Type StretchDirection = EStretchDirection::Both;

	UFUNCTION()
	void SetStretch(EStretch::Type InStretch);
	UFUNCTION()
	void SetStretchDirection(EStretchDirection::Type InStretchDirection);

protected:
	/* Centres a new child. */
	virtual void OnSlotAdded(UPanelSlot* Slot) override;
	/* The scale comes in here; the wanted size isn't overridden, so it takes no account of it. */
	virtual void ArrangeChildren(const FVector2D& Size) override;
};
