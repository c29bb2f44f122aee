#include "PostFight/PG2PostFightRankingWidget.h"

#include "Shared/PG2Palette.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2PostFightRankingWidget::ShowPlace(const FString& Name, const FPlace& Now, const FPlace& Before)
{
	const int32 PlacesWon = Before.Position - Now.Position, PointsWon = Now.Score - Before.Score;
	SetText(RankingNameTextRef, Name);
	SetText(RankingPosTextRef, FString::FromInt(Now.Position + 1));
	Show(RankingPosDiffImageRef, PlacesWon != 0);
	if (RankingPosDiffImageRef)
		RankingPosDiffImageRef->ShowAtlasItem(PlacesWon > 0 ? TEXT("IT_arrow_green_up") : TEXT("IT_arrow_red_down"));
	SetText(RankingPosDiffTextRef, PlacesWon != 0 ? FString::FromInt(FMath::Abs(PlacesWon)) : FString());
	SetText(RankingScoreTextRef, FString::FromInt(Now.Score) + GetText(TEXT("ROAD TO GLORY"), TEXT("PTS")));
	SetText(RankingScoreDiffTextRef, PointsWon != 0 ? FString::Printf(TEXT("%+d"), PointsWon) : FString());
	if (RankingScoreDiffTextRef)
		RankingScoreDiffTextRef->SetColorAndOpacity(PointsWon > 0 ? PaletteLime : PaletteRed);
}
