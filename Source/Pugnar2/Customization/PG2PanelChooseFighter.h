#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelChooseFighter.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlFrameHeader;
class UPG2PanelFighterCreator;

/** The first thing that a new player sees: he takes the boxer he is given, or makes one of his own. */
UCLASS()
class UPG2PanelChooseFighter : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ControlButtonRhomboid* GetRandomFighterBtn;
	UPROPERTY() UPG2ControlButtonRhomboid* GoToFighterCreatorBtn;
	UPROPERTY() UPG2PanelFighterCreator* FighterCreatorPanel;
	// clang-format on

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	/** Whoever logs in here may have a boxer already. */
	virtual void OnProfileReplaced() override;
	/** There is no way round the creator. */
	virtual void HandleBack() override {}

	virtual void GoToFighterCreator();
	/** Everything by chance, but the last step can still be changed. */
	virtual void GetRandomFighter();

private:
	/** The header and the two buttons. */
	UPROPERTY()
	UTWHUDObject* Welcome;
	UPROPERTY()
	UTWHUDButton* FacebookButton;

	/** Once is enough. */
	bool bOfferShown = false;
	bool bButtonsMovedIn = false;
	bool bNoInternetPopupShown = false;

	void ReportChoice(bool bRandom) const;
	void ShowCreator(bool bShown);
	/** Again and again, until there is one. */
	void ShowNoInternetPopupIfNeeded();
};
