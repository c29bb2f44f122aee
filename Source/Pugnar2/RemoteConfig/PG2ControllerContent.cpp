#include "RemoteConfig/PG2ControllerContent.h"

#include "ControllerContentModule.h"
#include "Core/Config/ConfigCache.h"
#include "Core/OnScreenMessages.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"

namespace
{
constexpr int32 NecessaryPriority = 3;
constexpr float MessageSeconds = 5.0f, CleaningMessageSeconds = 20.0f;

FString ReadSetting(const TCHAR* Section, const TCHAR* Key)
{
	FString Value;
	GConfig->GetString(Section, Key, Value, GGameIni);
	return Value;
}
}

void UPG2ControllerContent::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	ContentLoader = NewObject<UPG2ContentLoader>();
	ContentLoader->SetOwner(this);
	Service = &FControllerContentModule::Get();
	Service->BindCallbacks(FOnContentIsInitialized::CreateUObject(this, &UPG2ControllerContent::OnServiceReady),
		FOnContentFileDownloadProgress::CreateUObject(this, &UPG2ControllerContent::OnFileProgress),
		FOnContentFileDownloadFinished::CreateUObject(this, &UPG2ControllerContent::OnFileFetched));
	if (Service->InitDelegate())
		StartService();
}

void UPG2ControllerContent::Tick(float DeltaTime)
{
	ContentLoader->Tick(DeltaTime);
}

// --- Downloads

void UPG2ControllerContent::StartService()
{
	static const TCHAR* const Section = TEXT("ControllerContent");
	Service->Start({.Address = TEXT("https://") + ReadSetting(Section, TEXT("CfgAddressProd")),
		.FileNames = ReadSetting(Section, TEXT("CfgNamesProd")),
		.AppId = ReadSetting(TEXT("GameInfo"), TEXT("AppId")),
		.Version = ReadSetting(TEXT("GameInfo"), TEXT("GameContentVersion_IOS")),
		.Platform = TEXT("apple")});
}

void UPG2ControllerContent::OnServiceReady(bool bReady)
{
	UPG2GameInstance& Game = *GetGameInstance();
	Game.PrintMessage(FString::Printf(TEXT("UPG2ControllerContent::OnIsInitializedDelegate(%s)"), *LexToString(bReady)),
		MessageSeconds, FLinearColor::Green);
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	// Content of an older version may not fit this one.
	if (!bReady || !Server || !Server->GetConnection() || !Server->GetConnection()->TakeContentOutdated())
		return;
	Game.PrintMessage(TEXT("[OVERRIDE TEST]Trying to clean Disk..."), CleaningMessageSeconds, FLinearColor::Red);
	if (!Service->Clean())
		return Game.PrintMessage(TEXT("FAILED TO CLEAN DISK"), CleaningMessageSeconds, FLinearColor::Red);
	Game.PrintMessage(TEXT("[OVERRIDE TEST]Cleaning ok..."), CleaningMessageSeconds, FLinearColor::Green);
	StartService();
}

bool UPG2ControllerContent::IsFileMissing(const FString& FileName) const
{
	return Service && Service->IsMissing(FileName);
}

void UPG2ControllerContent::FetchFile(
	const FString& FileName, const FOnContentFileProgress& OnProgress, const FOnContentFileFetched& OnFetched)
{
	Files.Add({FileName, OnProgress, OnFetched});
	Service->Fetch(FileName);
}

void UPG2ControllerContent::OnFileProgress(const FString& FileName, float Progress)
{
	// Each file keeps its line.
	FOnScreenMessages::Get().Add(GetTypeHash(FileName), MessageSeconds, FColor::Green,
		TEXT("Progress: ") + FString::SanitizeFloat(Progress) + TEXT(" | ") + FileName);
	for (const FContentFile& File : TArray<FContentFile>(Files))
	{
		if (File.FileName == FileName)
			File.OnProgress.ExecuteIfBound(Progress);
	}
}

void UPG2ControllerContent::OnFileFetched(const FString& FileName, int32 ErrorCode)
{
	const auto IsIt = [&FileName](const FContentFile& File) { return File.FileName == FileName; };
	const TArray<FContentFile> Fetched = Files.FilterByPredicate(IsIt);
	Files.RemoveAll(IsIt);
	for (const FContentFile& File : Fetched)
		File.OnFetched.ExecuteIfBound(ErrorCode);
	const bool bKnown = std::exchange(bLackOfSpace, ErrorCode == FControllerContentModule::NoSpace);
	if (bLackOfSpace)
		GiveUpDownloads(!bKnown);
}

void UPG2ControllerContent::GiveUpDownloads(bool bTellPlayer)
{
	APG2HUD* HUD = GetGameInstance()->GetMenuHUD();
	if (HUD && bTellPlayer)
		HUD->ShowPopupLackOfSpace();
	Service->Cancel();
	// Whoever waits for one of them would wait for ever.
	for (const FContentFile& File : std::exchange(Files, {}))
		File.OnFetched.ExecuteIfBound(FControllerContentModule::NoSpace);
}

void UPG2ControllerContent::CancelDownload(const FString& FileName)
{
	Service->Cancel(FileName);
	Files.RemoveAll([&FileName](const FContentFile& File) { return File.FileName == FileName; });
}

// --- What must be there

void UPG2ControllerContent::AddNecessaryPackage(UPG2ContentLoaderPackage* Package)
{
	// Failed or not, the next one gets its turn.
	Package->AddCompletionDelegates(
		FOnPackageLoaded::CreateWeakLambda(this, [this](UPG2ContentLoaderPackage*) { OnNecessaryPackageEnded(); }),
		FOnPackageFailed::CreateWeakLambda(
			this, [this](UPG2ContentLoaderPackage*, EPG2AssetStatus) { OnNecessaryPackageEnded(); }));
	NecessaryPackages.Add(Package);
	if (NecessaryPackages.Num() == 1)
		StartNecessaryPackage();
}

void UPG2ControllerContent::StartNecessaryPackage()
{
	ContentLoader->AddPackage(NecessaryPackages[0], NecessaryPriority);
}

void UPG2ControllerContent::OnNecessaryPackageEnded()
{
	NecessaryPackages.RemoveAt(0);
	if (!NecessaryPackages.IsEmpty())
		StartNecessaryPackage();
}
