#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelDebugConsole.generated.h"

class UTWHUDTextBox;

/** Tells developers on a device what the player can't see: his experiment, and what the game showed last. */
UCLASS()
class UPG2PanelDebugConsole : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;

	/** One more line; the oldest ones go. */
	static void AddLine(const FString& Line);
	/** Which experiment the player is in, and with which settings. */
	static FString GetABTestLabel(const UPG2PlayerProfile& Profile);

private:
	UPROPERTY()
	UTWHUDTextBox* Text;
};
