#pragma once

#include "Popups/PG2Popup.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "PG2ComposedPopup.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControlRectangle;
class UPG2GameInstance;
class UPG2HUDAssets;
class UPG2PlayerProfile;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** A popup that puts pictures, texts and buttons on the areas of a layout, and what such popups are made of. */
UCLASS(Abstract)
class UPG2ComposedPopup : public UPG2Popup
{
	GENERATED_BODY()

public:
	void Init(UTWHUDObject* NewParent);
	/** Over everything else in the menus. */
	void Open();
	virtual void OnHide() override;

protected:
	/** The top bar would cover what is in its corners. */
	bool bFullScreen = false;

	APG2HUD& GetHUD() const;
	UPG2GameInstance& GetGame() const;
	UPG2PlayerProfile& GetProfile() const;
	static const UPG2HUDAssets& GetAssets();

	/** Dark, with a golden edge. Whatever is made afterwards belongs into it. */
	UPG2ControlRectangle* MakeFrame(const FName& Area);
	/** Without a picture's name, it shows that of its area. */
	UTWHUDImage* MakeImage(UTWHUDObject* Holder, const FName& Area, const TCHAR* Picture = nullptr) const;
	/** A font of the HUD's assets. The text is broken where the box ends. */
	UTWHUDTextBox* MakeText(UTWHUDObject* Holder, const FName& Area, const FString& Text, int32 Font,
		const FLinearColor& Color = PaletteWhite, int32 Alignment = 18) const;
	UPG2ControlButtonRhomboid* MakeButton(UTWHUDObject* Holder, const FName& Area, const FString& Caption,
		const FLinearColor& Color, TFunction<void()> OnClicked);
	/** A cross, which may be touched far around. */
	UTWHUDButton* MakeCross(
		UTWHUDObject* Holder, const FName& TouchArea, const FName& Area, TFunction<void()> OnClicked);
	void TurnForever(UTWHUDImage& Image) const;
	/** In the corner: who buys this sees no adverts any more. */
	void MakeNoAdsRibbon();
};
