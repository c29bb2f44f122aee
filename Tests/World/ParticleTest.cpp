/*
 * Checks how long particle effects live and how a trail follows what carries it. Effects are built
 * in code with one emitter of five particles that live half a second, and are spawned into a small
 * level. The tests tick the game and collect the particles through the particle view, so they
 * judge what an effect shows and not its inner state.
 */
#include "Support/GameFixture.h"
#include "World/GameplayStatics.h"
#include "World/ParticleSystemComponent.h"
#include "World/ParticleView.h"

namespace
{
UParticleSystem* MakeEffect(bool bLooping)
{
	UParticleSystem* Effect = NewObject<UParticleSystem>();
	FParticleEmitter Emitter;
	Emitter.Name = TEXT("sparks");
	Emitter.Count = 5;
	Emitter.Lifetime = 0.5f;
	Emitter.VelocitySpread = FVector();
	Emitter.bLooping = bLooping;
	Effect->Emitters.Add(Emitter);
	return Effect;
}

int32 Count(const UParticleSystemComponent* Component)
{
	TArray<FParticle> Particles;
	FParticleView::Gather(*Component, Particles);
	return Particles.Num();
}
}

TEST(Particles, EffectEndsByItselfUnlessItLoops)
{
	FGameFixture Game;
	Game.Start(Game.WriteLevel(TEXT("Empty"), "{}"));
	// An effect that doesn't loop destroys its component when it ends. A weak pointer notices
	// that, where a plain one would be left dangling.
	const TWeakObjectPtr<UParticleSystemComponent> Burst =
		UGameplayStatics::SpawnEmitterAtLocation(Game.GetWorld(), MakeEffect(false), FVector(10.0f, 0.0f, 0.0f));
	UParticleSystemComponent* Stars =
		UGameplayStatics::SpawnEmitterAtLocation(Game.GetWorld(), MakeEffect(true), FVector());
	// 0.4 seconds in steps of 0.1, still within the particles' half second. The next 0.6 lead well
	// past it.
	Game.Tick(0.4f, 0.1f);
	EXPECT_EQ(Count(Burst.Get()), 5);
	Game.Tick(0.6f, 0.1f);
	EXPECT_FALSE(Burst.IsValid());
	EXPECT_EQ(Count(Stars), 5);
	Stars->SetEmitterEnable(TEXT("sparks"), false);
	// No tick lies between, so switching the emitter off must remove its particles at once.
	EXPECT_EQ(Count(Stars), 0);
	EXPECT_EQ(UGameplayStatics::SpawnEmitterAtLocation(Game.GetWorld(), nullptr, FVector()), nullptr);
}

TEST(Particles, TrailFollowsItsCarrier)
{
	FGameFixture Game;
	Game.Start(Game.WriteLevel(TEXT("Glove"), R"({ "actors": [ { "class": "StaticMeshActor", "name": "A" } ] })"));
	UParticleSystem* Effect = MakeEffect(false);
	Effect->Emitters[0].bTrail = true;
	USceneComponent* Glove = Game.FindActor(TEXT("A"))->GetRootComponent();
	UParticleSystemComponent* Band = UGameplayStatics::SpawnEmitterAttached(Effect, Glove);
	FParticleTrail Trail;
	Trail.Source = Effect;
	for (int32 Frame = 0; Frame < 3; ++Frame)
	{
		Glove->SetWorldLocation(FVector(static_cast<float>(Frame), 0.0f, 0.0f));
		// The trail is set again in each frame after the glove has moved, and each frame adds one
		// particle where the glove is.
		Band->SetTrail(Trail);
		Game.Tick(0.1f);
	}
	TArray<FParticle> Particles;
	FParticleView::Gather(*Band, Particles);
	ASSERT_EQ(Particles.Num(), 3);
	// The oldest particle comes first and stays where it was left, at 0, while the newest is at
	// the glove's last place, 2.
	EXPECT_EQ(Particles[0].Location.X, 0.0f);
	EXPECT_EQ(Particles[2].Location.X, 2.0f);
	Band->EndTrail(Effect);
	// Ending the trail takes its particles away at once, without another tick.
	EXPECT_EQ(Count(Band), 0);
}
