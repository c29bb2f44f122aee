#pragma once

#include "Canvas.h"

#include <filesystem>

/// Writes NAME_Back.png and NAME_Front.png for what is seen behind and before precious clothes.
void PaintEffects(const std::filesystem::path& Folder);
