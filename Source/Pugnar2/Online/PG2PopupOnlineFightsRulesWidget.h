#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupOnlineFightsRulesWidget.generated.h"

class UPG2OnlineFightsRulesLine;
class UPG2TextBlock;
class UVerticalBox;

/** How online fights work. The rules come with the configuration. */
UCLASS()
class UPG2PopupOnlineFightsRulesWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<UPG2OnlineFightsRulesLine*> RulesLines;
	UPROPERTY() UVerticalBox* RulesVerticalBoxRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2TextBlock* RulesTextRef;
	// clang-format on

	static void Open(UPG2GameInstance& Game, UClass* WidgetClass);

	UFUNCTION(BlueprintCallable)
	void AddRulesLineRef(UPG2OnlineFightsRulesLine* RulesLineRef) { RulesLines.Add(RulesLineRef); }
	UFUNCTION()
	void CloseButtonReleased();
	virtual void OnCloseRequested() override { CloseButtonReleased(); }

protected:
	virtual void NativeOnInitialized() override;
};
