#pragma once

#include "UI/Widgets/BoxPanel.h"
#include "HorizontalBox.generated.h"

UCLASS()
class UHorizontalBoxSlot : public UBoxSlot
{
	GENERATED_BODY()
};

UCLASS()
class UHorizontalBox : public UBoxPanel
{
	GENERATED_BODY()

public:
	UHorizontalBoxSlot* AddChildToHorizontalBox(UWidget* Content)
	{
		return static_cast<UHorizontalBoxSlot*>(AddChild(Content));
	}

protected:
	virtual UClass* GetSlotClass() const override { return UHorizontalBoxSlot::StaticClass(); }
	virtual EOrientation GetOrientation() const override { return Orient_Horizontal; }
};
