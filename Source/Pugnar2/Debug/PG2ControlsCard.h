#pragma once

#include "HUD/TWHUD.h"
#include "PG2ControlsCard.generated.h"

class UPG2PanelParticles;
class UTWHUDTextBox;

/**
 * All controls that screens are made of, each in its states, to judge by eye.
 *
 *	./play --map Controls
 */
UCLASS()
class APG2ControlsCard : public ATWHUD
{
	GENERATED_BODY()

	/** Asks for a text, which then stands on the card. */
	UFUNCTION(Exec)
	void AskForText();
	UFUNCTION(Exec)
	void ShowTrainer();
	UFUNCTION(Exec)
	void ShowFireworks();
	UFUNCTION(Exec)
	void ShowTopBar();
	/** The next kind with each call. */
	UFUNCTION(Exec)
	void ShowParticles();

protected:
	virtual void InitHUD() override;
	virtual bool IsMenuShown() const override { return true; }

private:
	int32 CellCount = 0;
	UPROPERTY()
	UTWHUDTextBox* Answer;
	UPROPERTY()
	UPG2PanelParticles* Particles;

	/** Room for one control, with its name above. */
	UTWHUDObject* AddCell(const TCHAR* Title);
	/** A named place for a control, in parts of its cell. */
	static FName AddArea(UTWHUDObject* Cell, const TCHAR* Name, float X, float Y, float Width, float Height);
	/** The same for a control that is there already. */
	template <typename T>
	static T* Place(T* Control, float X, float Y, float Width, float Height);

	void AddShapes();
	void AddButtons();
	void AddShop();
	void AddBars();
	void AddTexts();
	void AddLists();
	void AddFightControls();
	void AddEffects();
	void AddPlayers();
};
