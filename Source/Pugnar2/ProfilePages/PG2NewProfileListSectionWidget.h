#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileListSectionWidget.generated.h"

class UPG2TextBlock;
class UVerticalBox;
struct FPostFightStatistic;

/** A page of the profile that lists what the player can be proud of. */
UCLASS(Abstract)
class UPG2NewProfileListSectionWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UVerticalBox* LinesVerticalBoxRef;
	// clang-format on

	void Refresh();

protected:
	virtual const TCHAR* GetTitleKey() const { return TEXT(""); }
	virtual TArray<FPostFightStatistic> GetLines() const { return {}; }
};
