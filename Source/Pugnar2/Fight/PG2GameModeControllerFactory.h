#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2GameModeControllerFactory.generated.h"

enum class EFightMode : uint8;

/** Gives each fight the controller of its kind. */
UCLASS()
class UPG2GameModeControllerFactory : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** It answers until the next fight. */
	void Create(EFightMode Mode);
};
