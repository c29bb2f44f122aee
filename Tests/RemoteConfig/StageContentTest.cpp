#include "Game/PG2GameInstance.h"
#include "Object/AssetLoading.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{
class StageContent : public testing::Test
{
protected:
	UPG2GameInstance* Game = NewObject<UPG2GameInstance>();
	UPG2ControllerContent* Content = NewObject<UPG2ControllerContent>();

	virtual void SetUp() override
	{
		Game->Init();
		Set(1, TEXT("{\"AssetsToDownload\":\"/Script/Pugnar2.PG2AssetItem\"}"));
		Set(2, TEXT("{\"AssetsToDownload\":\"/Game/Missing.Missing\",\"OptionalAssetsToDownload\":\"NoSuchItem\"}"));
		Content->Init(Game);
		Content->BuildStageList();
	}
	virtual void TearDown() override { Game->Shutdown(); }

	void Set(int32 Stage, const TCHAR* Section)
	{
		const FString Name =
			FString::Printf(TEXT("ControllerContent_AdditionalAssetsToDownload_Chapter0Stage%d"), Stage);
		Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Section);
	}

	void Tick()
	{
		for (int32 Frame = 0; Frame < 3; ++Frame)
		{
			Content->Tick(0.1f);
			FStreamableManager::Tick(1.0);
		}
	}
};
}

TEST_F(StageContent, IsLoadedOnceUnlessItFails)
{
	Content->PrepareStageContent(TEXT("Chapter0Stage1"), true, false);
	EXPECT_TRUE(Content->IsPackageLoading(true));
	Tick();
	EXPECT_FALSE(Content->IsPackageLoading(false));
	Content->PrepareStageContent(TEXT("Chapter0Stage1"), true, false);
	EXPECT_FALSE(Content->IsPackageLoading(false));

	for (int32 Try = 0; Try < 2; ++Try)
	{
		Content->PrepareStageContent(TEXT("Chapter0Stage2"), true, false);
		EXPECT_TRUE(Content->IsPackageLoading(true));
		Tick();
	}
}

TEST_F(StageContent, EarlierStagesUseTheTime)
{
	Content->PrepareStageContent(TEXT("Chapter0Stage2"), false, true);
	EXPECT_FALSE(Content->IsPackageLoading(true));
	EXPECT_TRUE(Content->IsPackageLoading(false));
	Tick();
	EXPECT_FALSE(Content->IsPackageLoading(false));
}

TEST_F(StageContent, NecessaryPackagesTakeTurns)
{
	UPG2ContentLoader* Loader = Content->GetContentLoader();
	UPG2ContentLoaderPackage* First = Loader->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
	UPG2ContentLoaderPackage* Second = Loader->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
	Content->AddNecessaryPackage(First);
	Content->AddNecessaryPackage(Second);
	EXPECT_TRUE(Loader->IsPackageLoading(First));
	EXPECT_FALSE(Loader->IsPackageLoading(Second));
	Content->Tick(0.1f);
	Content->Tick(0.1f);
	EXPECT_TRUE(Loader->IsPackageLoading(Second));
	Tick();
	EXPECT_FALSE(Content->IsPackageLoading(true));
}
