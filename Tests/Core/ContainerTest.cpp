#include "Core/Set.h"
#include "Support/Test.h"

#include <map>

namespace
{
TArray<FString> KeysOf(const TMap<FString, int32>& Map)
{
	TArray<FString> Keys;
	Map.GetKeys(Keys);
	return Keys;
}
}

TEST(Map, WalksInTheOrderOfItsKeys)
{
	TMap<FString, int32> Map = {{TEXT("Jab"), 1}, {TEXT("Hook"), 2}};
	Map.Add(TEXT("JAB"), 3);
	Map.Add(TEXT("Uppercut"), 4);
	EXPECT_EQ(KeysOf(Map), TArray<FString>({TEXT("Jab"), TEXT("Hook"), TEXT("Uppercut")}));
	EXPECT_EQ(Map.FindRef(TEXT("jab")), 3);
	EXPECT_EQ(Map.Find(TEXT("Cross")), nullptr);
	EXPECT_EQ(Map.FindOrAdd(TEXT("Cross")), 0);

	Map.ValueSort([](int32 A, int32 B) { return A > B; });
	EXPECT_EQ(KeysOf(Map), TArray<FString>({TEXT("Uppercut"), TEXT("Jab"), TEXT("Hook"), TEXT("Cross")}));
}

TEST(Map, MayChangeWhileItIsWalked)
{
	// Small tables are searched in a row, large ones through links; both have to bear it.
	for (const int32 Count : {6, 100})
	{
		TMap<int32, int32> Map;
		for (int32 Key = 0; Key < Count; ++Key)
			Map.Add(Key, Key);
		for (auto It = Map.CreateIterator(); It; ++It)
		{
			if (It.Key() % 2)
				It.RemoveCurrent();
		}
		EXPECT_EQ(Map.Num(), Count / 2);
		for (int32 Key = 0; Key < Count; ++Key)
			EXPECT_EQ(Map.Contains(Key), Key % 2 == 0);
	}
}

TEST(Map, AgreesWithAPlainOneAfterManyChanges)
{
	TMap<int32, int32> Map;
	std::map<int32, int32> Plain;
	FRandomStream Random(7);
	for (int32 Step = 0; Step < 20000; ++Step)
	{
		const int32 Key = Random.RandHelper(Step < 10000 ? 12 : 500);
		if (Random.RandHelper(3) == 0)
			EXPECT_EQ(Map.Remove(Key), static_cast<int32>(Plain.erase(Key)));
		else
			Map.Add(Key, Step), Plain[Key] = Step;
	}
	EXPECT_EQ(Map.Num(), static_cast<int32>(Plain.size()));
	for (const auto& [Key, Value] : Plain)
		EXPECT_EQ(Map.FindRef(Key), Value);
}

TEST(Array, TakesItsOwnElements)
{
	TArray<FString> Texts = {TEXT("one"), TEXT("two")};
	for (int32 Index = 0; Index < 20; ++Index)
		Texts.Add(Texts[0]);
	EXPECT_TEXT(Texts.Last(), TEXT("one"));
	EXPECT_TEXT(Texts.Add_GetRef(Texts[1]), TEXT("two"));
	Texts.Insert(Texts[1], 0);
	EXPECT_TEXT(Texts[0], TEXT("two"));
	EXPECT_EQ(Texts.Remove(Texts[1]), 21);
	EXPECT_EQ(Texts.Num(), 3);
}

TEST(Array, GrowsSeldomWhenOthersAreAppended)
{
	const TArray<int32> Few = {1, 2, 3};
	TArray<int32> All;
	int32 Moves = 0;
	for (int32 Round = 0; Round < 20000; ++Round)
	{
		const int32* const Before = All.GetData();
		All.Append(Few);
		Moves += All.GetData() != Before;
	}
	EXPECT_LT(Moves, 50);
	All.Append(All);
	EXPECT_EQ(All.Num(), 120000);
	EXPECT_EQ(All.Last(), 3);
}

TEST(Random, ReachesBothEndsOfAnyRange)
{
	const FIntPoint Ranges[] = {{0, MAX_int32}, {MIN_int32, MAX_int32}, {-2, 2}, {7, 7}};
	FRandomStream Stream(1);
	for (const FIntPoint& Range : Ranges)
	{
		int32 Least = MAX_int32, Most = MIN_int32;
		for (int32 Round = 0; Round < 500; ++Round)
		{
			for (const int32 Value : {FMath::RandRange(Range.X, Range.Y), Stream.RandRange(Range.X, Range.Y)})
			{
				Least = FMath::Min(Least, Value);
				Most = FMath::Max(Most, Value);
			}
		}
		const double Width = static_cast<double>(Range.Y) - Range.X;
		EXPECT_TRUE(Least >= Range.X && Least <= Range.X + Width / 10.0) << Least << " from " << Range.X;
		EXPECT_TRUE(Most <= Range.Y && Most >= Range.Y - Width / 10.0) << Most << " to " << Range.Y;
	}
}

TEST(Random, LeavesNoNumberOutOfALongRange)
{
	int32 Even = 0;
	for (int32 Round = 0; Round < 1000; ++Round)
		Even += FMath::RandRange(1, MAX_int32) % 2 == 0;
	EXPECT_NEAR(Even, 500, 100);
}

TEST(Array, KeepsEverythingWhenNothingIsRemoved)
{
	TArray<FString> Words = {TEXT("jab"), TEXT("hook")};
	Words.RemoveAt(0, 0);
	EXPECT_TRUE(Words == TArray<FString>({TEXT("jab"), TEXT("hook")}));
}

TEST(Array, SortsStably)
{
	TArray<FIntPoint> Points = {{2, 0}, {1, 1}, {2, 2}, {1, 3}};
	Points.Sort([](const FIntPoint& A, const FIntPoint& B) { return A.X < B.X; });
	EXPECT_EQ(Points, TArray<FIntPoint>({{1, 1}, {1, 3}, {2, 0}, {2, 2}}));
}

TEST(Set, HasEachElementOnce)
{
	TSet<FName> Set = {TEXT("Test_Hook"), TEXT("Test_Jab")};
	bool bThere = false;
	Set.Add(TEXT("TEST_HOOK"), &bThere);
	EXPECT_TRUE(bThere);
	EXPECT_EQ(Set.Num(), 2);
	EXPECT_EQ(Set.Remove(FName(TEXT("TEST_JAB"))), 1);
	EXPECT_FALSE(Set.Contains(FName(TEXT("Test_Jab"))));
}
