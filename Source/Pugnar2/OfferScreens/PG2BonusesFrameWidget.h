#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BonusesFrameWidget.generated.h"

class UVerticalBox;

/** Things that stand beside each other, as "95^IT_hard_currency". */
USTRUCT()
struct FRowContentStruct
{
	GENERATED_BODY()

	UPROPERTY()
	TArray<FString> RowContent;
};

/** All that comes with an offer, row by row, between two golden wings. */
UCLASS()
class UPG2BonusesFrameWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UVerticalBox* BonusFrameContent;
	UPROPERTY()
	UWidget* LeftWingRef;
	UPROPERTY()
	UWidget* RightWingRef;
	/** Between two things of a row. */
	UPROPERTY(EditDefaultsOnly)
	float ContentSpace = 28.0f;
	UPROPERTY(EditDefaultsOnly)
	TSubclassOf<UUserWidget> BonusFrameRowWidgetClass;

	/** In place of what stood there. */
	UFUNCTION()
	void Setup(const TArray<FRowContentStruct>& Rows);
	void AddRow(const FRowContentStruct& Row);
	void SetFramed(bool bFramed);

protected:
	virtual void NativeOnInitialized() override;
};
