#pragma once

#include "Object/SubclassOf.h"
#include "UI/Widgets/PanelSlot.h"
#include "UI/Widgets/Widget.h"
#include "PanelWidget.generated.h"

struct FAxis;

/** A widget that holds others. */
UCLASS(Abstract)
class UPanelWidget : public UWidget
{
	GENERATED_BODY()

public:
	UPanelWidget() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	/** Takes the child from its present parent. Null, and nothing done, when the panel is full or the child is none. */
	UFUNCTION()
	UPanelSlot* AddChild(UWidget* Content);
	UFUNCTION()
	bool RemoveChild(UWidget* Content);
	UFUNCTION()
	bool RemoveChildAt(int32 Index);
	void RemoveSlot(UPanelSlot* Removed);
	UFUNCTION()
	void ClearChildren();

	UFUNCTION()
	int32 GetChildrenCount() const { return Slots.Num(); }
	bool HasAnyChildren() const { return !Slots.IsEmpty(); }
	/** Null for an index that isn't there. */
	UFUNCTION()
	UWidget* GetChildAt(int32 Index) const;
	UFUNCTION()
	int32 GetChildIndex(const UWidget* Content) const;
	UFUNCTION()
	bool HasChild(UWidget* Content) const { return GetChildIndex(Content) != INDEX_NONE; }
	UFUNCTION()
	TArray<UWidget*> GetAllChildren() const;
	const TArray<UPanelSlot*>& GetSlots() const { return Slots; }

	virtual bool CanHaveMultipleChildren() const { return true; }

protected:
	UPROPERTY(Transient)
	TArray<UPanelSlot*> Slots;

	virtual UClass* GetSlotClass() const;
	virtual void OnSlotAdded(UPanelSlot* Slot) {}
	virtual void OnSlotRemoved(UPanelSlot* Slot) {}

	/** The room for all children in a row, if their slots are aligned ones. */
	FVector2D GetRowSize(const FAxis& Axis) const;

	virtual void RebuildWidget() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

	virtual int32 GetShownCount() const override { return Slots.Num(); }
	virtual UWidget* GetShown(int32 Index) const override { return Slots[Index]->Content; }
};
