#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlProfileSingleStat.generated.h"

class UPG2ControlAnalogCounter;
class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlFillBar;
class UPG2ControlProfileSingleStat;
class UPG2ControlTimer;
class UTWHUDButton;
class UTWHUDTextBox;

DECLARE_MULTICAST_DELEGATE_TwoParams(FStatTileNumberEvent, UPG2ControlProfileSingleStat*, int32);
DECLARE_MULTICAST_DELEGATE_OneParam(FStatTileEvent, UPG2ControlProfileSingleStat*);

/** A statistic that the player trains: experience flows into its bar while the button is held. The panel pays. */
UCLASS()
class UPG2ControlProfileSingleStat : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Parts are placed as those of the first tile. */
	static UPG2ControlProfileSingleStat* Create(
		UTWHUDObject* Parent, const FName& LayoutName, int32 NewStatIndex, const FString& NameText);

	/** Points that the player wants to spend. */
	FStatTileNumberEvent OnHoldPoints;
	FStatTileNumberEvent OnLevelReached;
	/** What was spent meanwhile isn't saved yet. */
	FStatTileEvent OnHoldEnded;
	/** Also when nothing can be spent. */
	FStatTileEvent OnPressed;
	/** The player doesn't want to wait. */
	FStatTileEvent OnUnlockPressed;
	/** The fighter has had his rest. */
	FStatTileEvent OnCooldownEnded;
	/** His new level has been seen. */
	FStatTileEvent OnCelebrated;

	int32 StatIndex = 0;
	int32 MaxLevel = 190;
	UPROPERTY()
	UTWHUDButton* PlusButton;
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* UnlockButton;
	// Either fills the rest of the level at once. The panel says when there is one.
	UPROPERTY()
	UPG2ControlButtonRhomboid* VideoButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* CurrencyButton;
	FStatTileEvent OnVideoPressed;
	FStatTileEvent OnCurrencyPressed;

	void SetLevel(int32 NewLevel);
	int32 GetLevel() const { return Level; }
	void SetExperience(int64 NewExperience, int64 NewRequired);
	int64 GetRemaining() const { return RequiredExperience - Experience; }
	/** They were paid for. */
	void AddExperience(int32 Points);
	void StopHolding();
	/** After each level the fighter needs a rest; without seconds it is over. */
	void SetCooldown(int32 Seconds);
	bool IsCoolingDown() const { return bCoolingDown; }
	int32 GetCooldownSeconds() const;
	/** A new level comes before the rest that it needs. */
	bool IsCelebrating() const { return CelebrationSeconds > 0.0f; }
	void StopCelebrating() { CelebrationSeconds = 0.0f; }
	virtual void Tick(float DeltaSeconds) override;

	/** What flows in a moment: more and more, the longer it is held, up to the end of the level. */
	static double GetHoldPoints(int64 Required, float HeldSeconds, float DeltaSeconds);

private:
	// clang-format off
	UPROPERTY() UTWHUDTextBox* LevelText;
	UPROPERTY() UPG2ControlAnalogCounter* ExperienceCounter;
	UPROPERTY() UTWHUDTextBox* RequiredText;
	UPROPERTY() UPG2ControlFillBar* Bar;
	UPROPERTY() UPG2ControlTimer* CooldownClock;
	// clang-format on
	int32 Level = 0;
	int64 Experience = 0;
	int64 RequiredExperience = 0;
	float HeldSeconds = 0.0f;
	/** Less than a point. */
	double HoldRest = 0.0;
	/** The level was reached: the next one wants another press. */
	bool bWaitsForRelease = false;
	bool bCoolingDown = false;
	/** When the price of the rest came where the plus was. Who presses at once, and goes on with it, means the plus. */
	double UnlockTime = 0.0;
	bool bMeansPlus = false;
	/** Left of it. */
	float CelebrationSeconds = 0.0f;

	void Build(const FString& NameText);
	void MakeCooldown();
	UPG2ControlButtonRhomboid* MakeExtraButton(const TCHAR* NameStart, const TCHAR* Price, FStatTileEvent& Event);
	void OnHeld(float Seconds);
	void ShowExperience(bool bRolls = false);
	void CelebrateLevel();
};
