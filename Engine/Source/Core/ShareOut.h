#pragma once

#include "Core/CoreTypes.h"
#include "Core/Function.h"

/** Runs the pieces on all cores, and returns when all are done. Several threads may do this at once. */
void ShareOut(int32 Pieces, TFunctionRef<void(int32 Piece)> Run);
