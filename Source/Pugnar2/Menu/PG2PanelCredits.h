#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelCredits.generated.h"

class UTWHUDButton;
class UTWHUDScrollbox;

/** Who made the game. The list rolls by itself, and with the finger. */
UCLASS()
class UPG2PanelCredits : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	/** To the options, from where one comes here. */
	virtual void HandleBack() override;

private:
	UPROPERTY()
	UTWHUDScrollbox* ScrollBox;
	/** Where the next line goes. */
	float CursorY = 0.0f;

	/** For testers: which services the game talks to, and as whom. */
	void MakeTechnicalLines(const UTWHUDButton& Back);
	FString GetAdsModeText() const;
	void FillList();
	void AddLine(const FString& Text, int32 Font);
};
