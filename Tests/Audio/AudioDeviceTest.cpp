#include "Audio/AudioDevice.h"
#include "Audio/SdlAudioOutput.h"
#include "Audio/Sound.h"
#include "Core/Files/Paths.h"
#include "Support/Test.h"

#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <thread>

namespace
{
/** A second of one tone, at 8000 bytes a second. It is none, but a steady push, where low and high are the same. */
USoundBase* MakeSound(char Low = '\x40', char High = '\xC0')
{
	const std::string File = testing::TempDir() + "Tone-" + std::to_string(getpid()) + ".wav";
	std::string Samples(8000, '\x80');
	for (size_t Index = 0; Index < Samples.size(); ++Index)
		Samples[Index] = Index / 10 % 2 ? High : Low;
	const std::string Format("fmt \x10\0\0\0\1\0\1\0\x40\x1F\0\0\x40\x1F\0\0\1\0\x8\0", 24);
	std::ofstream(File, std::ios::binary)
		<< std::string("RIFF\x64\x1F\0\0WAVE", 12) << Format << std::string("data\x40\x1F\0\0", 8) << Samples;
	return USoundBase::LoadFromFile(UTF8_TO_TCHAR(File.c_str()), nullptr, NAME_None);
}
}

TEST(AudioDevice, RecordingsOfOneSoundTakeTurns)
{
	const FString First = MakeSound()->TakeRecording();
	const FString Second = FPaths::GetBaseFilename(First, false) + TEXT("_2.wav");
	std::filesystem::copy_file(First.ToUtf8(), Second.ToUtf8(), std::filesystem::copy_options::overwrite_existing);
	const USoundBase* Sound = MakeSound();
	std::filesystem::remove(Second.ToUtf8());
	for (const FString& Recording : {First, Second, First})
		EXPECT_EQ(Sound->TakeRecording(), Recording);
}

TEST(AudioDevice, SoundsEndAndFade)
{
	FAudioDevice& Device = FAudioDevice::Get();
	USoundBase* Sound = MakeSound();
	ASSERT_TRUE(Sound);
	EXPECT_NEAR(Sound->GetDuration(), 1.0f, 0.001f);

	const uint32 Fading = Device.Play(Sound, 0.5f);
	EXPECT_EQ(Device.Play(Sound), Fading) << "at once, it would only be louder";
	EXPECT_EQ(Device.GetActiveSounds()[0].Volume, 1.0f) << "the louder one is heard";
	Device.Tick(0.05f);
	Device.Play(Sound, 1.0f, 2.0f);
	Device.Fade(Fading, 0.8f);
	Device.Tick(0.4f);
	ASSERT_EQ(Device.GetActiveSounds().Num(), 2);
	EXPECT_NEAR(Device.GetActiveSounds()[0].Volume, 0.5f, 0.001f);
	Device.Tick(0.2f);
	EXPECT_EQ(Device.GetActiveSounds().Num(), 1);
	Device.Tick(0.3f);
	EXPECT_FALSE(Device.IsPlaying(Sound));
	EXPECT_EQ(Device.Play(nullptr), 0u);
}

TEST(AudioDevice, WhatIsHeldGoesOnWhereItWas)
{
	FAudioDevice& Device = FAudioDevice::Get();
	USoundBase* Bell = MakeSound();
	Device.Play(Bell);
	Device.Tick(0.5f);
	Device.Hold(true);
	Device.Tick(10.0f);
	EXPECT_TRUE(Device.IsPlaying(Bell));
	Device.Hold(false);
	Device.Tick(0.6f);
	EXPECT_FALSE(Device.IsPlaying(Bell));
}

TEST(AudioDevice, TheClickThatHoldsTheOthersGoesOn)
{
	FAudioDevice& Device = FAudioDevice::Get();
	USoundBase* Click = MakeSound();
	const uint32 First = Device.Play(Click);
	Device.Hold(true);
	Device.Tick(0.5f);
	EXPECT_NE(Device.Play(Click), First) << "later clicks would be silent until the game goes on";
	Device.Tick(1.0f);
	EXPECT_FALSE(Device.IsPlaying(Click));
}

TEST(AudioDevice, LoudMomentsAreTurnedDownAndNotCutOff)
{
	constexpr int32 Pairs = 44100;
	std::vector<float> Samples(2 * Pairs);
	for (int32 Index = 0; Index < 2 * Pairs; ++Index)
		Samples[Index] = FMath::Sin(0.05f * Index) * (Index < Pairs ? 2.8f : 0.5f);
	FSoundLimiter().Process(Samples.data(), Pairs);
	const float Loudest = *std::max_element(Samples.begin(), Samples.end());
	EXPECT_LT(Loudest, 1.0f);
	EXPECT_GT(Loudest, 0.9f);
	EXPECT_NEAR(*std::max_element(Samples.end() - 1000, Samples.end()), 0.5f, 0.05f) << "as loud as before";
}

TEST(AudioDevice, WhatIsCutOffDoesntCrack)
{
	const std::string File = testing::TempDir() + "Heard-" + std::to_string(getpid()) + ".raw";
	setenv("SDL_AUDIODRIVER", "disk", 1);
	setenv("SDL_DISKAUDIOFILE", File.c_str(), 1);
	FAudioDevice& Device = FAudioDevice::Get();
	Device.SetOutput(FSdlAudioOutput::Open());
	setenv("SDL_AUDIODRIVER", "dummy", 1);
	std::vector<float> Heard;
	const auto WaitFor = [&](bool bSound)
	{
		for (int32 Try = 0; Try < 500 && (Heard.empty() || (Heard.back() > 0.4f) != bSound); ++Try)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(10));
			std::ifstream Stream(File, std::ios::binary);
			const std::string Bytes(std::istreambuf_iterator<char>(Stream), {});
			Heard.resize(Bytes.size() / sizeof(float));
			std::memcpy(Heard.data(), Bytes.data(), Heard.size() * sizeof(float));
		}
		return !Heard.empty() && (Heard.back() > 0.4f) == bSound;
	};
	const uint32 Id = Device.Play(MakeSound('\xC0'));
	EXPECT_TRUE(WaitFor(true));
	Device.Stop(Id);
	EXPECT_TRUE(WaitFor(false));
	Device.SetOutput(nullptr);
	std::remove(File.c_str());
	float Jump = 0.0f;
	for (size_t Index = 2; Index < Heard.size(); ++Index)
		Jump = FMath::Max(Jump, Heard[Index - 2] - Heard[Index]);
	EXPECT_LT(Jump, 0.05f);
}

TEST(AudioDevice, PlaysThroughSdl)
{
	setenv("SDL_AUDIODRIVER", "dummy", 0);
	FAudioDevice& Device = FAudioDevice::Get();
	Device.SetOutput(FSdlAudioOutput::Open());
	const uint32 Id = Device.Play(MakeSound(), 0.5f, 1.5f);
	Device.SetMasterVolume(0.0f);
	Device.SetMasterVolume(1.0f);
	Device.Stop(Id);
	EXPECT_TRUE(Device.GetActiveSounds().IsEmpty());
	Device.SetOutput(nullptr);
}
