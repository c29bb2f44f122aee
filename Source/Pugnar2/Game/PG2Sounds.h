#pragma once

#include "Object/ObjectMacros.h"
#include "PG2Sounds.generated.h"

/** What the game can be heard doing. The content knows these numbers. */
UENUM()
enum class ESounds : uint8
{
	None = 0,
	TenSecondsLeft = 1,
	SecondsLeft = 2,
	HeartBeat = 3,
	LightPunchBlocked = 4,
	HardPunchBlocked = 5,
	LightPunchLands = 6,
	HardPunchLands = 7,
	CounterAttackLands = 8,
	Dodge = 11,
	BreathingNormal = 12,
	BreathingFast = 13,
	HitsTheGround = 14,
	Bell = 16,
	CrowdWhistle = 18,
	CrowdCheering = 19,
	CrowdOohing = 20,
	CrowdApplause = 21,
	CrowdChanting = 22,
	NoiseHurt = 30,
	LevelUp = 40,
	RisingLevel = 41,
	SpecialMoveThird = 51,
	SpecialMoveStarts = 52,
	SpecialMoveFails = 53,
	SpecialMoveEnds = 54,
	SuperFocusEnding = 55,
	SuperFocusNotReady = 57,
	GloveOnGlove = 58,
	BagHitsPlayer = 61,
	Haymaker = 64,
	LightHaymaker = 65,
	Stunned = 72,
	StunEnds = 74,
	BreathingKnockedOut = 77,
	Liquid = 78,
	LiquidSlow = 79,
	Ambience1 = 83,
	Ambience2 = 84,
	Ambience3 = 85,
	SpecialMoveTwoThirds = 109,
	SpecialMoveReady = 110,
	SuperFocusHitLands = 111,
	SlowMotionStarts = 112,
	SlowMotionEnds = 113,
	Applause = 114,
	Flashbulb = 115,
	/** From one to ten, by the first voice. */
	Count1 = 116,
	/** By the second voice. */
	OtherCount1 = 126
};
