#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingNightMenuOpponentElement.generated.h"

class UPG2Image;
class UPG2TextBlock;
struct FEventOpponent;

/** One opponent of a boxing night: beaten, next, or still to come. */
UCLASS()
class UPG2BoxingNightMenuOpponentElement : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	/** The next one, for the design. */
	UPROPERTY(BlueprintReadOnly) bool AnimHoverActive = false;
	UPROPERTY() UPG2TextBlock* TextNameRef;
	UPROPERTY() UWidget* CanvasWonRef;
	UPROPERTY() UWidget* CanvasCurrentRef;
	UPROPERTY() UWidget* CanvasBlockRef;
	UPROPERTY() UPG2Image* ImageBoxerRef;
	UPROPERTY() UPG2Image* ImageFlagRef;
	UPROPERTY() UPG2Image* ImageGlowRef;
	UPROPERTY() UPG2Button* ButtonAllRef;
	UPROPERTY() UWidgetAnimation* AnimationHoverRef;
	// clang-format on

	/** The beaten count tells what the opponent is to the player. */
	void SetOpponent(const FEventOpponent& Opponent, int32 Index, int32 BeatenCount);
};
