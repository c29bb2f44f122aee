#include "Fight/FightLevel.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/GameViewportClient.h"

namespace
{
const FVector2D Screen(1280.0f, 720.0f);
const TCHAR* const Keys[] = {TEXT("U"), TEXT("Y"), TEXT("T"), TEXT("J"), TEXT("I"), TEXT("O"), TEXT("P"), TEXT("L"),
	TEXT("SpaceBar"), TEXT("C"), TEXT("F"), TEXT("X"), TEXT("Z"), TEXT("Q"), TEXT("Left"), TEXT("Right"), TEXT("One"),
	TEXT("W"), TEXT("D")};

/** Three fingers and a keyboard that do anything at any moment; the same number always does the same. */
struct FRandomPlayer
{
	FFightLevel Level{1, 120};
	FRandomStream Luck;
	bool bFingerDown[3] = {};
	FVector2D Fingers[3];
	TArray<FKey> Held;

	explicit FRandomPlayer(int32 Seed) : Luck(Seed)
	{
		FMath::RandInit(Seed);
		GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
		GEngine->GameViewport->SetViewportSize(Screen);
		UPG2PlayerProfile& Profile = *Level.Instance->GetPlayerProfile();
		Profile.SetControlScheme(static_cast<uint8>(Seed % 6));
		// They would stop the fight.
		for (const EPlayerStep Hint : {EPlayerStep::KnockdownHint, EPlayerStep::StaminaHint})
			Profile.SetServerValue(Hint, 1);
		Level.GetPlayer().SetupTouchControls();
		Level.StartRound();
		Level.GetPlayer().FeatureMask = ~0;
		Level.GetPlayer().SpecialMoveLevel = 3;
	}
	void Touch(int32 Finger, ETouchType::Type Type, const FVector2D& Place)
	{
		Fingers[Finger] = Place;
		bFingerDown[Finger] = Type != ETouchType::Ended;
		GEngine->GameViewport->InputTouch(Finger, Type, Place);
	}
	void PressOrRelease(const FKey& Key)
	{
		const bool bWasHeld = Held.Remove(Key) > 0;
		if (!bWasHeld)
			Held.Add(Key);
		GEngine->GameViewport->InputKey(Key, bWasHeld ? IE_Released : IE_Pressed);
	}
	void DoAnything()
	{
		for (int32 Finger = 0; Finger < 3; ++Finger)
		{
			const float Choice = Luck.FRand();
			if (!bFingerDown[Finger] && Choice < 0.06f)
				Touch(Finger, ETouchType::Began, Screen * FVector2D(Luck.FRand(), Luck.FRand()));
			else if (bFingerDown[Finger] && Choice < 0.36f)
				Touch(Finger, Choice < 0.06f ? ETouchType::Ended : ETouchType::Moved,
					Fingers[Finger] + FVector2D(Luck.FRand() - 0.5f, Luck.FRand() - 0.5f) * 200.0f);
		}
		if (Luck.FRand() < 0.2f)
			PressOrRelease(Keys[Luck.RandHelper(ARRAY_COUNT(Keys))]);
	}
	void LetGo()
	{
		for (int32 Finger = 0; Finger < 3; ++Finger)
		{
			if (bFingerDown[Finger])
				Touch(Finger, ETouchType::Ended, Fingers[Finger]);
		}
		while (!Held.IsEmpty())
			PressOrRelease(FKey(Held[0]));
	}
	bool IsFree() const
	{
		const APG2BoxerFight& Player = Level.GetPlayer();
		return Player.Action == EActionType::AT_ActionNone && Player.NextAction == EActionType::AT_ActionNone
			&& Player.Movement == EMovementType::MT_MovementNone && Player.Haymaker.State == EHaymaker::HS_None
			&& Player.PressedTouchIndex == INDEX_NONE && Player.CanAct();
	}
};
}

TEST(RandomInput, WhoeverHoldsNothingIsFreeAgain)
{
	constexpr float Frame = 1.0f / 30.0f;
	// Every way of playing, and what has found faults.
	for (const int32 Seed : {6, 7, 8, 9, 10, 17, 22})
	{
		FRandomPlayer Random(Seed);
		APG2BoxerFight& Player = Random.Level.GetPlayer();
		for (int32 Time = 0; Time < 6; ++Time)
		{
			Random.Level.GetOpponent().AISetMode(EAIMode::AILM_Play, true);
			Player.ChangeHealth(false, Player.TotalHealth * 0.3f);
			Player.ChangeSpecialMove(false, 1.0f);
			for (int32 Frames = 0; Frames < 90; ++Frames)
			{
				Random.DoAnything();
				Random.Level.Game.Tick(Frame);
			}
			Random.LetGo();
			Random.Level.GetOpponent().AISetMode(EAIMode::AILM_None, true);
			for (float Waited = 0.0f; Waited < 15.0f && !Random.IsFree(); Waited += Frame)
			{
				Random.Level.Game.Tick(Frame);
				Random.Level.Fight->Knockdown->FinishMinigame(1);
			}
			ASSERT_TRUE(Random.IsFree()) << Seed << ", action " << static_cast<int32>(Player.Action);
			ASSERT_TRUE(FMath::IsWithinInclusive(Player.Stamina, 0.0f, Player.TotalStamina)) << Seed;
		}
	}
}
