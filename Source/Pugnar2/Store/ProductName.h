#pragma once

#include "Core/String.h"

/**
 * The game calls a product by its own name, "diamonds_1", and keeps it under that. The platform's store puts the
 * application's name before it, "com.tessaryworks.pugnar2.diamonds_1", and so did older saves.
 */
FString GetProductName(const FString& ProductId);
