#include "Core/Config/ConfigCache.h"
#include "Object/AssetLoading.h"
#include "Object/TestObjects.h"
#include "Support/ErrorLog.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

/** A content folder of its own, and the errors in the log. */
class Assets : public testing::Test
{
protected:
	const std::filesystem::path Root = std::filesystem::temp_directory_path() / ("Assets" + std::to_string(getpid()));
	FErrorLog Errors;

	~Assets() override
	{
		FAssetFiles::Unmount(FString(Root.c_str()));
		std::filesystem::remove_all(Root);
	}

	void Write(const char* File, const char* Text)
	{
		std::filesystem::create_directories((Root / File).parent_path());
		std::ofstream(Root / File) << Text;
	}
	void Mount() { FAssetFiles::Mount(FString(Root.c_str())); }
};

TEST_F(Assets, ContentClassesHaveTheirOwnDefaults)
{
	Write("Boxers/Champion.class.json",
		R"({"parent": "TestBoxer", "defaults": {"Health": 250, "bStanding": true, "Nickname": "Champ", "Round": {"Score": 7}}})");
	Write("Boxers/Legend.class.json",
		R"({"parent": "/Game/Boxers/Champion.Champion_C", "defaults": {"Nickname": "Legend"}})");
	Mount();

	UClass* Legend = LoadClass<UTestBoxer>(nullptr, TEXT("/ControllerContent/Boxers/legend.legend_C"));
	ASSERT_NE(Legend, nullptr);
	EXPECT_EQ(Legend->GetPathName(), TEXT("/Game/Boxers/Legend.Legend_C"));
	EXPECT_TRUE(Legend->IsChildOf(LoadClass<UTestBoxer>(nullptr, TEXT("Class'/Game/Boxers/Champion.Champion_C'"))));
	EXPECT_EQ(LoadClass<UTestListener>(nullptr, TEXT("/Game/Boxers/Legend.Legend_C")), nullptr);

	const UTestBoxer* Boxer = NewObject<UTestBoxer>(nullptr, Legend);
	EXPECT_EQ(Boxer->Health, 250);
	EXPECT_TRUE(Boxer->bStanding);
	EXPECT_EQ(Boxer->Round.Score, 7);
	EXPECT_EQ(Legend->FindPropertyByName(TEXT("Nickname"))
				  ->ExportText(Legend->FindPropertyByName(TEXT("Nickname"))->ContainerPtrToValuePtr(Boxer)),
		TEXT("Legend"));
	EXPECT_EQ(NewObject<UTestBoxer>()->Health, 100);
	EXPECT_TRUE(Errors.IsEmpty());
}

TEST_F(Assets, NativeClassesGetDefaultsFromTheirFile)
{
	Write("Classes/TestTuning.json",
		R"({"Power": 2.5, "Weights": [1, "two"], "Limits": {"Low": 1, "High": 9}, "Nothing": 1})");
	Mount();
	const UTestTuning* Tuning = NewObject<UTestTuning>();
	EXPECT_EQ(Tuning->Power, 2.5f);
	EXPECT_EQ(Tuning->Limits.FindRef(TEXT("High")), 9);
	EXPECT_TRUE(Tuning->Weights.IsEmpty());
	ASSERT_EQ(Errors.Num(), 2);
	EXPECT_TRUE(Errors[0].EndsWith(TEXT("TestTuning.json: Weights[1]: \"two\" doesn't fit."))) << Errors[0].ToUtf8();
	EXPECT_TRUE(Errors[1].EndsWith(TEXT("TestTuning.json: Nothing: TestTuning has no such property.")))
		<< Errors[1].ToUtf8();
}

TEST_F(Assets, BadContentGivesOneLineAndNothingElse)
{
	Write("Broken.class.json", "{\"parent\": \n}");
	Write("Orphan.class.json", R"({"parent": "Nobody"})");
	Write("Ring.class.json", R"({"parent": "/Game/Ring.Ring_C"})");
	Mount();
	for (const TCHAR* Name : {TEXT("Missing"), TEXT("Broken"), TEXT("Orphan")})
		EXPECT_EQ(LoadClass<UObject>(nullptr, *FString::Printf(TEXT("/Game/%s.%s_C"), Name, Name)), nullptr);
	ASSERT_EQ(Errors.Num(), 2);
	EXPECT_TRUE(Errors[0].Contains(TEXT("Broken.class.json")) && Errors[0].Contains(TEXT("line 2")))
		<< Errors[0].ToUtf8();
	EXPECT_TRUE(Errors[1].EndsWith(TEXT("Orphan.class.json: parent: there is no class \"Nobody\".")))
		<< Errors[1].ToUtf8();
	EXPECT_EQ(LoadClass<UObject>(nullptr, TEXT("/Game/Ring.Ring_C")), nullptr);
}

TEST_F(Assets, LoadedAssetsAreSharedAndThenForgotten)
{
	static int32 Loads = 0;
	static const FAssetKind Kind(TEXT("test"),
		[](const FAssetFile&, UPackage* Package, const FName& Name) -> UObject*
		{
			++Loads;
			return NewObject<UTestBoxer>(Package, Name);
		});
	Write("Boxers/Joe.test", "");
	Mount();

	const TSoftObjectPtr<UTestBoxer> Soft(FSoftObjectPath(TEXT("TestBoxer'/Game/Boxers/Joe.Joe'")));
	EXPECT_TRUE(Soft.IsPending());
	EXPECT_EQ(Soft.LoadSynchronous(), LoadObject<UTestBoxer>(nullptr, TEXT("/Game/Boxers/Joe")));
	EXPECT_EQ(Soft.Get(), FindObject<UTestBoxer>(nullptr, TEXT("/Game/Boxers/Joe.Joe")));
	EXPECT_EQ(Soft.Get()->GetPathName(), TEXT("/Game/Boxers/Joe.Joe"));
	EXPECT_EQ(LoadObject<UTestListener>(nullptr, TEXT("/Game/Boxers/Joe")), nullptr);
	EXPECT_EQ(TSoftObjectPtr<UTestBoxer>(Soft.Get()), Soft);
	EXPECT_EQ(Loads, 1);

	CollectGarbage();
	EXPECT_TRUE(Soft.IsPending());

	FStreamableManager Manager;
	int32 Answers = 0;
	const TSharedPtr<FStreamableHandle> Handle =
		Manager.RequestAsyncLoad(Soft.ToSoftObjectPath(), FStreamableDelegate::CreateLambda([&] { ++Answers; }));
	const TSharedPtr<FStreamableHandle> Missing = Manager.RequestAsyncLoad(
		FSoftObjectPath(TEXT("/Game/Nothing")), FStreamableDelegate::CreateLambda([&] { ++Answers; }));
	const TSharedPtr<FStreamableHandle> Canceled =
		Manager.RequestAsyncLoad(Soft.ToSoftObjectPath(), FStreamableDelegate::CreateLambda([&] { ++Answers; }));
	Canceled->CancelHandle();
	EXPECT_EQ(Answers, 0);
	FStreamableManager::Tick(1.0);
	EXPECT_EQ(Answers, 2);
	EXPECT_EQ(Missing->GetLoadedAsset(), nullptr);
	EXPECT_EQ(Canceled->GetLoadedAsset(), nullptr);
	CollectGarbage();
	EXPECT_EQ(Handle->GetLoadedAsset(), Soft.Get());
	EXPECT_NE(Soft.Get(), nullptr);
}

TEST_F(Assets, ConfigPropertiesComeFromTheConfiguration)
{
	const auto Set = [](const TCHAR* Class, const TCHAR* Key, const TCHAR* Value)
	{ GConfig->SetString(*FString::Printf(TEXT("/Script/Pugnar2Tests.%s"), Class), Key, Value, GGameIni); };
	Set(TEXT("TestSettings"), TEXT("Volume"), TEXT("7"));
	Set(TEXT("TestSettings"), TEXT("bVibrates"), TEXT("True"));
	Set(TEXT("TestSettings"), TEXT("Hidden"), TEXT("2"));
	GConfig->SetArray(
		TEXT("/Script/Pugnar2Tests.TestSettings"), TEXT("Languages"), {TEXT("de"), TEXT("pt, br")}, GGameIni);
	Set(TEXT("TestChildSettings"), TEXT("Volume"), TEXT("loud"));
	Set(TEXT("TestChildSettings"), TEXT("bVibrates"), TEXT("False"));

	const UTestSettings* Settings = NewObject<UTestChildSettings>();
	EXPECT_EQ(Settings->Volume, 7);
	EXPECT_EQ(Settings->Languages, TArray<FString>({TEXT("de"), TEXT("pt, br")}));
	EXPECT_TRUE(Settings->bVibrates);
	EXPECT_EQ(Settings->Hidden, 1);
	ASSERT_EQ(Errors.Num(), 1);
	EXPECT_TRUE(Errors[0].Contains(TEXT("[/Script/Pugnar2Tests.TestChildSettings] Volume: \"loud\"")));
}
