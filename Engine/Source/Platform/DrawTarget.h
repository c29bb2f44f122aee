#pragma once

#include "Platform/Picture.h"

/** Where the card draws to: the screen or a texture. */
struct FDrawTarget
{
	/** 0 for the screen. */
	uint32 Framebuffer = 0;
	FIntPoint Size;

	/** Textures begin with their upper line, as pictures do, but the screen with its lower one. */
	bool IsUpsideDown() const { return Framebuffer == 0; }
	void Use() const;
	void Clear(const FColor& Color) const;
	/** As it is in the card's memory: colours are multiplied by their opacity. */
	FPicture Read() const;
};
