#pragma once

class UCanvas;

/** Draws over the game what "stat" has turned on, and the developers' messages while "r.ScreenMessages" is 1. */
void DrawScreenMessages(UCanvas* Canvas);
