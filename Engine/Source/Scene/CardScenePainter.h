#pragma once

#include "Scene/MeshCopy.h"
#include "Scene/ScenePainter.h"

class FShader;
struct FDrawTarget;

/** Draws levels with the graphics card: light and shadows for every pixel. */
class FCardScenePainter : public FScenePainter
{
public:
	FCardScenePainter();
	~FCardScenePainter() override;

	void Draw(const FSceneFrame& InFrame, FDrawTexture& Target, const FPictureMood& Mood, int32 Economy) override;
	float GetDuration() const override { return Duration; }
	/** What the driver couldn't do. Once there is something, pictures have faults. */
	const FString& GetFault() const { return Fault; }
	/** The largest block of numbers that it needs, in bytes, and the bytes at whose multiples blocks begin. */
	static const int32 BlockSize;
	static constexpr int32 BlockStep = 256;
	static constexpr int32 ShadowSide = 2048;

private:
	struct FTools;
	struct FSamples;
	struct FMesh
	{
		/** Kept alive, so that no other one gets its address. */
		FSceneMeshRef Source;
		TSharedPtr<FMeshCopy> Copy;
	};

	const TUniquePtr<FTools> Tools;
	TMap<const FSceneMesh*, FMesh> Meshes;
	/** The latest is the last. */
	TArray<TSharedPtr<FSamples>> Samples;
	float Duration = 0.0f;
	FString Fault;

	const FSceneFrame* Frame = nullptr;
	FVector Axes[3];
	/** What something has on the screen at a distance of one, as a share of half of it. */
	FVector2D Zoom;
	/** Those with shadows first. */
	TArray<const FSceneLight*> Lamps;
	int32 ShadowCount = 0;
	/** For every item: its mesh, and where its numbers begin in the buffer. */
	TArray<FMeshCopy*> Copies;
	TArray<int32> Places;

	void SetView(const FIntPoint& Size);
	void SortLamps(bool bShadows);
	void UploadItems();
	void UploadFrame(const FPictureMood& Mood);
	/** Everything that casts a shadow is within the radius. */
	FVector MeasureCasters(float& Radius) const;
	void UseItem(int32 Index, const FShader& Shader);
	void DrawShadows();
	void DrawItems();
	bool IsSeen(const FMeshCopy::FPart& Part, const FAffine& Place) const;
	void DrawPrints();
	void DrawParticles();
	FSamples& FindSamples(const FIntPoint& Size, int32 Count);
	void Develop(const FSamples& From, const FDrawTarget& Target, const FPictureMood& Mood);
	void BeginTiming();
	void EndTiming();
};
