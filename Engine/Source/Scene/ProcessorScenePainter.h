#pragma once

#include "Core/Function.h"
#include "Platform/Picture.h"
#include "Scene/DepthPicture.h"
#include "Scene/FloorShadows.h"
#include "Scene/ScenePainter.h"

/** Draws levels with the processor: light for every vertex, and shadows on the floor. */
class FProcessorScenePainter : public FScenePainter
{
public:
	void Draw(const FSceneFrame& InFrame, FDrawTexture& Target, const FPictureMood& Mood, int32 Economy) override;
	FIntPoint GetPictureSize(const FIntPoint& Screen, int32 Economy) const override;
	float GetDuration() const override { return Duration; }
	/** Needs no graphics card. */
	FPicture Draw(const FSceneFrame& InFrame, const FIntPoint& Size);

private:
	static constexpr float NearPlane = 4.0f;

	/** Vertices as the camera sees them. */
	struct FSeenVertex
	{
		FScreenVertex Screen;
		/** Forward, right and up from the camera. */
		FVector Seen;
	};
	struct FTriangle
	{
		int32 Corners[3];
		/** The rows that it touches. */
		float Top;
		float Bottom;
	};

	/** The part of the picture that something touches. */
	struct FExtent
	{
		float Left = MAX_FLT;
		float Top = MAX_FLT;
		float Right = -MAX_FLT;
		float Bottom = -MAX_FLT;

		bool IsEmpty() const { return Right < Left; }
		void Include(const FExtent& Other);
	};

	/** Vertices that one thread works on at a time. */
	struct FPiece
	{
		int32 Item;
		int32 First;
		int32 End;
	};

	/** A part of an item's triangles: those that are seen, and those that reach behind the camera. */
	struct FPart
	{
		int32 Item;
		int32 First;
		int32 End;
		/** Of something that never moves. */
		bool bStill;
		TArray<FTriangle> Seen;
		TArray<FTriangle> Cut;
		FExtent Extent;

		void Begin();
	};

	/** A piece of a picture on the skin. */
	struct FPrintTriangle : FTriangle
	{
		FVector2D Places[3];
		const FPicture* Picture;
		FLinearColor Color;
	};

	/** A piece of somebody's hair. */
	struct FHairTriangle : FTriangle
	{
		FVector Places[3];
		float StrandWidth;
	};

	/** What is drawn on the surface of an item, once that is painted. */
	struct FAdornment
	{
		TArray<FPrintTriangle> Prints;
		TArray<FHairTriangle> Hair;
		/** The rows that it touches. */
		float Top;
		float Bottom;
	};

	/** The light on something that never moves, and what it was worked out for. */
	struct FStillLight
	{
		FSceneMeshRef Mesh;
		FAffine Place;
		TArray<FLinearColor> Colors;
		/** Red, green and blue of every vertex as the screen shows them. */
		TArray<FVector> Shown;
	};
	using FStillLightRef = TSharedPtr<const FStillLight>;

	/** All that decides where on the picture things lie that never move. */
	struct FStanding
	{
		FMinimalViewInfo View;
		FIntPoint Size;
		FColor Background;
		TArray<FSceneMeshRef> Meshes;
		/** One for each item; null for those that move. */
		TArray<FStillLightRef> Lights;

		bool operator==(const FStanding&) const = default;
	};

	/** What is in a texture since its latest change. */
	struct FShown
	{
		int64 Change = INDEX_NONE;
		FPictureMood Mood;
		/** Beside this, only what never moves. */
		TArray<FIntRect> Moved;
	};

	/** Pixels are painted as squares of this many, for smooth edges. */
	int32 Smoothness = 2;
	float Duration = 0.0f;
	FPicture Painted;
	FShown Shown;

	const FSceneFrame* Frame = nullptr;
	FStanding Standing;
	/** For how many pictures everything that never moves has looked as it does now. */
	int32 PicturesStood = 0;
	TArray<FSceneLight> StillLamps;
	/** Of the last picture that had any. */
	TArray<FStillLightRef> StillLights;
	FVector Axes[3];
	/** Half of the picture, and the size that something has on it at a distance of one. */
	float CentreX = 0.0f;
	float CentreY = 0.0f;
	float Zoom = 0.0f;

	TArray<FSeenVertex> Vertices;
	/** 1 for those of triangles that are seen. The others need no light. */
	TArray<uint8> SeenVertices;
	/** Where an item's vertices begin. */
	TArray<int32> FirstVertices;
	TArray<FPiece> Pieces;
	TArray<FPart> Parts;
	/** One for each item. */
	TArray<FAdornment> Adornments;
	FFloorShadows Shadows;
	/** One for each lamp; empty if its shadows lie beside the picture. */
	TArray<FExtent> ShadowExtents;
	/** With all the pixels that are painted for one of the target's. */
	FIntPoint Size;
	/** For pictures whose edges are smoothed afterwards. */
	FDepthPicture Picture;
	/** All that never moves; empty until the camera has stood for a while. */
	FDepthPicture StillPicture;

	/** All that has to be known before anything is painted. */
	void Prepare(const FIntPoint& TargetSize);
	void Paint(FPicture& Target, const TArray<FIntRect>& Changed, const FPictureMood& Mood);
	void SetView(const FIntPoint& TargetSize);
	void CompareStanding();
	void PlaceVertices();
	void PlacePiece(const FPiece& Piece);
	FStillLightRef FindStillLight(const FSceneItem& Item);
	void PlaceStillPiece(const FPiece& Piece, FSeenVertex* Out) const;
	void SeePoint(const FVector& Point, FSeenVertex& Out) const;
	void Project(FSeenVertex& Vertex) const;
	void LightVertex(const FSceneItem& Item, const FSceneVertex& Vertex, FSeenVertex& Out) const;
	FLinearColor Light(
		const FSceneItem& Item, const FSceneVertex& Vertex, const FVector& Place, const FVector& Normal) const;

	/** All that is seen, and the shadows. */
	void Collect();
	void CastShadowsAndLight();
	/** The side of the floor that lies above the picture's lower edge. */
	FPlane FindSeenFloor() const;
	FExtent FindShadow(const FFloorShadows::FArea& Area) const;
	/** What is left of a floor's colour in the middle of a lamp's shadows, of 256. */
	int32 FindLightWithout(int32 ShadowLamp) const;
	void CastShadows(int32 Lamp, int32 Sheet);
	void CollectPart(FPart& Part);
	void AddTriangle(FPart& Part, int32 A, int32 B, int32 C, bool bFromBehind);
	void AddClipped(FPart& Part, const FTriangle& Triangle);
	/** Whether the triangle faces the camera and is wholly before it. */
	bool IsWholeSeen(FTriangle& Triangle) const;
	void CollectAdornment(int32 Item);
	void CollectPrints(int32 Item, TArray<FPrintTriangle>& Out) const;
	void CollectHair(int32 Item, TArray<FHairTriangle>& Out) const;
	/** Small squares that stand on a corner. */
	void CollectParticles(FPart& Part);
	void LightPiece(const FPiece& Piece);
	void KeepStillPicture();
	/** Then nothing that never moves has to be painted. */
	bool HasStillPicture() const { return !StillPicture.IsEmpty(); }
	/** The parts of a target in which something may have moved since the camera stands. */
	TArray<FIntRect> FindMoved(const FIntPoint& TargetSize) const;
	/** Without a still picture, whole rows are painted. */
	void PaintArea(FDepthPicture& Out, const FIntRect& Area);
	void FillRows(FDepthPicture& Out, int32 First, int32 End, const FPart& Part);
	void AdornRows(FDepthPicture& Out, int32 First, int32 End);
	void Shade(FDepthPicture& Out, const FIntRect& Area);
};
