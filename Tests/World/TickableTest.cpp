#include "Support/Test.h"
#include "World/Tickable.h"

namespace
{
struct FCounter : FTickableGameObject
{
	int32 Ticks = 0;
	bool bWanted = true;
	bool bAlsoPaused = false;
	TFunction<void()> OnTick = [] {};

	virtual void Tick(float DeltaTime) override
	{
		++Ticks;
		OnTick();
	}
	virtual bool IsTickable() const override { return bWanted; }
	virtual bool IsTickableWhenPaused() const override { return bAlsoPaused; }
};
}

TEST(Tickable, TicksOnConditionAndMayCreateAndEndOthers)
{
	FCounter Plain, Unwanted, Restless;
	Unwanted.bWanted = false;
	Restless.bAlsoPaused = true;
	TUniquePtr<FCounter> Made, Ended = MakeUnique<FCounter>();
	Plain.OnTick = [&]
	{
		Ended.Reset();
		if (!Made)
			Made = MakeUnique<FCounter>();
	};

	FTickableGameObject::TickObjects(0.1f, false);
	ASSERT_TRUE(Made);
	EXPECT_EQ(Made->Ticks, 0);
	FTickableGameObject::TickObjects(0.1f, false);
	EXPECT_EQ(Made->Ticks, 1);
	FTickableGameObject::TickObjects(0.1f, true);
	EXPECT_EQ(Plain.Ticks, 2);
	EXPECT_EQ(Unwanted.Ticks, 0);
	EXPECT_EQ(Restless.Ticks, 3);
}
