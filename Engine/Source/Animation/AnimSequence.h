/*
 * The plain kind of animation, which adds nothing to what it inherits.
 */
#pragma once

#include "Animation/AnimSequenceBase.h"
#include "AnimSequence.generated.h"

UCLASS()
class UAnimSequence : public UAnimSequenceBase
{
	GENERATED_BODY()
};
