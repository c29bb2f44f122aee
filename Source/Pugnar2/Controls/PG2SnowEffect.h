#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2SnowEffect.generated.h"

class UTWHUDImage;

/** Snow falls over the whole screen, but not on weak devices. */
UCLASS()
class UPG2SnowEffect : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2SnowEffect* Create(UTWHUDObject* Parent) { return Make<UPG2SnowEffect>(Parent); }
	void Init(UTWHUDObject* NewParent);

	virtual void Tick(float DeltaSeconds) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	static constexpr int32 MaxFlakes = 512;

	struct FFlake
	{
		FVector2D Start;
		/** Pixels a second. */
		FVector2D Speed;
		float Size;
		int32 Image;
		/** Turns a second. */
		float Spin;
		float Opacity;
		float Age = 0.0f;
		FVector2D Place;
	};

	/** Never drawn themselves. */
	UPROPERTY()
	TArray<UTWHUDImage*> Images;
	TArray<FFlake> Flakes;
	float TimeToSpawn = 0.0f;

	void AddFlakes();
	void AddFlake(bool bLarge);
};
