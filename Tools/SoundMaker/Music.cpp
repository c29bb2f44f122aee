#include "Recipes.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int StepsPerBar = 16;
constexpr int Bars = 8;

/** A letter for each sixteenth; anything but "." is played. */
struct FBeat
{
	const char* Kick;
	const char* Snare;
	const char* Hat;
	const char* Bass;
	/** How rough the bass sounds. */
	int Overtones;
};

const FBeat Beats[] = {
	{"x...x...x...x...", "....x.......x...", "..x...x...x...x.", "x..x..x.x..x..x.", 5},
	{"x.....x...x.....", "....x.......x...", "x.x.x.x.x.x.x.x.", "x.....x.x.......", 9},
	{"x..x......x..x..", "........x.......", "x.xxx.x.x.xxx.xx", "x.......x..x....", 3},
	{"x...x...x...x.x.", "....x.......x..x", "x.x.x.x.x.x.x.x.", "x.x.x.x.x.x.x.x.", 12},
};

/** Minor, and back home after four bars. In half tones. */
const int Roots[][4] = {{0, -4, 3, -2}, {0, 3, -2, -4}, {0, 0, -5, -2}};
const int Melody[] = {0, 7, 12, 10, 7, 3, 5, 7, 0, 3, 7, 12, 15, 12, 10, 7};

float GetFrequency(float Base, int HalfTones)
{
	return Base * std::pow(2.0f, static_cast<float>(HalfTones) / 12.0f);
}
}

FWave MakeMusic(const FOrder& Order)
{
	const float Step = 15.0f / (120.0f * Order.Pitch);
	const int Count = std::max(1, static_cast<int>(Bars * Order.Length)) * StepsPerBar;
	const FBeat& Beat = Beats[Order.Seed % std::size(Beats)];
	const int(&Progression)[4] = Roots[Order.Seed % std::size(Roots)];
	const float Key = GetFrequency(55.0f, static_cast<int>(Order.Seed * 5 % 7));
	FWave Wave(Step * static_cast<float>(Count));
	for (int Index = 0; Index < Count; ++Index)
	{
		const float Start = Step * static_cast<float>(Index);
		const int Place = Index % StepsPerBar;
		const int Bar = Index / StepsPerBar;
		const float Root = GetFrequency(Key, Progression[Bar % 4]);
		if (Beat.Kick[Place] == 'x')
			Wave.AddTone(Start, 150.0f, 45.0f, 0.1f, 1.0f);
		if (Beat.Snare[Place] == 'x')
			Wave.AddNoise(Start, 0.06f, 1500.0f, 1.4f, 1.3f, Order.Seed + Index);
		if (Beat.Hat[Place] == 'x')
			Wave.AddNoise(Start, 0.015f, 5000.0f, 0.8f, 0.4f, Order.Seed + Index);
		if (Beat.Bass[Place] == 'x')
			Wave.AddNote(Start, Step * 1.8f, Root, 0.45f, Beat.Overtones);
		if (Place % 8 == 0)
		{
			for (const int Tone : {12, 15, 19})
				Wave.AddNote(Start, Step * 7.5f, GetFrequency(Root, Tone), 0.12f, 4);
		}
		// The melody rests in the first bars.
		if (Bar % 4 >= 2 && Place % 2 == 0)
			Wave.AddNote(Start, Step * 1.9f,
				GetFrequency(Key, 24 + Melody[(Index / 2 + Order.Seed) % std::size(Melody)]), 0.14f, 3);
	}
	Wave.Finish(0.7f, 0.0f, 0.01f);
	return Wave;
}
