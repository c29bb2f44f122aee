#include "Career/CareerFixture.h"
#include "ControllerContentModule.h"
#include "Core/Async.h"
#include "Core/Console.h"
#include "Object/AssetLoading.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "World/Ticker.h"

namespace
{
/** A class is always there, so that it can be loaded. */
const TCHAR* const Existing = TEXT("/Script/Pugnar2.PG2AssetItem");

class StageContent : public FCareerFixture
{
protected:
	UPG2ControllerContent* Content = nullptr;

	virtual void SetUp() override
	{
		FCareerFixture::SetUp();
		SetStage(1,
			TEXT("{\"AssetsToDownload\":\"/Script/Pugnar2.PG2AssetItem\","
				 "\"OptionalAssetsToDownload\":\"/Script/Pugnar2.PG2AssetItem\"}"));
		SetStage(
			2, TEXT("{\"AssetsToDownload\":\"/Game/Missing.Missing\",\"OptionalAssetsToDownload\":\"NoSuchItem\"}"));
		Start();
		Content = GameInstance->GetControllerContent();
		Content->BuildStageList();
	}

	void SetStage(int32 Stage, const TCHAR* Section) const
	{
		SetSection(
			*FString::Printf(TEXT("ControllerContent_AdditionalAssetsToDownload_Chapter0Stage%d"), Stage), Section);
	}

	void Tick(int32 Frames = 3)
	{
		for (int32 Frame = 0; Frame < Frames; ++Frame)
		{
			Content->Tick(0.1f);
			FStreamableManager::Tick(1.0);
			FTicker::GetCoreTicker().Tick(0.1f);
			ProcessGameThreadTasks();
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
	for (const bool bMore : {true, true, false})
	{
		Content->PrepareStageContent(TEXT("Chapter0Stage2"), false, true);
		EXPECT_FALSE(Content->IsPackageLoading(true));
		EXPECT_EQ(Content->IsPackageLoading(false), bMore) << "first what is necessary, then the rest";
		Tick();
		EXPECT_FALSE(Content->IsPackageLoading(false));
	}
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

TEST_F(StageContent, WhatIsMissingIsFetchedFirst)
{
	struct FCase
	{
		const TCHAR* Error;
		const TCHAR* Outcome;
	};
	UPG2ContentLoader* Loader = Content->GetContentLoader();
	for (const FCase& Case : {FCase{TEXT("0"), TEXT("loaded")}, FCase{TEXT("3"), TEXT("failed")}})
	{
		FString Outcome;
		FControllerContentModule::Get().AddMissing(Existing);
		IConsoleManager::Get().FindConsoleVariable(TEXT("content.Error"))->Set(FString(Case.Error));
		UPG2ContentLoaderPackage* Package = Loader->CreatePackage(
			FOnPackageLoaded::CreateLambda([&](UPG2ContentLoaderPackage*) { Outcome += TEXT("loaded"); }),
			FOnPackageFailed::CreateLambda(
				[&](UPG2ContentLoaderPackage*, EPG2AssetStatus) { Outcome += TEXT("failed"); }));
		Package->AddAssetItem(UPG2AssetItem::CreateFromPath(Existing));
		Loader->AddPackage(Package);
		Tick(6);
		EXPECT_TRUE(Loader->IsPackageDownloading(Package));
		EXPECT_GT(Loader->GetPackageProgress(Package), 0.0f);
		// Others don't wait for it.
		Content->PrepareStageContent(TEXT("Chapter0Stage2"), true, false);
		Tick();
		EXPECT_FALSE(Content->IsPackageLoading(true));
		EXPECT_TEXT(Outcome, TEXT(""));
		Tick(60);
		EXPECT_TEXT(Outcome, Case.Outcome);
		EXPECT_FALSE(Content->IsDownloading());
	}
	IConsoleManager::Get().FindConsoleVariable(TEXT("content.Error"))->Set(0);
}
