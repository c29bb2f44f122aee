#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2OfferBoxerSingleWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;
struct FCustomizable;

/** One of several boxers in an offer: who he is, and what only he can do. */
UCLASS()
class UPG2OfferBoxerSingleWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* BoxerImage;
	UPROPERTY() UPG2TextBlock* NameTextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionLine1TextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionLine2TextBlockRef;
	UPROPERTY() UPG2TextBlock* DescriptionLine3TextBlockRef;
	// clang-format on

	void SetBoxer(const FCustomizable& Boxer);
};
