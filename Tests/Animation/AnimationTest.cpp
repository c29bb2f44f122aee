/*
 * Tests montages, bone poses, easing and curves on a small arm built from JSON. The montage tests
 * play it on a mesh in a running game, advance the time and read from the journal of the test
 * instance what was reported and in which order. The others work on poses and curves directly,
 * without a world.
 */
#include "Animation/TestAnimations.h"

#include "Animation/AnimMontage.h"
#include "Animation/BonePose.h"
#include "Animation/Easing.h"
#include "Object/PropertyJson.h"
#include "Core/Json/JsonSerializer.h"
#include "Support/GameFixture.h"

namespace
{
template <typename T>
T* MakeOf(const char* Json)
{
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(Json), Object);
	return Cast<T>(MakeObject(*T::StaticClass(), *Object, TEXT("Test")));
}

// The bones lie along Y, 100 high: two of 30 and a socket 10 further, so the glove rests at Y 70.
// AnimClass gives the mesh the instance that keeps the journal.
constexpr const char* Arm = R"({ "Bones": [ { "Name": "shoulder", "Location": [0, 0, 100] },
	{ "Name": "elbow", "Parent": "shoulder", "Location": [0, 30, 0] },
	{ "Name": "hand", "Parent": "elbow", "Location": [0, 30, 0] } ],
	"Sockets": [ { "Name": "glove", "Bone": "hand", "Location": [0, 10, 0] } ], "AnimClass": "TestAnimInstance" })";

// The window lasts from 0.2 to 0.6 and so reaches over the start of the second section. Without
// blending, the montage has its full weight from the start and is gone as soon as it stops.
constexpr const char* Punch = R"({ "Length": 1, "BlendInTime": 0, "BlendOutTime": 0,
	"Sections": [ { "Name": "First" }, { "Name": "Second", "Time": 0.5 } ],
	"Notifies": [ { "Time": 0.2, "Duration": 0.4, "Window": { "class": "TestWindow", "Name": "strike" } },
		{ "Time": 0, "Name": "Start" }, { "Time": 1, "Notify": { "class": "TestNotify", "Name": "over" } } ],
	"Curves": { "Power": { "Keys": [[0, 1], [1, 3]], "Interpolation": "Linear" } },
	"Bones": { "shoulder": { "Rotations": [[0, [0, 0, 0]], [1, [0, 90, 0]]] } } })";

struct FArmFixture : FGameFixture
{
	USkeletalMeshComponent* Mesh;
	UTestAnimInstance* Animation;

	FArmFixture()
	{
		Start<UGameInstance>(
			WriteLevel(TEXT("Arm"), R"({ "actors": [ { "class": "SkeletalMeshActor", "name": "A" } ] })"));
		Mesh = FindActor(TEXT("A"))->FindComponentByClass<USkeletalMeshComponent>();
		Mesh->SetSkeletalMesh(MakeOf<USkeletalMesh>(Arm));
		Animation = Cast<UTestAnimInstance>(Mesh->GetAnimInstance());
	}
};
}

TEST(Animation, MontageTellsWhatHappensAndMovesBones)
{
	FArmFixture Game;
	ASSERT_TRUE(Game.Animation);
	UAnimMontage* Montage = MakeOf<UAnimMontage>(Punch);
	EXPECT_FLOAT_EQ(Game.Animation->Montage_Play(Montage), 1.0f);
	EXPECT_TRUE(Game.Mesh->GetSocketLocation(TEXT("glove")).Equals(FVector(0.0f, 70.0f, 100.0f), 0.01f));

	Game.Tick(0.3f, 0.1f);
	EXPECT_TEXT(Game.Animation->TakeJournal(), TEXT("Start, strike begins for 0.4"));
	// Power runs from 1 to 3 in one second, so at 0.3 it is 1 + 2 * 0.3 = 1.6.
	EXPECT_NEAR(Game.Animation->GetCurveValue(TEXT("Power")), 1.6f, 0.01f);
	Game.Tick(0.8f, 0.1f);
	EXPECT_TEXT(Game.Animation->TakeJournal(), TEXT("strike ends, over, montage ends"));
	EXPECT_FALSE(Game.Animation->IsAnyMontagePlaying());
	EXPECT_EQ(Game.Animation->GetCurveValue(TEXT("Power")), 0.0f);
}

TEST(Animation, CutOffWindowStillEnds)
{
	FArmFixture Game;
	UAnimMontage* Montage = MakeOf<UAnimMontage>(Punch);
	Game.Animation->Montage_Play(Montage);
	Game.Tick(0.3f, 0.1f);
	Game.Animation->TakeJournal();
	Game.Animation->Montage_Stop(0.0f);
	Game.Tick(0.1f);
	// Stopped at 0.3, inside the window, which must be closed before the montage reports its own
	// end.
	EXPECT_TEXT(Game.Animation->TakeJournal(), TEXT("strike ends, montage is cut off"));

	// One long frame passes the whole window.
	Game.Animation->Montage_Play(Montage);
	Game.Tick(0.9f);
	// Within one frame windows are reported before plain notifies, so Start comes last although it
	// lies at 0. The frame ends at 0.9, before the notify at 1.
	EXPECT_TEXT(Game.Animation->TakeJournal(), TEXT("strike begins for 0.4, strike ends, Start"));
	Game.Animation->Montage_JumpToSection(TEXT("Second"));
	EXPECT_FLOAT_EQ(Game.Animation->Montage_GetPosition(Montage), 0.5f);
	EXPECT_TEXT(Game.Animation->Montage_GetCurrentSection().ToString(), TEXT("Second"));
}

TEST(Animation, ALongFramePassesNothingBehindTheLastSection)
{
	FArmFixture Game;
	UAnimMontage* Montage = MakeOf<UAnimMontage>(R"({ "Length": 1, "BlendInTime": 0, "BlendOutTime": 0,
		"Sections": [ { "Name": "First", "bLast": true }, { "Name": "Second", "Time": 0.5 } ],
		"Notifies": [ { "Time": 0.48, "Name": "Start" },
			{ "Time": 0.52, "Notify": { "class": "TestNotify", "Name": "over" } } ] })");
	Game.Animation->Montage_Play(Montage);
	// Three frames of 0.3: the second would go from 0.3 to 0.6, but the montage ends with its
	// first section at 0.5. The notify at 0.48 counts, the one at 0.52 must not.
	Game.Tick(0.9f, 0.3f);
	EXPECT_TEXT(Game.Animation->TakeJournal(), TEXT("Start, montage ends"));
}

TEST(Animation, ArmReachesForAPoint)
{
	const USkeletalMesh* Mesh = MakeOf<USkeletalMesh>(Arm);
	// All three lie within 42 of the shoulder, and the arm is 60 long, so the hand can get there.
	for (const FVector& Target :
		{FVector(30.0f, 20.0f, 110.0f), FVector(0.0f, -25.0f, 80.0f), FVector(10.0f, 40.0f, 100.0f)})
	{
		FBonePose Pose(*Mesh);
		Pose.Reach(TEXT("shoulder"), TEXT("elbow"), TEXT("hand"), Target, 1.0f);
		EXPECT_TRUE(Pose.GetMeshTransform(TEXT("hand")).GetLocation().Equals(Target, 0.1f));
	}
	FBonePose Pose(*Mesh);
	// This target is 200 above the shoulder, out of reach: the arm stretches towards it and the
	// hand stops near 100 + 60.
	Pose.Reach(TEXT("shoulder"), TEXT("elbow"), TEXT("hand"), FVector(0.0f, 0.0f, 300.0f), 1.0f);
	EXPECT_TRUE(Pose.GetMeshTransform(TEXT("hand")).GetLocation().Equals(FVector(0.0f, 0.0f, 160.0f), 3.0f));
}

TEST(Animation, EasingAndCurves)
{
	struct FCase
	{
		EEasingFunc Function;
		float Alpha;
		float Expected;
	};
	for (const FCase& Case : std::initializer_list<FCase>{{EEasingFunc::Linear, 0.25f, 0.25f},
			 {EEasingFunc::Step, 0.6f, 0.5f}, {EEasingFunc::SinusoidalOut, 0.5f, 0.7071f},
			 {EEasingFunc::EaseIn, 0.5f, 0.25f}, {EEasingFunc::EaseOut, 0.5f, 0.75f},
			 {EEasingFunc::ExpoInOut, 0.5f, 0.5f}, {EEasingFunc::CircularOut, 1.0f, 1.0f}})
		EXPECT_NEAR(Ease(0.0f, 1.0f, Case.Alpha, Case.Function), Case.Expected, 0.001f);

	FFloatCurve Curve;
	Curve.Keys = {{0.0f, 0.0f}, {1.0f, 10.0f}, {2.0f, 10.0f}, {3.0f, 0.0f}};
	EXPECT_FLOAT_EQ(Curve.Eval(-1.0f), 0.0f);
	EXPECT_FLOAT_EQ(Curve.Eval(1.0f), 10.0f);
	// Between two equal keys the curve must stay flat; an overshoot would show here.
	EXPECT_FLOAT_EQ(Curve.Eval(1.5f), 10.0f);
	EXPECT_FLOAT_EQ(FFloatCurve().Eval(1.0f, 7.0f), 7.0f);
}
