#pragma once

#include "Fight/PG2GameModeController.h"
#include "PG2GameModeControllerPvP.generated.h"

enum class EMultiplayerError : uint8;

/** Against another player: one at another machine, or the ghost of one. */
UCLASS()
class UPG2GameModeControllerPvP : public UPG2GameModeController
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual bool IsPvPFight() const override { return true; }
	virtual bool IsGhostOpponent() const override { return !bLive; }
	virtual bool EndsFightItself() const override;
	virtual void OnFightStarted() override;
	virtual void OnFightFinished() override;
	virtual void OnOpponentSurrendered() override;
	virtual void OnBackToMenu() override;

private:
	bool bLive = false;

	void Follow(bool bFollow);
	void OnMultiplayerError(EMultiplayerError Error);
	void OnSuspended();
};
