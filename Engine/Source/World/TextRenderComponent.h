#pragma once

#include "Core/Color.h"
#include "Core/Text.h"
#include "World/PrimitiveComponent.h"
#include "TextRenderComponent.generated.h"

/** A text that stands in the level. */
UCLASS()
class UTextRenderComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FText Text;
	UPROPERTY()
	FColor TextRenderColor = FColor(255, 255, 255, 255);
	/** The height of its letters in centimetres. */
	UPROPERTY()
	float WorldSize = 26.0f;

	void SetText(const FText& NewText) { Text = NewText; }
	void SetTextRenderColor(const FColor& NewColor) { TextRenderColor = NewColor; }
	void SetWorldSize(float NewSize) { WorldSize = NewSize; }
};
