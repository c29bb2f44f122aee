#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelProfileStats.generated.h"

class UPG2ControlAnalogCounter;
class UPG2ControlProfileSingleStat;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UPG2FighterProfile;
class UPG2GameInstance;
class UTWHUDTextBox;
enum class EFighterStat : uint8;

/** The fighter's four statistics, and the experience that raises them. A new player learns here how to spend it. */
UCLASS()
class UPG2PanelProfileStats : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Of the screen on which this page lies. */
	UPROPERTY()
	UTWHUDObject* BackButton;
	/** There may be less to spend now. */
	FSimpleMulticastDelegate OnTrained;

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileChanged() override;
	virtual void Tick(float DeltaSeconds) override;

	/** The player goes back, as the lesson's last step asks. */
	void OnBack();

	void Refresh();
	/** The player's fighter has something to spend, and something to spend it on. */
	static bool HasExperienceToSpend(const UPG2GameInstance& Game);
	/** Turns waiting experience into a better fighter. */
	static void SpendExperience(UPG2FighterProfile& Fighter, EFighterStat Stat, int32 Points);
	/** The fighter needs a rest, unless this was the highest level. */
	static void FinishLevel(const UPG2GameInstance& Game, EFighterStat Stat, bool bHighest);

private:
	// clang-format off
	UPROPERTY() TArray<UPG2ControlProfileSingleStat*> Tiles;
	UPROPERTY() UPG2ControlAnalogCounter* ExperienceCounter;
	UPROPERTY() UTWHUDTextBox* ExperienceCaption;
	UPROPERTY() UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY() UPG2ControlTutorialText* TutorialText;
	// clang-format on

	UPG2FighterProfile* GetFighter() const;
	void RefreshTile(UPG2ControlProfileSingleStat& Tile) const;
	void RefreshExtraButtons(UPG2ControlProfileSingleStat& Tile) const;
	void Spend(UPG2ControlProfileSingleStat* Tile, int32 Points);
	void Train(UPG2ControlProfileSingleStat& Tile, int32 Points);
	void FillLevel(UPG2ControlProfileSingleStat& Tile);
	/** The rest of a level, for a video or a gem. */
	void WatchVideo(UPG2ControlProfileSingleStat* Tile);
	/** In diamonds, for the rest of it. */
	int32 GetLevelPrice(const UPG2ControlProfileSingleStat& Tile) const;
	void BuyLevel(UPG2ControlProfileSingleStat* Tile);
	void OnLevelReached(UPG2ControlProfileSingleStat* Tile, int32 Level);
	void OnCelebrated(UPG2ControlProfileSingleStat* Tile);
	/** The fighter rests after each level; whoever can't wait pays. */
	void SkipCooldown(UPG2ControlProfileSingleStat* Tile);
	void OnCooldownEnded();
	int32 GetSkipPrice(const UPG2ControlProfileSingleStat& Tile) const;
	void BlinkWithoutExperience();

	void ShowLesson();
	/** He gets a gem, and learns what it is good for if he has to rest. */
	void FinishTraining(EFighterStat Stat);
	void Point(const TCHAR* TextSection, const TCHAR* TextKey, UTWHUDObject* Button);
	/** Where he goes from here. */
	void TeachToLeave();
	void EndLesson();
	UPG2ControlProfileSingleStat* FindWeakest() const;
};
