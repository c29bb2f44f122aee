#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelSingleFighterStat.generated.h"

class UPG2ControlFillBar;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EFighterStat : uint8;

/** One statistic of a fighter: icon, name, value and bar. */
UCLASS()
class UPG2PanelSingleFighterStat : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelSingleFighterStat* Create(UTWHUDObject* Parent, EFighterStat Stat)
	{
		return Make<UPG2PanelSingleFighterStat>(Parent, Stat);
	}
	void Init(UTWHUDObject* NewParent, EFighterStat Stat);

	UPROPERTY()
	UTWHUDImage* StatIcon;
	UPROPERTY()
	UTWHUDTextBox* StatTextBox;
	UPROPERTY()
	UTWHUDTextBox* StatTotalValueBox;
	UPROPERTY()
	UPG2ControlFillBar* StatBar;
	/** Rises again and again while the statistic could be boosted. */
	UPROPERTY()
	UTWHUDImage* StatBoostArrow;

	/** Parts of the whole bar. */
	void SetBar(float Base, float Bonus);
	void ShowBoostArrow(bool bShown);
	/** Draws the eye to the bar of a statistic that was boosted. */
	void SetBarBlinking(bool bBlink);
};
