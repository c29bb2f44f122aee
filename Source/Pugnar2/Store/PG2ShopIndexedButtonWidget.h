#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ShopIndexedButtonWidget.generated.h"

class UImage;
class UPG2TextBlock;

/** One button of a row, which knows its place in it. */
UCLASS()
class UPG2ShopIndexedButtonWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* ButtonRef;
	UPROPERTY() UPG2TextBlock* TextRef;
	UPROPERTY() UImage* BackgroundImageRef;
	UPROPERTY() UImage* LineImageRef;
	UPROPERTY() UImage* NewImageRef;
	// clang-format on

	int32 Index = INDEX_NONE;
	TDelegate<void(int32)> OnPressed;

	void SetText(const FString& Text);
	void SetSelected(bool bSelected);
	void SetNew(bool bNew);

protected:
	virtual void NativeOnInitialized() override;

private:
	UFUNCTION()
	void ButtonReleased() { OnPressed.ExecuteIfBound(Index); }
};
