#include "Profile/PG2ProfilesManager.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonSerializer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"
#include "Support/Test.h"

namespace
{
/** Starts the game anew as often as the test likes: what isn't in the file is gone. */
class ProfilesManager : public testing::Test
{
protected:
	const FString Path = UPG2ProfilesManager::GetProfileFilePath();
	UPG2ProfilesManager* Manager = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	ProfilesManager() { StartGame(); }

	void StartGame()
	{
		Manager = NewObject<UPG2ProfilesManager>();
		Profile = NewObject<UPG2PlayerProfile>();
		Manager->SetProfile(Profile);
	}
	void EndFrame() { Manager->Tick(0.02f); }
	static FString WriteText(UPG2PlayerProfile& Written) { return WriteJsonObjectText(Written.SerializeToJson()); }
	/** What becomes of a profile's text when the game reads it and saves it again. */
	static FString Rewrite(const FString& Text)
	{
		return WriteText(*UPG2PlayerProfile::CreateFromData(ParseJsonObjectText(Text)));
	}

	std::string ReadFile() const
	{
		std::string Text;
		FFileHelper::LoadFileToUtf8(Text, *Path);
		return Text;
	}
	TArray<FString> FindDamagedFiles() const
	{
		TArray<FString> Names;
		IFileManager::Get().FindFiles(Names, *(Path + TEXT(".damaged*")));
		return Names;
	}
};
}

TEST_F(ProfilesManager, WhatWasSavedIsThereTheNextTime)
{
	EXPECT_FALSE(FPaths::FileExists(Path));
	Profile->AddCoins(70);
	Profile->GetCurrentFighter()->SetName(TEXT("Ąlfons \"Hammer\""));
	EXPECT_TRUE(Profile->Save());
	EndFrame();

	// The game is killed after something else happened.
	Profile->SpendCoins(50);
	StartGame();
	EXPECT_EQ(Profile->GetCoins(), 70);
	EXPECT_TEXT(Profile->GetCurrentFighter()->GetName(), TEXT("Ąlfons \"Hammer\""));
}

TEST_F(ProfilesManager, APurchaseThatSavesTwiceIsWrittenAsAWhole)
{
	Profile->AddGems(100);
	Profile->Save();
	EndFrame();

	Profile->SpendGems(100);
	Profile->Save();
	const std::string Between = ReadFile();
	Profile->SetOwnedItemCount(TEXT("gold"), 1);
	Profile->Save();
	EndFrame();
	const std::string After = ReadFile();

	EXPECT_NE(Between.find("\"d\":100,"), std::string::npos);
	EXPECT_NE(After.find("\"d\":0,"), std::string::npos);
	EXPECT_NE(After.find("gold,1;"), std::string::npos);
}

TEST_F(ProfilesManager, WhatCannotBeWrittenIsWrittenLater)
{
	// Stands where the file belongs.
	IFileManager::Get().MakeDirectory(*Path);
	Profile->AddCoins(70);
	Profile->Save();
	EndFrame();
	EXPECT_FALSE(Manager->SaveForGood());
	IFileManager::Get().DeleteDirectory(*Path);
	Manager->Tick(10.0f);
	EXPECT_TRUE(FPaths::FileExists(Path));
	StartGame();
	EXPECT_EQ(Profile->GetCoins(), 70);
}

TEST_F(ProfilesManager, OnlyTheLiveProfileIsWrittenAndNotWhileItIsBlocked)
{
	UPG2PlayerProfile* Other = UPG2PlayerProfile::CreateFromData(Profile->SerializeToJson());
	EXPECT_FALSE(Other->Save());
	Profile->BlockSaving();
	EXPECT_FALSE(Profile->Save());
	EndFrame();
	EXPECT_FALSE(FPaths::FileExists(Path));

	Profile->UnblockSaving();
	EXPECT_TRUE(Profile->Save());
	// Without another frame.
	Manager->ConditionalBeginDestroy();
	EXPECT_TRUE(FPaths::FileExists(Path));
}

TEST_F(ProfilesManager, AResetLeavesNothingButTheAccount)
{
	Profile->SetAccountId(7);
	Profile->AddCoins(70);
	Profile->SetOwnedItemCount(TEXT("gold"), 1);
	Profile->SetLotteryFlag(TEXT("seen"), true);
	Profile->GetCurrentFighter()->SetName(TEXT("Hammer"));
	Profile->Save();
	const int64 Counter = Profile->GetChangeCounter();

	Manager->ResetProfile(true, true);
	EndFrame();
	StartGame();
	EXPECT_EQ(Profile->GetAccountId(), 7);
	EXPECT_GT(Profile->GetChangeCounter(), Counter);
	EXPECT_EQ(Profile->GetCoins(), 0);
	EXPECT_TRUE(Profile->GetOwnedItemKeys().IsEmpty());
	EXPECT_FALSE(Profile->GetLotteryFlag(TEXT("seen")));
	EXPECT_TEXT(Profile->GetCurrentFighter()->GetName(), TEXT("ENEMY"));
}

TEST_F(ProfilesManager, TheSameProfileGivesTheSameText)
{
	UPG2PlayerProfile* Rich = NewObject<UPG2PlayerProfile>();
	Rich->AddCoins(5000);
	Rich->StartOffer(TEXT("offer"));
	Rich->GetCurrentFighter()->EquipItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("gloves_red_1"));
	Rich->GetCurrentFighter()->AddExperience(1234);
	const FString Texts[] = {
		TEXT("{}"),
		WriteText(*NewObject<UPG2PlayerProfile>()),
		WriteText(*Rich),
		TEXT(R"({"g":12,"F1":{"F":{"b":{"N":"Old","S":{"L":5}},"a":{"S":["PlainItem41","","","normal_gloves_2"]}}}})"),
	};
	for (const FString& Text : Texts)
	{
		const FString Once = Rewrite(Text);
		EXPECT_TEXT(Rewrite(Once), Once);
	}
	EXPECT_TEXT(Rewrite(Texts[2]), Texts[2]);
}

namespace
{
/** Does to a good profile what discs and bad programs do. */
std::string Damage(std::string Text, FRandomStream& Random)
{
	const auto Pick = [&Random](size_t Count)
	{ return static_cast<size_t>(Random.RandHelper(static_cast<int32>(Count))); };
	static const char* const Values[] = {"null", "true", "-1", "1e400", "99999999999999999999", "\"\"", "\"x,,1;:\"",
		"[]", "[[1,null,{}],\"a\"]", "{}", "{\"F\":{\"a\":7,\"i\":{\"G\":[1,{}]},\"b\":{\"S\":[]}}}",
		"{\"\":{\"\":1}}"};
	switch (Random.RandHelper(4))
	{
	case 0:
		return Text.substr(0, Pick(Text.size()));
	case 1:
		for (size_t Count = Pick(8) + 1; Count > 0; --Count)
			Text[Pick(Text.size())] ^= static_cast<char>(1 << Pick(8));
		return Text;
	case 2:
	{
		const size_t Colon = Text.find(':', Pick(Text.size()));
		const size_t End = Text.find_first_of(",}", Colon);
		return End == std::string::npos ? Text
										: Text.replace(Colon + 1, End - Colon - 1, Values[Pick(std::size(Values))]);
	}
	default:
		return Text.insert(Text.find(':', Pick(Text.size() / 2)) + 1, std::string(Pick(400), Pick(2) ? '[' : '{'));
	}
}
}

TEST_F(ProfilesManager, WhoseProfileIsDestroyedGoesOnFromTheLastStart)
{
	const auto BreakAndStart = [this]
	{
		FFileHelper::SaveUtf8ToFile(ReadFile().substr(0, 100), *Path);
		StartGame();
	};
	Profile->AddCoins(70);
	Profile->Save();
	EndFrame();
	StartGame();
	BreakAndStart();
	EXPECT_EQ(Profile->GetCoins(), 70);

	// Whoever begins anew doesn't get the old one back.
	Manager->ResetProfile(true, true);
	EndFrame();
	BreakAndStart();
	EXPECT_EQ(Profile->GetCoins(), 0);
}

TEST_F(ProfilesManager, DamagedProfilesNeitherEndTheGameNorGetLost)
{
	Profile->AddCoins(70);
	Profile->SetStageTierProgress(1, 2, 3, 4);
	Profile->SetOwnedItemCount(TEXT("gold"), 1);
	const std::string Good = WriteText(*Profile).ToUtf8();

	FRandomStream Random(7);
	int32 KeptCount = 0;
	for (int32 Round = 0; Round < 1000; ++Round)
	{
		const std::string Damaged = Damage(Good, Random);
		FFileHelper::SaveUtf8ToFile(Damaged, *Path);
		StartGame();
		EXPECT_GE(Profile->GetCoins(), 0);
		EXPECT_NE(Profile->GetCurrentFighter(), nullptr);
		Profile->Save();
		EndFrame();

		TSharedPtr<FJsonObject> Saved;
		EXPECT_TRUE(FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(ReadFile()), Saved)) << Damaged;
		const bool bReadable = FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(Damaged), Saved);
		const TArray<FString> Kept = FindDamagedFiles();
		EXPECT_TRUE(bReadable || Kept.Num() == 1) << Damaged;
		KeptCount += Kept.Num();
		for (const FString& Name : Kept)
		{
			std::string Text;
			FFileHelper::LoadFileToUtf8(Text, *(FPaths::GetPath(Path) / Name));
			EXPECT_EQ(Text, Damaged);
			IFileManager::Get().Delete(*(FPaths::GetPath(Path) / Name));
		}
	}
	EXPECT_GT(KeptCount, 500);
}
