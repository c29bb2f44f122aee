#pragma once

#include "Platform/TextureResource.h"
#include "Scene/PaintingPace.h"
#include "Scene/PictureMood.h"
#include "Scene/SceneFrame.h"
#include "Scene/ScenePainter.h"
#include "World/CameraTypes.h"

class FTriangleCanvas;
class USceneCaptureComponent2D;
class UWorld;

/** Shows a level on a canvas or in a texture. The picture is painted when somebody looks at it, and not before. */
class FSceneView
{
public:
	/** Nothing happens in a level that has nothing to show. */
	void Draw(FTriangleCanvas& Canvas, const UWorld& World, const FMinimalViewInfo& View);
	/** Brings the textures of the level's scene captures up to date. */
	static void DrawCaptures(const UWorld& World);
	/** The place behind what it shows stays free. */
	static void Capture(const USceneCaptureComponent2D& Capture);
	/** Cameras know what a screen of four by three sees. A wider one sees as much of the height, and more at the sides.
	 */
	static float WidenFOV(float FOV, const FIntPoint& Screen);
	/** How many times as much it sees from one side to the other. */
	static float GetWidening(const FIntPoint& Screen);

private:
	/** All that decides what a picture looks like. */
	struct FPainted
	{
		FSceneFrame Frame;
		FPictureMood Mood;
		int32 Economy = 0;
		/** Of the graphics card that has it. */
		int32 Generation = 0;
	};

	FTextureRef Target;
	/** What the target shows. */
	TSharedPtr<FPainted> Painted;
	TSharedPtr<FPaintingPace> Pace = MakeShared<FPaintingPace>(FScenePainter::MostEconomy);

	/** Whether nobody would see a difference. */
	static bool IsAlike(const FPainted& Painted, const FPainted& Wanted, int32 Width);
	void Paint(const UWorld& World, const FMinimalViewInfo& View);
};
