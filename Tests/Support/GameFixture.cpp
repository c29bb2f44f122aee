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

FString FGameFixture::WriteLevel(const char* Name, const char* Json) const
{
	const std::filesystem::path File = Folder / (std::string(Name) + ".map.json");
	std::ofstream(File) << Json;
	return File.c_str();
}

AActor* FGameFixture::FindActor(const TCHAR* Name) const
{
	AActor* const* Found =
		GetWorld()->GetActors().FindByPredicate([Name](const AActor* Actor) { return Actor->GetFName() == Name; });
	return Found ? *Found : nullptr;
}
