#include "Training/PG2FlexTutorial.h"
#include "Training/PG2TutorialScript.h"

#include "Support/Test.h"

using enum ETutorialState;

static TArray<ETutorialState> GetStates(const TArray<FTutorialStep>& Steps)
{
	TArray<ETutorialState> States;
	for (const FTutorialStep& Step : Steps)
		States.Add(Step.State);
	return States;
}

TEST(TutorialScript, ConfiguredLessonsTeachTheirPartsInOrder)
{
	FFlexTutorial Lesson;
	Lesson.Rounds = {{{EFlexTutorialStep::DelayTap}, {EFlexTutorialStep::TUT_HaymakersLeft}},
		{{EFlexTutorialStep::TUT_StaminaSimple}, {EFlexTutorialStep::TUT_SpecialMoveSimple}}};
	const TArray<FTutorialStep> Steps = FTutorialStep::MakeList(20, Lesson, true);
	EXPECT_EQ(GetStates(Steps),
		(TArray<ETutorialState>{ETS_StarterSentence, ETS_JabHaymaker, ETS_HookHaymaker, ETS_UppercutHaymaker,
			ETS_SpecialMoveSimple, ETS_Stage0Cinematic16, ETS_TutorialCompleteText}));
	EXPECT_EQ(Steps[3].Part, &Lesson.Rounds[0][1]);
	EXPECT_EQ(Steps[3].PlaceInPart, 2);
}

TEST(TutorialScript, WeakDevicesGoWithoutTheCinematic)
{
	const auto HasCinematic = [](bool bCinematic)
	{ return GetStates(FTutorialStep::MakeList(15, {}, bCinematic)).Contains(ETS_Stage0Cinematic16); };
	EXPECT_TRUE(HasCinematic(true));
	EXPECT_FALSE(HasCinematic(false));
}
