#pragma once

#include "Core/Color.h"
#include "Object/ObjectMacros.h"
#include "SlateFontInfo.generated.h"

class FFontFace;
class UObject;

USTRUCT()
struct FFontOutlineSettings
{
	GENERATED_BODY()

	UPROPERTY()
	int32 OutlineSize = 0;
	UPROPERTY()
	FLinearColor OutlineColor = FLinearColor::Black;
};

/** Which letters a text is written in. */
USTRUCT()
struct FSlateFontInfo
{
	GENERATED_BODY()

	UPROPERTY()
	UObject* FontObject = nullptr;
	/** Gives the letters its colour when there is one. */
	UPROPERTY()
	UObject* FontMaterial = nullptr;
	UPROPERTY()
	FFontOutlineSettings OutlineSettings;
	UPROPERTY()
	FName TypefaceFontName;
	/** In points: 72 of them are as long as 96 units of a widget. */
	UPROPERTY()
	int32 Size = 24;

	float GetUnits() const;
	FFontFace& GetFace() const;
	/** What the colour of a text is multiplied with. */
	FLinearColor GetInk() const;
	/** In units of a widget. */
	float GetWidth(const FString& Line) const;
	float GetLineHeight() const;
};
