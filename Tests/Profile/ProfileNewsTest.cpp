#include "Profile/ProfileNews.h"

#include "Events/PG2StarChampionshipTypes.h"
#include "Fighter/PG2FighterProfile.h"
#include "Online/OnlineFightBoards.h"
#include "Support/PlayerFixture.h"

class ProfileNewsTest : public FPlayerFixture
{
};

/** The other rewards are tried where they are given. */
TEST_F(ProfileNewsTest, NoProfileTakesThePlaceOfOneWithAPrize)
{
	using FWin = void (*)(UPG2PlayerProfile & Profile);
	const std::pair<const char*, FWin> Prizes[] = {
		{"tournament", [](UPG2PlayerProfile& Profile) { Profile.SetTournamentResult({.Place = 1, .RewardStart = 5}); }},
		{"online fights",
			[](UPG2PlayerProfile& Profile)
			{
				Profile.GetOnlineFightData().SetInt(
					FOnlineFightBoards::GetKey(EOnlineFightBoard::Regional, TEXT("EndMsg_Timestamp")), 5);
			}},
		{"championship",
			[](UPG2PlayerProfile& Profile)
			{
				FStarChampionshipState State;
				State.LastTournamentEndTime = 5;
				Profile.SetChampionshipText(1, State.ToText());
			}},
	};
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	for (const auto& [Name, Win] : Prizes)
	{
		ProfileNews::Note(Profile);
		UPG2PlayerProfile& Other = *UPG2PlayerProfile::CreateFromData(Profile.SerializeToJson());
		// On the other device, the clock ran on.
		Other.MarkChanged(Profile.GetChangeCounter() + 100);
		Win(Profile);
		EXPECT_EQ(ProfileNews::Compare(Profile, Other), ProfileNews::EDifference::Here) << Name;
		EXPECT_EQ(ProfileNews::Compare(Other, Profile), ProfileNews::EDifference::There) << Name;
	}
}

TEST_F(ProfileNewsTest, ABoxerWhoIsStillBeingMadeIsNoNews)
{
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	for (const bool bCreated : {false, true})
	{
		Profile.GetMenuMarks().FighterCreatorVisits = bCreated;
		ProfileNews::Note(Profile);
		UPG2PlayerProfile& Other = *UPG2PlayerProfile::CreateFromData(Profile.SerializeToJson());
		Profile.GetCurrentFighter()->SetName(TEXT("Boxer7") + FString::FromInt(bCreated));
		EXPECT_EQ(ProfileNews::Compare(Profile, Other),
			bCreated ? ProfileNews::EDifference::Here : ProfileNews::EDifference::None);
	}
}
