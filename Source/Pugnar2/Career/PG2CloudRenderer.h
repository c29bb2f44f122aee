#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2CloudRenderer.generated.h"

class FParticleQuads;
class UCanvas;
class UTWHUDImage;
class UTextureRenderTarget2D;

/** Clouds that drift over the career map, but not on weak devices. Each is an ellipse full of faint, turning puffs. */
UCLASS()
class UPG2CloudRenderer : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2CloudRenderer* Create(UTWHUDObject* Parent) { return Make<UPG2CloudRenderer>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** Covers the screen with new clouds. */
	void Reset();
	/** How far the map has moved since the last frame: clouds go with it. */
	FVector2D ScrollShift;

	int32 GetDrawnCount() const { return DrawnCount; }

	virtual void Tick(float DeltaSeconds) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	static constexpr int32 MaxPuffs = 2048;
	static constexpr int32 WantedPuffs = 1920;

	struct FPuff
	{
		/** From the middle of its cloud. */
		FVector2D Offset;
		FVector2D BaseSize;
		FVector2D Size;
		/** Width and height of the whole cloud. */
		FVector2D HalfExtent;
		FVector2D Velocity;
		FVector2D Centre;
		int32 TextureIndex;
		/** Turns a second, and where it is now. */
		float RotationSpeed;
		float Phase;
		float Opacity;
		float Age;
		FLinearColor Colour;
	};

	/** Never drawn themselves. */
	UPROPERTY()
	TArray<UTWHUDImage*> CloudTextures;
	/** Clouds have no edges, so a small picture of them is enough. */
	UPROPERTY()
	UTextureRenderTarget2D* SmallPicture = nullptr;
	UPROPERTY()
	UCanvas* SmallCanvas = nullptr;
	FPuff Puffs[MaxPuffs];
	int32 PuffCount = 0;
	int32 DrawnCount = 0;
	/** The next cloud comes from the next edge. */
	int32 EdgeCounter = 0;
	/** Until the small picture is too old. */
	float SecondsToPaint = 0.0f;
	float Scale = 1.0f;

	void PaintSmall(UTWDraw& Drawer, FParticleQuads& Quads);
	void Generate(bool bAtEdges, int32 Target);
	FVector2D PickEdgePlace(const FVector2D& CloudSize);
	void AddCloud(int32 Area, const FVector2D& Centre, FVector2D CloudSize);
	bool IsGone(const FPuff& Puff) const;
};
