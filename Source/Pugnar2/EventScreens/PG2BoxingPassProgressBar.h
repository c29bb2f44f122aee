#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingPassProgressBar.generated.h"

class UPG2Image;
class UPG2TextBlock;
class UProgressBar;

/** The player's level of the boxing pass, and what is missing to the next one. */
UCLASS()
class UPG2BoxingPassProgressBar : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* LevelTextBlockRef;
	UPROPERTY() UPG2TextBlock* ExperienceTextBlockRef;
	UPROPERTY() UProgressBar* LevelBarRef;
	UPROPERTY() UPG2Image* BPIcon;
	// clang-format on

	void Refresh();

protected:
	virtual void NativeOnInitialized() override;
};
