#include "Profile/ProfileNews.h"

#include "Core/Crypto/Digest.h"
#include "Core/Json/JsonObject.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Fighter/PG2FighterProfile.h"
#include "Online/OnlineFightBoards.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PlayerProfileKeys.h"
#include "Server/PG2ServerAccount.h"
#include "Shared/ServerTime.h"
#include "TWIOSPlatformMisc.h"

namespace
{
/** By the name of the device. */
using FNews = TMap<FString, int64>;

const TCHAR* const StateKey = TEXT("State");
/** A state, and the device and number of the last news in it that weren't paid for. */
const TCHAR* const PaidKey = TEXT("Paid");
/** Stands for games that make no notes. */
const TCHAR* const OlderGame = TEXT("Older");

FKeyedRecord& GetRecord(UPG2PlayerProfile& Profile)
{
	return Profile.GetNamedRecord(ProfileNews::RecordName);
}

/** Other players can see profiles, and who knows a device could pass for it. */
FString GetDeviceName()
{
	constexpr int32 Letters = 8;
	return FMD5::HashString(FTWIOSPlatformMisc::GetDeviceUdid()).Left(Letters);
}

FString DescribeFighter(const UPG2FighterProfile& Fighter)
{
	const FFighterStats& Stats = Fighter.BasicInfo.Stats;
	FString Text =
		FString::Printf(TEXT(" %s %lld %lld %d %d"), *Fighter.GetRecordText(), static_cast<long long>(Stats.Experience),
			static_cast<long long>(Stats.TrainedPoints), Stats.ModePoints, Stats.AlternativeModePoints);
	for (const int32 Slots : Stats.TrainingSlots)
		Text += FString::Printf(TEXT(" %d"), Slots);
	for (const FCareerChapterProgress& Chapter : Fighter.Career.Chapters)
	{
		for (const FCareerStageProgress& Stage : Chapter.Stages)
			Text += FString::Printf(TEXT(" %d%d%d"), Stage.Stars[0], Stage.Stars[1], Stage.Stars[2]);
	}
	const FFighterInventory& Inventory = Fighter.Inventory;
	for (const auto* Items : {&Inventory.Hairs, &Inventory.Beards, &Inventory.Moustaches, &Inventory.ArmTattoos,
			 &Inventory.ChestTattoos, &Inventory.BackTattoos, &Inventory.Pants, &Inventory.Gloves, &Inventory.Boots,
			 &Inventory.Bodies, &Inventory.Cloaks})
	{
		for (const FFighterInventoryItem& Item : *Items)
		{
			if (Item.IsOwned())
				Text += FString::Printf(TEXT(" %s%d"), *Item.ItemUID, Item.Level);
		}
	}
	for (const FFighterSpecialMove& Move : Inventory.SpecialMoves)
		Text += FString::Printf(TEXT(" %s%d"), *Move.UID, Move.Level);
	for (const uint8 Count : Inventory.Boosts)
		Text += FString::Printf(TEXT(" %d"), Count);
	return Text;
}

/** The server tells only once what they have brought. */
FString DescribeRankingsThatEnded(UPG2PlayerProfile& Profile)
{
	FString Text;
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
		Text += Profile.GetOnlineFightData().Get(FOnlineFightBoards::GetKey(Board, TEXT("EndMsg_Timestamp")));
	for (int32 Class = 0; Class < static_cast<int32>(EStarChampionshipClass::ESCC_NONE); ++Class)
	{
		const FStarChampionshipState State =
			FStarChampionshipState::FromText(Profile.GetChampionshipText(Class), Class);
		Text += FString::Printf(TEXT(" %lld"), static_cast<long long>(State.LastTournamentEndTime));
	}
	return Text;
}

/** What the player would miss, in few letters. */
FString DescribeState(UPG2PlayerProfile& Profile)
{
	FString Text = WriteJsonObjectText(FPlayerProfileKeys::PickEarned(*Profile.SerializeToJson()));
	for (int32 Slot = 0; const UPG2FighterProfile* Fighter = Profile.GetFighterBySlot(Slot); ++Slot)
	{
		// While he makes his boxer, names come and go.
		if (Profile.IsCreated())
			Text += Fighter->GetName();
		Text += DescribeFighter(*Fighter);
	}
	// What he paid for, what others sent, and what the game still owes him. All of it comes only once.
	for (const TCHAR* Record : {TEXT("DeliveredTransactions"), TEXT("RescuedProducts"), TEXT("ServerGrants"),
			 TEXT("DueGifts"), TEXT("FriendInvitations")})
		Text += Profile.GetNamedRecord(Record).Text;
	Text += Profile.GetFriendsData().Get(TEXT("FL")) + DescribeRankingsThatEnded(Profile);
	return FString::Printf(TEXT("%08x"), FCrc::StrCrc32(*Text));
}

FNews ReadNews(const FKeyedRecord& Record)
{
	TArray<FString> Entries;
	Record.Text.ParseIntoArray(Entries, TEXT(";"));
	FNews News;
	for (const FString& Entry : Entries)
	{
		FString Device, Number;
		if (Entry.Split(TEXT(":"), &Device, &Number) && Device != StateKey && Device != PaidKey)
			News.Add(Device, FCString::Atoi64(*Number));
	}
	return News;
}

void WriteNews(FKeyedRecord& Record, const FNews& News)
{
	for (const auto& [Device, Number] : News)
		Record.Set(Device, FString::Printf(TEXT("%lld"), static_cast<long long>(Number)));
}

/** An older game may have gone on from a newer one's profile. */
FNews ReadServerNews(UPG2PlayerProfile& OnServer)
{
	FNews News = ReadNews(GetRecord(OnServer));
	if (!GetRecord(OnServer).Get(StateKey).Equals(DescribeState(OnServer)))
		News.Add(OlderGame, OnServer.GetChangeCounter());
	return News;
}

/** The news without what was only paid for since; nothing when there is more. */
TOptional<FNews> ReadDeeds(const FKeyedRecord& Record, const FString& State)
{
	TArray<FString> Words;
	Record.Get(PaidKey).ParseIntoArrayWS(Words);
	if (Words.Num() != 3 || Words[0] != State)
		return {};
	FNews News = ReadNews(Record);
	News.Add(Words[1], FCString::Atoi64(*Words[2]));
	return News;
}

bool HoldsAll(const FNews& Holder, const FNews& News)
{
	for (const auto& [Device, Number] : News)
	{
		if (Holder.FindRef(Device) < Number)
			return false;
	}
	return true;
}
}

void ProfileNews::Note(UPG2PlayerProfile& Profile)
{
	const FString State = DescribeState(Profile);
	FKeyedRecord& Record = GetRecord(Profile);
	if (Record.Get(StateKey).Equals(State))
		return;
	Record.Set(StateKey, State);
	// The time alone would do if nobody ever put a clock back.
	const FString Device = GetDeviceName();
	WriteNews(Record, {{Device, FMath::Max(ReadNews(Record).FindRef(Device) + 1, ServerTime::GetNow())}});
}

void ProfileNews::Deliver(UPG2PlayerProfile& Profile, TFunctionRef<void()> Give)
{
	const FString Before = DescribeState(Profile), Device = GetDeviceName();
	const FKeyedRecord Record = GetRecord(Profile);
	FString LastDeed;
	// Uploads number purchases, too.
	if (Record.Get(PaidKey).StartsWith(Before + TEXT(" ") + Device))
		Record.Get(PaidKey).Split(TEXT(" "), nullptr, &LastDeed);
	else if (Record.Get(StateKey).Equals(Before))
		LastDeed = FString::Printf(TEXT("%s %lld"), *Device, static_cast<long long>(ReadNews(Record).FindRef(Device)));
	Give();
	if (!LastDeed.IsEmpty())
		GetRecord(Profile).Set(PaidKey, DescribeState(Profile) + TEXT(" ") + LastDeed);
}

ProfileNews::EDifference ProfileNews::Compare(UPG2PlayerProfile& Here, UPG2PlayerProfile& OnServer)
{
	const FString State = DescribeState(Here);
	const FString StateThere = DescribeState(OnServer);
	if (State.Equals(StateThere))
		return EDifference::None;
	const FKeyedRecord& Record = GetRecord(Here);
	// From before there were notes: who played last is right.
	if (Record.Text.IsEmpty())
		return OnServer.GetChangeCounter() > Here.GetChangeCounter() ? EDifference::There : EDifference::Here;
	const FNews NewsHere = ReadNews(Record), NewsThere = ReadServerNews(OnServer);
	const bool bHere = !Record.Get(StateKey).Equals(State) || !HoldsAll(NewsThere, NewsHere);
	const bool bThere = !HoldsAll(NewsHere, NewsThere);
	if (!bHere || !bThere)
		return bThere ? EDifference::There : EDifference::Here;
	const TOptional<FNews> DeedsHere = ReadDeeds(Record, State),
						   DeedsThere = ReadDeeds(GetRecord(OnServer), StateThere);
	if (DeedsHere && HoldsAll(NewsThere, *DeedsHere))
		return EDifference::PaidHere;
	return DeedsThere && HoldsAll(NewsHere, *DeedsThere) ? EDifference::PaidThere : EDifference::Both;
}

bool ProfileNews::Settle(UPG2PlayerProfile& Here, UPG2PlayerProfile& OnServer)
{
	const FNews NewsThere = ReadServerNews(OnServer);
	FNews News = ReadNews(GetRecord(Here));
	for (const auto& [Device, Number] : NewsThere)
		News.Add(Device, FMath::Max(News.FindRef(Device), Number));
	WriteNews(GetRecord(Here), News);
	// What was given up here isn't news that the server lacks.
	WriteNews(GetRecord(OnServer), NewsThere);

	const FString State = DescribeState(OnServer);
	GetRecord(OnServer).Set(StateKey, State);
	// What is new here still has to get its number.
	const bool bSame = DescribeState(Here).Equals(State);
	if (bSame)
		GetRecord(Here).Set(StateKey, State);
	return bSame;
}

bool ProfileNews::IsShared(UPG2PlayerProfile& Profile)
{
	FNews News = ReadNews(GetRecord(Profile));
	News.Remove(GetDeviceName());
	return !News.IsEmpty();
}
