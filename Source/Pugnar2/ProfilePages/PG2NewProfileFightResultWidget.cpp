#include "ProfilePages/PG2NewProfileFightResultWidget.h"

#include "Fight/PG2FightTypes.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileFightResultWidget::SetResult(EFightResult Result)
{
	constexpr FLinearColor Won(0.08f, 0.36f, 0.04f), Lost(0.48f, 0.005f, 0.01f), Drawn(0.2f, 0.22f, 0.28f);
	const bool bDraw = Result == EFightResult::EFR_Draw;
	WidgetHelpers::SetText(FightResultLetterTextBlockRef,
		GetText(TEXT("PROFILE"),
			bDraw				? TEXT("D")
				: IsWin(Result) ? TEXT("W")
								: TEXT("L")));
	if (FightResultImageRef)
		FightResultImageRef->SetColorAndOpacity(bDraw ? Drawn : IsWin(Result) ? Won : Lost);
}
