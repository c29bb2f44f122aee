#include "HUD/HUDFixture.h"
#include "HUD/TWHUDTweenManager.h"
#include "Object/GarbageCollection.h"
#include "Object/StrongObjectPtr.h"

namespace
{
class TweenTest : public testing::Test
{
protected:
	const TStrongObjectPtr<UTWHUDTweenManager> Manager{NewObject<UTWHUDTweenManager>()};
	TStrongObjectPtr<UTWHUDObject> Object{NewObject<UTWHUDObject>()};
	float& Value = Object->Alpha;
	int32 Finished = 0;
	const FTWHUDTweenFinished Count = FTWHUDTweenFinished::CreateLambda([this](UObject*, FName) { ++Finished; });
};
}

TEST_F(TweenTest, EndsExactlyOnItsValue)
{
	for (int32 Method = InterpolationMethod_Linear; Method <= InterpolationMethod_Bounce; ++Method)
	{
		// Neither the values nor the steps can be told exactly.
		Manager->AddTween(Object.Get(), TEXT("Fade"), &Value, 0.1f, 0.7f,
			{.Duration = 0.3f, .Method = static_cast<EInterpolationMethod>(Method), .OnFinished = Count});
		EXPECT_EQ(Value, 0.1f);
		float Highest = 0.0f;
		for (int32 Frame = 0; Frame < 10; ++Frame)
		{
			Manager->Tick(0.033f);
			Highest = FMath::Max(Highest, Value);
		}
		EXPECT_EQ(Value, 0.7f) << Method;
		EXPECT_EQ(Highest, 0.7f) << Method;
		EXPECT_EQ(Finished, Method + 1);
	}
}

TEST_F(TweenTest, ShapesItsWay)
{
	const struct
	{
		EInterpolationMethod Method;
		float Quarter;
		float Half;
	} Cases[] = {
		{InterpolationMethod_Linear, 0.25f, 0.5f},
		{InterpolationMethod_SmoothstepIn, 0.0859375f, 0.3125f},
		{InterpolationMethod_SmoothstepOut, 0.3671875f, 0.6875f},
		{InterpolationMethod_Smoothstep, 0.15625f, 0.5f},
		{InterpolationMethod_Bounce, 0.47265625f, 0.765625f},
	};
	for (const auto& Case : Cases)
	{
		Manager->AddOrReplaceTween(
			Object.Get(), TEXT("Move"), &Object->Position, {0.0f, 8.0f}, {8.0f, 0.0f}, {1.0f, 0.0f, Case.Method});
		Manager->Tick(0.25f);
		EXPECT_NEAR(Object->Position.X, 8.0f * Case.Quarter, 1e-5f) << Case.Method;
		Manager->Tick(0.25f);
		EXPECT_NEAR(Object->Position.Y, 8.0f * (1.0f - Case.Half), 1e-5f) << Case.Method;
	}
}

TEST_F(TweenTest, Loops)
{
	const struct
	{
		ETweenLoopMode Mode;
		/** After steps of half a run. */
		const char* Values;
		int32 Finished;
	} Cases[] = {
		{TweenLoopMode_Once, "0.5 1.0 1.0 1.0 1.0", 1},
		{TweenLoopMode_BounceOnce, "0.5 1.0 0.5 0.0 0.0", 1},
		{TweenLoopMode_Repeat, "0.5 1.0 0.5 1.0 0.5", 0},
		{TweenLoopMode_Bounce, "0.5 1.0 0.5 0.0 0.5", 0},
	};
	for (const auto& Case : Cases)
	{
		Finished = 0;
		Manager->AddTween(Object.Get(), TEXT("Loop"), &Value, 0.0f, 1.0f,
			{.Duration = 1.0f, .LoopMode = Case.Mode, .OnFinished = Count});
		FString Values;
		for (int32 Step = 0; Step < 5; ++Step)
		{
			Manager->Tick(0.5f);
			Values += FString::Printf(TEXT("%.1f "), Value);
		}
		EXPECT_TEXT(Values.TrimEnd(), Case.Values);
		EXPECT_EQ(Finished, Case.Finished) << Case.Values;
		Manager->RemoveAllTweens();
	}
}

TEST_F(TweenTest, TakesNoTime)
{
	Manager->AddTween(Object.Get(), TEXT("Now"), &Value, 0.0f, 0.5f, {.OnFinished = Count});
	EXPECT_EQ(Value, 0.5f);
	EXPECT_EQ(Finished, 1);
	EXPECT_FALSE(Manager->FindTween(Object.Get(), TEXT("Now")));

	// Even one that would repeat ends, once its delay is over.
	Manager->AddTween(Object.Get(), TEXT("Soon"), &Value, 0.0f, 0.25f,
		{.Delay = 0.15f, .LoopMode = TweenLoopMode_Repeat, .OnFinished = Count});
	Manager->Tick(0.1f);
	EXPECT_EQ(Value, 0.5f);
	Manager->Tick(0.1f);
	EXPECT_EQ(Value, 0.25f);
	EXPECT_EQ(Finished, 2);
}

TEST_F(TweenTest, StandsStillWhileItsGroupDoes)
{
	Manager->AddTween(Object.Get(), TEXT("Fade"), &Value, 0.0f, 1.0f, {.Duration = 1.0f, .Group = 2});
	Manager->ActiveGroups = 1;
	Manager->Tick(5.0f);
	EXPECT_EQ(Value, 0.0f);
	Manager->ActiveGroups = 3;
	Manager->Tick(5.0f);
	EXPECT_EQ(Value, 1.0f);
}

TEST_F(TweenTest, MayBeChangedByWhomItTells)
{
	// One starts the next, another ends all, among them one that would have ended in the same frame.
	Manager->AddTween(Object.Get(), TEXT("First"), &Value, 0.0f, 1.0f,
		{.Duration = 1.0f,
			.OnFinished = FTWHUDTweenFinished::CreateLambda(
				[this](UObject* Target, FName)
				{
					Manager->RemoveTweens(nullptr, TEXT("Other"));
					Manager->AddTween(Target, TEXT("First"), &Value, 1.0f, 3.0f, {.Duration = 1.0f});
				})});
	Manager->AddTween(Object.Get(), TEXT("Other"), &Object->Angle, 0.0f, 1.0f, {.Duration = 1.0f, .OnFinished = Count});
	Manager->Tick(1.0f);
	EXPECT_EQ(Finished, 0);
	Manager->Tick(0.5f);
	EXPECT_EQ(Value, 2.0f);
}

TEST_F(TweenTest, LeavesATargetAloneThatHasGone)
{
	float Outside = 0.0f;
	Manager->AddTween(Object.Get(), TEXT("Fade"), &Outside, 0.0f, 1.0f, {.Duration = 1.0f, .OnFinished = Count});
	Object.Reset();
	CollectGarbage();
	Manager->Tick(1.0f);
	EXPECT_EQ(Outside, 0.0f);
	EXPECT_EQ(Finished, 0);
	EXPECT_FALSE(Manager->FindTween(nullptr, TEXT("Fade")));
}
