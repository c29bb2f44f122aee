#include "Support/GameFixture.h"

#include <cstdlib>
#include <fstream>

FGameFixture::FGameFixture()
{
	std::string Pattern = (std::filesystem::temp_directory_path() / "Pugnar2.XXXXXX").string();
	Folder = mkdtemp(Pattern.data());
}

FGameFixture::~FGameFixture()
{
	Stop();
	FAssetFiles::Unmount(Folder.c_str());
	std::filesystem::remove_all(Folder);
}

UGameInstance* FGameFixture::Start(TSubclassOf<UGameInstance> GameInstanceClass, const FString& Url)
{
	UEngine* Engine = NewObject<UEngine>();
	Engine->GameInstanceClass = GameInstanceClass;
	Engine->Start(Url);
	return Engine->GameInstance;
}

void FGameFixture::Stop()
{
	if (GEngine)
		GEngine->Shutdown();
	CollectGarbage();
}

void FGameFixture::Tick(float Seconds, float Step)
{
	const int32 Frames = Step > 0.0f ? FMath::RoundToInt(Seconds / Step) : 1;
	for (int32 Frame = 0; Frame < Frames; ++Frame)
		GEngine->Tick(Seconds / Frames);
}

FString FGameFixture::WriteLevel(const TCHAR* Name, const char* Json) const
{
	std::ofstream(Folder / (FString(Name).ToUtf8() + ".map.json")) << Json;
	FAssetFiles::Mount(Folder.c_str());
	return Name;
}
