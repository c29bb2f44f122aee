#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PostFightRankingWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;
struct FRankingPlace;

/** Where an online fight has brought the player in one of the rankings. */
UCLASS()
class UPG2PostFightRankingWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* RankingNameTextRef;
	UPROPERTY() UPG2TextBlock* RankingPosTextRef;
	UPROPERTY() UPG2Image* RankingPosDiffImageRef;
	UPROPERTY() UPG2TextBlock* RankingPosDiffTextRef;
	UPROPERTY() UPG2TextBlock* RankingScoreTextRef;
	UPROPERTY() UPG2Image* RankingScoreDiffImageRef;
	UPROPERTY() UPG2TextBlock* RankingScoreDiffTextRef;
	// clang-format on

	void ShowPlace(const FString& Name, const FRankingPlace& Now, const FRankingPlace& Before);
};
