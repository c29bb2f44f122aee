#pragma once

#include "Canvas.h"

#include <filesystem>

/**
 * Writes T_BODY_*_N.png: how the skin of a boxer's trunk is inclined, for each kind of body with soft and with hard
 * muscles. The front is at the left, the back at the right. The fourth channel is the shade that light from above
 * leaves.
 */
void PaintMuscles(const std::filesystem::path& Folder);
