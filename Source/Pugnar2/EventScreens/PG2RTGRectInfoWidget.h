#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGRectInfoWidget.generated.h"

class UPG2TextBlock;

/** A caption and what it stands for. Its owner fills it. */
UCLASS()
class UPG2RTGRectInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TopText;
	UPROPERTY()
	UPG2TextBlock* BottomText;

	/** A key of the road to glory's texts. */
	void Show(const TCHAR* CaptionKey, const FString& Value);
};
