#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingNightTimer.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** How long the player has needed for a boxing night. */
UCLASS()
class UPG2BoxingNightTimer : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* BGImageRef;
	UPROPERTY() UPG2Image* TimerImageRef;
	UPROPERTY() UPG2TextBlock* TextNameRef;
	UPROPERTY() UPG2TextBlock* TextTimeRef;
	// clang-format on

	/** "07:05"; "-" for no time. */
	void SetTime(const FString& Name, int32 Seconds);
	static FString FormatTime(int32 Seconds);
};
