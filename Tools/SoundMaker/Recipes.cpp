#include "Recipes.h"

#include <cmath>
#include <map>

namespace
{
/** A blow on flesh or leather: the thump of the body, and the slap of the glove. */
FWave MakePunch(const FOrder& O, float Thump, float Slap)
{
	FWave Wave(0.45f * O.Length);
	Wave.AddTone(0.0f, 190.0f * O.Pitch, 48.0f * O.Pitch, 0.09f * O.Length, Thump);
	Wave.AddNoise(0.0f, 0.028f * O.Length, 900.0f * O.Pitch, 1.5f, 2.2f * Slap, O.Seed);
	Wave.AddNoise(0.004f, 0.01f, 3200.0f * O.Pitch, 1.0f, 1.4f * Slap, O.Seed + 7);
	Wave.Finish(0.9f);
	return Wave;
}

FWave MakeHit(const FOrder& O)
{
	return MakePunch(O, 1.0f, 0.7f);
}

FWave MakeSlap(const FOrder& O)
{
	return MakePunch(O, 0.35f, 1.0f);
}

FWave MakeFall(const FOrder& O)
{
	FWave Wave(1.2f);
	Wave.AddTone(0.0f, 110.0f, 36.0f, 0.22f, 1.0f);
	Wave.AddNoise(0.0f, 0.12f, 300.0f, 1.5f, 2.0f, O.Seed);
	Wave.AddTone(0.26f, 95.0f, 40.0f, 0.12f, 0.5f);
	Wave.AddNoise(0.26f, 0.07f, 450.0f, 1.5f, 1.0f, O.Seed + 1);
	Wave.Finish(0.95f);
	return Wave;
}

FWave MakeSwish(const FOrder& O)
{
	FWave Wave(0.32f * O.Length);
	Wave.AddSwell(0.0f, 0.3f * O.Length, 500.0f * O.Pitch, 2600.0f * O.Pitch, 0.7f, 1.0f, O.Seed);
	Wave.Finish(0.5f);
	return Wave;
}

/** Struck three times, as in the ring. */
FWave MakeBell(const FOrder& O)
{
	FWave Wave(2.6f);
	const float Partials[][2] = {{1.0f, 1.0f}, {2.01f, 0.6f}, {2.83f, 0.5f}, {4.17f, 0.35f}, {5.43f, 0.25f}};
	for (int Strike = 0; Strike < 3; ++Strike)
	{
		for (const auto& [Ratio, Volume] : Partials)
			Wave.AddTone(Strike * 0.28f, 620.0f * O.Pitch * Ratio, 620.0f * O.Pitch * Ratio, 0.9f / Ratio, Volume);
		Wave.AddNoise(Strike * 0.28f, 0.006f, 4000.0f, 1.0f, 0.8f, O.Seed + Strike);
	}
	Wave.Finish(0.85f, 0.0f, 0.4f);
	return Wave;
}

/**
 * Many voices, far away: each is a little noise that opens and closes its mouth. They begin in this share of the time.
 */
FWave MakeCrowd(const FOrder& O, float Vowel, float Rise, float Clapping, float Surprise = 0.55f)
{
	FNoise Chance(O.Seed);
	const float Seconds = 3.2f * O.Length;
	FWave Wave(Seconds);
	for (int Voice = 0; Voice < 46; ++Voice)
	{
		const float Start = Chance.Between(0.0f, Seconds * Surprise);
		const float Length = Chance.Between(0.6f, Seconds * 0.6f);
		const float Frequency = Vowel * Chance.Between(0.75f, 1.35f);
		Wave.AddSwell(Start, Length, Frequency, Frequency * Rise, 0.12f, 1.0f, O.Seed * 100 + Voice);
	}
	for (int Clap = 0; Clap < static_cast<int>(260 * Clapping * O.Length); ++Clap)
		Wave.AddNoise(Chance.Between(0.0f, Seconds * 0.92f), 0.012f, Chance.Between(900.0f, 2200.0f), 0.6f,
			Chance.Between(0.2f, 1.0f), O.Seed * 999 + Clap);
	Wave.Finish(0.7f, 0.15f, 0.7f);
	return Wave;
}

FWave MakeCheer(const FOrder& O)
{
	return MakeCrowd(O, 900.0f, 1.15f, 0.35f);
}

FWave MakeOoh(const FOrder& O)
{
	return MakeCrowd(O, 430.0f, 0.7f, 0.0f, 0.05f);
}

FWave MakeApplause(const FOrder& O)
{
	return MakeCrowd(O, 700.0f, 1.0f, 1.6f);
}

/** The hall shouts in time. */
FWave MakeChant(const FOrder& O)
{
	FWave Wave(4.0f);
	for (int Shout = 0; Shout < 6; ++Shout)
	{
		for (int Voice = 0; Voice < 14; ++Voice)
		{
			const float Frequency = (Shout % 2 ? 520.0f : 640.0f) * (0.85f + 0.02f * Voice);
			Wave.AddSwell(Shout * 0.6f + 0.004f * Voice, 0.42f, Frequency, Frequency, 0.14f, 1.0f,
				O.Seed * 31 + Shout * 17 + Voice);
		}
	}
	Wave.Finish(0.65f, 0.05f, 0.4f);
	return Wave;
}

FWave MakeWhistle(const FOrder& O)
{
	FWave Wave(1.1f);
	for (int Blow = 0; Blow < 2; ++Blow)
	{
		Wave.AddTone(Blow * 0.45f, 1700.0f * O.Pitch, 2500.0f * O.Pitch, 0.16f, 0.8f);
		Wave.AddSwell(Blow * 0.45f, 0.4f, 2100.0f * O.Pitch, 2600.0f * O.Pitch, 0.1f, 0.9f, O.Seed + Blow);
	}
	Wave.Finish(0.35f, 0.02f, 0.2f);
	return Wave;
}

/** In and out. */
FWave MakeBreath(const FOrder& O)
{
	const float Half = 0.75f * O.Length;
	FWave Wave(4.0f * Half);
	for (int Breath = 0; Breath < 2; ++Breath)
	{
		Wave.AddSwell(2 * Breath * Half, Half, 900.0f * O.Pitch, 1700.0f * O.Pitch, 0.5f, 0.7f, O.Seed + Breath);
		Wave.AddSwell((2 * Breath + 1) * Half, Half, 1100.0f * O.Pitch, 500.0f * O.Pitch, 0.6f, 1.0f, O.Seed + 9);
	}
	Wave.Finish(0.35f);
	return Wave;
}

/** Somebody who would rather not be heard. */
FWave MakeGroan(const FOrder& O)
{
	return Speak("hUm", 0.85f * O.Pitch, 0.8f * O.Length, O.Seed);
}

/** A fist that is drawn back further and further. */
FWave MakeCharge(const FOrder& O)
{
	FWave Wave(2.2f * O.Length);
	for (int Layer = 0; Layer < 7; ++Layer)
	{
		const float Start = 0.22f * static_cast<float>(Layer) * O.Length;
		const float Frequency = 90.0f * O.Pitch * std::pow(1.26f, static_cast<float>(Layer));
		Wave.AddSwell(Start, 0.9f * O.Length, Frequency, Frequency * 1.5f, 0.12f, 0.5f + 0.12f * Layer, O.Seed + Layer);
		Wave.AddNote(Start, 0.5f * O.Length, Frequency, 0.1f + 0.03f * Layer, 3);
	}
	Wave.Finish(0.6f, 0.08f, 0.3f);
	return Wave;
}

/** A shoe on canvas. */
FWave MakeStep(const FOrder& O)
{
	FWave Wave(0.16f);
	Wave.AddTone(0.0f, 120.0f * O.Pitch, 60.0f * O.Pitch, 0.03f, 0.6f);
	Wave.AddNoise(0.0f, 0.02f, 700.0f * O.Pitch, 1.2f, 1.0f, O.Seed);
	Wave.AddSwell(0.02f, 0.09f, 1500.0f * O.Pitch, 2300.0f * O.Pitch, 0.12f, 0.35f, O.Seed + 3);
	Wave.Finish(0.28f);
	return Wave;
}

/** Arms and leather rub against each other. */
FWave MakeGrab(const FOrder& O)
{
	FWave Wave(0.55f * O.Length);
	Wave.AddTone(0.0f, 130.0f * O.Pitch, 55.0f * O.Pitch, 0.06f, 0.7f);
	Wave.AddNoise(0.0f, 0.04f, 800.0f * O.Pitch, 1.3f, 1.4f, O.Seed);
	for (int Rub = 0; Rub < 3; ++Rub)
		Wave.AddSwell((0.06f + 0.13f * Rub) * O.Length, 0.16f * O.Length, 600.0f * O.Pitch, 1100.0f * O.Pitch, 0.5f,
			0.6f - 0.12f * Rub, O.Seed + Rub);
	Wave.Finish(0.5f);
	return Wave;
}

FWave MakeHeart(const FOrder& O)
{
	const float Seconds = 4.0f * O.Length;
	FWave Wave(Seconds);
	for (float Beat = 0.0f; Beat + 0.6f < Seconds; Beat += 0.95f / O.Pitch)
	{
		Wave.AddTone(Beat, 90.0f, 42.0f, 0.09f, 1.0f);
		Wave.AddTone(Beat + 0.24f, 75.0f, 38.0f, 0.08f, 0.7f);
		// Small loudspeakers can't play a heart, so they get something to knock with.
		Wave.AddTone(Beat, 260.0f, 170.0f, 0.05f, 0.5f);
		Wave.AddTone(Beat + 0.24f, 220.0f, 150.0f, 0.045f, 0.35f);
	}
	Wave.Finish(0.7f);
	return Wave;
}

FWave MakeClick(const FOrder& O)
{
	FWave Wave(0.09f * O.Length);
	Wave.AddTone(0.0f, 1300.0f * O.Pitch, 700.0f * O.Pitch, 0.016f * O.Length, 1.0f);
	Wave.AddNoise(0.0f, 0.004f, 3500.0f, 1.0f, 0.6f, O.Seed);
	Wave.Finish(0.45f);
	return Wave;
}

/** Steps of a scale, up or down. */
FWave MakeSteps(const FOrder& O, std::initializer_list<int> Notes, float Step)
{
	FWave Wave(Step * static_cast<float>(Notes.size()) * O.Length + 0.5f);
	float Start = 0.0f;
	for (const int Note : Notes)
	{
		Wave.AddNote(Start, 0.45f, 392.0f * O.Pitch * std::pow(2.0f, static_cast<float>(Note) / 12.0f), 0.6f);
		Start += Step * O.Length;
	}
	Wave.Finish(0.55f, 0.002f, 0.15f);
	return Wave;
}

FWave MakeReward(const FOrder& O)
{
	return MakeSteps(O, {0, 4, 7, 12}, 0.085f);
}

FWave MakeFanfare(const FOrder& O)
{
	return MakeSteps(O, {0, 0, 0, 5, 9, 7, 9, 12}, 0.15f);
}

FWave MakeSad(const FOrder& O)
{
	return MakeSteps(O, {7, 5, 3, 0, -5}, 0.24f);
}

FWave MakeFailure(const FOrder& O)
{
	return MakeSteps(O, {-12, -13}, 0.12f);
}

FWave MakeRise(const FOrder& O)
{
	FWave Wave(0.8f * O.Length);
	Wave.AddSwell(0.0f, 0.75f * O.Length, 400.0f * O.Pitch, 3200.0f * O.Pitch, 0.15f, 1.0f, O.Seed);
	for (int Note = 0; Note < 6; ++Note)
		Wave.AddNote(
			Note * 0.1f * O.Length, 0.16f, 330.0f * O.Pitch * std::pow(2.0f, static_cast<float>(Note) / 6.0f), 0.25f);
	Wave.Finish(0.5f, 0.02f, 0.1f);
	return Wave;
}

/** The other way round. */
FWave MakeSink(const FOrder& O)
{
	FWave Wave(0.7f * O.Length);
	Wave.AddTone(0.0f, 500.0f * O.Pitch, 70.0f * O.Pitch, 0.35f * O.Length, 0.8f);
	Wave.AddSwell(0.0f, 0.65f * O.Length, 2200.0f * O.Pitch, 250.0f * O.Pitch, 0.4f, 1.0f, O.Seed);
	// So deep a tone is loud for its height.
	Wave.Finish(0.35f, 0.01f, 0.15f);
	return Wave;
}

FWave MakeCoins(const FOrder& O)
{
	FNoise Chance(O.Seed);
	FWave Wave(0.8f * O.Length);
	for (float Start = 0.0f; Start < 0.45f * O.Length; Start += 0.055f)
	{
		const float Frequency = 2100.0f * O.Pitch * Chance.Between(0.9f, 1.2f);
		Wave.AddTone(Start, Frequency, Frequency, 0.07f, 0.6f);
		Wave.AddTone(Start, Frequency * 1.52f, Frequency * 1.52f, 0.05f, 0.4f);
	}
	Wave.Finish(0.4f);
	return Wave;
}

FWave MakeCards(const FOrder& O)
{
	FWave Wave(0.9f * O.Length);
	for (float Start = 0.0f; Start < 0.8f * O.Length; Start += 0.045f)
		Wave.AddNoise(Start, 0.012f, 2600.0f * O.Pitch, 0.9f, 1.0f, O.Seed + static_cast<uint32_t>(Start * 1000.0f));
	Wave.Finish(0.4f);
	return Wave;
}

/** Scissors, razors and needles. */
FWave MakeSnips(const FOrder& O)
{
	FWave Wave(1.1f * O.Length);
	for (float Start = 0.0f; Start < 0.9f * O.Length; Start += 0.2f)
	{
		Wave.AddNoise(Start, 0.02f, 4200.0f * O.Pitch, 0.4f, 1.0f, O.Seed);
		Wave.AddNoise(Start + 0.06f, 0.01f, 5200.0f * O.Pitch, 0.4f, 0.8f, O.Seed + 2);
	}
	Wave.Finish(0.4f);
	return Wave;
}

FWave MakeFirework(const FOrder& O)
{
	FWave Wave(1.8f);
	Wave.AddTone(0.0f, 600.0f, 1800.0f, 0.3f, 0.15f);
	Wave.AddNoise(0.45f, 0.25f, 260.0f, 1.5f, 3.0f, O.Seed);
	for (int Spark = 0; Spark < 40; ++Spark)
		Wave.AddNoise(0.6f + 0.025f * Spark, 0.006f, 3800.0f, 0.8f, 0.8f, O.Seed + Spark);
	Wave.Finish(0.7f);
	return Wave;
}

/** On a table, one more urgent than the other. */
FWave MakeKnock(const FOrder& O)
{
	FWave Wave(0.5f);
	Wave.AddNote(0.0f, 0.35f, 220.0f * O.Pitch, 0.8f, 7);
	Wave.AddNoise(0.0f, 0.02f, 1200.0f * O.Pitch, 0.8f, 1.0f, O.Seed);
	Wave.Finish(0.7f);
	return Wave;
}

FWave MakeHum(const FOrder& O)
{
	FWave Wave(6.0f);
	for (int Voice = 0; Voice < 30; ++Voice)
		Wave.AddSwell(0.18f * Voice, 1.4f, 300.0f + 20.0f * Voice, 350.0f + 15.0f * Voice, 0.3f, 0.6f, O.Seed + Voice);
	Wave.Finish(0.3f, 0.0f, 0.0f);
	Wave.MakeLoop(0.8f);
	return Wave;
}

const std::map<std::string, FWave (*)(const FOrder&)> Recipes = {
	{"applause", &MakeApplause},
	{"bell", &MakeBell},
	{"breath", &MakeBreath},
	{"cards", &MakeCards},
	{"chant", &MakeChant},
	{"charge", &MakeCharge},
	{"cheer", &MakeCheer},
	{"click", &MakeClick},
	{"coins", &MakeCoins},
	{"count", &MakeCount},
	{"failure", &MakeFailure},
	{"fall", &MakeFall},
	{"fanfare", &MakeFanfare},
	{"firework", &MakeFirework},
	{"grab", &MakeGrab},
	{"groan", &MakeGroan},
	{"heart", &MakeHeart},
	{"hit", &MakeHit},
	{"hum", &MakeHum},
	{"knock", &MakeKnock},
	{"music", &MakeMusic},
	{"ooh", &MakeOoh},
	{"reward", &MakeReward},
	{"rise", &MakeRise},
	{"sad", &MakeSad},
	{"sink", &MakeSink},
	{"slap", &MakeSlap},
	{"snips", &MakeSnips},
	{"step", &MakeStep},
	{"swish", &MakeSwish},
	{"whistle", &MakeWhistle},
};
}

FWave MakeSound(const FOrder& Order)
{
	const auto Found = Recipes.find(Order.Recipe);
	FWave Wave = Found != Recipes.end() ? Found->second(Order) : FWave(0.0f);
	for (float& Sample : Wave.Samples)
		Sample *= Order.Volume;
	return Wave;
}
