#pragma once

class UCanvas;

/** Draws the developers' messages over the game while "r.ScreenMessages" is 1. */
void DrawScreenMessages(UCanvas* Canvas);
