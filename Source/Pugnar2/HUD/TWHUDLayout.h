#pragma once

#include "CoreMinimal.h"
#include "TWHUDLayout.generated.h"

/** What stands on an area of a screen. */
UENUM()
enum ELayoutType : uint8
{
	/** A group; its members follow. It has no place of its own. */
	LT_LayerSet,
	LT_Image,
	LT_Text,
	/** A place for something that the screen makes itself. */
	LT_Area
};

UENUM()
enum EHorizontalAligment : uint8
{
	HA_Left,
	HA_Center,
	HA_Right
};

UENUM()
enum EVerticalAligment : uint8
{
	VA_Top,
	VA_Middle,
	VA_Bottom
};

/** Screens wider than 4:3 spread their areas. An object may keep its distance from one edge of its parent instead. */
UENUM()
enum EHudObjectAdjustPosition : uint8
{
	EHOAP_DONT_ADJUST,
	EHOAP_LEFT,
	EHOAP_RIGHT
};

/** A named area of a screen, in pixels from the top left. */
USTRUCT()
struct FLayoutData
{
	GENERATED_BODY()

	FName Name;
	ELayoutType Type = LT_Area;
	FVector2D Position;
	/** Where it would be on a screen of 4:3. */
	FVector2D UnstretchedPosition;
	FVector2D Size;
	/** 0 for none. */
	int32 ImageId = 0;
	bool bFlipX = false;
	bool bFlipY = false;
	/** A notched screen shrinks each area once. */
	bool bScaleApplied = false;
	EHorizontalAligment HorizontalAlignment = HA_Left;
	EVerticalAligment VerticalAlignment = VA_Top;
	/** Direct members of a layer set. */
	int32 ChildCount = 0;
};
