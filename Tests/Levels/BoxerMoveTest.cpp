#include "Animation/BonePose.h"
#include "Animation/SkeletalMesh.h"
#include "Boxer/BoxerRig.h"
#include "Boxer/PG2Boxer.h"
#include "Boxer/PG2BoxerMove.h"
#include "Object/AssetLoading.h"
#include "Support/GameFixture.h"
#include "Training/PG2MinigameHeavybag.h"

namespace
{
const USkeletalMesh* GetBody()
{
	return LoadObject<USkeletalMesh>(nullptr, TEXT("/Game/Characters/Boxer/Customization/Body/SK_BoxerBodyWhite_00"));
}

FVector GetPlace(const FBonePose& Bones, const TCHAR* Name)
{
	return Bones.GetMeshTransform(Name).GetLocation();
}

TEST(BoxerRig, HandsAndFeetAreWhereThePoseWantsThem)
{
	const FGameFixture Game;
	FBoxerPose Pose;
	FBoxerPoses::Get().ApplyTo(Pose, TEXT("Guard"));
	FBonePose Bones(*GetBody());
	FBoxerRig(Bones, Pose, {}).Solve();

	// The mesh has X to the left and Y forward.
	const FVector Neck = GetPlace(Bones, TEXT("b_neck"));
	const FVector Hand = GetPlace(Bones, TEXT("b_l_hand"));
	EXPECT_LT(FVector::Dist(Hand, Neck + FVector(Pose.LeftHand.Y, Pose.LeftHand.X, Pose.LeftHand.Z)), 1.0f);
	const FVector Foot = GetPlace(Bones, TEXT("b_r_foot"));
	EXPECT_LT(FVector::Dist2D(Foot, FVector(Pose.RightFoot.Y, Pose.RightFoot.X, 0.0f)), 1.0f);
	// Joints keep the lengths of the bones, and knees bend forward.
	EXPECT_NEAR(FVector::Dist(GetPlace(Bones, TEXT("b_l_forearm")), Hand), 24.5f, 0.2f);
	EXPECT_GT(GetPlace(Bones, TEXT("b_l_calf")).Y, GetPlace(Bones, TEXT("b_l_thigh")).Y);
}

TEST(BoxerRig, ImagesInTheMirrorChangeSides)
{
	const FGameFixture Game;
	FBoxerPose Pose, Mirrored;
	FBoxerPoses::Get().ApplyTo(Pose, TEXT("Jab"));
	FBoxerPoses::Get().ApplyTo(Mirrored, TEXT("Jab'"));
	EXPECT_EQ(Mirrored.RightHand, FVector(Pose.LeftHand.X, -Pose.LeftHand.Y, Pose.LeftHand.Z));
	EXPECT_EQ(Mirrored.HipTurn.Z, -Pose.HipTurn.Z);
	EXPECT_EQ(Mirrored.GetMirrored().LeftHand, Pose.LeftHand);
}

TEST(BoxerMoves, EveryActionHasOneWithPosesThatExist)
{
	const FGameFixture Game;
	const TArray<FActionDescription>& Actions = GetDefault<APG2Boxer>()->ActionDescriptions;
	EXPECT_GT(Actions.Num(), 80);
	for (const FActionDescription& Action : Actions)
	{
		const UPG2BoxerMove* Move = Cast<UPG2BoxerMove>(Action.Montage);
		ASSERT_TRUE(Move) << static_cast<int32>(Action.Action);
		for (const FBoxerMoveKey& Key : Move->Poses)
			EXPECT_TRUE(Key.Pose == FName(TEXT("Base")) || FBoxerPoses::Get().Contains(Key.Pose))
				<< Move->GetName().ToUtf8() << ": " << Key.Pose.ToString().ToUtf8();
		EXPECT_LE(Move->Notifies.IsEmpty() ? 0.0f : Move->Notifies.Last().Time, Move->Length)
			<< Move->GetName().ToUtf8();
	}
}

TEST(BoxerMoves, FeetOnTheFloorStayWhereTheyAreWhenHeWalksIn)
{
	constexpr float Step = 0.02f, HalfAStride = 0.22f;
	const FGameFixture Game;
	const UPG2BoxerMove* Entrance =
		LoadObject<UPG2BoxerMove>(nullptr, TEXT("/Game/Characters/Boxer/Animations/Entrance"));
	ASSERT_TRUE(Entrance);
	const auto GetFoot = [&](float Time, bool bLeft)
	{
		FBoxerPose Pose;
		Entrance->ApplyPoses(Pose, Time);
		return (bLeft ? Pose.LeftFoot : Pose.RightFoot).X + Entrance->GetRootLocation(Time).Y;
	};
	for (float Time = 0.0f; Time < 8.0f * HalfAStride - Step; Time += Step)
	{
		// The foot that was in front stands until the other one has passed it and come down.
		const bool bLeft = FMath::FloorToInt((Time + 0.5f * Step) / (2.0f * HalfAStride)) % 2 == 0;
		const float Start = 2.0f * HalfAStride * FMath::FloorToFloat((Time + 0.5f * Step) / (2.0f * HalfAStride));
		EXPECT_NEAR(GetFoot(Time, bLeft), GetFoot(Start, bLeft), 1.5f) << Time;
	}
	EXPECT_GT(Entrance->GetRootLocation(Entrance->GetPlayLength()).Y, 200.0f);
}

TEST(BoxerMoves, EveryFallEndsWithTheHeadOnTheFloor)
{
	// From there on the floor is heard.
	constexpr float Heard = 30.0f;
	const FGameFixture Game;
	for (const TCHAR* Way : {TEXT(""), TEXT("Left"), TEXT("Right"), TEXT("Folded")})
	{
		const FString Name = FString(TEXT("KnockdownRagdoll")) + Way;
		const UPG2BoxerMove* Fall =
			LoadObject<UPG2BoxerMove>(nullptr, *(TEXT("/Game/Characters/Boxer/Animations/") + Name));
		ASSERT_TRUE(Fall) << Name.ToUtf8();
		FBoxerPose Pose = FBoxerPoses::Get().GetGuard();
		Fall->ApplyPoses(Pose, Fall->GetPlayLength());
		FBonePose Bones(*GetBody());
		FBoxerRig(Bones, Pose, {}).Solve();
		EXPECT_LT(GetPlace(Bones, TEXT("b_head")).Z, Heard) << Name.ToUtf8();
	}
}

TEST(BoxerMoves, AtTheHeavyBagEachFistEndsAtTheLeather)
{
	// Of the middle of the glove.
	constexpr float Leather = 60.0f, FromWrist = 0.37f;
	const FGameFixture Game;
	const TArray<UAnimMontage*>& Punches = GetDefault<APG2MinigameHeavybag>()->BoxerAnimations;
	for (int32 Punch = 1; Punch < static_cast<int32>(EMinigameHeavyAction::EMHA_LeftFail); ++Punch)
	{
		const UPG2BoxerMove* Move = CastChecked<UPG2BoxerMove>(Punches[Punch]);
		FBoxerPose Pose = FBoxerPoses::Get().GetGuard();
		Move->ApplyPoses(Pose, Move->Notifies[0].Time);
		FBonePose Bones(*GetBody());
		FBoxerRig(Bones, Pose, {}).Solve();
		const auto GetReach = [&](const TCHAR* Elbow, const TCHAR* Wrist)
		{ return FMath::Lerp(GetPlace(Bones, Elbow), GetPlace(Bones, Wrist), 1.0f + FromWrist).Y; };
		const float Reach = FMath::Max(
			GetReach(TEXT("b_l_forearm"), TEXT("b_l_hand")), GetReach(TEXT("b_r_forearm"), TEXT("b_r_hand")));
		EXPECT_NEAR(Reach, Leather, 4.0f) << Move->GetName().ToUtf8();
	}
}
}
