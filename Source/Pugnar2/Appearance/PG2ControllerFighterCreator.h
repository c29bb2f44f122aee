#pragma once

#include "Controllers/PG2Controller.h"
#include "Shared/PG2ConfigRecords.h"
#include "PG2ControllerFighterCreator.generated.h"

/** Which steps the fighter creator has, and what it offers on the way. */
UCLASS()
class UPG2ControllerFighterCreator : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** The last row wins. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	const FFighterCreatorConfig& GetConfig() const { return Config; }

private:
	FFighterCreatorConfig Config;
};
