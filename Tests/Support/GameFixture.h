#pragma once

#include "Object/AssetLoading.h"
#include "Support/Test.h"
#include "World/Engine.h"
#include "World/World.h"

#include <filesystem>

/**
 * A game that runs without a window, in a folder of its own.
 *
 *	FGameFixture Game;
 *	Game.Start<UPG2GameInstance>(TEXT("Menu_Back"));
 *	Game.Tick(0.5f);
 */
class FGameFixture : FNoncopyable
{
public:
	FGameFixture();
	~FGameFixture();

	template <typename T = UGameInstance>
	T* Start(const FString& Url = FString())
	{
		return static_cast<T*>(Start(T::StaticClass(), Url));
	}
	UGameInstance* Start(TSubclassOf<UGameInstance> GameInstanceClass, const FString& Url);
	void Stop();

	/** Runs frames of one step each until the time is over: one frame, unless the step is given. */
	void Tick(float Seconds, float Step = 0.0f);

	/** Makes a level of what would stand in its file, and returns its name. */
	FString WriteLevel(const TCHAR* Name, const char* Json) const;

	UWorld* GetWorld() const { return GEngine->GetWorld(); }
	/** An actor by its name, or null. */
	template <typename T = AActor>
	T* FindActor(const TCHAR* Name) const
	{
		return FindObject<T>(GetWorld(), Name);
	}

private:
	std::filesystem::path Folder;
};
