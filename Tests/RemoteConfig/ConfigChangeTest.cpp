#include "Career/PG2ControllerCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Menu/PG2ControllerOptions.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Store/PG2ControllerStore.h"
#include "Store/ShopFixture.h"

namespace
{
using FGame = const UPG2GameInstance&;

struct FCase
{
	const TCHAR* Section;
	const TCHAR* Settings;
	/** What the game does by them. */
	FString (*GetAnswer)(FGame);
	const TCHAR* Answer;
};

const FCase Cases[] = {
	{TEXT("RoadToGlory"), TEXT(R"({"UnlockStage": 77})"),
		[](FGame Game) { return LexToString(Game.GetControllerRoadToGlory()->GetUnlockStage()); }, TEXT("77")},
	{TEXT("StarChampionship"), TEXT(R"({"UnlocksInStage": 78})"),
		[](FGame Game) { return LexToString(Game.GetControllerStarChampionshipMaster()->GetUnlockStage()); },
		TEXT("78")},
	{TEXT("BoxingNightConfig"), TEXT(R"({"UnlockInStage": 79, "BN1_Arena": "Ring", "BN1_Boxer1_Profile": "Rocky"})"),
		[](FGame Game)
		{
			const UPG2ControllerBoxingNight& Nights = *Game.GetControllerBoxingNight();
			return FString::Printf(TEXT("%d %d"), Nights.GetUnlockStage(), Nights.GetNightCount());
		},
		TEXT("79 1")},
	{TEXT("OnlineFightConfig"), TEXT(R"({"UnlockInStage": 80})"),
		[](FGame Game) { return LexToString(Game.GetControllerOnlineFight()->GetUnlockInStage()); }, TEXT("80")},
	{TEXT("StoreOffersConfig"), TEXT(R"({"pack_new": "NewOffer, false, Coins 500"})"),
		[](FGame Game) { return LexToString(Game.GetControllerOffers()->FindOffer(TEXT("NewOffer")) != nullptr); },
		TEXT("true")},
	{TEXT("NewProfile"), TEXT(R"({"NewProfileEnabled": false})"),
		[](FGame Game) { return LexToString(Game.GetControllerProfileInfo()->IsNewProfileEnabled()); }, TEXT("false")},
};
}

using ConfigChange = FShopFixture;

TEST_F(ConfigChange, ReachesWhoeverKeepsSettings)
{
	Open();
	for (const FCase& Case : Cases)
	{
		EXPECT_FALSE(Case.GetAnswer(*GameInstance).Equals(Case.Answer)) << Case.Section;
		SetSection(Case.Section, Case.Settings);
	}
	GameInstance->GetControllerOnlineSettings()->OnInitializedNative.Broadcast(true, true);
	for (const FCase& Case : Cases)
		EXPECT_TEXT(Case.GetAnswer(*GameInstance), Case.Answer) << Case.Section;
}
