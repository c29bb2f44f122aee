#pragma once

class UPG2ControlPlayerAvatar;
class UPG2FighterProfile;
class UPG2Image;
class UTWHUDImage;
struct FEventOpponent;

/** Pictures of boxers as they will stand in the ring. */
namespace BoxerPortrait
{
/** Where his face is in a square picture, in parts of its width. */
constexpr FVector2D FaceStart(0.26f, 0.08f);
constexpr float FaceSize = 0.48f;

/** Boxers side by side don't all stand alike. */
constexpr int32 PoseCount = 3;

/** The shadow of the usual picture is there until the boxer's own is taken, which is kept for later runs. */
void Show(UPG2Image& Image, const FEventOpponent& Opponent, const FString& UsualPicture, int32 Pose = 0);
/** The usual picture itself is there. */
void Show(UTWHUDImage& Image, const FEventOpponent& Opponent, const FString& UsualPicture);
/** For a small square, which shows his face. */
void Show(UPG2ControlPlayerAvatar& Avatar, const UPG2FighterProfile& Fighter);
/** Something else is shown there now: a picture that is still on its way comes too late. */
void Forget(const UObject& Image);
/** Has it taken before it is needed. */
void Prepare(const UPG2FighterProfile& Fighter);
}
