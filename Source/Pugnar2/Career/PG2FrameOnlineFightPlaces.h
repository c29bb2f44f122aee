#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameOnlineFightPlaces.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;
struct FOnlineFightRankingRecord;
struct FRankingPlace;

/** Where one boxer stands in the rankings of the online fights: in the world, and among his neighbours. */
UCLASS()
class UPG2FrameOnlineFightPlaces : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameOnlineFightPlaces* Create(UTWHUDObject* Parent) { return Make<UPG2FrameOnlineFightPlaces>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** With what the last fight has changed. */
	void Show(const FString& Whose, const FOnlineFightRankingRecord& Record, const FString& RegionalName);

private:
	/** Of one number: a place or the points. */
	struct FValue
	{
		UTWHUDTextBox* Text;
		UTWHUDImage* Up;
		UTWHUDImage* Down;
		UTWHUDTextBox* Change;
	};
	UPROPERTY()
	UTWHUDTextBox* Title;
	UPROPERTY()
	UTWHUDTextBox* RegionalTitle;
	/** The world's place and points, then the neighbourhood's. The tree keeps what is in them. */
	TArray<FValue> Values;

	/** Behind the numbers of one ranking. */
	void MakeBars(const TCHAR* Board);
	FValue MakeValue(const TCHAR* Board, const TCHAR* Kind);
	static void ShowValue(const FValue& Value, const FString& Text, int32 Gain);
	void ShowBoard(int32 FirstValue, const FRankingPlace& Now, const FRankingPlace& Before);
};
