#pragma once

class UPG2Image;
class UTexture2D;
struct FEventOpponent;

/** Pictures of boxers as they will stand in the ring. */
namespace BoxerPortrait
{
/** The usual picture is there until the boxer's own is taken, which is kept for later runs. */
void Show(UPG2Image& Image, const FEventOpponent& Opponent, const FString& UsualPicture);
/** The boxer's own picture, which stands upright; null when none was ever taken. */
UTexture2D* Find(const FEventOpponent& Opponent);
}
