#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorFaceDetail.generated.h"

DECLARE_DELEGATE_OneParam(FPG2OnEyeColor, int32);

/** The sliders of one part of the face. With the eyes there are their colours, too. */
UCLASS()
class UPG2PanelFighterCreatorFaceDetail : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	FPG2OnEyeColor OnEyeColorSelected;

	virtual void Build() override;
	virtual void SetActive(bool bNewActive) override;

	void SetTitle(const FString& Title, const TCHAR* Icon);
	UPG2ControlSlider* AddSlider(const FString& Caption);
	/** Spreads the sliders over the free room. */
	void PlaceSliders();
	void AddEyeColors();

	void SelectEyeColorButton(UTWHUDButton* Button);
	/** The nearest one that there is. */
	void SetEyeColor(int32 Index, bool bApply);
	void RandomEyeColor();
	int32 GetEyeColor() const { return SelectedEyeColor; }

private:
	UPROPERTY()
	UTWHUDObject* Frame;
	UPROPERTY()
	TArray<UTWHUDObject*> Rows;
	UPROPERTY()
	TArray<UTWHUDButton*> EyeColorButtons;
	int32 SelectedEyeColor = 0;

	void ResizeEye(int32 Index, float Scale);
};
