#pragma once

#include "Canvas.h"

#include <filesystem>

/// Writes T_NAME.png for every tattoo. They are white; the game gives them the colour of their ink.
void PaintTattoos(const std::filesystem::path& Folder);
