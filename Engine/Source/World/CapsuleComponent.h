#pragma once

#include "World/PrimitiveComponent.h"
#include "CapsuleComponent.generated.h"

/** An upright capsule, such as the room that a person takes up. */
UCLASS()
class UCapsuleComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	void InitCapsuleSize(float Radius, float HalfHeight) { SetCapsuleSize(Radius, HalfHeight); }
	void SetCapsuleSize(float Radius, float HalfHeight)
	{
		CapsuleRadius = Radius;
		CapsuleHalfHeight = HalfHeight;
	}
	float GetUnscaledCapsuleRadius() const { return CapsuleRadius; }
	float GetUnscaledCapsuleHalfHeight() const { return CapsuleHalfHeight; }
	float GetScaledCapsuleRadius() const { return CapsuleRadius * GetComponentScale().X; }
	float GetScaledCapsuleHalfHeight() const { return CapsuleHalfHeight * GetComponentScale().Z; }

	virtual bool GetOutline(FCollisionOutline& OutOutline) const override
	{
		OutOutline = {
			GetComponentLocation(), 0.0f, FVector(0.0f, 0.0f, GetScaledCapsuleHalfHeight()), GetScaledCapsuleRadius()};
		return true;
	}

private:
	UPROPERTY()
	float CapsuleHalfHeight = 44.0f;
	UPROPERTY()
	float CapsuleRadius = 22.0f;
};
