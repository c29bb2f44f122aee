#pragma once

class UCanvas;

/** A picture that shows at a glance whether the canvas draws as it should. "r.TestCard 1" in the console lays it over
 * the game. */
struct FTestCard
{
	static bool IsShown();
	static void Draw(UCanvas* Canvas);
};
