#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlOnlineFightRank.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;

/** A rating, and how much it has risen or fallen. */
UCLASS()
class UPG2ControlOnlineFightRank : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlOnlineFightRank* Create(UTWHUDObject* Parent, const FName& RatingArea, const FName& GainArea,
		const FName& LossArea, int32 Rating, int32 Other, const FString& Suffix)
	{
		return Make<UPG2ControlOnlineFightRank>(Parent, RatingArea, GainArea, LossArea, Rating, Other, Suffix);
	}
	void Init(UTWHUDObject* NewParent, const FName& RatingArea, const FName& GainArea, const FName& LossArea,
		int32 Rating, int32 Other, const FString& Suffix);

	/** Shows by how much the other rating is better, or, the other way round, worse. */
	void SetValues(int32 Rating, int32 Other, const FString& Suffix, bool bSwap = false);

	UPROPERTY()
	UTWHUDTextBox* RatingText;
	UPROPERTY()
	UTWHUDTextBox* GainText;
	UPROPERTY()
	UTWHUDTextBox* LossText;

private:
	UPROPERTY()
	UTWHUDImage* GainIcon;
	UPROPERTY()
	UTWHUDImage* LossIcon;

	void MakeChange(
		UTWHUDImage*& Icon, UTWHUDTextBox*& Text, const FName& AreaName, const TCHAR* Item, const FLinearColor& Color);
	static void ShowChange(UTWHUDImage* Icon, UTWHUDTextBox* Text, int32 Change);
};
