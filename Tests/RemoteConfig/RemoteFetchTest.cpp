#include "Core/Culture/Internationalization.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "LocalRemoteConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"
#include "UltimateMobileKit.h"
#include "World/Ticker.h"

namespace
{
class FTestKit : public IUltimateMobileKit
{
public:
	TSharedPtr<IRemoteConfig> RemoteConfig;

	virtual TSharedPtr<IRemoteConfig> GetRemoteConfig() override { return RemoteConfig; }
};

/** Fetches from files of its own, with the game's folder replaced by one that the test fills. */
class RemoteFetch : public testing::Test
{
protected:
	const FString OldProject = FPaths::ProjectDir();
	const FString Project = FString::Printf(TEXT("%sRemoteFetch-%d/"), *FString(testing::TempDir().c_str()), getpid());
	const TSharedPtr<FTestKit> Kit = MakeShared<FTestKit>();
	const TSharedPtr<IOnlineSubsystem> OldKit = IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, Kit);
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	FString Events;

	virtual void SetUp() override
	{
		FPaths::SetProjectDir(Project);
		Kit->RemoteConfig = MakeShared<FLocalRemoteConfig>(Project + TEXT("Remote.json"));
		Settings->OnInitializedNative.AddLambda(
			[this](bool bHasValues, bool bFetched) { Events.Appendf(TEXT("%d%d "), bHasValues, bFetched); });
	}
	virtual void TearDown() override
	{
		FPaths::SetProjectDir(OldProject);
		FInternationalization::Get().SetCurrentCulture(TEXT("en")); // With the game's own texts.
		IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, OldKit);
		IFileManager::Get().DeleteDirectory(*Project, false, true);
	}

	void Write(const TCHAR* File, const TCHAR* Text) { FFileHelper::SaveStringToFile(Text, *(Project + File)); }

	void Fetch()
	{
		Settings->Refresh();
		Settings->downloadOnlineSettings();
		Wait();
	}
	void Wait()
	{
		for (int32 Frame = 0; Frame < 4; ++Frame)
			FTicker::GetCoreTicker().Tick(0.1f);
	}
};
}

TEST_F(RemoteFetch, DefaultsFillGapsOnlyWhereAllowed)
{
	Write(TEXT("Content/Defaults/DefaultConfig.json"),
		TEXT("{\"parameters\":{\"Both\":{\"defaultValue\":{\"value\":\"{\\\"Key\\\":\\\"default\\\"}\"}},"
			 "\"Beta\":{\"defaultValue\":{\"value\":\"{\\\"Key\\\":\\\"beta\\\"}\"}}}}"));
	Write(TEXT("Content/Defaults/DefaultConfig/A.json"),
		TEXT("{\"Gamma.One\":{\"Key\":1},\"Rows\":[{\"uid\":\"Row.First\",\"Key\":2},{\"Key\":3}],\"Alpha\":{\"Key\":4}"
			 "}"));
	Write(TEXT("Content/Defaults/DefaultConfig/B.json"), TEXT("{\"Gamma One\":{\"Other\":5,\"Key\":6}}"));

	Write(TEXT("Remote.json"), TEXT("{\"Both\":{\"Key\":\"remote\"}}"));
	Fetch();
	EXPECT_TEXT(Events, TEXT("11 "));
	EXPECT_TEXT(Settings->GetString(TEXT("Key"), TEXT("Both")), TEXT("remote"));
	EXPECT_FALSE(Settings->HasConfigSection(TEXT("Gamma.One")));

	Write(TEXT("Remote.json"),
		TEXT("{\"Both\":{\"Key\":\"remote\"},\"LocalConfig\":{\"Enabled\":\"TRUE\",\"Remove\":\"alpha;Beta\"}}"));
	Fetch();
	EXPECT_TEXT(Settings->GetString(TEXT("Key"), TEXT("Both")), TEXT("remote"));
	EXPECT_FALSE(Settings->HasConfigSection(TEXT("Alpha")));
	EXPECT_FALSE(Settings->HasConfigSection(TEXT("Beta")));
	EXPECT_EQ(Settings->GetInt(TEXT("Key"), TEXT("Gamma.One")), 1);
	EXPECT_EQ(Settings->GetInt(TEXT("Other"), TEXT("Gamma.One")), 5);
	const TArray<FPG2ConfigRow> Rows = Settings->GetRows(TEXT("Rows"));
	ASSERT_EQ(Rows.Num(), 2);
	EXPECT_TEXT(Rows[0].Get(TEXT("ResourceUID")), TEXT("Row.First"));
	EXPECT_TEXT(Rows[1].Get(TEXT("Key")), TEXT("3"));
}

TEST_F(RemoteFetch, AlwaysTellsHowItEnded)
{
	Fetch();
	EXPECT_TEXT(Events, TEXT("00 "));
	Write(TEXT("Remote.json"), TEXT("{\"Section\":{}}"));
	Fetch();
	// Without a connection the old values are still good.
	IFileManager::Get().Delete(*(Project + TEXT("Remote.json")));
	Fetch();
	Kit->RemoteConfig = nullptr;
	Fetch();
	IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, nullptr);
	Fetch();
	EXPECT_TEXT(Events, TEXT("00 11 10 00 00 "));
}

TEST_F(RemoteFetch, NothingChangesForWhoeverPlays)
{
	Write(TEXT("Remote.json"), TEXT("{\"Prices\":{\"Gloves\":1}}"));
	Fetch();
	Write(TEXT("Remote.json"), TEXT("{\"Prices\":{\"Gloves\":2}}"));
	Settings->downloadOnlineSettings();
	Wait();
	EXPECT_EQ(Settings->GetInt(TEXT("Gloves"), TEXT("Prices")), 1);
	EXPECT_TEXT(Events, TEXT("11 "));
	Fetch();
	EXPECT_EQ(Settings->GetInt(TEXT("Gloves"), TEXT("Prices")), 2);
}

TEST_F(RemoteFetch, TextsSpeakTheGamesLanguage)
{
	Write(TEXT("Remote.json"), TEXT("{\"AllResources\":{\"GameSupportedLanguages\":\"EN,DE,zh_hant\"}}"));
	Write(TEXT("Content/Defaults/SwrveGlosset_resources.json"),
		TEXT("[{\"uid\":\"Glosset-SKINS-en\",\"T1\":\"Red\"},{\"uid\":\"Glosset-SKINS-de\",\"T1\":\"Rot\"},{\"T1\":"
			 "\"lost\"},"
			 "{\"uid\":\"Glosset-SKINS-zh_Hant\",\"T1\":\"\u7d05\"}]"));
	const TPair<const TCHAR*, const TCHAR*> Cases[] = {{TEXT("de-AT"), TEXT("Rot")}, {TEXT("ja"), TEXT("Red")},
		{TEXT("zh-HK"), TEXT("\u7d05")}, {TEXT("zh-CN"), TEXT("Red")}, {TEXT("en"), TEXT("Red")}};
	for (const auto& [Culture, Expected] : Cases)
	{
		FInternationalization::Get().SetCurrentCulture(Culture);
		Fetch();
		EXPECT_TEXT(Settings->GetGlossetText(TEXT("SKINS"), TEXT("T1")), Expected) << FString(Culture).ToUtf8();
	}
	EXPECT_TEXT(Settings->GetGlossetText(TEXT("SKINS"), TEXT("T2")), TEXT("T2"));
}
