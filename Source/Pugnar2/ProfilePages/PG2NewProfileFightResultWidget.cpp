#include "ProfilePages/PG2NewProfileFightResultWidget.h"

#include "Fight/PG2FightTypes.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileFightResultWidget::SetResult(EFightResult Result)
{
	struct FLook
	{
		const TCHAR* TextKey;
		const TCHAR* Letter;
		const TCHAR* Picture;
	};
	constexpr FLook Won{TEXT("PREWIN"), TEXT("W"), TEXT("IT_players_profile_stats_win")};
	constexpr FLook Lost{TEXT("PRELOSS"), TEXT("L"), TEXT("IT_players_profile_stats_lost")};
	constexpr FLook Drawn{TEXT("PREDRAW"), TEXT("D"), TEXT("IT_players_profile_stats_draw")};
	if (Result == EFightResult::EFR_None)
		return;
	const FLook& Look = Result == EFightResult::EFR_Draw ? Drawn : IsWin(Result) ? Won : Lost;
	WidgetHelpers::SetText(FightResultTextBlockRef, GetText(TEXT("BOXER'SPRESENTATION"), Look.TextKey));
	WidgetHelpers::SetText(FightResultLetterTextBlockRef, GetText(TEXT("PROFILE"), Look.Letter));
	if (FightResultImageRef)
		FightResultImageRef->ShowAtlasItem(Look.Picture);
}
