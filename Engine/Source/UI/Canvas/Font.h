#pragma once

#include "Object/Object.h"
#include "Font.generated.h"

class FFontFace;

/** A typeface and the size in which it is used. */
UCLASS()
class UFont : public UObject
{
	GENERATED_BODY()

public:
	/** The name of the typeface's file; empty for the object's own name. */
	UPROPERTY()
	FString FaceName;
	/** For a face whose letters look larger or smaller than those the screens were made for. */
	UPROPERTY()
	float ScalingFactor = 1.0f;
	/** The height of the letters in pixels. Whoever draws with the font may change it. */
	UPROPERTY()
	int32 LegacyFontSize = 24;

	/** For whoever has no font of their own. */
	static UFont* GetMediumFont();

	FFontFace& GetFace() const;
	/** The height in which letters of the font's size, or some times that, are drawn. */
	int32 GetPixelSize(float Scale = 1.0f) const;
	/** The height of a line. */
	float GetMaxCharHeight(float Scale = 1.0f) const;
	/** The width of the longest line. */
	float GetStringSize(const FString& Text, float Scale = 1.0f) const;
};
