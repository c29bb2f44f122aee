#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipFightRecordEntry.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** One fight of the star championship, in a list. A tap on it leads to the opponent's profile. */
UCLASS()
class UPG2StarChampionshipFightRecordEntry : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* FightStatusBGImage;
	UPROPERTY() UPG2Image* BGImage;
	UPROPERTY() UPG2TextBlock* FightNumberTextBlock;
	UPROPERTY() UPG2TextBlock* OpponentNameTextBlock;
	UPROPERTY() UPG2TextBlock* FightDecisionTextBlock;
	UPROPERTY() UPG2TextBlock* FightStatusTextBlock;
	UPROPERTY() UPG2TextBlock* StatsSumTextBlock;
	UPROPERTY() UPG2Button* ButtonRef;
	// clang-format on

	void SetRecord(int32 FightNumber, const FString& OpponentName, int32 Result, int32 StatsSum, int32 InOpponentId);
	UFUNCTION()
	void OnButtonReleased();

private:
	int32 OpponentId = 0;
};
