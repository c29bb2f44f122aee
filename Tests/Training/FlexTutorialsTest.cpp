#include "Career/PG2CareerSettings.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "Training/PG2ControllerMenuTutorial.h"

struct FFlexTutorials : testing::Test
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	UPG2ControllerFlexTutorials* Lessons = NewObject<UPG2ControllerFlexTutorials>();

	void Set(const TCHAR* Section, const TCHAR* Json) const
	{
		Instance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Section, Json);
	}
	FFlexTutorialStep Parse(const TCHAR* Type, const TCHAR* Options = TEXT("null")) const
	{
		FFlexEvent Event;
		Event.Rounds = {{{TEXT("#:Left\\nright;#:Two"), Options, Type}}};
		const FFlexTutorial Tutorial = Lessons->BuildTutorial(Event);
		return Tutorial.Rounds[0].IsEmpty() ? FFlexTutorialStep{EFlexTutorialStep::FIGHT_RoundEnd}
											: Tutorial.Rounds[0][0];
	}
};

TEST_F(FFlexTutorials, StepsAreKnownByTheirLongestWord)
{
	struct FCase
	{
		const TCHAR* Text;
		EFlexTutorialStep Type;
		float Param;
	};
	const FCase Cases[] = {{TEXT("delay(2.5)"), EFlexTutorialStep::Delay, 2.5f},
		{TEXT("DelayTap"), EFlexTutorialStep::DelayTap, 0.0f}, {TEXT("DelayTap(3)"), EFlexTutorialStep::DelayTap, 3.0f},
		{TEXT("TUT_StaminaSimple"), EFlexTutorialStep::TUT_StaminaSimple, 0.0f},
		{TEXT("TUT_Stamina2"), EFlexTutorialStep::TUT_Stamina, 0.0f}, {TEXT("TUT_KD"), EFlexTutorialStep::TUT_KD, 0.0f},
		{TEXT("TUT_KDDots"), EFlexTutorialStep::TUT_KDDots, 0.0f},
		{TEXT("TUT_Block(4)"), EFlexTutorialStep::TUT_Block, 0.0f},
		{TEXT("Delay"), EFlexTutorialStep::FIGHT_RoundEnd, 0.0f}};
	for (const FCase& Case : Cases)
	{
		const FFlexTutorialStep Step = Parse(Case.Text);
		EXPECT_EQ(Step.Type, Case.Type) << Case.Text;
		EXPECT_EQ(Step.Param, Case.Param) << Case.Text;
	}
	EXPECT_EQ(Parse(TEXT("TUT_Block")).Hints, (TArray<FString>{TEXT("Left\nright"), TEXT("Two")}));
}

TEST_F(FFlexTutorials, OptionsHaveTheValuesOfTheirKind)
{
	const TArray<FFlexTutorialOption> Options = Parse(TEXT("TUT_Block"),
		TEXT("PlayerMinMaxCP(10,50);ClockSet(30);VisibleParryButton(true);OpponentAI(Core=2);Foo(1);PlayerMinMaxCP(3)"))
													.Options;
	ASSERT_EQ(Options.Num(), 6);
	EXPECT_EQ(static_cast<int32>(Options[0].Type), 48);
	EXPECT_EQ(Options[0].Value2, 50.0f);
	EXPECT_EQ(static_cast<int32>(Options[1].Type), 14);
	EXPECT_EQ(Options[1].Value, 30.0f);
	EXPECT_TRUE(Options[2].bValue);
	EXPECT_EQ(static_cast<int32>(Options[3].Type), 53);
	EXPECT_EQ(Options[3].Text, TEXT("Core=2"));
	EXPECT_EQ(static_cast<int32>(Options[4].Type), 55);
	EXPECT_EQ(Options[5].Value, 0.0f);
}

TEST_F(FFlexTutorials, TheConfigurationListsLessonsAndTechniques)
{
	Set(TEXT("AllResources"),
		TEXT("{\"FlexTutorialCount\":2,\"FlexTutorial_00\":\"FlexFirst\",\"FlexTutorial_01\":\"FlexSecond\"}"));
	Set(TEXT("FlexFirst"),
		TEXT("{\"FlexEventName\":\"stage0\",\"Round1Part1Type\":\"TUT_Block\",\"Round1Part2Type\":\"TUT_Parry\","
			 "\"Round1Part4Type\":\"TUT_Dash\",\"Round3Part1Type\":\"TUT_Dash\"}"));
	Set(TEXT("FlexSecond"), TEXT("{\"FlexEventType\":\"Tutorial\",\"Round1Part1Type\":\"NULL\"}"));
	Set(TEXT("GameMechanicsUnlock"), TEXT("{\"Focus\":\"Stage3.Event2\",\"Dash\":\"stage5\",\"Parry\":\"STAGE5\"}"));
	Lessons->Init(Instance);
	ASSERT_EQ(Lessons->Tutorials.Num(), 2);
	EXPECT_EQ(Lessons->Tutorials[0].Rounds.Num(), 1);
	EXPECT_EQ(Lessons->Tutorials[0].Rounds[0].Num(), 2);
	EXPECT_EQ(Lessons->Tutorials[0].Rounds[0][0].Hints, (TArray<FString>{TEXT("null")}));
	EXPECT_EQ(Lessons->FindStageZero(), Lessons->FindTutorial(20));
	EXPECT_TRUE(Lessons->Tutorials[0].HasStep({EFlexTutorialStep::TUT_Parry, EFlexTutorialStep::TUT_ParryCounter}));
	EXPECT_FALSE(Lessons->Tutorials[1].HasStep({EFlexTutorialStep::TUT_Parry}));
	EXPECT_EQ(Lessons->FindTutorial(22), nullptr);
	EXPECT_EQ(Lessons->Focus.Stage, 3);
	EXPECT_EQ(Lessons->Focus.Event, 2);
	EXPECT_TRUE(Lessons->Focus.bEvent);
	EXPECT_EQ(Lessons->Dash.Stage, 5);
	EXPECT_EQ(Lessons->Parry.Stage, 0);

	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("FlexSecond"));
	EXPECT_EQ(Fight.EventType, ECareerEventType::CareerEventType_Tutorial);
	EXPECT_EQ(Fight.TutorialNumber, 21);
}

TEST(MenuTutorial, PositionsHaveThreeNumbers)
{
	const auto Parse = &UPG2ControllerMenuTutorial::ParsePosition;
	EXPECT_EQ(Parse(TEXT("2,,5")), (TArray<int32>{2, 5, -1}));
	EXPECT_EQ(Parse(TEXT("1,2,3,4")), (TArray<int32>{1, 2, 3}));
	EXPECT_EQ(Parse(TEXT("a")), (TArray<int32>{0, -1, -1}));
}
