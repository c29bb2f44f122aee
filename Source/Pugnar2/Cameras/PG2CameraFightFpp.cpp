#include "Cameras/PG2CameraFightFpp.h"

#include "Boxer/PG2BoxerFight.h"

void UPG2CameraFightFpp::UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime)
{
	const FVector Eye = Player.GetHeadLocation() + FVector(0.0f, 0.0f, 4.5f);
	const FVector Target = Opponent.GetHeadLocation() - FVector(0.0f, 0.0f, 8.0f);
	SetOutput(Eye, (Target - Eye).Rotation(), DeltaTime);
}
