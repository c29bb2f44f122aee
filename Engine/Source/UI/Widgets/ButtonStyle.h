#pragma once

#include "UI/Widgets/SlateBrush.h"
#include "ButtonStyle.generated.h"

/** What is behind a button's content. The button's background colour multiplies it. */
USTRUCT()
struct FButtonStyle
{
	GENERATED_BODY()

	UPROPERTY()
	FSlateBrush Normal;
	UPROPERTY()
	FSlateBrush Hovered{FLinearColor(1.25f, 1.25f, 1.25f)};
	UPROPERTY()
	FSlateBrush Pressed{FLinearColor(0.7f, 0.7f, 0.7f)};
	/** Its tint falls on the content as well. */
	UPROPERTY()
	FSlateBrush Disabled{FLinearColor(1.0f, 1.0f, 1.0f, 0.4f)};
};
