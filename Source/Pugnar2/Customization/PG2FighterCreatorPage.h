#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2FighterCreatorPage.generated.h"

class UPG2ControlRectangle;
class UPG2ControlSlider;
class UPG2FighterProfile;
class UTWHUDTextBox;

/** A step of the fighter creator. The boxer stands at its left and shows every change at once. */
UCLASS(Abstract)
class UPG2FighterCreatorPage : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Hidden, and as large as the screen. */
	template <typename T>
	static T* Make(UTWHUDObject* Parent)
	{
		T* Page = NewObject<T>();
		Page->BuildOn(Parent);
		return Page;
	}

	virtual void OnSectionShown() {}
	virtual void OnSectionHidden() {}

	static FString GetCreatorText(const TCHAR* Key);
	/** The boxer takes over what the fighter wears now; with the flag, his skin and face, too. */
	void DressBoxer(bool bWithLooks = false);
	/**
	 * Nobody would see what changes on the player's own body while he looks like another boxer. Then he is asked
	 * whether he takes that off. False when he has his own looks.
	 */
	bool AskForOwnBody(const FSimpleDelegate& OnTakenOff, const FSimpleDelegate& OnKept = {});

protected:
	/** Null without a player. */
	UPG2FighterProfile* GetFighter() const;
	/** Where a page's first tile has its caption and its picture. The others are like it. */
	struct FTilePattern
	{
		const TCHAR* Tile;
		const TCHAR* Caption;
		/** Null for none. */
		const TCHAR* Icon = nullptr;
	};
	UTWHUDButton* MakeTile(
		const FTilePattern& Pattern, const FName& Area, const FString& Caption, const FString& Icon = {});
	/** Signs the player in. */
	UTWHUDButton* MakeFacebookButton(const FName& Area);
	bool IsOnFacebook() const;
	/** Puts the golden frame around it; null takes it away. */
	void MarkChoice(UTWHUDButton* Choice);
	/** From 0 to 1, with its name before it. */
	UPG2ControlSlider* MakeSlider(
		UTWHUDObject* Row, const FName& TextArea, const FName& BarArea, const FString& Caption) const;

private:
	UPROPERTY()
	UPG2ControlRectangle* ChoiceFrame;

	void BuildOn(UTWHUDObject* NewParent);
};
