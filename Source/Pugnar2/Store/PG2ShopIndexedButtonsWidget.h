#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ShopIndexedButtonsWidget.generated.h"

class UHorizontalBox;
class UPG2ShopIndexedButtonWidget;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FPG2IndexedButtonEvent, int32, Index);

/** A row of buttons of which one is chosen. */
UCLASS()
class UPG2ShopIndexedButtonsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UHorizontalBox* ButtonsBoxRef;
	UPROPERTY()
	FPG2IndexedButtonEvent OnIndexSelected;

	/** In place of those that are there. None is chosen. */
	void SetButtons(const TArray<FString>& Texts);
	void SetButtonText(int32 Index, const FString& Text);
	void SetButtonNew(int32 Index, bool bNew);
	/** Tells nobody. */
	void SetSelectedIndex(int32 Index);
	UPG2Button* GetButton(int32 Index) const;

private:
	UPROPERTY()
	TArray<UPG2ShopIndexedButtonWidget*> Buttons;

	void OnButtonPressed(int32 Index);
};
