#include "Game/PG2ControllerSound.h"

#include "Audio/AudioDevice.h"
#include "Audio/Sound.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetLoading.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/FindRow.h"
#include "TWAudioStatics.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr float CrowdPause = 7.0f;
constexpr int32 CountingNumbers = 10;

struct FSoundFile
{
	ESounds Sound;
	const TCHAR* Name;
};

constexpr FSoundFile SoundFiles[] = {
	{ESounds::TenSecondsLeft, TEXT("Ingame/CUE_10secBeforeRoundEnd")},
	{ESounds::SecondsLeft, TEXT("Ingame/CUE_timeOutAlert")},
	{ESounds::HeartBeat, TEXT("Ingame/CUE_HeartBeat_INF")},
	{ESounds::LightPunchBlocked, TEXT("Ingame/CUE_punchLightvsBlock")},
	{ESounds::HardPunchBlocked, TEXT("Ingame/CUE_PunchHardvsBlock")},
	{ESounds::LightPunchLands, TEXT("Ingame/CUE_PunchLightvsFlesh")},
	{ESounds::HardPunchLands, TEXT("Ingame/CUE_PunchHardvsFlesh")},
	{ESounds::CounterAttackLands, TEXT("Ingame/CUE_CounterAttackLands")},
	{ESounds::Dodge, TEXT("Ingame/CUE_ProperDodge")},
	{ESounds::BreathingNormal, TEXT("Ingame/CUE_Breathing_Normal")},
	{ESounds::BreathingFast, TEXT("Ingame/CUE_Breathing_Fast")},
	{ESounds::HitsTheGround, TEXT("Ingame/CUE_hittingGroundAfterfKO")},
	{ESounds::Bell, TEXT("Ingame/CUE_boxingBell")},
	{ESounds::NoiseHurt, TEXT("Ingame/NoiseHurt")},
	{ESounds::LevelUp, TEXT("Other/CUE_NextLevel-LevelUP")},
	{ESounds::RisingLevel, TEXT("Other/CUE_RisingLevel")},
	{ESounds::SpecialMoveThird, TEXT("Ingame/CUE_specialMove30and50p")},
	{ESounds::SpecialMoveStarts, TEXT("Ingame/CUE_specialMoveStarts")},
	{ESounds::SpecialMoveFails, TEXT("Ingame/CUE_specialMoveFails")},
	{ESounds::SpecialMoveEnds, TEXT("Ingame/CUE_specialMoveEnds")},
	{ESounds::SuperFocusEnding, TEXT("Ingame/CUE_sFocusStart5secEnd")},
	{ESounds::SuperFocusNotReady, TEXT("Ingame/CUE_sFocusNotReady")},
	{ESounds::GloveOnGlove, TEXT("Ingame/CUE_Glove2GlovePunch")},
	{ESounds::BagHitsPlayer, TEXT("Gym/CUE_DoubleEndBagHitsPlayer")},
	{ESounds::Haymaker, TEXT("Ingame/CUE_HeymakerPunch")},
	{ESounds::LightHaymaker, TEXT("Ingame/CUE_HeymakerPunchLite")},
	{ESounds::Stunned, TEXT("Ingame/CUE_stunEscapeState")},
	{ESounds::StunEnds, TEXT("Ingame/CUE_escapeStateEnds")},
	{ESounds::BreathingKnockedOut, TEXT("Ingame/CUE_Breathing_KO")},
	{ESounds::Liquid, TEXT("Ingame/CUE_LiquidRegular")},
	{ESounds::LiquidSlow, TEXT("Ingame/CUE_LiquidSlomo")},
	{ESounds::SpecialMoveTwoThirds, TEXT("Ingame/CUE_specialMove30and50p")},
	{ESounds::SpecialMoveReady, TEXT("Ingame/CUE_specialMove100Ready")},
	{ESounds::SuperFocusHitLands, TEXT("Ingame/CUE_sFocusHitLanded")},
	{ESounds::SlowMotionStarts, TEXT("Ingame/CUE_slomoStart")},
	{ESounds::SlowMotionEnds, TEXT("Ingame/CUE_slomoEnd")},
	{ESounds::Applause, TEXT("Ingame/CUE_Crowd_Applause")},
	{ESounds::Flashbulb, TEXT("Ingame/CUE_Flashbang")},
};

/** Played as music. Each is followed by the number of the variant. */
constexpr FSoundFile CrowdSounds[] = {
	{ESounds::CrowdWhistle, TEXT("whistle_")},
	{ESounds::CrowdCheering, TEXT("Crowd_Cheering_Short_")},
	{ESounds::CrowdOohing, TEXT("Crowd_1_OOHing_")},
	{ESounds::CrowdApplause, TEXT("Crowd_Applause_Short_")},
	{ESounds::CrowdChanting, TEXT("Crowd_1_Chanting_")},
};

/** Counted from the first one of the crowd; INDEX_NONE for other sounds. */
int32 GetCrowdIndex(ESounds Sound)
{
	const int32 Index = static_cast<int32>(Sound) - static_cast<int32>(ESounds::CrowdWhistle);
	return Index >= 0 && Index < ARRAY_COUNT(CrowdSounds) ? Index : INDEX_NONE;
}

/** People talk between the rounds, and hold their breath while a boxer gets up. */
float GetCrowdVolume(const UPG2GameInstance& Game)
{
	const UWorld* World = Game.GetWorld();
	const APG2GameStateFight* Fight = World ? Cast<APG2GameStateFight>(World->GetGameState()) : nullptr;
	const EFightState State = Fight ? Fight->FightState : EFightState::FS_Fight;
	return State == EFightState::FS_Break ? 0.666f : State == EFightState::FS_GettingUp ? 0.3f : 1.0f;
}

FString GetCountName(ESounds Sound)
{
	const int32 Place = static_cast<int32>(Sound) - static_cast<int32>(ESounds::Count1);
	if (Place < 0 || Place >= 2 * CountingNumbers)
		return FString();
	const int32 Voice = Place < CountingNumbers ? 2 : 4;
	return FString::Printf(TEXT("Voiceovers/%d_Counting_%d_22k_Cue"), Voice, Place % CountingNumbers + 1);
}
}

void UPG2ControllerSound::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	UTWAudioStatics::SetRootPath(TEXT("Sounds/Music"));
	// The first punch must not wait for the disk.
	for (const ESounds Sound :
		{ESounds::LightPunchBlocked, ESounds::HardPunchBlocked, ESounds::LightPunchLands, ESounds::HardPunchLands})
		GetSound(Sound);
}

void UPG2ControllerSound::Tick(float DeltaTime)
{
	SilentSeconds = FMath::Max(SilentSeconds - DeltaTime, 0.0f);
	TArray<ESounds> Unblocked;
	for (auto& [Sound, Seconds] : BlockedSounds)
	{
		if (Seconds >= 0.0f && (Seconds -= DeltaTime) < 0.0f)
			Unblocked.Add(Sound);
	}
	for (const ESounds Sound : Unblocked)
		UnblockSound(Sound);

	FAudioDevice& Device = FAudioDevice::Get();
	for (FFade& Fade : QueuedFades)
	{
		Fade.Delay -= DeltaTime;
		if (Fade.Delay > 0.0f)
			continue;
		for (const FActiveSound& Active : Device.GetActiveSounds())
		{
			if (Active.Sound == GetSound(Fade.Sound))
				Device.Fade(Active.Id, Fade.FadeTime, Fade.Volume);
		}
	}
	QueuedFades.RemoveAll([](const FFade& Fade) { return Fade.Delay <= 0.0f; });

	if (Device.GetMasterVolume() != GetSFXVolume())
		Device.SetMasterVolume(GetSFXVolume());
	UTWAudioStatics::SetMusicVolume(EVolumeClass::VolumeSFX, GetSFXVolume());
	UTWAudioStatics::SetMusicVolume(EVolumeClass::VolumeMusic, GetMusicVolume());
}

void UPG2ControllerSound::PlaySound2D(ESounds Sound, float Volume, float Pitch, float StartTime)
{
	if (SilentSeconds > 0.0f || BlockedSounds.Contains(Sound))
		return;
	if (GetCrowdIndex(Sound) == INDEX_NONE)
	{
		FAudioDevice::Get().Play(GetSound(Sound), Volume, Pitch, StartTime);
		return;
	}
	UTWAudioStatics::PlayMusic(
		GetNextCrowdVariant(Sound), EVolumeClass::VolumeSFX, Volume * GetCrowdVolume(*GetGameInstance()));
	BlockSound(Sound, CrowdPause);
}

void UPG2ControllerSound::PlaySoundAtLocation(
	ESounds Sound, const FVector& Location, float Volume, float Pitch, float StartTime)
{
	constexpr float Farthest = 10000.0f;
	const APlayerController* Player = GetGameInstance()->GetFirstLocalPlayerController();
	const APlayerCameraManager* Camera = Player ? Player->PlayerCameraManager : nullptr;
	// The crowd is everywhere.
	const float Distance =
		Camera && GetCrowdIndex(Sound) == INDEX_NONE ? FVector::Dist(Camera->GetCameraLocation(), Location) : 0.0f;
	if (Distance < Farthest)
		PlaySound2D(Sound, Volume * (1.0f - Distance / Farthest), Pitch, StartTime);
}

void UPG2ControllerSound::PlayCountSound(int32 Count, int32 Voice)
{
	constexpr float OverTheCrowd = 5.0f;
	PlaySound2D(
		static_cast<ESounds>(static_cast<int32>(ESounds::Count1) + Count - 1 + Voice * CountingNumbers), OverTheCrowd);
}

bool UPG2ControllerSound::AreFadesAllowed() const
{
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	return !Settings || !Settings->GetBool(TEXT("SoundCrashFix"), TEXT("OptionsConfiguration"));
}

USoundBase* UPG2ControllerSound::GetSound(ESounds Sound)
{
	if (const FSoundFile* File = FindRow(SoundFiles, &FSoundFile::Sound, Sound))
		return Load(File->Name);
	const FString CountName = GetCountName(Sound);
	return CountName.IsEmpty() ? nullptr : Load(CountName);
}

FString UPG2ControllerSound::GetNextCrowdVariant(ESounds Sound)
{
	const int32 Index = GetCrowdIndex(Sound);
	int32& Variant = CrowdVariants[Index];
	Variant = (Variant + 1) % 5;
	return CrowdSounds[Index].Name + FString::FromInt(Variant);
}

USoundBase* UPG2ControllerSound::Load(const FString& Name)
{
	if (USoundBase** Loaded = LoadedSounds.Find(Name))
		return *Loaded;
	return LoadedSounds.Add(Name, LoadObject<USoundBase>(nullptr, *(TEXT("/Game/Sounds/") + Name)));
}

void UPG2ControllerSound::BlockSound(ESounds Sound, float Seconds)
{
	float& Blocked = BlockedSounds.FindOrAdd(Sound, Seconds);
	if (Blocked >= 0.0f)
		Blocked = Seconds < 0.0f ? Seconds : FMath::Max(Blocked, Seconds);
}

void UPG2ControllerSound::SetCrowdBlocked(bool bBlocked, float Seconds)
{
	for (const FSoundFile& File : CrowdSounds)
	{
		if (bBlocked)
			BlockSound(File.Sound, Seconds);
		else
			UnblockSound(File.Sound);
	}
}

void UPG2ControllerSound::QueueSound(ESounds Sound, float FadeTime, float Volume, float Delay)
{
	if (AreFadesAllowed())
		QueuedFades.Add({Sound, FadeTime, Volume, Delay});
}

void UPG2ControllerSound::StartHall()
{
	constexpr float FadeTime = 1.0f;
	// A fight may have gone on behind its menu, and then it hums already.
	UTWAudioStatics::StopMusic(EVolumeClass::VolumeSFX, FadeTime);
	UTWAudioStatics::PlayMusic(TEXT("Hall"), EVolumeClass::VolumeSFX, 0.6f, true, FadeTime);
}

void UPG2ControllerSound::MuteSounds(float FadeTime, bool bKillBackground)
{
	FAudioDevice& Device = FAudioDevice::Get();
	const TArray<FActiveSound> Playing = Device.GetActiveSounds();
	for (const FActiveSound& Active : Playing)
	{
		if (!bKillBackground && !IsOurs(Active.Sound))
			continue;
		if (FadeTime > 0.0f && AreFadesAllowed())
			Device.Fade(Active.Id, FadeTime);
		else
			Device.Stop(Active.Id);
	}
}

float UPG2ControllerSound::GetMusicVolume() const
{
	UPG2PlayerProfile* Profile = GetGameInstance()->GetPlayerProfile();
	return Profile ? Profile->GetOptions().MusicVolume / 255.0f : 1.0f;
}

float UPG2ControllerSound::GetSFXVolume() const
{
	UPG2PlayerProfile* Profile = GetGameInstance()->GetPlayerProfile();
	return Profile ? Profile->GetOptions().EffectsVolume / 255.0f : 1.0f;
}
