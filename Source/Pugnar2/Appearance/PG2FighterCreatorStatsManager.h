#pragma once

#include "Appearance/PG2FighterCreatorSettings.h"
#include "Controllers/PG2Controller.h"
#include "Fighter/PG2FighterAppearance.h"
#include "PG2FighterCreatorStatsManager.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2FighterProfile;
struct FCustomizable;

/** A fighter's class, in the order of the creator's tiles. */
UENUM(BlueprintType)
enum class EFighterStatsType : uint8
{
	FighterStatsType_Powerhouse,
	FighterStatsType_Whirlwind,
	FighterStatsType_Endurance,
	FighterStatsType_SteelSkin
};

/** What new fighters begin with, how far each class can go, and what the surgeon takes. Read once, at the start. */
UCLASS()
class UPG2FighterCreatorStatsManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Online) override
	{
		LoadConfig(Online);
		LoadSurgeonConfig(Online);
	}
	void LoadConfig(const UPG2ControllerOnlineSettings& Online);
	void LoadSurgeonConfig(const UPG2ControllerOnlineSettings& Online);

	/** Powerhouse for a fighter without a class. */
	static EFighterStatsType GetStatsType(EFighterSpecialization Specialization);

	/** By EFighterStat: what the class begins with, or the most that it can reach. */
	TArray<int32> GetStats(bool bStart, EFighterStatsType Type) const;
	/** For every fighter, whatever its class. */
	int32 GetStatMaximum(int32 StatIndex) const;
	/** What a whole bar stands for wherever statistics are shown, unless one of them is even larger. */
	static int32 GetBarScale(const UPG2GameInstance& Game);
	FString GetPerk(EFighterStatsType Type) const;
	/** That of his class. */
	void GrantPerk(UPG2FighterProfile& Fighter) const;
	FString GetSpecialMove(EFighterStatsType Type) const;

	/** The picture in the atlas for a perk or special move; an unknown one gets that of the first move. */
	static FString GetItemIcon(const FString& IconName);

	TArray<FString> GetDefaultItems() const;
	/** What a fighter of this race wears beside those, as far as the catalogue has it. */
	TArray<const FCustomizable*> GetRaceItems(EFighterRace Race) const;
	uint8 GetRaceEyeColor(EFighterRace Race) const;
	FFighterAppearance GetDefaultAppearance() const
	{
		return FFighterAppearance::FromHexCode(Settings.DefaultAppearance);
	}

	const FFighterCreatorSettings& GetSettings() const { return Settings; }
	int32 GetChangeBodyPrice() const { return SurgeonSettings.ChangeBodyPrice; }
	int32 GetChangeRacePrice() const { return SurgeonSettings.ChangeRacePrice; }
	int32 GetChangeFacePrice() const { return SurgeonSettings.ChangeFacePrice; }

private:
	FFighterCreatorSettings Settings;
	FSurgeonSettings SurgeonSettings;
};
