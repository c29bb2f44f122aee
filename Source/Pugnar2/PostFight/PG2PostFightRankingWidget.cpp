#include "PostFight/PG2PostFightRankingWidget.h"

#include "Online/PG2ControllerOnlineFight.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static void ShowChange(UPG2Image* Arrow, UPG2TextBlock* Text, int32 Won)
{
	Show(Arrow, Won != 0);
	if (Arrow)
		Arrow->ShowAtlasItem(Won > 0 ? TEXT("IT_arrow_green_up") : TEXT("IT_arrow_red_down"));
	SetText(Text, Won != 0 ? FString::FromInt(FMath::Abs(Won)) : FString());
}

void UPG2PostFightRankingWidget::ShowPlace(const FString& Name, const FRankingPlace& Now, const FRankingPlace& Before)
{
	SetText(RankingNameTextRef, Name);
	SetText(RankingPosTextRef, FString::FromInt(Now.Position + 1));
	ShowChange(RankingPosDiffImageRef, RankingPosDiffTextRef, Before.Position - Now.Position);
	SetText(RankingScoreTextRef, FString::FromInt(Now.Score) + GetText(TEXT("ROAD TO GLORY"), TEXT("PTS")));
	ShowChange(RankingScoreDiffImageRef, RankingScoreDiffTextRef, Now.Score - Before.Score);
}
