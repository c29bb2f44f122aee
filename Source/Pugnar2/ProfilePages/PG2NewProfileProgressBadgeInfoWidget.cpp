#include "ProfilePages/PG2NewProfileProgressBadgeInfoWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PageDots.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2NewProfileProgressBadgeInfoWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(PreviousFightInfoButtonRef, &UPG2NewProfileProgressBadgeInfoWidget::PreviousFightButtonReleased);
	OnClick(NextFightInfoButtonRef, &UPG2NewProfileProgressBadgeInfoWidget::NextFightButtonReleased);
	SetText(FightsInfoWinsTextRef, GetText(TEXT("PROFILE"), TEXT("WINS")));
	SetText(FightsInfoLostTextRef, GetText(TEXT("PROFILE"), TEXT("LOSS")));
	SetText(FightsInfoKOTextRef, GetText(TEXT("PROFILE"), TEXT("KOS")));
}

void UPG2NewProfileProgressBadgeInfoWidget::Step(int32 Direction)
{
	const int32 Count = GetPG2GameInstance()->GetControllerProfileInfo()->GetFightRecords().Num();
	FightRecordIndex = (FightRecordIndex + Direction + Count) % FMath::Max(Count, 1);
	Refresh();
}

void UPG2NewProfileProgressBadgeInfoWidget::Refresh()
{
	const TArray<FPIFightsInfo> Records = GetPG2GameInstance()->GetControllerProfileInfo()->GetFightRecords();
	for (UPG2Button* Arrow : {PreviousFightInfoButtonRef, NextFightInfoButtonRef})
	{
		if (Arrow)
			Arrow->SetVisibility(Records.Num() > 1 ? ESlateVisibility::Visible : ESlateVisibility::Hidden);
	}
	if (!Records.IsValidIndex(FightRecordIndex))
		return;
	PageDots::Show(FightsInfoDotsContainerRef, Records.Num(), FightRecordIndex);
	const FPIFightsInfo& Record = Records[FightRecordIndex];
	SetText(FightsInfoNameTextRef, Record.Label);
	SetText(FightsInfoWinsCountTextRef, FString::FromInt(FMath::Max(Record.Wins, 0)));
	SetText(FightsInfoLostCountTextRef, FString::FromInt(FMath::Max(Record.Losses, 0)));
	SetText(FightsInfoKoCountTextRef, FString::FromInt(FMath::Max(Record.KnockoutWins, 0)));
}
