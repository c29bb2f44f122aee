#include "Cameras/PG2CameraFightFpp.h"

#include "Boxer/PG2BoxerFight.h"

void UPG2CameraFightFpp::UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime)
{
	// The head's own place is in the middle of the skull.
	constexpr float FaceDepth = 16.0f;
	const FVector Head = Player.GetHeadLocation() + FVector(0.0f, 0.0f, 4.5f);
	const FVector Target = Opponent.GetHeadLocation() - FVector(0.0f, 0.0f, 8.0f);
	const FRotator View = (Target - Head).Rotation();
	SetOutput(Head + View.RotateVector(FVector(FaceDepth, 0.0f, 0.0f)), View, DeltaTime);
}
