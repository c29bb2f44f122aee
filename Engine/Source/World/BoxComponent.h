#pragma once

#include "Core/Color.h"
#include "World/PrimitiveComponent.h"
#include "BoxComponent.generated.h"

/** A box: a wall that nobody sees, or an area that has a meaning. */
UCLASS()
class UBoxComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	/** For those who make levels. */
	UPROPERTY()
	FColor ShapeColor = FColor(223, 149, 157, 255);

	/** Half the size. */
	void SetBoxExtent(const FVector& Extent) { BoxExtent = Extent; }
	FVector GetUnscaledBoxExtent() const { return BoxExtent; }
	FVector GetScaledBoxExtent() const { return BoxExtent * GetComponentScale(); }

	virtual bool GetOutline(FCollisionOutline& OutOutline) const override
	{
		OutOutline = {GetComponentLocation(), GetComponentRotation().Yaw, GetScaledBoxExtent(), 0.0f};
		return true;
	}

private:
	UPROPERTY()
	FVector BoxExtent{32.0f};
};
