#pragma once

#include "Platform/Picture.h"

class FDrawList;
class FTextureResource;
class FWindowRenderer;
struct SDL_Texture;

using FTextureRef = TSharedPtr<FTextureResource>;

/**
 * What textures are drawn from: a picture, a target that a canvas draws into, or only a name and a size while the
 * picture is missing.
 */
class FTextureResource : FNoncopyable
{
public:
	~FTextureResource();

	/** Reads the pixels when they are first drawn. Whoever asks for the same file gets the same resource while it is in
	 * use. */
	static FTextureRef FromFile(const FString& File);
	static FTextureRef FromPicture(const FString& Name, FPicture Picture);
	/** Transparent until `SetContent`. */
	static FTextureRef MakeTarget(const FString& Name, const FIntPoint& Size);
	/** Stands for a picture that isn't there; the canvas draws a flat rectangle with its name. */
	static FTextureRef MakeMissing(const FString& Name, const FIntPoint& Size);
	/** One white pixel, for everything that has colour but no picture. */
	static const FTextureRef& White();

	const FString& GetName() const { return Name; }
	const FIntPoint& GetSize() const { return Size; }
	bool IsMissing() const { return Kind == EKind::Missing; }

	/** Empty for a missing texture. */
	const FPicture& GetPicture();
	/** Replaces a part of the picture. */
	void Update(const FIntPoint& Place, const FPicture& Part);
	/** Replaces everything in a target. It is drawn when the target is next seen. */
	void SetContent(FDrawList List);
	/** The same for a picture that is no canvas. It gets the last picture to paint over. */
	void SetPainter(TFunction<void(FPicture&)> NewPainter);

private:
	friend FWindowRenderer;

	enum class EKind : uint8
	{
		File,
		Picture,
		Target,
		Missing
	};

	FString Name;
	FIntPoint Size;
	EKind Kind;
	FPicture Picture;
	TUniquePtr<FDrawList> Content;
	TFunction<void(FPicture&)> Painter;

	// A window's own copy, and where it no longer agrees with the picture.
	FWindowRenderer* Owner = nullptr;
	SDL_Texture* Copy = nullptr;
	FIntRect Changed;

	FTextureResource(EKind InKind, const FString& InName, const FIntPoint& InSize);
	void MarkChanged(const FIntRect& Area);
};
