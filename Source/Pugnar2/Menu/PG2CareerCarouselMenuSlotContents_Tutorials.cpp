#include "Career/PG2NewCareer.h"
#include "Menu/PG2CareerCarouselMenuSlotContentSingleTutorial.h"
#include "Menu/PG2CareerCarouselMenuSlotContentTutorials.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
struct FLessonCard
{
	const TCHAR* NameTable;
	const TCHAR* NameKey;
	/** Of table "CAREER". */
	const TCHAR* LevelKey;
	const TCHAR* Icon;
};

// In the order in which the career offers its lessons.
constexpr FLessonCard Lessons[] = {
	{TEXT("CAREER"), TEXT("DODGING"), TEXT("TUT_BASIC"), TEXT("IT_Tutorial_top_window_dodging_sign")},
	{TEXT("CAREER"), TEXT("HEYMAKERS_COUNTERATTACKS"), TEXT("TUT_BASIC"),
		TEXT("IT_Tutorial_top_window_counterattacks_sign")},
	{TEXT("POSTFIGHT"), TEXT("PFPARRY"), TEXT("TUT_ADVANCED"), TEXT("IT_Tutorial_top_window_parry_sign")},
	{TEXT("CAREER"), TEXT("FOCUS_PUNCH"), TEXT("TUT_ADVANCED"), TEXT("IT_Tutorial_top_window_focus_punch_sign")},
	{TEXT("TRAINING"), TEXT("SPECIAL MOVES"), TEXT("TUT_EXPERT"), TEXT("IT_Tutorial_top_window_special_move_sign")},
};

const TCHAR* GetRewardSign(ENewCareerTutorialRewardType Type)
{
	switch (Type)
	{
	case ENewCareerTutorialRewardType::RewardType_Stamina:
		return TEXT("IT_Tutorial_window_stamina_sign");
	case ENewCareerTutorialRewardType::RewardType_Strength:
		return TEXT("IT_Tutorial_window_strength_sign");
	case ENewCareerTutorialRewardType::RewardType_Speed:
		return TEXT("IT_Tutorial_window_power_sign");
	default:
		return TEXT("IT_Tutorial_window_health_sign");
	}
}
}

void UPG2CareerCarouselMenuSlotContentTutorials::SetUpContent(int32 SlotIndex)
{
	SetText(MainTextRef, TEXT("CAREER"), TEXT("TUTORIALS"));
	const UPG2NewCareer* Career = GetCareer();
	const int32 Total = UPG2NewCareer::GetTutorialOrder().Num();
	const int32 Done = Career ? Career->GetCompletedTutorialCount() : 0;
	SetText(TutorialsProgressValueTextRef, FString::Printf(TEXT("%d/%d"), Done, Total));
	SetCollapsed(NotificationCanvasRef, !Career || Done == Total);
}

void UPG2CareerCarouselMenuSlotContentSingleTutorial::SetUpContent(int32 SlotIndex)
{
	const TArray<ENewCareerNavigationTarget> Order = UPG2NewCareer::GetTutorialOrder();
	const int32 Index = SlotIndex - 1;
	// The cards at the ends only keep room.
	if (!Order.IsValidIndex(Index))
		return;
	const FLessonCard& Lesson = Lessons[Index];
	SetText(MainTextRef, Lesson.NameTable, Lesson.NameKey);
	SetText(TutorialLevelTextRef, TEXT("CAREER"), Lesson.LevelKey);
	SetText(TutorialIndexTextRef, FString::FromInt(SlotIndex));
	SetPicture(MainImageRef, FString::Printf(TEXT("IT_Tutorial_%d_window"), SlotIndex));
	SetPicture(IconImageRef, Lesson.Icon);

	const UPG2NewCareer* Career = GetCareer();
	const FPG2NewCareerTutorialInfo Info = Career ? Career->GetTutorialInfo(Order[Index]) : FPG2NewCareerTutorialInfo();
	SetText(CompleteToGainTextRef, TEXT("CAREER"), TEXT("COMPLETE_TO_GAIN"));
	SetText(CompletedTextRef, TEXT("CAREER"), TEXT("COMPLETED_POST"));
	SetText(GainValueTextRef, FString::Printf(TEXT("+%d"), Info.RewardAmount));
	SetPicture(GainIconImageRef, GetRewardSign(Info.RewardType));
	for (UWidget* Widget : {static_cast<UWidget*>(CompletedIconImageRef), static_cast<UWidget*>(CompletedTextRef)})
		SetCollapsed(Widget, !Info.bCompleted);
	for (UWidget* Widget : {static_cast<UWidget*>(CompleteToGainTextRef), static_cast<UWidget*>(GainValueTextRef),
			 static_cast<UWidget*>(GainIconImageRef)})
		SetCollapsed(Widget, Info.bCompleted);
}
