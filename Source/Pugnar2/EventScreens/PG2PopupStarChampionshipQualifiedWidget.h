#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2PopupStarChampionshipQualifiedWidget.generated.h"

class UHorizontalBox;
class UPG2RhomboidButtonWidget;

/** The player has come through a round of the star championship, or through all of it. The rewards are his already. */
UCLASS()
class UPG2PopupStarChampionshipQualifiedWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* FirstLinePartATextRef;
	UPROPERTY() UPG2TextBlock* PlaceNumberTextRef;
	UPROPERTY() UPG2TextBlock* FirstLinePartBTextRef;
	UPROPERTY() UPG2TextBlock* ClassNameTextRef;
	UPROPERTY() UHorizontalBox* HorizontalBoxRewardsRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimButtonRef;
	// clang-format on

	/** Round 0 stands for the end of the championship. */
	static void Open(APG2HUD& HUD, int32 Round, int32 Place, const TArray<FString>& Rewards);

private:
	void Setup(int32 Round, int32 Place, const TArray<FString>& Rewards);
};
