#pragma once

#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2CareerCarouselMenuSlotContent.generated.h"

class UPG2Image;
class UPG2NewCareer;
class UPG2TextBlock;
class UProgressBar;

/** Presents one game mode on a card of the career's carousel. */
UCLASS()
class UPG2CareerCarouselMenuSlotContent : public UPG2UserWidget, public IPG2CareerCarouselMenuSlotInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2TextBlock* MainTextRef;
	// clang-format on

	/** "50%". */
	static FString FormatPercent(float Fraction);

protected:
	/** Null without a career. */
	UPG2NewCareer* GetCareer() const;

	// Designs may leave out any of these.

	static void SetText(UPG2TextBlock* Block, const FString& Text);
	static void SetText(UPG2TextBlock* Block, const TCHAR* Table, const TCHAR* Key);
	static void SetPicture(UPG2Image* Image, const FString& AtlasItem);
	static void ShowProgress(UProgressBar* Bar, UPG2TextBlock* Value, float Fraction);
	static void SetCollapsed(UWidget* Widget, bool bCollapsed);
};
