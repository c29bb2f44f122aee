#include "Object/GarbageCollection.h"
#include "Object/ObjectIterator.h"
#include "Object/StrongObjectPtr.h"
#include "Object/TestObjects.h"

#include <gtest/gtest.h>

/** A boxer that stays, and whatever it refers to. */
class GarbageCollection : public testing::Test
{
protected:
	TStrongObjectPtr<UTestBoxer> Boxer{NewObject<UTestBoxer>()};
};

TEST_F(GarbageCollection, MembersStartAtZero)
{
	EXPECT_EQ(Boxer->Untouched, 0);
	EXPECT_EQ(Boxer->Corners[1], nullptr);
}

TEST_F(GarbageCollection, KeepsWhatReflectedMembersReferTo)
{
	TArray<TWeakObjectPtr<UObject>> Kept;
	const auto Make = [&Kept](UClass* Class = UTestBoxer::StaticClass())
	{
		UTestBoxer* Object = NewObject<UTestBoxer>(nullptr, Class);
		Kept.Add(Object);
		return Object;
	};
	Boxer->Opponent = Make();
	Boxer->Opponent->Opponent = Make();
	Boxer->Trainers = {Make(), nullptr, Make()};
	Boxer->ObjectsByName.Add(TEXT("Friend"), Make());
	Boxer->NumbersByObject.Add(Make(), 1);
	Boxer->Fans.Add(Make());
	Boxer->Round.Winner = Make();
	Boxer->Round.Repeats.AddDefaulted_GetRef().Winner = Make();
	Boxer->Fighter = Make(UTestContentBoxer::StaticClass());
	Boxer->Corners[1] = Make();
	UObject* Outer = Make();
	Boxer->Corners[0] = NewObject<UTestBoxer>(Outer);

	CollectGarbage();
	for (const TWeakObjectPtr<UObject>& Object : Kept)
		EXPECT_TRUE(Object.IsValid()) << &Object - Kept.GetData();

	Boxer.Reset();
	CollectGarbage();
	for (const TWeakObjectPtr<UObject>& Object : Kept)
		EXPECT_TRUE(Object.IsStale()) << &Object - Kept.GetData();
}

TEST_F(GarbageCollection, ClearsReferencesToDyingObjects)
{
	UTestBoxer* Dying = NewObject<UTestContentBoxer>();
	Boxer->Opponent = Dying;
	Boxer->Trainers = {Dying};
	Boxer->NumbersByObject.Add(Dying, 1);
	Boxer->NumbersByObject.Add(Boxer.Get(), 2);
	Boxer->Fighter = Dying;
	const TWeakObjectPtr<UTestBoxer> Weak = Dying;

	Dying->MarkPendingKill();
	EXPECT_FALSE(IsValid(Dying));
	EXPECT_FALSE(Weak.IsValid());
	CollectGarbage();

	EXPECT_EQ(Boxer->Opponent, nullptr);
	EXPECT_EQ(Boxer->Trainers, TArray<UTestBoxer*>{nullptr});
	EXPECT_EQ(Boxer->NumbersByObject.Num(), 1);
	EXPECT_EQ(Boxer->NumbersByObject.FindRef(Boxer.Get()), 2);
	EXPECT_EQ(Boxer->Fighter.GetInterface(), nullptr);
}

TEST_F(GarbageCollection, SaysGoodByeOnceWhileOthersAreReadable)
{
	int32 Farewells = 0;
	int32 Seen = 0;
	const auto OnDestroyed = [&](UTestBoxer* Object)
	{
		++Farewells;
		Seen += Object->Opponent->Health;
	};
	UTestBoxer* A = NewObject<UTestBoxer>();
	UTestBoxer* B = NewObject<UTestBoxer>();
	A->Opponent = B;
	B->Opponent = A;
	A->OnDestroyed = B->OnDestroyed = OnDestroyed;
	A->ConditionalBeginDestroy();
	EXPECT_FALSE(IsValid(A));
	CollectGarbage();
	EXPECT_EQ(Farewells, 2);
	EXPECT_EQ(Seen, 200);
}

TEST_F(GarbageCollection, WeakPointersCompareByObject)
{
	UTestBoxer* A = NewObject<UTestBoxer>();
	const TWeakObjectPtr<UTestBoxer> First = A, Second = A, Other = Boxer.Get();
	EXPECT_EQ(First, Second);
	EXPECT_FALSE(First == Other);
	CollectGarbage();
	// The new object takes the old one's place in memory, most likely.
	const TWeakObjectPtr<UTestBoxer> New = NewObject<UTestBoxer>();
	EXPECT_EQ(First, nullptr);
	EXPECT_EQ(First, TWeakObjectPtr<UTestBoxer>());
	EXPECT_FALSE(First == New);
}

TEST_F(GarbageCollection, FollowsLongChainsQuickly)
{
	UTestBoxer* Last = Boxer.Get();
	for (int32 Count = 0; Count < 100000; ++Count)
		Last = Last->Opponent = NewObject<UTestBoxer>();
	const TWeakObjectPtr<UTestBoxer> Weak = Last;
	CollectGarbage();
	EXPECT_TRUE(Weak.IsValid());
	Boxer->Opponent = nullptr;
	CollectGarbage();
	EXPECT_FALSE(Weak.IsValid());
}

TEST_F(GarbageCollection, ObjectsAreFoundByTheirClass)
{
	CollectGarbage();
	UTestBoxer* Child = NewObject<UTestContentBoxer>();
	NewObject<UTestBoxer>()->MarkPendingKill();
	TArray<UTestBoxer*> Found;
	for (TObjectIterator<UTestBoxer> It; It; ++It)
		Found.Add(*It);
	EXPECT_EQ(Found.Num(), 2);
	EXPECT_TRUE(Found.Contains(Child) && Found.Contains(Boxer.Get()));
}
