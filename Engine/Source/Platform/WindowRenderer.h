#pragma once

#include "Platform/Renderer.h"

struct SDL_Renderer;
struct SDL_Window;

/** Draws in a window with the help of the graphics card. */
class FWindowRenderer : public FRenderer
{
public:
	explicit FWindowRenderer(SDL_Window* Window);
	~FWindowRenderer() override;

	/** False when the machine offers no way to draw. */
	bool IsValid() const { return Device != nullptr; }
	FIntPoint GetSize() const override;
	void Draw(const FDrawList& List, const FColor& Background = FColor::Black) override;
	/** Only until it is shown. */
	FPicture TakePicture() override;
	/** Waits for the screen. */
	void Show();

private:
	friend FTextureResource;

	SDL_Renderer* Device;
	/** Those that have a copy on the card. */
	TSet<FTextureResource*> Textures;

	SDL_Texture* Prepare(FTextureResource& Texture);
	void Forget(FTextureResource& Texture);
};
