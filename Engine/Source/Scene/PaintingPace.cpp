#include "Scene/PaintingPace.h"

#include "Core/Math.h"

void FPaintingPace::Add(float Seconds)
{
	// Leaves the rest of a sixtieth of a second to the game.
	constexpr float LongestPainting = 0.011f;
	// A finer picture takes less than twice as long.
	constexpr float ShortPainting = LongestPainting * 0.5f;
	constexpr int32 PicturesToJudge = 30;
	constexpr int32 MostPatience = 20000;

	// A single long one is a level that is being loaded.
	const float Counted = FMath::Min(Seconds, LongestPainting * 2.0f);
	// The first one may have waited for its level, and would weigh for a long time.
	Average = Pictures == 0 ? FMath::Min(Counted, ShortPainting) : FMath::Lerp(Average, Counted, 0.05f);
	if (++Pictures < PicturesToJudge)
		return;
	if (Average > LongestPainting && Economy < MostEconomy)
	{
		++Economy;
		Patience = FMath::Min(Patience * 2, MostPatience);
		Pictures = 0;
	}
	else if (Average < ShortPainting && Economy > 0 && Pictures >= Patience)
	{
		--Economy;
		Pictures = 0;
	}
}
