#pragma once

#include "Menu/PG2NewsBarContentInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewsBarContentInfoWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** A text to read, and perhaps the way to the place where the players talk. */
UCLASS()
class UPG2NewsBarContentInfoWidget : public UPG2UserWidget, public IPG2NewsBarContentInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* WindowTitleTextRef;
	UPROPERTY() UPG2TextBlock* WindowMainTextRef;
	UPROPERTY() UPG2TextBlock* DiscordButtonTextRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UPG2Button* DiscordButtonRef;
	// clang-format on

	virtual void SetUp(const FNewsBarConfiguration& NewsBarConfiguration) override;
	UFUNCTION()
	void DiscordButtonReleased();
};
