#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NavBarWidget.generated.h"

class UPG2TextBlock;

/** A bar of buttons over an event's screens, each with a text. The back key presses the first one. */
UCLASS()
class UPG2NavBarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	/** By the names of their places in the design: Button0, Text0 and so on. */
	UPROPERTY()
	TArray<UPG2Button*> Buttons;
	UPROPERTY()
	TArray<UPG2TextBlock*> Texts;

	/** One for each button; more are left out. */
	void BindButtonEvents(const TArray<TDynamicDelegate<void()>>& Delegates);
	/** The screen closes. */
	void Unregister();

	/** Buttons without a text go away. */
	UFUNCTION(BlueprintCallable)
	void SetNavBarStrings(const TArray<FString>& BannerStrings);

	virtual void BeginDestroy() override;

protected:
	virtual void NativeOnInitialized() override;
};
