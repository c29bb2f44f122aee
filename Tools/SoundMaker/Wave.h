#pragma once

#include <cstdint>
#include <string>
#include <vector>

constexpr float Pi = 3.14159265f;
constexpr int SampleRate = 22050;

/** The same numbers at every run, so that a sound never changes by itself. */
class FNoise
{
public:
	explicit FNoise(uint32_t Seed) : State(Seed * 2654435761u + 1) {}

	/** -1 to 1. */
	float Next();
	/** Between the two. */
	float Between(float Low, float High) { return Low + (High - Low) * (Next() * 0.5f + 0.5f); }

private:
	uint32_t State;
};

/** Lets through what lies around a frequency; the width is 1 for about an octave. */
class FBandPass
{
public:
	FBandPass(float Frequency, float Width) { Set(Frequency, Width); }

	void Set(float Frequency, float Width);
	float Filter(float In);

private:
	float Speed = 0.0f;
	float Damping = 0.0f;
	float Low = 0.0f;
	float Band = 0.0f;
};

/** A sound in the making. Its parts are added to each other. */
class FWave
{
public:
	explicit FWave(float Seconds) : Samples(static_cast<size_t>(Seconds * SampleRate)) {}

	float GetSeconds() const { return static_cast<float>(Samples.size()) / SampleRate; }

	/** A tone that glides from one frequency to the other, and dies away with this time. */
	void AddTone(float Start, float From, float To, float Decay, float Volume);
	/** Richer than a tone: a plucked or blown note. */
	void AddNote(float Start, float Seconds, float Frequency, float Volume, int Overtones = 5);
	/** A burst of noise around a frequency. */
	void AddNoise(float Start, float Decay, float Frequency, float Width, float Volume, uint32_t Seed);
	/** Noise that swells and goes, such as a breath. */
	void AddSwell(
		float Start, float Seconds, float FromFrequency, float ToFrequency, float Width, float Volume, uint32_t Seed);
	/** Neither clicks at its ends nor is louder than it may be. */
	void Finish(float Peak, float FadeIn = 0.002f, float FadeOut = 0.02f);
	/** The end flows into the beginning, for sounds that go on and on. */
	void MakeLoop(float Overlap);

	/** As a WAV file of 16 bits. */
	/** Otherwise something in it has run away. */
	bool IsBalanced() const;
	bool Save(const std::string& Path) const;

	std::vector<float> Samples;

private:
	size_t GetPlace(float Seconds) const { return static_cast<size_t>(Seconds * SampleRate); }
};
