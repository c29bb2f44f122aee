#include "Career/PG2CareerSettings.h"

#include "Career/FightMode.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2ControllerFlexTutorials.h"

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
	if (!FFightMode::Of(EventType).bNumbered)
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
