#include "Audio/AudioDevice.h"
#include "Audio/SdlAudioOutput.h"
#include "Audio/Sound.h"
#include "Core/Files/Paths.h"
#include "Core/OnScreenMessages.h"
#include "Object/AssetFiles.h"
#include "Support/Test.h"
#include "TWAudioDevice.h"
#include "TWAudioStatics.h"
#include "World/Ticker.h"

#include <filesystem>
#include <fstream>
#include <thread>

namespace
{
/** Some seconds of silence. */
void WriteSong(const std::filesystem::path& File, float Seconds)
{
	// An empty frame of 128 kbit/s lasts 1152 samples.
	std::string Frame("\xFF\xFB\x90\x00", 4);
	Frame.resize(417);
	std::filesystem::create_directories(File.parent_path());
	std::ofstream Stream(File, std::ios::binary);
	for (float Time = 0.0f; Time < Seconds; Time += 1152.0f / 44100.0f)
		Stream << Frame;
}

class Music : public testing::Test
{
protected:
	const std::filesystem::path Folder = FPaths::ProjectSavedDir().ToUtf8();
	FTWAudioDeviceIOS& Device = FTWAudioDeviceIOS::Get();

	virtual void SetUp() override
	{
		WriteSong(Folder / "Sounds/Music/Long.mp3", 10.0f);
		WriteSong(Folder / "Sounds/Music/Short.mp3", 1.0f);
		FAssetFiles::Mount(Folder.c_str());
		UTWAudioStatics::SetRootPath(TEXT("Sounds/Music"));
	}
	virtual void TearDown() override
	{
		FModuleManager::Get().ShutdownModules();
		FAssetFiles::Unmount(Folder.c_str());
	}

	/** Each song's name and volume. */
	FString GetPlaying() const
	{
		FString Songs;
		for (const TUniquePtr<IPhoneMusicPlayer>& Player : Device.GetMusicPlayers())
			Songs += FString::Printf(TEXT("%s %.2f "), *Player->GetSong()->GetName(), Player->GetVolume());
		return Songs;
	}
	static void Pass(float Seconds) { FTicker::GetCoreTicker().Tick(Seconds); }
};
}

TEST_F(Music, FadesByItsClass)
{
	UTWAudioStatics::PlayMusic(TEXT("Long"), EVolumeClass::VolumeMusic, 0.8f, false, 2.0f);
	UTWAudioStatics::PlayMusic(TEXT("Long"), EVolumeClass::VolumeSFX);
	EXPECT_TEXT(GetPlaying(), TEXT("Long 0.00 Long 1.00 "));
	Pass(1.0f);
	UTWAudioStatics::SetMusicVolume(EVolumeClass::VolumeMusic, 0.5f);
	EXPECT_TEXT(GetPlaying(), TEXT("Long 0.20 Long 1.00 "));

	// A song that is still coming goes from where it is.
	UTWAudioStatics::StopMusic(EVolumeClass::VolumeMusic, 1.0f);
	EXPECT_TEXT(GetPlaying(), TEXT("Long 0.20 Long 1.00 "));
	Pass(0.5f);
	EXPECT_TEXT(GetPlaying(), TEXT("Long 0.10 Long 1.00 "));
	Pass(0.6f);
	EXPECT_TEXT(GetPlaying(), TEXT("Long 1.00 "));
	UTWAudioStatics::StopAllMusic(0.0f);
	Pass(0.1f);
	EXPECT_TEXT(GetPlaying(), TEXT(""));
}

TEST_F(Music, EndsUnlessItLoopsOrRests)
{
	UTWAudioStatics::PlayMusic(TEXT("Short"));
	UTWAudioStatics::PlayMusic(TEXT("Short"), EVolumeClass::VolumeMusic, 0.5f, true);
	Device.PauseSong();
	Device.PauseSong();
	Device.ResumeSong();
	Pass(2.0f);
	EXPECT_TEXT(GetPlaying(), TEXT("Short 1.00 Short 0.50 "));
	Device.ResumeSong();
	Pass(0.9f);
	EXPECT_TEXT(GetPlaying(), TEXT("Short 1.00 Short 0.50 "));
	Pass(0.2f);
	EXPECT_TEXT(GetPlaying(), TEXT("Short 0.50 "));
}

TEST_F(Music, RefusesWhatItCannotPlay)
{
	constexpr auto Unknown = static_cast<EVolumeClass>(8);
	UTWAudioStatics::PlayMusic(TEXT("Long"), Unknown);
	UTWAudioStatics::SetMusicVolume(Unknown, 0.5f);
	EXPECT_EQ(UTWAudioStatics::GetMusicVolume(Unknown), -1.0f);
	UTWAudioStatics::PlayMusic(TEXT("Missing"));
	EXPECT_TEXT(FOnScreenMessages::Get().GetShown().Last().Text, TEXT("cannot Play song /Game/Sounds/Music/Missing"));
	EXPECT_TEXT(GetPlaying(), TEXT(""));
}

TEST_F(Music, IsReadWhileItPlays)
{
	const FString File = (Folder / "Sounds/Music/Short.mp3").c_str();
	const TUniquePtr<FMp3Reader> Reader = FMp3Reader::Open(File, 44100);
	ASSERT_TRUE(Reader);
	float Samples[2 * 1024];
	int32 Pairs = 0;
	for (int32 Got = 1; Got > 0; Pairs += Got)
		Got = Reader->Read(Samples, 1024);
	EXPECT_NEAR(Pairs, 44100, 1152);
	Reader->Rewind();
	EXPECT_EQ(Reader->Read(Samples, 1024), 1024);

	setenv("SDL_AUDIODRIVER", "dummy", 0);
	FAudioDevice::Get().SetOutput(FSdlAudioOutput::Open());
	UTWAudioStatics::PlayMusic(TEXT("Short"), EVolumeClass::VolumeMusic, 1.0f, true);
	Device.PauseSong();
	Device.ResumeSong();
	std::this_thread::sleep_for(std::chrono::milliseconds(50));
	FModuleManager::Get().ShutdownModules();
	FAudioDevice::Get().SetOutput(nullptr);
}
