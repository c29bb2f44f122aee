#include "Core/Archive/Archive.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Support/Test.h"
#include "TWSaveRecord.h"

namespace
{
struct FTestRecord : FTWSaveRecord
{
	FString Name;
	TArray<int32> Scores;
	FString Calls;

	virtual void SerializeRecord(FArchive& Archive) override
	{
		Calls += TEXT("serialize ");
		Archive << Name << Scores;
	}
	virtual void OnBeforeSave() override { Calls += TEXT("before-save "); }
	virtual void OnAfterSave() override { Calls += TEXT("after-save "); }
	virtual void OnBeforeLoad() override { Calls += TEXT("before-load "); }
	virtual void OnAfterLoad() override { Calls += TEXT("after-load "); }
};

FTestRecord MakeRecord()
{
	FTestRecord Record;
	Record.Name = TEXT("Champion");
	Record.Scores.Init(7, 1000);
	return Record;
}

TArray<uint8> ReadBytes(const FString& Path)
{
	TArray<uint8> Bytes;
	FFileHelper::LoadFileToArray(Bytes, *Path);
	return Bytes;
}
}

TEST(SaveRecord, ComesBackAsItWas)
{
	const FString Path = FPaths::ProjectSavedDir() + TEXT("Game/Saved/Test.sav");
	for (const bool bCompress : {false, true})
	{
		for (const bool bScramble : {false, true})
		{
			FTestRecord Saved = MakeRecord(), Loaded;
			ASSERT_TRUE(SaveRecordFile(Saved, TEXT("Saved/Test.sav"), bCompress, bScramble, 3));
			const TArray<uint8> Bytes = ReadBytes(Path);
			EXPECT_EQ(Bytes.Last(1), bCompress + 2 * bScramble);
			EXPECT_EQ(Bytes.Num() < 500, bCompress);
			EXPECT_EQ(Bytes[4] == 'C', !bCompress && !bScramble);

			EXPECT_EQ(LoadRecordFile(Loaded, TEXT("Saved/Test.sav"), 3), ERecordLoadResult::Loaded);
			EXPECT_TEXT(Loaded.Name, Saved.Name);
			EXPECT_EQ(Loaded.Scores, Saved.Scores);
			EXPECT_TEXT(Saved.Calls, TEXT("before-save serialize after-save "));
			EXPECT_TEXT(Loaded.Calls, TEXT("before-load serialize after-load "));
		}
	}
}

TEST(SaveRecord, LeavesTheRecordAloneWhenItCannotLoad)
{
	const FString Path = FPaths::ProjectSavedDir() + TEXT("Test.sav");
	const struct
	{
		TArray<uint8> Bytes;
		ERecordLoadResult Expected;
	} Cases[] = {
		{{}, ERecordLoadResult::Empty},
		{{1, 2, 3, 0, 9}, ERecordLoadResult::OtherVersion},
		{{3}, ERecordLoadResult::Damaged},
		{{0, 3}, ERecordLoadResult::Damaged},
		{{'n', 'o', 'z', 'i', 'p', 1, 3}, ERecordLoadResult::Damaged},
	};
	FTestRecord Record = MakeRecord();
	EXPECT_EQ(LoadRecordFromPath(Record, Path, 3), ERecordLoadResult::NoFile);
	for (const auto& Case : Cases)
	{
		ASSERT_TRUE(FFileHelper::SaveArrayToFile(Case.Bytes, *Path));
		EXPECT_EQ(LoadRecordFromPath(Record, Path, 3), Case.Expected);
	}
	EXPECT_TEXT(Record.Name, TEXT("Champion"));
	EXPECT_TEXT(Record.Calls, TEXT(""));
}

TEST(SaveRecord, WritesNoEmptyFile)
{
	struct FEmptyRecord : FTWSaveRecord
	{
		virtual void SerializeRecord(FArchive&) override {}
	} Record;
	EXPECT_FALSE(SaveRecordFile(Record, TEXT("Empty.sav"), true, true, 1));
	EXPECT_FALSE(FPaths::FileExists(FPaths::ProjectSavedDir() + TEXT("Game/Empty.sav")));
}
