#pragma once

#include "HUD/TWHUD.h"
#include "PG2LayoutViewer.generated.h"

class UPG2HUDAssets;
class UTWHUDTextBox;
struct FLayoutData;

/**
 * Shows the layouts of the menus one after the other, as far as they can be seen without their screens: pictures,
 *sample texts, and frames where a screen puts something of its own. A tap on the right side leads to the next.
 *
 *	./play --map Layouts
 */
UCLASS()
class APG2LayoutViewer : public ATWHUD
{
	GENERATED_BODY()

public:
	UFUNCTION(Exec)
	void ShowLayout(const FString& LayoutName);
	/** Forward or back. */
	UFUNCTION(Exec)
	void StepLayout(int32 Count);
	/** The frames and their names hide much of the pictures. */
	UFUNCTION(Exec)
	void ShowFrames(bool bShown);

	UPROPERTY()
	FString ShownLayout;

protected:
	virtual void InitHUD() override;
	virtual bool IsMenuShown() const override { return true; }

private:
	UPROPERTY()
	UPG2HUDAssets* Assets;
	UPROPERTY()
	UTWHUDObject* Screen;
	UPROPERTY()
	UTWHUDTextBox* Title;
	bool bFramesShown = true;

	void AddStepButton(const TCHAR* Name, float X, int32 Count);
	void AddArea(const FLayoutData& Area);
	void AddText(const FLayoutData& Area);
};
