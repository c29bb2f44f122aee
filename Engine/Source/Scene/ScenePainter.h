#pragma once

#include "Scene/PainterChoice.h"
#include "Scene/PictureMood.h"
#include "Scene/SceneFrame.h"

class FCardTexture;

/** Draws levels into textures. */
class FScenePainter : FNoncopyable
{
public:
	/** How many steps a picture can get plainer. */
	static constexpr int32 MostEconomy = 2;

	virtual ~FScenePainter() = default;

	/**
	 * The graphics card's for as long as it can be trusted. Where there is none, a driver would draw on the processor,
	 * but much slower than a painter made for that; so a person at the screen gets that one. Pictures of a play may
	 * take their time.
	 */
	static FScenePainter& Get();
	/** Leaves it no choice, or all again. The card still has to be able to. */
	static void Choose(EScenePainter Wanted);

	/** Replaces the whole texture. With more economy it takes less time. */
	virtual void Draw(
		const FSceneFrame& Frame, FCardTexture& Target, const FPictureMood& Mood = {}, int32 Economy = 0) = 0;
	/** What a picture took lately, in seconds. */
	virtual float GetDuration() const = 0;
};
