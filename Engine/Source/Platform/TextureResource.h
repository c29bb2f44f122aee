#pragma once

#include "Core/IntRect.h"
#include "Platform/Picture.h"

class FDrawTexture;
class FDrawList;
class FPicturesAhead;
class FTextureResource;
struct FPictureReading;

using FTextureRef = TSharedPtr<FTextureResource>;
/** Brings the copy of a target in the card's memory up to date. */
using FTargetPainter = TFunction<void(FDrawTexture&)>;

/**
 * What textures are drawn from: a picture, a target that the graphics card draws into, or only a name and a size while
 * the picture is missing.
 */
class FTextureResource : FNoncopyable
{
public:
	/** Reads the pixels when they are first drawn. Whoever asks for the same file gets the same resource. */
	static FTextureRef FromFile(const FString& File);
	/** Drops the pixels of files that nobody has looked at for a while. They are read again if somebody does. */
	static void ForgetUnseen();
	static FTextureRef FromPicture(const FString& Name, FPicture Picture);
	/** Transparent until it has a painter. */
	static FTextureRef MakeTarget(const FString& Name, const FIntPoint& Size);
	/** Stands for a picture that isn't there; the canvas draws a flat rectangle with its name. */
	static FTextureRef MakeMissing(const FString& Name, const FIntPoint& Size);
	/** One white pixel, for everything that has colour but no picture. */
	static const FTextureRef& White();

	const FString& GetName() const { return Name; }
	const FIntPoint& GetSize() const { return Size; }
	bool IsMissing() const { return Kind == EKind::Missing; }
	/** Its file has to be read before it can be drawn. */
	bool IsUnread() const { return Kind == EKind::File && !Copy && Picture.IsEmpty(); }
	/** For so long the pixels stay, though nobody looks at them. */
	void Keep(double Seconds);

	/** Empty for a missing texture, and for a target, which only the card knows. */
	const FPicture& GetPicture();
	/** Replaces a part of the picture. */
	void Update(const FIntPoint& Place, const FPicture& Part);
	/** Replaces everything in a target, once it is next seen. */
	void SetPainter(FTargetPainter NewPainter);
	/** The same with what a canvas collected. */
	void SetContent(FDrawList List);

private:
	friend FDrawTexture;
	friend FPicturesAhead;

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
	/** Kept, because the card may lose what it drew. */
	FTargetPainter Painter;
	bool bPainted = false;

	/** Null until the texture is first seen, and where the copy no longer agrees with the picture. */
	TSharedPtr<FDrawTexture> Copy;
	FIntRect Changed;
	/** Null unless the file is being read before it is seen. */
	TSharedPtr<FPictureReading> Reading;
	double KeptUntil = 0.0;

	FTextureResource(EKind InKind, const FString& InName, const FIntPoint& InSize);
	/** What can be read again needn't be kept twice. */
	void ForgetFile();
};
