#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipEnterScreen.generated.h"

class UPG2TextBlock;

/** Tells what the star championship is, to whoever hasn't joined it. */
UCLASS()
class UPG2StarChampionshipEnterScreen : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextBlock;
	UPROPERTY() UPG2TextBlock* HeaderTextBlock;
	UPROPERTY() UPG2TextBlock* DescriptionTextBlock1;
	UPROPERTY() UPG2TextBlock* DescriptionTextBlock2;
	UPROPERTY() UPG2TextBlock* FootNoteTextBlock;
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
};
