#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerGameplayConfig.generated.h"

/** Lets the configuration retune the fight: whole sections of it change the constants in FightTuning.h. */
UCLASS()
class UPG2ControllerGameplayConfig : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** Before every fight: back to the usual values, then the sections that are in force now. */
	void LoadSelectFightConfig();

	/** One section more, on top of what holds already. False when there is no game to read it from. */
	bool LoadGameplayConfigSection(const FString& Section);

private:
	TArray<FString> GetSelectedSections() const;
	void ApplySection(const FString& Section) const;
};
