#pragma once

#include "UI/Widgets/BoxPanel.h"
#include "VerticalBox.generated.h"

UCLASS()
class UVerticalBoxSlot : public UBoxSlot
{
	GENERATED_BODY()
};

UCLASS()
class UVerticalBox : public UBoxPanel
{
	GENERATED_BODY()

public:
	UVerticalBoxSlot* AddChildToVerticalBox(UWidget* Content)
	{
		return static_cast<UVerticalBoxSlot*>(AddChild(Content));
	}

protected:
	virtual UClass* GetSlotClass() const override { return UVerticalBoxSlot::StaticClass(); }
	virtual EOrientation GetOrientation() const override { return Orient_Vertical; }
};
