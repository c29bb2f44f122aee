#include "Audio/SdlAudioOutput.h"

#include "Audio/Sound.h"
#include "Core/Log.h"

#include <SDL.h>

DEFINE_LOG_CATEGORY_STATIC(LogAudio, Log, All);

namespace
{
constexpr int Rate = 44100;
constexpr int Channels = 2;
constexpr int PairsAtOnce = 1024;
constexpr int HeldBack = 512;

/** Keeps SDL's thread away from the voices. */
class FDeviceLock : FNoncopyable
{
public:
	explicit FDeviceLock(uint32 InDevice) : Device(InDevice) { SDL_LockAudioDevice(Device); }
	~FDeviceLock() { SDL_UnlockAudioDevice(Device); }

private:
	const uint32 Device;
};
}

TUniquePtr<IAudioOutput> FSdlAudioOutput::Open()
{
	TUniquePtr<FSdlAudioOutput> Output(new FSdlAudioOutput);
	SDL_AudioSpec Wanted = {};
	Wanted.freq = Rate;
	Wanted.format = AUDIO_F32SYS;
	Wanted.channels = Channels;
	Wanted.samples = PairsAtOnce;
	Wanted.userdata = Output.Get();
	Wanted.callback = [](void* Self, Uint8* Out, int Bytes) {
		static_cast<FSdlAudioOutput*>(Self)->Mix(
			reinterpret_cast<float*>(Out), Bytes / (Channels * int(sizeof(float))));
	};
	if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
		Output->Device = SDL_OpenAudioDevice(nullptr, 0, &Wanted, nullptr, 0);
	if (!Output->Device)
	{
		PG_LOG(LogAudio, Warning, TEXT("The game is silent: %s"), UTF8_TO_TCHAR(SDL_GetError()));
		return nullptr;
	}
	SDL_PauseAudioDevice(Output->Device, 0);
	return Output;
}

FSdlAudioOutput::~FSdlAudioOutput()
{
	if (Device)
		SDL_CloseAudioDevice(Device);
	SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void FSdlAudioOutput::Start(
	uint32 Voice, const USoundBase& Sound, float Volume, float Pitch, float StartTime, bool bLooping)
{
	const FString& File = Sound.TakeRecording();
	if (TUniquePtr<FMp3Reader> Stream = FMp3Reader::Open(File, Rate))
	{
		const FDeviceLock Lock(Device);
		Voices.push_back({Voice, nullptr, Volume, Volume, 1.0f, 0.0, bLooping, false, false, MoveTemp(Stream)});
		return;
	}
	TSharedPtr<const FSamples>& Samples = Loaded.FindOrAdd(File);
	if (!Samples)
		Samples = Load(File);
	const FDeviceLock Lock(Device);
	Voices.push_back({Voice, Samples, Volume, Volume, Pitch, double(StartTime) * Rate, bLooping});
}

void FSdlAudioOutput::SetVolume(uint32 Id, float Volume)
{
	const FDeviceLock Lock(Device);
	for (FVoice& Voice : Voices)
	{
		if (Voice.Id == Id)
			Voice.Volume = Volume;
	}
}

void FSdlAudioOutput::SetPaused(uint32 Id, bool bPaused)
{
	const FDeviceLock Lock(Device);
	for (FVoice& Voice : Voices)
	{
		if (Voice.Id == Id)
			Voice.bPaused = bPaused;
	}
}

void FSdlAudioOutput::Stop(uint32 Id)
{
	const FDeviceLock Lock(Device);
	for (FVoice& Voice : Voices)
	{
		if (Voice.Id == Id)
			Voice.bStopped = true;
	}
}

TSharedPtr<const FSdlAudioOutput::FSamples> FSdlAudioOutput::Load(const FString& File)
{
	const TSharedPtr<FSamples> Samples = MakeShared<FSamples>();
	SDL_AudioSpec Spec;
	Uint8* Bytes = nullptr;
	Uint32 Size = 0;
	SDL_AudioStream* Stream = nullptr;
	if (SDL_LoadWAV(File.ToUtf8().c_str(), &Spec, &Bytes, &Size))
		Stream = SDL_NewAudioStream(Spec.format, Spec.channels, Spec.freq, AUDIO_F32SYS, Channels, Rate);
	if (Stream)
	{
		SDL_AudioStreamPut(Stream, Bytes, int(Size));
		// SDL holds the last moment back, so that is silence.
		const std::vector<Uint8> Silence(size_t(SDL_AUDIO_BITSIZE(Spec.format) / 8 * Spec.channels * HeldBack));
		SDL_AudioStreamPut(Stream, Silence.data(), int(Silence.size()));
		SDL_AudioStreamFlush(Stream);
		Samples->resize(size_t(SDL_AudioStreamAvailable(Stream)) / sizeof(float));
		SDL_AudioStreamGet(Stream, Samples->data(), int(Samples->size() * sizeof(float)));
	}
	else
		PG_LOG(LogAudio, Error, TEXT("%s can't be played: %s"), *File, UTF8_TO_TCHAR(SDL_GetError()));
	SDL_FreeAudioStream(Stream);
	SDL_FreeWAV(Bytes);
	return Samples;
}

void FSdlAudioOutput::Mix(float* Out, int32 Pairs)
{
	std::fill_n(Out, Pairs * Channels, 0.0f);
	std::erase_if(Voices, [Out, Pairs](FVoice& Voice) { return !MixVoice(Voice, Out, Pairs); });
	Limiter.Process(Out, Pairs);
}

bool FSdlAudioOutput::MixVoice(FVoice& Voice, float* Out, int32 Pairs)
{
	if (Voice.IsSilenced() && Voice.HeardVolume <= 0.0f)
		return !Voice.bStopped;
	return Voice.Stream ? MixStream(Voice, Out, Pairs) : MixSamples(Voice, Out, Pairs);
}

float FSdlAudioOutput::FVoice::FollowVolume()
{
	constexpr float Step = 1.0f / 256.0f;
	HeardVolume += FMath::Clamp((IsSilenced() ? 0.0f : Volume) - HeardVolume, -Step, Step);
	return HeardVolume;
}

bool FSdlAudioOutput::MixSamples(FVoice& Voice, float* Out, int32 Pairs)
{
	const FSamples& Samples = *Voice.Samples;
	const size_t Last = Samples.size() / Channels;
	for (int32 Pair = 0; Pair < Pairs; ++Pair, Voice.Position += Voice.Pitch)
	{
		size_t Index = static_cast<size_t>(Voice.Position);
		if (Index + 1 >= Last)
		{
			if (!Voice.bLooping || Last < 2)
				return false;
			Voice.Position = 0.0;
			Index = 0;
		}
		const float Part = static_cast<float>(Voice.Position - double(Index));
		const float Volume = Voice.FollowVolume();
		for (int32 Channel = 0; Channel < Channels; ++Channel)
		{
			const float* Sample = &Samples[Index * Channels + Channel];
			Out[Pair * Channels + Channel] += Volume * FMath::Lerp(Sample[0], Sample[Channels], Part);
		}
	}
	return true;
}

bool FSdlAudioOutput::MixStream(FVoice& Voice, float* Out, int32 Pairs)
{
	float Piece[PairsAtOnce * Channels];
	while (Pairs > 0)
	{
		const int32 Wanted = FMath::Min(Pairs, PairsAtOnce);
		int32 Got = Voice.Stream->Read(Piece, Wanted);
		if (Got == 0 && Voice.bLooping)
		{
			Voice.Stream->Rewind();
			Got = Voice.Stream->Read(Piece, Wanted);
		}
		if (Got == 0)
			return false;
		for (const float* Pair = Piece; Pair < Piece + Got * Channels; Pair += Channels)
		{
			const float Volume = Voice.FollowVolume();
			for (int32 Channel = 0; Channel < Channels; ++Channel)
				*Out++ += Volume * Pair[Channel];
		}
		Pairs -= Got;
	}
	return true;
}
