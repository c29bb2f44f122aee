/*
 * Drives segmentation, churn reminders, remote churn scoring and event summing in a game whose
 * time the tests move themselves. Play, purchases and ads go in through the controller or the
 * analytics, and the results are read back as group names, settings, scheduled notifications or
 * sent events. The game is opened and ticked once before a group is expected, because until that
 * tick the player belongs to none. The last test needs no game: it feeds a collector directly and
 * reads its sums through a second one.
 */
#include "Core/Async.h"
#include "Marketing/MarketingFixture.h"
#include "Object/ReferenceCollector.h"
#include "PushNotification.h"
#include "Segmentation/ChurnCollector.h"
#include "Segmentation/ChurnCollectorRules.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Core/Json/JsonObject.h"
#include "Support/TestHttpServer.h"

namespace
{
class Segmentation : public FMarketingFixture
{
protected:
	UPG2ControllerSegmentation& Controller() const { return *GameInstance->GetControllerSegmentation(); }
	// Joins the basket group and the segment with a slash, so one comparison such as "IAP/Whale"
	// checks both.
	FString GetGroup() const
	{
		return UPG2ControllerSegmentation::GetBasketGroupName(Controller().GetBasketGroup()) + TEXT("/")
			+ UPG2ControllerSegmentation::GetSegmentName(Controller().GetSegment());
	}
	FString GetSetting() const { return Controller().GetParamString(TEXT("Price"), TEXT("default"), TEXT("Prices")); }
};
}

TEST_F(Segmentation, FollowsWhatThePlayerPays)
{
	Open();
	Game.Tick(0.1f);
	EXPECT_TEXT(GetGroup(), "EV/None");
	Play(3.0f);
	EXPECT_TEXT(GetGroup(), "IS/None");
	Controller().RegisterRewardedVideo();
	Play(1.1f);
	EXPECT_TEXT(GetGroup(), "RV/None");
	Controller().RegisterPurchase(20.0f);
	EXPECT_TEXT(GetGroup(), "IAP/Evaluate");
	Play(2.1f);
	EXPECT_TEXT(GetGroup(), "IAP/Dolphin");
	// A loss of 100 points outweighs the purchase of 20, yet the basket group stays IAP and just
	// the segment falls to Inactive.
	Controller().ChangeIAPScore(TEXT("Debug"), -100.0f);
	Play(6.0f);
	EXPECT_TEXT(GetGroup(), "IAP/Inactive") << "Who has paid once is never taken for one who hasn't.";
	Controller().RegisterPurchase(40.0f);
	Play(2.1f);
	EXPECT_TEXT(GetGroup(), "IAP/Whale");
	// Seven different texts are checked above but five events are expected, so a change of text
	// must not be taken to mean one event.
	EXPECT_EQ(CountSent(TEXT("segmentation_changeGroup")), 5);
}

TEST_F(Segmentation, WaitsNoLongerAfterTheLessons)
{
	Open();
	Game.Tick(0.1f);
	Play(20.0f);
	// Puts the end of the lessons at the present moment after 20 seconds of play, so the move to
	// RV has to come within the next 1.1 seconds.
	GetProfile().SetTutorialCompletionTime(GetProfile().GetTotalPlayTime());
	Controller().RegisterRewardedVideo();
	Play(1.1f);
	EXPECT_TEXT(GetGroup(), "RV/None");
}

TEST_F(Segmentation, GivesEachGroupItsSettings)
{
	// The most specific key wins. While the payer is in Evaluate, Price_IAP_Evaluate_iOS beats
	// Price_IAP; in a segment without a key of its own the lookup falls back to Price_IAP.
	SetSection(TEXT("Prices"),
		TEXT(R"({"Price": "all", "Price_EV": "new", "Price_IAP": "payer", "Price_IAP_Evaluate_iOS": "phone"})"));
	Open();
	EXPECT_TEXT(GetSetting(), "default") << "Nobody knows the player yet.";
	Game.Tick(0.1f);
	EXPECT_TEXT(GetSetting(), "new");
	Controller().RegisterPurchase(5.0f);
	// No time passes between the purchase and this check, so the new group must apply at once.
	EXPECT_TEXT(GetSetting(), "phone");
	Play(2.1f);
	EXPECT_TEXT(GetSetting(), "payer");
	GameInstance->GetConsentState().bConsentDataUse = false;
	EXPECT_TEXT(GetSetting(), "new") << "Without his leave, the player is one of many.";
}

TEST_F(Segmentation, WhoeverBeginsAnewHasHisFirstSessionAtTheNextStart)
{
	Open();
	Game.Tick(0.1f);
	Controller().RegisterPurchase(20.0f);
	EXPECT_EQ(GetProfile().GetSegmentation().SessionNumber, 1);
	GameInstance->ResetPlayerProfile();
	// The purchase of 20 went with the old profile: three seconds of play lead to IS, as for a new
	// player, and not to IAP.
	Play(3.0f);
	EXPECT_TEXT(GetGroup(), "IS/None");
	EXPECT_EQ(GetProfile().GetSegmentation().SessionNumber, 0);
}

TEST_F(Segmentation, RemindsWhoeverIsAboutToLeave)
{
	SetSection(
		TEXT("RemoteML"), TEXT(R"({"MLEnabled": "true", "MLChurnEnabled": "true", "MLChurnActionsEnabled": "true",
		"ChurnThreshold": 50, "ChurnThresholdMax": 80, "NonPayer": "-30;Title;Come back;AddSC-100"})"));
	Open();
	Game.Tick(0.1f);
	const auto GetReminder = [this](int32 Percent) -> FString
	{
		// The factor alone is not enough here: the clock moves on and an event is logged before
		// the schedule is read. Since a call adds 601 seconds, the fire time expected below
		// depends on how many calls came before it.
		GameInstance->MLChurnFactor(Percent);
		FClock::Advance(FTimespan::FromSeconds(601));
		GameInstance->GetControllerAnalytics()->LogEvent(TEXT("anything"), {});
		const auto* Found = FPushNotificationIOS::Get().GetScheduled().FindByPredicate(
			[](const auto& Each) { return Each.Data.UserInfo.FindRef(TEXT("Type")) == TEXT("Churn"); });
		return Found ? Found->FireDate.ToString() + TEXT(" ") + GetProfile().GetChurnAction() : FString();
	};
	// The lower bound belongs to the range and the upper one does not: 50 brings a reminder, 80
	// and 49 bring none. The 49 comes last to show that a reminder already scheduled is withdrawn
	// and its stored action cleared.
	EXPECT_TEXT(GetReminder(80), "");
	EXPECT_TEXT(GetReminder(50), "2026.12.31-12.50.02 AddSC-100");
	EXPECT_EQ(FindSent(TEXT("ml_scheduled"))->Floats[TEXT("churnFactor")], 0.5f);
	EXPECT_TEXT(GetReminder(49), "");
	EXPECT_TEXT(GetProfile().GetChurnAction(), "");
}

TEST_F(Segmentation, AsksAServiceHowLikelyThePlayerLeaves)
{
	std::string Answer = R"({"predicted_churn_probability": 1.7, "model_version": "v2"})";
	TArray<FString> Questions;
	// The handler holds references to Answer and Questions, so both are declared before the server
	// and outlive it. Assigning a new text to Answer changes the next reply.
	FTestHttpServer Server(
		[&](const FTestHttpServer::FRequest& Request)
		{
			Questions.Add(Request.Body);
			return FTestHttpServer::MakeAnswer("200 OK", Answer);
		});
	// The switches are booleans here and texts in the reminder test; both forms have to work.
	SetSection(TEXT("RemoteML"),
		*FString::Printf(TEXT(R"({"MLEnabled": true, "MLChurnEnabled": true, "MLChurnSendTriggers": "career_giveUp",
		"MLChurnSendTriggerThreshold": 2, "ChurnEndpoint": "%s"})"),
			*Server.GetUrl(TEXT("/"))));
	Open();
	Game.Tick(0.1f);
	UPG2ControllerAnalytics& Analytics = *GameInstance->GetControllerAnalytics();
	const auto GiveUp = [&Analytics]
	{
		FClock::Advance(FTimespan::FromSeconds(601));
		Analytics.LogEvent(TEXT("career.giveUp"), {.Integers = {{TEXT("round"), 2}}});
	};
	const auto GetAnswer = [&]
	{
		// Earlier events are dropped first, or the score of the previous question would be found
		// again. The loop then gives the reply at least five seconds of real time, running game
		// thread tasks so that it can be taken in.
		Sent.Empty();
		for (int32 Frame = 0; Frame < 5000 && !FindSent(TEXT("ml_modelScore")); ++Frame)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			ProcessGameThreadTasks();
			// It is told with whatever happens next.
			Analytics.LogEvent(TEXT("anything"));
		}
		const FPG2EventParameters* Score = FindSent(TEXT("ml_modelScore"));
		return Score ? FString::SanitizeFloat(Score->Floats[TEXT("churnFactor")]) + Score->Texts[TEXT("modelVersion")]
					 : FString();
	};
	// In the first session, once is too little.
	GiveUp();
	GiveUp();
	// The probability 1.7 is cut to 1.0. Two events had to come before the one question, and its
	// average is (2 + 2) / 2 = 2.
	EXPECT_TEXT(GetAnswer(), "1.0v2");
	ASSERT_EQ(Questions.Num(), 1);
	EXPECT_TRUE(Questions[0].Contains(TEXT("\"career_giveUp__round_avg\": 2"))) << Questions[0].ToUtf8();
	Answer = R"({"predicted_churn_probability": -0.2})";
	GiveUp();
	// A negative probability becomes 0.0, and a reply without a version keeps the last one known,
	// v2.
	EXPECT_TEXT(GetAnswer(), "0.0v2");
}

TEST_F(Segmentation, SumsUpEventsForThoseWhoGuess)
{
	FChurnCollector Collector;
	ASSERT_TRUE(Collector.ReadRules(ChurnCollectorDefaultRules));
	Collector.Load();
	Collector.AddEvent(
		TEXT("ads_watch"), {.Texts = {{TEXT("success"), TEXT("true")}, {TEXT("type"), TEXT("RewardedVideo")}}});
	Collector.AddEvent(TEXT("career_giveUp"), {.Integers = {{TEXT("round"), 2}}});
	Collector.AddEvent(TEXT("career_giveUp"), {.Integers = {{TEXT("round"), 5}}});
	Collector.AddEvent(TEXT("menu_enterGym"), {});
	Collector.AddEvent(TEXT("menu_enterShop"), {});
	Collector.AddEvent(TEXT("unknown"), {});

	// Nothing is saved explicitly, so this second collector finds the sums only if adding events
	// has stored them.
	FChurnCollector Later;
	Later.ReadRules(ChurnCollectorDefaultRules);
	Later.Load();
	FJsonObject Features;
	Later.WriteFeatures(Features);
	EXPECT_EQ(Features.GetNumberField(TEXT("ads_watch_true_RewardedVideo_global_count")), 1);
	// Rounds 2 and 5 give (2 + 5) / 2 = 3.5, and the two different menu events share one count.
	EXPECT_EQ(Features.GetNumberField(TEXT("career_giveUp__round_avg")), 3.5);
	EXPECT_EQ(Features.GetNumberField(TEXT("career_giveUp__round_max")), 5);
	EXPECT_EQ(Features.GetNumberField(TEXT("menu__global_count")), 2);
	// Six events were added, but the one the rules don't know is not counted.
	EXPECT_EQ(Collector.GetEventCount(), 5);
}
