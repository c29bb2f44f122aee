#include "Fight/PG2RingGirl.h"

#include "UI/Canvas/MaterialInstanceDynamic.h"

void APG2RingGirl::PrintCard(USkeletalMeshComponent& Body, int32 Number)
{
	constexpr int32 StrokeCount = 7;
	/** The strokes of each digit: from the top one clockwise, and the middle one last. */
	static constexpr const char* Digits[] = {
		"1111110", "0110000", "1101101", "1111001", "0110011", "1011011", "1011111", "1110000", "1111111", "1111011"};
	for (int32 Stroke = 0; Stroke < StrokeCount; ++Stroke)
	{
		const bool bPrinted =
			Number >= 0 && Number < static_cast<int32>(std::size(Digits)) && Digits[Number][Stroke] == '1';
		if (UMaterialInstanceDynamic* Material = Body.CreateDynamicMaterialInstance(Stroke))
			Material->SetScalarParameterValue(TEXT("Printed"), bPrinted ? 1.0f : 0.0f);
	}
}

void APG2RingGirl::PlaceOnFloor(const FVector2D& Place, const FVector2D& Direction)
{
	// Bodies look along their Y axis.
	const float Yaw = FVector(Direction.X, Direction.Y, 0.0f).Rotation().Yaw - 90.0f;
	SetActorLocationAndRotation({Place.X, Place.Y, 0.0f}, FRotator(0.0f, Yaw, 0.0f));
}
