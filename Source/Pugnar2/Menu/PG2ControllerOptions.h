#pragma once

#include "Controllers/PG2Controller.h"
#include "Shared/PG2ConfigRecords.h"
#include "PG2ControllerOptions.generated.h"

/** What the configuration says about the options screen and a few popups. */
UCLASS()
class UPG2ControllerOptions : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Of several rows the last one counts, as a whole. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	const FOptionsControllerData& GetConfiguration() const { return Configuration; }

private:
	FOptionsControllerData Configuration;
};
