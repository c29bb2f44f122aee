#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FramePause.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlRectangle;
class UPG2FramePause;

DECLARE_MULTICAST_DELEGATE_OneParam(FPauseRowEvent, UPG2FramePause*);

/** A row of the pause menu. A press on its caption opens what is behind it. */
UCLASS()
class UPG2FramePause : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The area is that of the caption. */
	static UPG2FramePause* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText);

	FPauseRowEvent OnButtonClicked;
	/** The parent of what the row shows. It has its place and size from the beginning. */
	UPROPERTY()
	UTWHUDObject* Content;

	void Open();
	void Close();
	bool IsOpened() const { return bOpened; }
	/** How much further down the next rows are while it is open. */
	float GetExtraHeight() const { return OpenSize.Y - Size.Y; }

private:
	UPROPERTY()
	UPG2ControlRectangle* Tile;
	UPROPERTY()
	UPG2ControlButtonRhomboid* Button;

	FVector2D OpenSize;
	bool bOpened = false;

	void MoveTile(const FVector2D& To);
	void OnTileMoved(UObject* Target, FName TweenName);
};
