#include "Platform/WindowRenderer.h"

#include <SDL.h>

DEFINE_LOG_CATEGORY_STATIC(LogRenderer, Log, All);

namespace
{
SDL_BlendMode GetBlendMode(ESimpleElementBlendMode Blend)
{
	switch (Blend)
	{
	case SE_BLEND_Opaque:
		return SDL_BLENDMODE_NONE;
	case SE_BLEND_Additive:
		return SDL_BLENDMODE_ADD;
	case SE_BLEND_Modulate:
		return SDL_BLENDMODE_MOD;
	default:
		return SDL_BLENDMODE_BLEND;
	}
}
}

FWindowRenderer::FWindowRenderer(SDL_Window* Window) : Device(SDL_CreateRenderer(Window, -1, SDL_RENDERER_PRESENTVSYNC))
{
	if (!Device)
		PG_LOG(LogRenderer, Error, TEXT("Nothing can be drawn in the window: %s"), *FString(SDL_GetError()));
}

FWindowRenderer::~FWindowRenderer()
{
	for (FTextureResource* Texture : TArray<FTextureResource*>(Textures.Array()))
		Forget(*Texture);
	if (Device)
		SDL_DestroyRenderer(Device);
}

FIntPoint FWindowRenderer::GetSize() const
{
	FIntPoint Size;
	if (Device)
		SDL_GetRendererOutputSize(Device, &Size.X, &Size.Y);
	return Size;
}

void FWindowRenderer::Draw(const FDrawList& List, const FColor& Background)
{
	if (!Device)
		return;
	SDL_SetRenderDrawColor(Device, Background.R, Background.G, Background.B, Background.A);
	SDL_RenderClear(Device);
	for (const FDrawBatch& Batch : List.GetBatches())
	{
		SDL_Texture* Texture = Prepare(*Batch.Texture);
		if (!Texture)
			continue;
		const SDL_Rect Clip{Batch.Scissor.Min.X, Batch.Scissor.Min.Y, Batch.Scissor.Width(), Batch.Scissor.Height()};
		SDL_RenderSetClipRect(Device, &Clip);
		SDL_SetTextureBlendMode(Texture, GetBlendMode(Batch.Blend));
		const FDrawVertex& First = List.GetVertices()[Batch.FirstVertex];
		constexpr int Stride = sizeof(FDrawVertex);
		SDL_RenderGeometryRaw(Device, Texture, &First.Position.X, Stride,
			reinterpret_cast<const SDL_Color*>(First.Color), Stride, &First.UV.X, Stride, Batch.VertexCount, nullptr, 0,
			0);
	}
	SDL_RenderSetClipRect(Device, nullptr);
}

FPicture FWindowRenderer::TakePicture()
{
	FPicture Picture(GetSize());
	if (Device)
		SDL_RenderReadPixels(Device, nullptr, SDL_PIXELFORMAT_ARGB8888, Picture.Pixels.GetData(), Picture.Size.X * 4);
	return Picture;
}

void FWindowRenderer::Show()
{
	if (Device)
		SDL_RenderPresent(Device);
}

SDL_Texture* FWindowRenderer::Prepare(FTextureResource& Texture)
{
	const FPicture& Picture = Texture.GetPicture();
	if (Picture.IsEmpty())
		return nullptr;

	if (Texture.Owner != this)
	{
		if (Texture.Owner)
			Texture.Owner->Forget(Texture);
		Texture.Copy = SDL_CreateTexture(
			Device, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, Picture.Size.X, Picture.Size.Y);
		if (!Texture.Copy)
			return nullptr;
		SDL_SetTextureScaleMode(Texture.Copy, SDL_ScaleModeLinear);
		Texture.Owner = this;
		Texture.Changed = {{}, Picture.Size};
		Textures.Add(&Texture);
	}
	if (const FIntRect Area = Texture.Changed; !Area.IsEmpty())
	{
		const SDL_Rect Place{Area.Min.X, Area.Min.Y, Area.Width(), Area.Height()};
		SDL_UpdateTexture(Texture.Copy, &Place, &Picture.At(Area.Min.X, Area.Min.Y), Picture.Size.X * 4);
		Texture.Changed = {};
	}
	return Texture.Copy;
}

void FWindowRenderer::Forget(FTextureResource& Texture)
{
	Textures.Remove(&Texture);
	SDL_DestroyTexture(Texture.Copy);
	Texture.Copy = nullptr;
	Texture.Owner = nullptr;
}
