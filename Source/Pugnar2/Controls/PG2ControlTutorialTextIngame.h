#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTutorialTextIngame.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** Explains a point of the screen: a text in a bubble, and a mark on the point. Both stay on the screen. */
UCLASS()
class UPG2ControlTutorialTextIngame : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Shows nothing yet. */
	static UPG2ControlTutorialTextIngame* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2ControlTutorialTextIngame>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** The points are fractions of the screen: what is explained, and where the text begins. */
	void Show(const FString& Text, const FVector2D& TargetPoint, const FVector2D& TextPoint);
	/** Keeps the place. */
	void SetTextAndLayout(const FString& Text);
	const FString& GetText() const;

private:
	UPROPERTY()
	UPG2ControlRectangle* Bubble;
	UPROPERTY()
	UTWHUDTextBox* TextBox;
	UPROPERTY()
	UTWHUDImage* SideIcon;
	UPROPERTY()
	UTWHUDImage* Pointer;

	void PlaceAroundText();
};
