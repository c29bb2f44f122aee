#pragma once

#include "CoreMinimal.h"
#include "CareerMapParts.generated.h"

class UPG2ControlAvatars;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDLine;
class UTWHUDObject;
class UTWHUDTextBox;

/** What a stage looks like on the career's map, by the kind of fight that waits there. */
UENUM()
enum class ECareerMapIconType : uint8
{
	Fight,
	Rival,
	Boss,
	SideEvent
};

/** One stage on the career's map. */
USTRUCT()
struct FCareerMapStageIcon
{
	GENERATED_BODY()

	// clang-format off
	/** Parent of all others. */
	UPROPERTY() UTWHUDObject* Group = nullptr;
	UPROPERTY() UTWHUDImage* Shadow = nullptr;
	UPROPERTY() UTWHUDImage* Glow = nullptr;
	/** A ring around the selected stage. */
	UPROPERTY() UTWHUDImage* Focus = nullptr;
	UPROPERTY() UTWHUDImage* Icon = nullptr;
	/** Of who can be won there; null for all others. */
	UPROPERTY() UTWHUDImage* Portrait = nullptr;
	UPROPERTY() UTWHUDImage* NameFrame = nullptr;
	UPROPERTY() UTWHUDTextBox* NameText = nullptr;
	UPROPERTY() UTWHUDImage* PercentShadow = nullptr;
	UPROPERTY() UTWHUDTextBox* PercentText = nullptr;
	UPROPERTY() UTWHUDButton* Button = nullptr;
	/** Those who have come as far. */
	UPROPERTY() UPG2ControlAvatars* Friends = nullptr;
	// clang-format on
	int32 Chapter = 0;
	int32 Stage = 0;
	/** Fights won there. */
	int32 Stars = 0;
	ECareerMapIconType IconType = ECareerMapIconType::Fight;
	/** On the map, whose width and height are 1. */
	FVector2D Place;
};

/** The way from one stage to the next. */
USTRUCT()
struct FCareerMapPath
{
	GENERATED_BODY()

	UPROPERTY()
	UTWHUDLine* Line = nullptr;
	int32 Chapter = 0;
	int32 Stage = 0;
	int32 TargetStage = 0;
	FVector2D From;
	FVector2D To;
};

/** A continent on the map of the whole world. */
USTRUCT()
struct FCareerMapChapter
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() UTWHUDButton* Button = nullptr;
	UPROPERTY() UTWHUDImage* Logo = nullptr;
	UPROPERTY() UTWHUDImage* Padlock = nullptr;
	UPROPERTY() UTWHUDTextBox* PercentText = nullptr;
	/** To the next chapter; null for the last one. */
	UPROPERTY() UTWHUDLine* Link = nullptr;
	// clang-format on
};

/** What the HUD calls the pictures and the places of a continent. */
struct FCareerMapContinent
{
	const TCHAR* Name;
	/** On the map of the world. */
	const TCHAR* ButtonArea;
	/** Over its towns. */
	const TCHAR* TitleArea;
};

/** The continent that is shown, over its towns. */
USTRUCT()
struct FCareerMapTitle
{
	GENERATED_BODY()

	// clang-format off
	/** Carries the other two. */
	UPROPERTY() UTWHUDImage* Shadow = nullptr;
	UPROPERTY() UTWHUDImage* Logo = nullptr;
	UPROPERTY() UTWHUDTextBox* NameText = nullptr;
	// clang-format on
};
