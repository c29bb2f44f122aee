#pragma once

class UTWHUDButton;

/** A light that runs over a slanted button now and then, as long as it can be pressed. */
void AddShine(UTWHUDButton& Button);
