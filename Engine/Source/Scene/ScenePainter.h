#pragma once

#include "Scene/PictureMood.h"
#include "Scene/SceneFrame.h"

class FDrawTexture;

/** Draws levels into textures. */
class FScenePainter : FNoncopyable
{
public:
	/** How many steps a picture can get plainer. */
	static constexpr int32 MostEconomy = 2;

	virtual ~FScenePainter() = default;

	/** The graphics card's for as long as it can be trusted, and otherwise the processor's. */
	static FScenePainter& Get();

	/** Replaces the whole texture. With more economy it takes less time. */
	virtual void Draw(
		const FSceneFrame& Frame, FDrawTexture& Target, const FPictureMood& Mood = {}, int32 Economy = 0) = 0;
	/** How large a texture it wants for a screen. */
	virtual FIntPoint GetPictureSize(const FIntPoint& Screen, int32 Economy) const { return Screen; }
	/** What a picture took lately, in seconds. */
	virtual float GetDuration() const = 0;
};
