#include "Wave.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <numeric>

float FNoise::Next()
{
	State ^= State << 13;
	State ^= State >> 17;
	State ^= State << 5;
	return static_cast<float>(State) / 2147483648.0f - 1.0f;
}

void FBandPass::Set(float Frequency, float Width)
{
	Speed = 2.0f * std::sin(Pi * std::min(Frequency, SampleRate * 0.24f) / SampleRate);
	Damping = std::clamp(Width, 0.02f, 1.9f);
	// A wide band at a high frequency would swing up by itself.
	Speed = std::min(Speed, std::sqrt(Damping * Damping + 3.2f) - Damping);
}

float FBandPass::Filter(float In)
{
	Low += Speed * Band;
	const float High = In - Low - Damping * Band;
	Band += Speed * High;
	return Band * Damping;
}

void FWave::AddTone(float Start, float From, float To, float Decay, float Volume)
{
	float Phase = 0.0f;
	for (size_t Index = GetPlace(Start), First = Index; Index < Samples.size(); ++Index)
	{
		const float Time = static_cast<float>(Index - First) / SampleRate;
		const float Strength = std::exp(-Time / Decay);
		if (Strength < 0.0005f)
			break;
		Phase += 2.0f * Pi * (To + (From - To) * std::exp(-3.0f * Time / Decay)) / SampleRate;
		Samples[Index] += Volume * Strength * std::sin(Phase);
	}
}

void FWave::AddNote(float Start, float Seconds, float Frequency, float Volume, int Overtones)
{
	const size_t First = GetPlace(Start);
	const size_t Last = std::min(GetPlace(Start + Seconds), Samples.size());
	for (size_t Index = First; Index < Last; ++Index)
	{
		const float Time = static_cast<float>(Index - First) / SampleRate;
		const float Attack = std::min(Time * 200.0f, 1.0f);
		const float Release = std::min((Seconds - Time) * 60.0f, 1.0f);
		float Sum = 0.0f;
		for (int Tone = 1; Tone <= Overtones && Frequency * Tone < SampleRate * 0.45f; ++Tone)
			Sum += std::sin(2.0f * Pi * Frequency * Tone * Time) * std::exp(-Time * Tone * 1.5f) / Tone;
		Samples[Index] += Volume * Attack * Release * Sum;
	}
}

void FWave::AddNoise(float Start, float Decay, float Frequency, float Width, float Volume, uint32_t Seed)
{
	FNoise Noise(Seed);
	FBandPass Band(Frequency, Width);
	for (size_t Index = GetPlace(Start), First = Index; Index < Samples.size(); ++Index)
	{
		const float Strength = std::exp(-static_cast<float>(Index - First) / SampleRate / Decay);
		if (Strength < 0.0005f)
			break;
		Samples[Index] += Volume * Strength * Band.Filter(Noise.Next());
	}
}

void FWave::AddSwell(
	float Start, float Seconds, float FromFrequency, float ToFrequency, float Width, float Volume, uint32_t Seed)
{
	FNoise Noise(Seed);
	FBandPass Band(FromFrequency, Width);
	const size_t First = GetPlace(Start);
	const size_t Last = std::min(GetPlace(Start + Seconds), Samples.size());
	for (size_t Index = First; Index < Last; ++Index)
	{
		const float Part = static_cast<float>(Index - First) / static_cast<float>(Last - First);
		if (Index % 64 == 0)
			Band.Set(FromFrequency + (ToFrequency - FromFrequency) * Part, Width);
		const float Shape = std::sin(Pi * Part);
		Samples[Index] += Volume * Shape * Shape * Band.Filter(Noise.Next());
	}
}

void FWave::Finish(float Peak, float FadeIn, float FadeOut)
{
	float Loudest = 0.0001f;
	for (const float Sample : Samples)
		Loudest = std::max(Loudest, std::abs(Sample));
	const float In = FadeIn * SampleRate, Out = FadeOut * SampleRate;
	for (size_t Index = 0; Index < Samples.size(); ++Index)
	{
		const float Begin = In > 0.0f ? std::min(static_cast<float>(Index) / In, 1.0f) : 1.0f;
		const float End = Out > 0.0f ? std::min(static_cast<float>(Samples.size() - Index) / Out, 1.0f) : 1.0f;
		Samples[Index] *= Peak / Loudest * Begin * End;
	}
}

void FWave::MakeLoop(float Overlap)
{
	const size_t Count = std::min(GetPlace(Overlap), Samples.size() / 2);
	const size_t Tail = Samples.size() - Count;
	for (size_t Index = 0; Index < Count; ++Index)
	{
		const float Part = static_cast<float>(Index) / static_cast<float>(Count);
		Samples[Index] = Samples[Index] * std::sqrt(Part) + Samples[Tail + Index] * std::sqrt(1.0f - Part);
	}
	Samples.resize(Tail);
}

bool FWave::IsBalanced() const
{
	constexpr float LargestMean = 0.1f;
	const float Sum = std::accumulate(Samples.begin(), Samples.end(), 0.0f);
	return std::abs(Sum) <= LargestMean * static_cast<float>(Samples.size());
}

bool FWave::Save(const std::string& Path) const
{
	struct FHeader
	{
		char Riff[4] = {'R', 'I', 'F', 'F'};
		uint32_t Size = 0;
		char Wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
		uint32_t FormatSize = 16;
		uint16_t Format = 1;
		uint16_t Channels = 1;
		uint32_t Rate = SampleRate;
		uint32_t BytesPerSecond = SampleRate * 2;
		uint16_t BlockSize = 2;
		uint16_t Bits = 16;
		char Data[4] = {'d', 'a', 't', 'a'};
		uint32_t DataSize = 0;
	} Header;
	static_assert(sizeof(FHeader) == 44);
	Header.DataSize = static_cast<uint32_t>(Samples.size() * 2);
	Header.Size = Header.DataSize + sizeof(FHeader) - 8;

	std::vector<int16_t> Numbers(Samples.size());
	std::transform(Samples.begin(), Samples.end(), Numbers.begin(),
		[](float Sample) { return static_cast<int16_t>(std::clamp(Sample, -1.0f, 1.0f) * 32767.0f); });
	std::ofstream File(Path, std::ios::binary);
	File.write(reinterpret_cast<const char*>(&Header), sizeof(Header));
	File.write(reinterpret_cast<const char*>(Numbers.data()), static_cast<std::streamsize>(Header.DataSize));
	return File.good();
}
