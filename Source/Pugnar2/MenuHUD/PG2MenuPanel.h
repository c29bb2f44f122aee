#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2MenuPanel.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2GameInstance;
class UPG2HUDAssets;
class UPG2HUDNavigation;
class UPG2PlayerProfile;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
class UTexture2D;

/**
 * A whole screen of the menus. The navigation makes one of each class that its table names, and shows one at a time.
 * A new screen derives from this, fills its `LayoutsArray` and makes its objects in `Build`.
 */
UCLASS(Abstract)
class UPG2MenuPanel : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Once; the panel is as large as the screen by then. */
	virtual void Build() {}
	/** The back key was pressed while the panel was shown. By default it leads to the navigation's return panel. */
	virtual void HandleBack();
	/** While it is shown. The player has been elsewhere on another device, and has other things now. */
	virtual void OnProfileReplaced() {}
	/** While it is shown. The player has got, spent or done something, here or elsewhere. */
	virtual void OnProfileChanged() {}

	/** The dark ground with a golden edge on which the menus show things. It fills the object. */
	static void MakeTileFace(UTWHUDObject* Tile);
	/** The same on an area, as wide as the screen lets it be. */
	static UTWHUDObject* MakeWideFace(UTWHUDObject* Parent, const FName& Area);
	/** Makes a button without a caption look like the way back. */
	static void MarkAsWayBack(UPG2ControlButtonRhomboid* Button);

protected:
	APG2HUD* GetHUD() const;
	UPG2HUDAssets* GetAssets() const;
	/** Null until the menu is complete. */
	UPG2HUDNavigation* GetNavigation() const;
	UPG2GameInstance* GetGameInstance() const;
	UPG2PlayerProfile* GetPlayerProfile() const;

	/** A dark tile that can be pressed, as wide as the screen lets it be. */
	UTWHUDButton* MakeTileButton(const FName& Area);
	/** Shows that a button leads nowhere yet. The anchor is the padlock's place on it. */
	void AddPadlockIfClosed(UTWHUDButton* Button, const TCHAR* MenuName, const FVector2D& Anchor);

	/** Does what the back key does, which presses it. Without a caption it has an arrow. */
	UTWHUDButton* MakeBackButton(const FName& Area, const FString& Caption = FString());

	/** The panel shows what the server knows, or this message in its place. Then it asks again as soon as it can. */
	void AskAgainWhenOpen(const UTWHUDTextBox* Message);

	/** One of the large pictures that aren't on an atlas. Null when the content doesn't have it. */
	UTexture2D* LoadPicture(const TCHAR* PictureName) const;
	/** Fills the screen's width with such a picture, or the upper part of it. Without it, the old one stays. */
	void ShowBackdrop(UTWHUDImage* Image, const TCHAR* PictureName, float UpperPart = 1.0f) const;
	/** Up to the edges of a window that has changed. */
	void DrawDarkness(UTWDraw& Drawer, const FVector2D& DrawPosition, float Opacity) const;
};
