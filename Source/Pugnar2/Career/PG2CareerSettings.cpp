#include "Career/PG2CareerSettings.h"

#include "Shared/PG2Utils.h"
#include "Training/PG2ControllerFlexTutorials.h"

namespace
{
struct FEventWord
{
	const TCHAR* Text;
	ECareerEventType Type;
	bool bPrefix = false;
};

constexpr FEventWord EventWords[] = {
	{TEXT("BoxingNight"), ECareerEventType::CareerEventType_BoxingNight},
	{TEXT("Gym"), ECareerEventType::CareerEventType_Gym},
	{TEXT("HeavyBag"), ECareerEventType::CareerEventType_Gym_HeavyBag},
	{TEXT("SpeedBag"), ECareerEventType::CareerEventType_Gym_SpeedBag},
	{TEXT("DoubleEndBag"), ECareerEventType::CareerEventType_Gym_SpeedBag},
	{TEXT("JumpRope"), ECareerEventType::CareerEventType_Gym_JumpRope},
	{TEXT("JumpingRope"), ECareerEventType::CareerEventType_Gym_JumpRope},
	{TEXT("Story"), ECareerEventType::CareerEventType_Story},
	{TEXT("StoryBoss"), ECareerEventType::CareerEventType_StoryBoss},
	{TEXT("BossFight"), ECareerEventType::CareerEventType_StoryBoss},
	{TEXT("PVP"), ECareerEventType::CareerEventType_PVP},
	{TEXT("Reward"), ECareerEventType::CareerEventType_Legendary},
	{TEXT("LegendaryFight"), ECareerEventType::CareerEventType_Legendary},
	{TEXT("SuperFight"), ECareerEventType::CareerEventType_SuperFight},
	{TEXT("Tutorial"), ECareerEventType::CareerEventType_Tutorial, true},
	{TEXT("SideEvent"), ECareerEventType::CareerEventType_SideEvent},
	{TEXT("Tournament"), ECareerEventType::CareerEventType_Tournament},
	{TEXT("OnlineFights"), ECareerEventType::CareerEventType_OnlineFight},
	{TEXT("LiveOps"), ECareerEventType::CareerEventType_LiveOps},
	{TEXT("RoadToGlory"), ECareerEventType::CareerEventType_RoadToGlory},
};
}

ECareerEventType ParseCareerEventType(const FString& Text)
{
	for (const FEventWord& Word : EventWords)
	{
		if (Word.bPrefix ? Text.StartsWith(Word.Text) : Text == Word.Text)
			return Word.Type;
	}
	return ECareerEventType::CareerEventType_Max;
}

void FEventOpponent::SetName(const FString& Text)
{
	Name = Text;
	const bool bSparringPartner =
		Text.StartsWith(TEXT("Sparring Partner")) || Text.StartsWith(TEXT("Sparring  Partner"));
	DisplayName = bSparringPartner
		? NSLOCTEXT("CAREER", "SPARRING_PARTNER_TUTORIAL", "SPARRING_PARTNER_TUTORIAL").ToString()
		: Text;
}

FString FEventOpponent::GetItemUID(const FString& Worn)
{
	const int32 Colors = Worn.Find(TEXT("("));
	return Colors == INDEX_NONE ? Worn : Worn.Left(Colors);
}

void FCareerEventSettings::SetEventWord(const FString& Word)
{
	EventWord = Word;
	FString Text = Word;
	int32 LessonNumber = 0;
	// A scripted lesson says itself what it stands for.
	const UPG2ControllerFlexTutorials* Lessons = UPG2ControllerFlexTutorials::Get();
	for (const FFlexEvent& Lesson : Lessons&& Word.StartsWith(TEXT("Flex")) ? Lessons->Events : TArray<FFlexEvent>())
	{
		if (Lesson.ResourceUID != Text)
			continue;
		Text = Lesson.Type;
		LessonNumber = Lesson.Id;
	}
	EventType = ParseCareerEventType(Text);
	if (EventType != ECareerEventType::CareerEventType_Tutorial)
		return;
	const TArray<FString> Parts = PG2Utils::SplitString(Text, TEXT(" "), true, false);
	TutorialNumber = LessonNumber > 0 ? LessonNumber : Parts.Num() < 2 ? 1 : FCString::Atoi(*Parts[1]);
}

void FCareerStageSettings::SetEventType(ECareerEventType Type)
{
	EventType = Type;
	for (FCareerEventSettings& Tier : Tiers)
		Tier.EventType = Type;
}

int32 FCareerChapterSettings::CountRegularStages() const
{
	int32 Count = 0;
	for (const FCareerStageSettings& Stage : Stages)
		Count += !Stage.IsSideEvent();
	return Count;
}
