#pragma once

#include "Core/Color.h"
#include "UI/Widgets/Margin.h"
#include "SlateBrush.generated.h"

class UObject;

using FSlateColor = FLinearColor;

UENUM()
namespace ESlateBrushDrawType
{
enum Type : uint8
{
	NoDrawType,
	/** The corners keep their size, the rest is stretched. */
	Box,
	Image
};
}

/** How an area is painted: a texture or a material, or just a colour. */
USTRUCT()
struct FSlateBrush
{
	GENERATED_BODY()

	UPROPERTY()
	ESlateBrushDrawType::Type DrawAs = ESlateBrushDrawType::Image;
	UPROPERTY()
	FVector2D ImageSize{32.0f, 32.0f};
	/** The part of a box that its corners take, in fractions of the picture. */
	UPROPERTY()
	FMargin Margin;
	UPROPERTY()
	FLinearColor TintColor = FLinearColor::White;
	UPROPERTY()
	UObject* ResourceObject = nullptr;
	/** The part of the texture that is shown, in fractions of it. */
	UPROPERTY()
	FVector2D UVStart;
	UPROPERTY()
	FVector2D UVSize{1.0f, 1.0f};

	FSlateBrush() = default;
	explicit FSlateBrush(const FLinearColor& Color) : TintColor(Color) {}

	UObject* GetResourceObject() const { return ResourceObject; }
	void SetResourceObject(UObject* InResourceObject) { ResourceObject = InResourceObject; }
};
