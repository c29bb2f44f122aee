#include "Host/GameHost.h"

#include "Audio/AudioDevice.h"
#include "Audio/SdlAudioOutput.h"
#include "Core/App.h"
#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Culture/Internationalization.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/FolderLock.h"
#include "Core/Files/Paths.h"
#include "Core/Http/HttpModule.h"
#include "Net/NetUrl.h"
#include "Object/AssetFiles.h"
#include "Object/AssetLoading.h"
#include "Object/NewObject.h"
#include "Host/GameWindow.h"
#include "Platform/GraphicsCard.h"
#include "Platform/PicturesAhead.h"
#include "Platform/ScreenPainter.h"
#include "Scene/SceneGathering.h"
#include "Host/Play/Play.h"
#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/ScreenMessages.h"
#include "UI/Canvas/TestCard.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/World.h"

#include <cstdio>
#include <filesystem>
#include <thread>

DEFINE_LOG_CATEGORY_STATIC(LogHost, Log, All);

namespace
{
constexpr float HeadlessStep = 1.0f / 30.0f;
/** After a longer break, such as a suspended machine, the game goes on where it was. */
constexpr float LongestStep = 0.25f;
/** Every play without a window begins at the same moment. */
const FDateTime FirstMoment(2026, 1, 5, 12);
constexpr int32 FirstSeed = 1;

void MountContent()
{
	// What ships with the game takes the place of what the build painted, which lies two folders above the program.
	std::error_code Error;
	const std::filesystem::path Program = std::filesystem::read_symlink("/proc/self/exe", Error);
	FAssetFiles::Mount((Program.parent_path() / "../../Content").c_str());
	FAssetFiles::Mount(FPaths::ProjectContentDir());
}

void ReadPicturesAhead()
{
	TArray<FString> Names;
	TArray<FTextureRef> Textures;
	GConfig->GetArray(TEXT("ReadAhead"), TEXT("Pictures"), Names, GEngineIni);
	for (const FString& Name : Names)
	{
		for (const FAssetFile& File : FAssetFiles::Find(Name))
			Textures.Add(FTextureResource::FromFile(File.File));
	}
	FPicturesAhead::Read(Textures);
}

void DrawAll(UCanvas* Target)
{
	GEngine->Draw(Target);
	if (!GEngine->HasLevel())
		Target->DrawText(nullptr, TEXT("Waiting for the other machine"), 20.0f, 20.0f);
	if (FTestCard::IsShown())
		FTestCard::Draw(Target);
	DrawScreenMessages(Target);
}

/** What stands in it is read already now, and all that it has asked for: nobody shall be seen undressed. */
void DressLevel()
{
	constexpr double MostSeconds = 1.0;
	FStreamableManager::Tick(MostSeconds);
	GatherScene(*GEngine->GetWorld(), {});
}
}

FGameHost::FGameHost(const FHostOptions& InOptions)
	: Options(InOptions), FixedStep(Options.Step.Get(Options.bHeadless ? HeadlessStep : 0.0f))
{
}

FGameHost::~FGameHost() = default;

int32 FGameHost::Run()
{
	if (!Prepare())
		return 1;
	MountContent();
	if (Window)
		ReadPicturesAhead();
	const bool bWasUnattended = FApp::IsUnattended();
	FApp::SetUnattended(!Options.Play.IsEmpty());

	UEngine* Engine = NewObject<UEngine>();
	Engine->GameViewport = NewObject<UGameViewportClient>(Engine);
	const FIntPoint Size = GetPainter().GetSize();
	Engine->GameViewport->SetViewportSize(FVector2D(Size.X, Size.Y));
	if (Window)
		FAudioDevice::Get().SetOutput(FSdlAudioOutput::Open());
	Engine->Start(Options.Map);
	RunFrames();
	const bool bHasLevel = !Engine->IsNowhere();
	// Whoever plays in a window doesn't look at the terminal.
	if (Window && !bHasLevel)
		FGameWindow::ShowMessage(FNetUrl::IsAddress(Options.Map)
				? TEXT(
					"Nobody lets you in there. Is the address right, is it the same version, and is there still room?")
				: TEXT("There is no such level."));
	if (Play)
		Play->EndEarly();
	FAudioDevice::Get().SetOutput(nullptr);
	Engine->Shutdown();
	FHttpModule::Get().Shutdown();
	FApp::SetUnattended(bWasUnattended);

	if (!Play || !bHasLevel)
		return bHasLevel ? 0 : 1;
	std::printf("%s: %d passed, %d failed\n", std::filesystem::path(Options.Play.ToUtf8()).filename().c_str(),
		Play->GetPassed(), Play->GetFailed());
	return Play->GetFailed() == 0 ? 0 : 1;
}

bool FGameHost::Prepare()
{
	if (!Options.Saved.IsEmpty())
		FPaths::SetProjectSavedDir(Options.Saved);
	if (!LockSaved())
		return false;
	FGraphicsCard::Want(Options.Painter);
	// A play shows and tells the same on every machine.
	if (Options.bHeadless)
		FClock::SetUtcOffset(FTimespan::Zero());
	else
		FInternationalization::Get().SetCurrentCulture(FInternationalization::GetDeviceCulture());
	if (!Options.Play.IsEmpty())
	{
		Play = MakeUnique<FPlay>(Options.Play, Options.bInCompany);
		if (Play->GetFailed() > 0)
			return false;
	}
	if (Options.bHeadless)
		PicturePainter = MakeUnique<FScreenPainter>(Options.Size);
	else
		Window = FGameWindow::Open(Options.Size);
	if (!Window && !PicturePainter)
		return false;

	Canvas.Reset(NewObject<UCanvas>());
	if (FixedStep > 0.0f)
		FClock::Stop(FirstMoment);
	LastFrame = FClock::GetSeconds();
	const int32 Moment = static_cast<int32>(FDateTime::UtcNow().ToUnixTimestamp());
	FMath::RandInit(Options.Seed.Get(Options.bHeadless ? FirstSeed : Moment));
	return true;
}

bool FGameHost::LockSaved()
{
	const FString Saved = FPaths::ProjectSavedDir();
	IFileManager::Get().MakeDirectory(*Saved);
	// Others on this machine shall neither read it nor hold its lock. A folder that the player chose is his business.
	std::error_code Error;
	if (Options.Saved.IsEmpty())
		std::filesystem::permissions(Saved.ToUtf8(), std::filesystem::perms::owner_all, Error);
	SavedLock = MakeUnique<FFolderLock>(Saved);
	if (!SavedLock->IsRefused())
		return true;
	const FString Sentence = FString::Printf(
		TEXT("The game runs already, and has %s for itself.\nAnother one needs its own folder: --saved DIR"),
		*FPaths::ProjectSavedDir());
	std::fprintf(stderr, "%s\n", Sentence.ToUtf8().c_str());
	if (!Options.bHeadless)
		FGameWindow::ShowMessage(Sentence);
	return false;
}

void FGameHost::RunFrames()
{
	while (!GEngine->IsNowhere() && !GEngine->IsExitRequested() && !(Play && Play->IsOver()))
	{
		if (Window && !Window->PassEvents(*GEngine->GameViewport))
			return;
		const float DeltaSeconds = PassTime();
		if (Play)
			Play->Tick(DeltaSeconds);
		if (Play && Play->IsOver() && Options.GoOn)
			Play->Add(Options.GoOn());
		if (const TOptional<FIntPoint> Size = Play ? Play->TakeWindowSize() : TOptional<FIntPoint>())
			Resize(*Size);
		GEngine->Tick(DeltaSeconds);
		Draw();
		// In real time, and without a screen that one would wait for.
		if (!Window && FixedStep == 0.0f)
			std::this_thread::sleep_for(std::chrono::milliseconds(16));
		if (Window && FGraphicsCard::IsLost() && !ReplaceCard())
			return;
	}
}

bool FGameHost::ReplaceCard()
{
	PG_LOG(LogHost, Warning, TEXT("The graphics driver had to start anew, and so has the window."));
	const FIntPoint Size = GetPainter().GetSize();
	Window.Reset();
	if (std::exchange(bCardWasReplaced, true))
		FGraphicsCard::Want(EPainter::Processor);
	Window = FGameWindow::Open(Size);
	return Window != nullptr;
}

float FGameHost::PassTime()
{
	if (FixedStep > 0.0f)
		FClock::Advance(FTimespan::FromSeconds(FixedStep));
	const double Now = FClock::GetSeconds();
	const double Passed = Now - LastFrame;
	LastFrame = Now;
	return FixedStep > 0.0f ? FixedStep : FMath::Clamp(static_cast<float>(Passed), 0.0f, LongestStep);
}

void FGameHost::Resize(const FIntPoint& Size)
{
	if (Window)
		return Window->Resize(Size);
	PicturePainter->SetSize(Size);
	GEngine->GameViewport->SetViewportSize(FVector2D(Size.X, Size.Y));
}

bool FGameHost::IsLevelNew()
{
	// Making a level and its screens takes long enough, and who is in it dresses two frames later.
	constexpr int32 UnseenFrames = 2;
	const UWorld* Level = GEngine->GetWorld();
	FramesOfLevel = LastLevel.Get() == Level ? FramesOfLevel + 1 : 0;
	LastLevel = Level;
	return FramesOfLevel < UnseenFrames;
}

void FGameHost::Draw()
{
	const FString PictureName = Play ? Play->TakePictureName() : FString();
	const bool bTaken = !PictureName.IsEmpty(), bNewLevel = IsLevelNew();
	const bool bShown = Window && !Window->IsHidden() && !bNewLevel;
	// Also when nobody looks, because the HUD lives in it.
	DrawList.Ignore(!bTaken && !bShown);
	Canvas->Draw(DrawList, GetPainter().GetSize(), &DrawAll);
	if (bTaken)
		SavePicture(PictureName);
	if (Window && bNewLevel)
		DressLevel();
	// The picture before stays on the screen until all that is in the next one is read.
	else if (Window)
		Window->Show(bTaken || (bShown && FPicturesAhead::HasAll(DrawList) && GetPainter().Draw(DrawList)));
	FTextureResource::ForgetUnseen();
	DrawList.Reset();
}

void FGameHost::SavePicture(const FString& Name)
{
	IFileManager::Get().MakeDirectory(*Options.Shots);
	// What was shown already can't be read from a card any more.
	GetPainter().Forget();
	GetPainter().Draw(DrawList);
	const FPicture Picture = GetPainter().TakePicture();
	if (Picture.IsEmpty() || !Picture.SavePng(Options.Shots / Name + TEXT(".png")))
		Play->ReportLostPicture(Name);
}

FScreenPainter& FGameHost::GetPainter() const
{
	return Window ? Window->GetPainter() : *PicturePainter;
}
