#pragma once

#include "Core/Array.h"

class UTexture2D;

/** Null for anything but a JPEG picture. */
UTexture2D* CreateAvatarTexture(const TArray<uint8>& Bytes);
