#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorPersonals.generated.h"

class UPG2ControlFlags;
class UPG2ControlPlayerAvatar;

/** The fighter's name and country. */
UCLASS()
class UPG2PanelFighterCreatorPersonals : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** The player wants another name. */
	FSimpleDelegate OnChangeName;

	virtual void Build() override;
	virtual void OnSectionShown() override;
	virtual void OnSectionHidden() override;

	void RefreshName();
	void Randomize();
	/** What a new player begins with. Nobody gets it twice. */
	void GrantStartingResources();

private:
	UPROPERTY()
	UPG2ControlFlags* Flags;
	UPROPERTY()
	UTWHUDButton* ChangeNameButton;
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UTWHUDButton* FacebookButton;
	/** In its place, once he is signed in. */
	UPROPERTY()
	UPG2ControlPlayerAvatar* FacebookPicture;

	void RefreshFacebook();
};
