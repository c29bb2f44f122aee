#pragma once

#include "Controls/PG2ControlFillBar.h"
#include "PG2ControlLevelBar.generated.h"

class UTWHUDTextBox;

/** A progress bar that says which level it is about. */
UCLASS()
class UPG2ControlLevelBar : public UPG2ControlFillBar
{
	GENERATED_BODY()

public:
	static UPG2ControlLevelBar* Create(UTWHUDObject* Parent, const FName& LayoutName, bool bRectangle = false)
	{
		return Make<UPG2ControlLevelBar>(Parent, LayoutName, bRectangle);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewRectangle = false);
	/** Of what it is the level, unless it is the boxer's own. */
	void SetCaption(const FString& NewCaption);

	virtual void SetSize(const FVector2D& NewSize) override;

protected:
	virtual void OnLevelChanged(bool bGained) override;

private:
	UPROPERTY()
	UTWHUDTextBox* LevelText;
	FString Caption;
};
