#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileFightResultWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;
enum class EFightResult : uint8;

/** A fight that was won, lost or drawn. */
UCLASS()
class UPG2NewProfileFightResultWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* FightResultImageRef;
	UPROPERTY()
	UPG2TextBlock* FightResultTextBlockRef;
	UPROPERTY()
	UPG2TextBlock* FightResultLetterTextBlockRef;

	void SetResult(EFightResult Result);
};
