#pragma once

#include "World/PrimitiveComponent.h"
#include "SphereComponent.generated.h"

UCLASS()
class USphereComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	void SetSphereRadius(float Radius) { SphereRadius = Radius; }
	float GetUnscaledSphereRadius() const { return SphereRadius; }
	float GetScaledSphereRadius() const { return SphereRadius * GetComponentScale().X; }

	virtual bool GetOutline(FCollisionOutline& OutOutline) const override
	{
		const float Radius = GetScaledSphereRadius();
		OutOutline = {GetComponentLocation(), 0.0f, FVector(0.0f, 0.0f, Radius), Radius};
		return true;
	}

private:
	UPROPERTY()
	float SphereRadius = 32.0f;
};
