#pragma once

#include "Fighter/PG2Boost.h"
#include "Fighter/PG2FightModifier.h"
#include "Fighter/PG2FighterAccomplishments.h"
#include "Fighter/PG2FighterAppearance.h"
#include "Fighter/PG2FighterBasicInfo.h"
#include "Fighter/PG2FighterCareerProgress.h"
#include "Fighter/PG2FighterInventory.h"
#include "Fighter/PG2GhostStyle.h"
#include "PG2FighterProfile.generated.h"

class UPG2ControllerCareer;
class UPG2GameInstance;
enum class EActionType : uint8;
struct FCustomizable;
struct FSpecialMove;

/**
 * One boxer: the player's own, an opponent of the career, or the ghost of another player. It holds what the boxer is
 * and has; statistics, levels and bonuses are worked out from that when somebody asks.
 */
UCLASS()
class UPG2FighterProfile : public UObject
{
	GENERATED_BODY()

public:
	UPG2FighterProfile();

	FFighterBasicInfo BasicInfo;
	FFighterAppearance Appearance;
	FFighterInventory Inventory;
	FFighterAccomplishments Accomplishments;
	FFighterCareerProgress Career;

	/** How the opponent's mind plays this fighter: names and levels. */
	FString AIPersonality = TEXT("Core=5; Aggression=5; Block=5; Attack=5; ClinchMinigame=5");
	/** Variants for an opponent whom the player keeps losing to, or keeps beating. */
	FString AIPersonalityEasier;
	FString AIPersonalityHarder;
	/** "HP(30):Core=8; Attack=9": how the fighter plays below 30 percent of its health. */
	FString AILowHpActions;
	/** Knockdowns that the fighter gets up from, one of them at random: "1;2". */
	FString AIKDUps;
	/** Thirds of the special move's charge to wait for, one of them each round: "1;3". */
	FString AISpecialMoveActivation;
	/** The section of the configuration that tells what makes the fighter angry or careful. */
	FString AIAggroProfile;
	FGhostStyle GhostStyle;

	/** The boosts that ApplyBoosts attaches: identifiers with ";" between them. */
	FString BoostsDescription;
	/** In force during the fight. */
	UPROPERTY()
	TArray<FBoost> Boosts;
	float StatMultiplier = 1.0f;
	/** What the last fight left of his focus. */
	int32 FocusPoints = 0;

	/** Carried for the daily tasks. */
	FString DailyTasksData;
	/** These two come from older versions of the game and are only kept. */
	FString TextCSD;
	FString TextDCS;
	/** From this level on the player is asked to rate the game. */
	int32 RateUsLevel = 7;

	/**
	 * The player profile that owns the fighter says so: earned experience waits in a place of its own, and the level
	 * comes from what was spent.
	 */
	bool bAlternativeExperience = false;

	/** Hears of every change to the records above. */
	FProfileChangedEvent OnChanged;

	// What the running fight has done to the face. It grows until the next fight; the tuning says where it ends.

	// clang-format off
	float LeftEyeDamage = 0.0f;
	float RightEyeDamage = 0.0f;
	float MouthDamage = 0.0f;
	float NoseDamage = 0.0f;
	bool bLeftEyeBroken = false;
	bool bRightEyeBroken = false;
	bool bNoseBroken = false;
	// clang-format on

	/** Before a fight. */
	void ResetFightDamage();

	// --- Who the fighter is

	/** The fighter's, not the object's. */
	UFUNCTION(BlueprintPure)
	FString GetName() const { return BasicInfo.Name; }
	void SetName(const FString& Name) { BasicInfo.SetName(Name); }
	FString GetNationality() const { return BasicInfo.CountryCode; }
	void SetNationality(const FString& Code) { BasicInfo.SetNationality(Code); }
	EFighterSpecialization GetSpecialization() const { return BasicInfo.Specialization; }
	void SetSpecialization(EFighterSpecialization Class) { BasicInfo.Specialization = Class; }
	void SetBasicValue(int32 Value) { BasicInfo.BasicValue = Value; }
	int32 GetEloRating() const { return BasicInfo.BasicValue; }

	int32 GetWins() const { return BasicInfo.Record.Wins; }
	int32 GetLosses() const { return BasicInfo.Record.Losses; }
	int32 GetDraws() const { return BasicInfo.Record.Draws; }
	int32 GetKnockouts() const { return BasicInfo.Record.KOs; }
	int16 GetWinningStreak() const { return BasicInfo.Record.WinningStreak; }
	void SetWinningStreak(int16 Streak) { BasicInfo.Record.SetWinningStreak(Streak); }
	void SetFightRecord(int32 Wins, int32 KnockoutWins) { BasicInfo.Record.SetRecord(Wins, KnockoutWins); }
	FString GetRecordText() const { return BasicInfo.Record.ToText(); }

	// --- Experience and training

	/** Counts from 1. */
	int32 GetCurrentLevel() const { return BasicInfo.Stats.GetLevel() + 1; }
	UFUNCTION(BlueprintPure)
	int32 GetLevel() const { return GetCurrentLevel(); }
	/** 0 to 1. */
	float GetLevelProgress() const;
	/** How far the unspent experience would carry, where only spent experience counts for the level; 0 elsewhere. */
	float GetCappedLevelProgress() const;
	bool IsLevelCapReached() const;

	/** What the fighter earned: it can be spent on training, and it counts for the level. */
	void AddExperience(int32 Amount);
	/** What the fighter spent on training. */
	void AddTrainedPoints(int32 Points);
	/** The experience that waits to be spent. */
	int32 GetModePoints() const { return BasicInfo.Stats.*GetModePointsInUse(); }
	void SetModePoints(int32 Points) { BasicInfo.Stats.*GetModePointsInUse() = Points; }
	void AddModePoints(int32 Points);
	void AddToRecordTotal(uint64 Coins) { BasicInfo.Stats.CoinsEarned += Coins; }

	float GetStatsPercent() const { return static_cast<float>(BasicInfo.Stats.StatsPercent); }
	static float GetStatsPercentMax() { return 100.0f; }
	void SetStatsPercent(float Percent);

	/** Strength, stamina or speed, in minigames. */
	int32 GetTrainingSlots(EFighterStat Stat) const;
	void SetTrainingSlots(EFighterStat Stat, int32 Slots);
	void AddTrainingSlots(EFighterStat Stat, int32 Slots) { SetTrainingSlots(Stat, GetTrainingSlots(Stat) + Slots); }

	// --- Statistics

	/** As trained. */
	int32 GetStat(EFighterStat Stat) const { return BasicInfo.Stats.GetStat(Stat); }
	void SetStat(EFighterStat Stat, int32 Level) { BasicInfo.Stats.SetStat(Stat, Level); }
	int32 GetScaledStat(EFighterStat Stat) const;
	/** Of all that can be trained. */
	int32 GetScaledStatsSum() const;
	/** What the worn items and their set add. */
	int32 GetItemBonus(EFighterStat Stat) const { return GetItemBonusWith(Stat, nullptr); }
	/** The same with the candidate worn in its place, but without what that item itself adds. */
	int32 GetItemBonusWith(EFighterStat Stat, const FCustomizable* Candidate) const;
	/** With several of them worn, each in its place. */
	int32 GetItemBonusWith(EFighterStat Stat, const TArray<const FCustomizable*>& Candidates) const;
	int32 GetStatValue(EFighterStat Stat) const { return GetScaledStat(Stat) + GetItemBonus(Stat); }
	/** For the fight, where nobody is weaker than 15. */
	uint16 GetStatWithBonus(EFighterStat Stat) const;
	void SetStatMultiplier(float Multiplier) { StatMultiplier = Multiplier; }

	int32 GetStrength() const { return GetScaledStat(EFighterStat::EFS_Strength); }
	int32 GetStamina() const { return GetScaledStat(EFighterStat::EFS_Stamina); }
	int32 GetSpeed() const { return GetScaledStat(EFighterStat::EFS_Speed); }
	int32 GetHealth() const { return GetScaledStat(EFighterStat::EFS_Health); }
	UFUNCTION(BlueprintPure)
	uint16 GetStrengthWithBonus() const { return GetStatWithBonus(EFighterStat::EFS_Strength); }
	uint16 GetStaminaWithBonus() const { return GetStatWithBonus(EFighterStat::EFS_Stamina); }
	uint16 GetSpeedWithBonus() const { return GetStatWithBonus(EFighterStat::EFS_Speed); }
	uint16 GetHealthWithBonus() const { return GetStatWithBonus(EFighterStat::EFS_Health); }

	// --- Looks

	UFUNCTION(BlueprintPure)
	FFighterMorphs GetPlayerMorphs() const { return FFighterMorphs(Appearance.Morphs); }
	UFUNCTION(BlueprintCallable)
	void SetMorph(uint8 morphType, uint8 newMorphValue);
	EFighterRace GetRace() const { return Appearance.Race; }
	uint8 GetSkinTone() const { return Appearance.SkinTone; }
	int32 GetEyesColorIndex() const;

	// --- Clothes and other items

	/** Null when nothing is worn there, or nothing that the catalogue knows. */
	const FCustomizable* GetEquippedItem(ECustomizableAppearanceType Slot) const;
	FString GetEquippedItemUID(ECustomizableAppearanceType Slot) const;
	bool IsItemEquipped(ECustomizableAppearanceType Slot, const FString& ItemUID) const;
	/** Wears the item, whether it is owned or not, and tells nobody. Without an item the slot is empty. */
	void SetEquippedItem(ECustomizableAppearanceType Slot, const FString& ItemUID);
	/** Makes the item the fighter's own and wears it. */
	void EquipItem(ECustomizableAppearanceType Category, const FString& ItemUID);

	bool HasItem(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	/** The catalogue says where it belongs. */
	bool HasInventoryItem(const FString& ItemUID) const;
	/** 255 for an item that isn't owned. */
	uint8 GetInventoryItemLevel(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	bool IsItemAvailable(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	FFighterInventoryItem* FindInventoryItem(const FCustomizable* Item);

	void AddInventoryItem(ECustomizableAppearanceType Category, const FString& ItemUID);
	void RemoveInventoryItem(ECustomizableAppearanceType Category, const FString& ItemUID);
	/** Up to the last level that the catalogue has a price for. */
	void RaiseItemLevel(ECustomizableAppearanceType Category, const FString& ItemUID);
	/** Remembers it as the newest of its kind. */
	void RecordItemAward(const FString& ItemUID);

	/** The fighter's own colours, and the catalogue's where there are none. */
	struct FItemColors
	{
		FColor Primary;
		FColor Secondary;
	};
	FItemColors GetItemColors(ECustomizableAppearanceType Category, const FString& ItemUID) const;
	FFighterInventoryItem* SetItemPrimaryColor(
		ECustomizableAppearanceType Category, const FString& ItemUID, FColor Color);
	FFighterInventoryItem* SetItemSecondaryColor(
		ECustomizableAppearanceType Category, const FString& ItemUID, FColor Color);

	/** Brings the inventory in line with the catalogue. True when that had something new. */
	bool ValidateInventory();
	void RefreshPremiumLocks();
	/** Gives the fighter all that this condition kept back. */
	void UnlockSetItems(const FString& SetName);
	void RefreshVipItems(bool bIsVip);

	// --- Special moves

	bool HasSpecialMove(const FString& UID) const { return Inventory.FindSpecialMove(UID) != nullptr; }
	/** 0 for a move that wasn't learnt. A level that is still being trained counts only when asked for. */
	int32 GetSpecialMoveLevel(const FString& UID, bool bCountGated = false) const;
	void AddSpecialMove(const FString& UID);
	void RaiseSpecialMoveLevel(const FString& UID);
	void SetSpecialMoveGated(const FString& UID, bool bGated);
	/** False for a move that wasn't learnt. */
	bool EquipSpecialMove(const FString& UID);
	const FSpecialMove* GetEquippedSpecialMove() const;
	/** For a lesson, in place of the equipped one. It is never saved; empty to take it back. */
	void LendSpecialMove(const FString& UID) { LentSpecialMove = UID; }

	// --- Boosts

	FFightModifier& GetModifiers() { return Modifiers; }
	/** One more in the inventory. */
	void AddBoost(EBoostsType Type);
	/** In force for the coming fight, unless one of the same name is already. */
	void AttachBoost(const FBoost& Definition);
	UFUNCTION(BlueprintCallable)
	void ApplyBoosts(UPG2GameInstance* GameInstance);
	UFUNCTION(BlueprintCallable)
	void AddBoostToProfile(EBoostEffect Effect, bool bOnHitReset, float Time, float Value);
	/** What others do to the fighter stays. */
	void RemoveAllBoosts();
	/** Nothing changes the fighter any more. */
	void ClearBoosts();
	/** Ends what lasts until the next punch. Boosts for the kind of the first punch learn which one that is. */
	void OnPunchLanded(EActionType Punch, UWorld* World);
	/** The first effect of this kind among those of the worn items; null without one. */
	const UPG2BoostEffect* FindEquippedPerk(EBoostEffect Effect) const;
	/** By how many percent a talent of the catalogue helps at the level that the fighter has; 0 without it. */
	float GetTalent(const FString& PerkUID) const;
	/** Boosts that the player picked, the last one first. */
	const TArray<FString>& GetBoostHistory() const { return BoostHistory; }
	void RememberBoost(const FString& BoostUID);
	void ForgetBoosts() { BoostHistory.Empty(); }

	void UpdateAIGhostProfile(const FGhostStyle& Fight);

	// --- Saving

	TSharedPtr<FJsonObject> ToJson() const;
	/** Takes over what is there and keeps the rest as it is. */
	void FromJson(const TSharedPtr<FJsonObject>& Object);
	/** The game reads its saved file before the career is there, which knows the stages. */
	void MigrateLegacyCareer(const UPG2ControllerCareer& Controller);
	void MapJson(FRecordJson& Json);

private:
	static constexpr int32 MostRememberedBoosts = 50;

	FFightModifier Modifiers;
	TArray<FString> BoostHistory;
	FString LentSpecialMove;

	template <typename Visitor>
	void VisitCatalogue(const Visitor& Visit);
	void RaiseSpecialMoveChanged(EProfileChangeType ChangeType, const FString& UID);
	int32 FFighterStats::*GetModePointsInUse() const
	{
		return bAlternativeExperience ? &FFighterStats::AlternativeModePoints : &FFighterStats::ModePoints;
	}
};
