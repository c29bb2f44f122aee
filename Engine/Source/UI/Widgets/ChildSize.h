#pragma once

#include "Object/ObjectMacros.h"
#include "ChildSize.generated.h"

UENUM()
namespace ESlateSizeRule
{
enum Type : uint8
{
	/** As long as the child would like to be. */
	Automatic,
	/** A part of what the others leave. */
	Fill
};
}

/** How much of a box's length a child gets. */
USTRUCT()
struct FSlateChildSize
{
	GENERATED_BODY()

	UPROPERTY()
	ESlateSizeRule::Type SizeRule = ESlateSizeRule::Automatic;
	/** The weight of a child that fills, beside those of the others. */
	UPROPERTY()
	float Value = 1.0f;

	FSlateChildSize() = default;
	FSlateChildSize(ESlateSizeRule::Type InSizeRule) : SizeRule(InSizeRule) {}
};
