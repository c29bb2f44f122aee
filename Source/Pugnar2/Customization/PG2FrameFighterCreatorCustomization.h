#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameFighterCreatorCustomization.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlImage3d;
class UTWHUDTextBox;
struct FCustomizable;

DECLARE_DELEGATE_OneParam(FPG2OnCreatorItem, const FCustomizable&);

/** An item that a new fighter can put on. */
UCLASS()
class UPG2FrameFighterCreatorCustomization : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameFighterCreatorCustomization* Create(UTWHUDObject* Parent, const FCustomizable& NewItem);

	UPROPERTY()
	UPG2ControlImage3d* Image3d;
	FPG2OnCreatorItem OnPressed;
	const FCustomizable* Item = nullptr;

	/** The picture is taken when the frame is first needed. */
	void ShowItem();
	/** What the fighter wears says so. */
	void UpdateLabels(bool bEquipped);

private:
	UPROPERTY()
	UPG2ControlButtonRhomboid* EquipButton;

	void Init(UTWHUDObject* NewParent, const FCustomizable& NewItem);
};
