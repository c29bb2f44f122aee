#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipInfoTile.generated.h"

class UPG2TextBlock;

/** A part of the star championship's screen, with a title and a description. */
UCLASS()
class UPG2StarChampionshipInfoTile : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TitleTextBlockRef;
	UPROPERTY()
	UPG2TextBlock* DescriptionTextBlockRef;

	virtual void RefreshTile() {}
};
