#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterCore.generated.h"

/** How much the boxer wants to attack and to defend himself, from -1 to 1. */
struct FAIDrive
{
	float Attack = 0.0f;
	float Defence = 0.0f;
};

/** Decides between attack and defence, and sticks to it for a while. */
UCLASS()
class UPG2AIFighterCore : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	/** What events of the fight change for a time; then he has his own again. */
	float Aggression = 0.0f;
	float BaseAggression = 0.0f;
	/** To answer a perfect dodge or block with an attack. */
	float CounterChance = 0.0f;

	virtual void ResetLevels() override;
	FAIDrive Evaluate();

private:
	struct FView
	{
		float Pressure;
		float Condition;
		float Guard;
		float Health;
		float Passivity;
	};
	enum class EMode : uint8
	{
		Undecided,
		Attack,
		Defence
	};

	EMode Mode = EMode::Undecided;
	/** He has made up his mind about the opening that he has now. */
	bool bPerfectReactionSeen = false;

	void Reconsider(const FView& View);
	bool WantsCounter();
	FAIDrive Decide(const FView& View);
};
