#include "EventScreens/PG2RTGRewardsWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGRewardColumnWidget.h"
#include "EventScreens/PG2RTGRewardProgressBarWidget.h"
#include "Game/PG2GameInstance.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGRewardsWidget::MakeColumns(int32 Count)
{
	if (RewardsColumnsArray.Num() == Count || !RewardsHorizontalBox)
		return;
	RewardsHorizontalBox->ClearChildren();
	RewardsColumnsArray.Empty();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		UPG2RTGRewardColumnWidget* Column = CreateWidget<UPG2RTGRewardColumnWidget>(this);
		RewardsHorizontalBox->AddChildToHorizontalBox(Column)->SetSize(ESlateSizeRule::Fill);
		RewardsColumnsArray.Add(Column);
	}
}

void UPG2RTGRewardsWidget::RefreshRewards()
{
	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	MakeColumns(Road.GetTierCount());
	for (int32 Index = 0; Index < RewardsColumnsArray.Num(); ++Index)
		RewardsColumnsArray[Index]->SetupColumn(Index + 1);

	const int32 Points = Road.GetCurrentPoints();
	const float Progress = static_cast<float>(Points) / static_cast<float>(FMath::Max(Road.GetPointsToTier(), 1));
	SetText(PtsTextRef, FString::FromInt(Points) + GetText(TEXT("ROAD TO GLORY"), TEXT("PTS")));
	PlaceArrow(UPG2RTGRewardProgressBarWidget::GetPlace(Progress)
		/ static_cast<float>(FMath::Max(RewardsColumnsArray.Num(), 1)));
}

void UPG2RTGRewardsWidget::PlaceArrow(float Place)
{
	const auto SetShare = [](const UWidget* Spacer, float Share)
	{
		FSlateChildSize Size(ESlateSizeRule::Fill);
		Size.Value = FMath::Clamp(Share, 0.0f, 1.0f);
		if (UHorizontalBoxSlot* Slot = Spacer ? Cast<UHorizontalBoxSlot>(Spacer->Slot) : nullptr)
			Slot->SetSize(Size);
	};
	SetShare(ArrowLeftSpacer, Place);
	SetShare(ArrowRightSpacer, 1.0f - Place);
}
