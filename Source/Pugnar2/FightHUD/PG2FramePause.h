#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FramePause.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlRhomboid;
class UPG2FramePause;

DECLARE_MULTICAST_DELEGATE_OneParam(FPauseRowEvent, UPG2FramePause*);

/** A row of the pause menu. A press on its caption opens what is behind it. */
UCLASS()
class UPG2FramePause : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** It stands where its areas are until it is sent to its place in the menu, that of the given area. */
	static UPG2FramePause* Create(UTWHUDObject* Parent, const FName& RowArea, const FString& CaptionText);
	FVector2D RowPlace;

	FPauseRowEvent OnButtonClicked;
	/** The parent of what the row shows, beside the caption. It has its place and size from the beginning. */
	UPROPERTY()
	UTWHUDObject* Content;

	void Open();
	void Close();
	bool IsOpened() const { return bOpened; }
	/** How much further down the next rows are while it is open. */
	float GetExtraHeight() const;

private:
	UPROPERTY()
	UPG2ControlRhomboid* Tile;
	UPROPERTY()
	UPG2ControlButtonRhomboid* Button;

	/** The part of the tile that can be seen. */
	float Openness = 0.0f;
	bool bOpened = false;

	void MoveTile(float To);
	void SetOpenness(float Part);
	void OnTileMoved(UObject* Target, FName TweenName);
};
