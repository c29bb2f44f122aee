#include "Core/Archive/MemoryArchive.h"
#include "Support/Test.h"

namespace
{
struct FFight
{
	FString Opponent;
	bool bWon = false;
	TMap<FString, int64> Punches;
	TArray<FVector> Places;
	TArray<uint16> Rounds;

	bool operator==(const FFight& Other) const
	{
		return Opponent.Equals(Other.Opponent) && bWon == Other.bWon
			&& Punches.OrderIndependentCompareEqual(Other.Punches) && Places == Other.Places && Rounds == Other.Rounds;
	}
	friend FArchive& operator<<(FArchive& Archive, FFight& Fight)
	{
		return Archive << Fight.Opponent << Fight.bWon << Fight.Punches << Fight.Places << Fight.Rounds;
	}
};

FFight MakeFight()
{
	return {
		TEXT("Zo\u00eb \U0001F94A"), true, {{TEXT("Hook"), 7}, {TEXT("Jab"), 1ll << 40}}, {FVector(1, 2, 3)}, {3, 12}};
}

template <typename T>
TArray<uint8> Save(T Value)
{
	FBufferArchive Archive;
	Archive << Value;
	return Archive;
}
}

TEST(Archive, ReadsWhatItWrote)
{
	const TArray<uint8> Bytes = Save(MakeFight());
	FMemoryReader Reader(Bytes);
	FFight Read;
	Reader << Read;
	EXPECT_EQ(Read, MakeFight());
	EXPECT_TRUE(Reader.AtEnd());
	EXPECT_FALSE(Reader.IsError());
}

TEST(Archive, LaysTextsOutAsStoredFilesHaveThem)
{
	EXPECT_EQ(Save(FString(TEXT("Ab"))), TArray<uint8>({3, 0, 0, 0, 'A', 'b', 0}));
	EXPECT_EQ(Save(FString(TEXT("\u0416"))), TArray<uint8>({0xFE, 0xFF, 0xFF, 0xFF, 0x16, 0x04, 0, 0}));
	EXPECT_EQ(Save(FString()), TArray<uint8>({0, 0, 0, 0}));
	EXPECT_EQ(Save(true), TArray<uint8>({1, 0, 0, 0}));
	EXPECT_EQ(Save(TArray<uint16>{5}), TArray<uint8>({1, 0, 0, 0, 5, 0}));
}

TEST(Archive, StopsAtImpossibleCounts)
{
	const TArray<uint8> Cases[] = {
		{0xFD, 0xFF, 0xFF, 0xFF, 1, 2, 3, 4}, // -3
		{0xFF, 0xFF, 0xFF, 0x7F, 1, 2, 3, 4}, // The largest there is
		{0x00, 0x00, 0x00, 0x80, 1, 2, 3, 4}, // The smallest, which has no opposite
		{5, 0, 0, 0, 1, 2, 3, 4},
		{5, 0},
	};
	for (const TArray<uint8>& Bytes : Cases)
	{
		SCOPED_TRACE(testing::PrintToString(std::vector<int>(Bytes.begin(), Bytes.end())));
		TArray<FString> Texts = {TEXT("old")};
		TArray<int32> Numbers = {1};
		TMap<FString, bool> Map;
		FString Text = TEXT("old");
		const auto Fails = [&Bytes](auto& Value)
		{
			FMemoryReader Reader(Bytes);
			int32 After = 77;
			Reader << Value << After;
			return Reader.IsError() && After == 77;
		};
		EXPECT_TRUE(Fails(Texts) && Texts.IsEmpty());
		EXPECT_TRUE(Fails(Numbers) && Numbers.IsEmpty());
		EXPECT_TRUE(Fails(Map) && Map.IsEmpty());
		EXPECT_TRUE(Fails(Text) && Text == TEXT("old"));
	}
}

TEST(Archive, SurvivesEveryCutAndFlippedByte)
{
	const TArray<uint8> Whole = Save(MakeFight());
	for (int32 Place = 0; Place < Whole.Num(); ++Place)
	{
		FFight Read;
		const TArray<uint8> Cut(Whole.GetData(), Place);
		FMemoryReader CutReader(Cut);
		CutReader << Read;
		EXPECT_TRUE(CutReader.IsError()) << Place;

		TArray<uint8> Flipped = Whole;
		Flipped[Place] ^= 0x81;
		FMemoryReader FlippedReader(Flipped);
		FlippedReader << Read;
	}
}
