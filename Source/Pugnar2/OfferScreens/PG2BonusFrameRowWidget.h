#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BonusFrameRowWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** One thing in the frame of an offer: a text and a picture. */
UCLASS()
class UPG2BonusFrameRowWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* ImageRef;
	UPROPERTY()
	UPG2TextBlock* TextBlockRef;

	UPROPERTY()
	UPG2TextBlock* CaptionTextBlockRef;

	/** "95^IT_hard_currency"; the picture may be missing, and a name may follow it. */
	void SetContent(const FString& Content);
};
