#pragma once

#include "CoreMinimal.h"
#include "PG2ServerLog.generated.h"

class UPG2ControllerServer;

/** The last requests, as a text that screens for developers can show. */
UCLASS()
class UPG2ServerLog : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* InServer) { Server = InServer; }
	UFUNCTION(BlueprintPure)
	FString GetLog() const;

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
};
