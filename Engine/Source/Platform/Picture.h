#pragma once

#include "CoreMinimal.h"

/** A picture in memory, row by row from the top. */
struct FPicture
{
	FIntPoint Size;
	TArray<FColor> Pixels;

	FPicture() = default;
	explicit FPicture(const FIntPoint& InSize, const FColor& Color = FColor::Transparent) : Size(InSize)
	{
		// Who draws between pixels reads their neighbours, also beyond the edges.
		Pixels.Reserve(Size.X * (Size.Y + 1) + 2);
		Pixels.Init(Color, Size.X * Size.Y);
	}

	/** Reads PNG, JPEG and the other usual kinds. A bad file gives an empty picture and one line in the log. */
	static FPicture Load(const FString& File);
	/** PNG and JPEG that came from elsewhere, if they aren't too large; the name is for the log. */
	static FPicture Decode(const TArray<uint8>& Bytes, const FString& Name);
	/** What `Load` would give, without reading the pixels where the kind of file allows it. */
	static FIntPoint ReadSize(const FString& File);

	bool SavePng(const FString& File) const;
	/** Empty for an empty picture. */
	TArray<uint8> ToJpeg() const;

	bool IsEmpty() const { return Pixels.IsEmpty(); }
	const FColor& At(int32 X, int32 Y) const { return Pixels[Y * Size.X + X]; }
};
