#include "Recipes.h"

#include <algorithm>
#include <cmath>
#include <utility>

// A voice, made as one speaks: pulses from the throat and hiss from the teeth, through the three places in mouth and
// nose that ring.

namespace
{
struct FPhone
{
	char Letter;
	/** Where it rings, in Hz. */
	float Formants[3];
	float Voice;
	float Hiss;
	float HissFrequency;
	float Seconds;
};

const FPhone Phones[] = {
	{'w', {290, 610, 2150}, 0.9f, 0.0f, 0, 0.12f},
	{'U', {620, 1250, 2500}, 1.0f, 0.0f, 0, 0.15f},
	{'n', {270, 1250, 2300}, 0.45f, 0.0f, 0, 0.13f},
	// The mouth is closed, and opens with a burst.
	{'_', {300, 1600, 2600}, 0.0f, 0.0f, 0, 0.05f},
	{'t', {350, 1700, 2700}, 0.0f, 1.1f, 4200, 0.035f},
	{'k', {350, 1900, 2500}, 0.0f, 0.9f, 2100, 0.04f},
	{'u', {320, 900, 2250}, 0.9f, 0.0f, 0, 0.26f},
	{'T', {350, 1400, 2600}, 0.0f, 0.35f, 5200, 0.1f},
	{'r', {330, 1100, 1550}, 0.7f, 0.0f, 0, 0.09f},
	{'i', {290, 2250, 2950}, 1.0f, 0.0f, 0, 0.25f},
	{'f', {350, 1100, 2400}, 0.0f, 0.4f, 4600, 0.12f},
	{'O', {540, 860, 2450}, 1.0f, 0.0f, 0, 0.2f},
	{'a', {740, 1180, 2450}, 1.0f, 0.0f, 0, 0.14f},
	{'y', {330, 2050, 2700}, 0.9f, 0.0f, 0, 0.12f},
	{'v', {270, 1050, 2300}, 0.4f, 0.12f, 4200, 0.09f},
	{'s', {350, 1700, 2600}, 0.0f, 0.8f, 5600, 0.13f},
	{'I', {400, 1950, 2550}, 1.0f, 0.0f, 0, 0.11f},
	{'E', {550, 1800, 2480}, 1.0f, 0.0f, 0, 0.14f},
	{'e', {490, 1950, 2550}, 1.0f, 0.0f, 0, 0.12f},
	{'x', {500, 1400, 2400}, 0.7f, 0.0f, 0, 0.07f},
	{'h', {600, 1200, 2400}, 0.15f, 0.3f, 1500, 0.08f},
	{'m', {260, 1000, 2200}, 0.4f, 0.0f, 0, 0.12f},
};

const char* const Numbers[] = {"wUn", "_tu", "Tri", "fOr", "fayv", "sI_ks", "sEvxn", "ey_t", "nayn", "_tEn"};

const FPhone& Find(char Letter)
{
	const FPhone* Found =
		std::find_if(std::begin(Phones), std::end(Phones), [&](const FPhone& Phone) { return Phone.Letter == Letter; });
	return Found != std::end(Phones) ? *Found : Phones[3];
}

/** Rings at a frequency, and lets everything else through. */
struct FResonator
{
	float First = 0.0f;
	float Second = 0.0f;

	float Filter(float In, float Frequency, float Width)
	{
		const float Radius = std::exp(-Pi * Width / SampleRate);
		const float B = 2.0f * Radius * std::cos(2.0f * Pi * Frequency / SampleRate), C = -Radius * Radius;
		const float Out = (1.0f - B - C) * In + B * First + C * Second;
		Second = First;
		First = Out;
		return Out;
	}
};
}

FWave Speak(const std::string& Word, float Pitch, float Length, uint32_t Seed)
{
	constexpr float Throat = 128.0f;
	float Seconds = 0.08f;
	for (const char Letter : Word)
		Seconds += Find(Letter).Seconds * Length;

	FWave Wave(Seconds);
	FNoise Noise(Seed);
	FBandPass Teeth(4000.0f, 0.8f);
	FResonator Mouth[4];
	FPhone Now = Find(Word[0]);
	float Phase = 0.0f;
	float Before = 0.0f;
	size_t Index = 0;
	for (size_t Letter = 0; Letter < Word.size(); ++Letter)
	{
		const FPhone& Goal = Find(Word[Letter]);
		const size_t End =
			std::min(Wave.Samples.size(), Index + static_cast<size_t>(Goal.Seconds * Length * SampleRate));
		for (; Index < End; ++Index)
		{
			// Tongue and lips are quick, but they don't jump.
			constexpr float Slide = 1.0f / (0.018f * SampleRate);
			for (int Formant = 0; Formant < 3; ++Formant)
				Now.Formants[Formant] += (Goal.Formants[Formant] - Now.Formants[Formant]) * Slide;
			Now.Voice += (Goal.Voice - Now.Voice) * Slide * 1.6f;
			Now.Hiss += (Goal.Hiss - Now.Hiss) * Slide * 3.0f;
			if (Goal.HissFrequency > 0.0f && Index % 64 == 0)
				Teeth.Set(Goal.HissFrequency, 0.7f);

			const float Time = static_cast<float>(Index) / SampleRate;
			// A shout begins high and falls.
			const float Tone =
				Throat * Pitch * (1.22f - 0.32f * Time / Seconds) * (1.0f + 0.012f * std::sin(34.0f * Time));
			Phase += Tone / SampleRate;
			Phase -= std::floor(Phase);
			const float Pulse = Phase < 0.42f ? std::sin(Pi * Phase / 0.42f) * (Phase < 0.3f ? 1.0f : 0.4f) : -0.25f;
			float Sound = Now.Voice * (Pulse + 0.04f * Noise.Next());
			for (int Formant = 0; Formant < 3; ++Formant)
				Sound = Mouth[Formant].Filter(
					Sound, Now.Formants[Formant] * (0.9f + 0.1f * Pitch), 70.0f + 40.0f * Formant);
			Sound = Mouth[3].Filter(Sound, 3500.0f, 250.0f);
			// What is soft in the throat is loud in the hall.
			const float Bright = Sound - 0.72f * std::exchange(Before, Sound);
			Wave.Samples[Index] = std::tanh(2.5f * Bright) + 0.2f * Now.Hiss * Teeth.Filter(Noise.Next());
		}
	}
	// The word ends before the recording does.
	constexpr size_t Fading = SampleRate / 20;
	for (size_t Back = 1; Back <= std::min(Index, Fading); ++Back)
		Wave.Samples[Index - Back] *= static_cast<float>(Back) / Fading;
	Wave.Finish(0.85f, 0.004f, 0.05f);
	return Wave;
}

FWave MakeCount(const FOrder& Order)
{
	const uint32_t Number = std::clamp<uint32_t>(Order.Seed, 1, std::size(Numbers));
	return Speak(Numbers[Number - 1], Order.Pitch, Order.Length, Number);
}
