#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelMenuCarrierPlayerStats.generated.h"

class UPG2ControlPlayerAvatar;
class UPG2FighterProfile;
class UPG2PanelSingleFighterStat;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EFighterSpecialization : uint8;

/** One of the two boxers before a fight: who it is, the record, and what he can do. */
UCLASS()
class UPG2PanelMenuCarrierPlayerStats : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelMenuCarrierPlayerStats* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PanelMenuCarrierPlayerStats>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** By EFighterStat. */
	UPROPERTY()
	TArray<UPG2PanelSingleFighterStat*> FrameSingleStat;
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UTWHUDTextBox* RecordText;
	UPROPERTY()
	UTWHUDTextBox* LevelText;
	UPROPERTY()
	UPG2ControlPlayerAvatar* Avatar;
	/** In the avatar's place for those whom only the game knows. */
	UPROPERTY()
	UTWHUDImage* Flag;

	/** Below the name in the online fights. */
	UPROPERTY()
	UTWHUDImage* OnlineFightsLine;
	/** What kind of boxer it is. */
	UPROPERTY()
	UTWHUDImage* SpecializationIcon;

	/** The player's statistics are raised for this fight. */
	bool bBaseStatsBoosted = false;
	/** They could be. */
	bool bShowBoostArrows = false;

	/** Level 0 isn't shown. */
	void SetFighterInfo(const FString& Name, int32 Wins, int32 Losses, int32 Draws, int32 Knockouts, int32 Level);
	void SetFighterInfo(const UPG2FighterProfile& Fighter, int32 Level);
	/** Beside the record, where the opponent was chosen by it. */
	void ShowRating(int32 Rating);
	void ShowSpecialization(EFighterSpecialization Specialization);
	void ShowAvatar(const UPG2PlayerProfile* Profile);
	void ShowFlag(const FString& CountryCode);
	/** What the fighter trained, and what clothes add, which doesn't count for some opponents. */
	void SetStats(const UPG2FighterProfile& Fighter, bool bClothesCount = true);
	int32 GetTotal(int32 Stat) const { return BaseValues[Stat] + BonusValues[Stat]; }

	/** Full bars stand for this many points, or for the best statistic if it is more. */
	void UpdateBars(int32 ScaleMaximum);
	/** Whoever is better in something stands there in green. */
	static void Compare(UPG2PanelMenuCarrierPlayerStats& Own, UPG2PanelMenuCarrierPlayerStats& Other);

private:
	TArray<int32> BaseValues;
	TArray<int32> BonusValues;

	UTWHUDTextBox* MakeHeaderText(UTWHUDObject* Header, const TCHAR* Area, int32 Font);
};
