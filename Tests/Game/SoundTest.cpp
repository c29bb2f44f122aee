#include "Game/PG2ControllerSound.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"
#include "Core/Files/Paths.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetLoading.h"
#include "Support/Test.h"
#include "TWAudioDevice.h"

#include <filesystem>
#include <fstream>

namespace
{
/** Plays files of no more than a few samples, so that their names tell what was played. */
class Sounds : public testing::Test
{
protected:
	const std::filesystem::path Folder = FPaths::ProjectSavedDir().ToUtf8();
	FAudioDevice& Device = FAudioDevice::Get();
	UPG2GameInstance* Game = NewObject<UPG2GameInstance>();
	UPG2ControllerSound* Controller = NewObject<UPG2ControllerSound>();

	virtual void SetUp() override
	{
		for (const char* Name : {"Ingame/CUE_boxingBell", "Ingame/CUE_ProperDodge", "Music/whistle_1",
				 "Music/whistle_2", "Voiceovers/4_Counting_3_22k_Cue"})
			WriteSound(Folder / "Sounds" / (std::string(Name) + ".wav"));
		FAssetFiles::Mount(Folder.c_str());
		Controller->Init(Game);
	}
	virtual void TearDown() override
	{
		Controller->MuteSounds(0.0f, true);
		FModuleManager::Get().ShutdownModules();
		FAssetFiles::Unmount(Folder.c_str());
	}

	static void WriteSound(const std::filesystem::path& File)
	{
		std::filesystem::create_directories(File.parent_path());
		const std::string Format("fmt \x10\0\0\0\1\0\1\0\1\0\0\0\1\0\0\0\1\0\x8\0", 24);
		std::ofstream(File, std::ios::binary) << std::string("RIFF\x40\0\0\0WAVE", 12) << Format
											  << std::string("data\x14\0\0\0", 8) << std::string(20, '\x80');
	}

	FString GetPlaying() const
	{
		FString Names;
		for (const FActiveSound& Active : Device.GetActiveSounds())
			Names += Active.Sound->GetName() + TEXT(" ");
		for (const TUniquePtr<IPhoneMusicPlayer>& Player : FTWAudioDeviceIOS::Get().GetMusicPlayers())
			Names += Player->GetSong()->GetName() + TEXT(" ");
		return Names;
	}
};
}

TEST_F(Sounds, TheCrowdTakesTurnsAndPauses)
{
	Controller->PlaySound2D(ESounds::CrowdWhistle);
	Controller->PlaySound2D(ESounds::CrowdWhistle);
	EXPECT_TEXT(GetPlaying(), TEXT("whistle_1 "));
	Controller->Tick(7.1f);
	Controller->PlaySound2D(ESounds::CrowdWhistle);
	Controller->PlayCountSound(3, 1);
	EXPECT_TEXT(GetPlaying(), TEXT("4_Counting_3_22k_Cue whistle_1 whistle_2 "));
}

TEST_F(Sounds, StayQuietWhileBlocked)
{
	Controller->BlockSound(ESounds::Bell, -1.0f);
	Controller->BlockSound(ESounds::Bell, 2.0f);
	Controller->BlockSound(ESounds::Dodge, 2.0f);
	Controller->Tick(3.0f);
	Controller->PlaySound2D(ESounds::Bell);
	Controller->PlaySound2D(ESounds::Dodge);
	EXPECT_TEXT(GetPlaying(), TEXT("CUE_ProperDodge "));

	Controller->UnblockSound(ESounds::Bell);
	Controller->PlaySound2D(ESounds::Bell);
	EXPECT_TEXT(GetPlaying(), TEXT("CUE_ProperDodge CUE_boxingBell "));
}

TEST_F(Sounds, FadeWhenTheirTimeComes)
{
	Controller->PlaySound2D(ESounds::Bell);
	Controller->PlaySound2D(ESounds::Dodge);
	Controller->QueueSound(ESounds::Dodge, 1.0f, 0.0f, 0.5f);
	Controller->Tick(0.4f);
	Device.Tick(1.0f);
	EXPECT_TEXT(GetPlaying(), TEXT("CUE_boxingBell CUE_ProperDodge "));
	Controller->Tick(0.2f);
	Device.Tick(1.0f);
	EXPECT_TEXT(GetPlaying(), TEXT("CUE_boxingBell "));
}
