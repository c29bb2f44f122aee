#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelCustomizationColorPicker.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlColorPicker;
enum class ECustomizableAppearanceType : uint8;

/** One colour with its caption, its wheel, and how bright it is. */
USTRUCT()
struct FColorGroup
{
	GENERATED_BODY()

	UPROPERTY()
	UTWHUDObject* Frame = nullptr;
	UPROPERTY()
	UPG2ControlColorPicker* Picker = nullptr;
	UPROPERTY()
	UPG2ControlSlider* Brightness = nullptr;
	/** When the screen opened. */
	FLinearColor Before;
};

/** Gives what the fighter wears other colours. He shows them while they are chosen. */
UCLASS()
class UPG2PanelCustomizationColorPicker : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** With the new colours or with the old ones. */
	FSimpleDelegate OnClosed;

	virtual void Build() override;
	/** Clothes have two colours, hair has one. */
	void Open(ECustomizableAppearanceType NewCategory);
	void Confirm();
	/** The colours that there were. */
	void Reset();
	void Cancel();
	/** Gone while nothing has changed. */
	void UpdateConfirmButton();

private:
	/** The main colour, that of the details, and that of hair. */
	UPROPERTY()
	TArray<FColorGroup> Groups;
	UPROPERTY()
	UTWHUDImage* Separator;
	UPROPERTY()
	UPG2ControlButtonRhomboid* ConfirmButton;
	ECustomizableAppearanceType Category;

	/** Its parts are those with the number at the end. */
	void MakeGroup(const TCHAR* Area, int32 Parts, const TCHAR* CaptionKey);
	void MakeSeparator();
	void ShowColors();
	bool HasDetails() const;
	FColorGroup& GetMainGroup() { return Groups[HasDetails() ? 0 : 2]; }
	/** Coins. */
	int32 GetPrice() const;
};
