#pragma once

#include "Platform/Picture.h"

/** Where one can draw to: the screen or a texture. */
struct FDrawTarget
{
	/** The card's name for it; 0 for the screen. */
	uint32 Framebuffer = 0;
	FIntPoint Size;
	/** Where there is no card, row after row in memory. */
	FColor* Pixels = nullptr;

	/** For the card, textures begin with their upper line, as pictures do, but the screen with its lower one. */
	bool IsUpsideDown() const { return Framebuffer == 0; }
	/** The card draws to it from now on. */
	void Use() const;
	void Clear(const FColor& Color) const;
	/** As it is in memory: colours are multiplied by their opacity. */
	FPicture Read() const;

	bool operator==(const FDrawTarget&) const = default;
};
