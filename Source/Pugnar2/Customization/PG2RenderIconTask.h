#pragma once

#include "CoreMinimal.h"
#include "Fighter/PG2FighterAppearance.h"
#include "PG2RenderIconTask.generated.h"

class UPG2ContentLoaderPackage;
class UTextureRenderTarget2D;

DECLARE_DELEGATE_OneParam(FPG2OnIconRendered, UTextureRenderTarget2D*);

/** What somebody wants to see on an icon, apart from the items themselves. */
struct FPG2RenderIconCustomParameters
{
	/** All of a boxer who looks like this, instead of the items alone. */
	bool bApplyAppearance = false;
	FFighterAppearance Appearance;
	/** What the boxer wears, as opponents have it: an item, and its colours in brackets. */
	TArray<FString> BoxerItems;
	/** Colours in place of the items' own, by item: "Color(16711680/255)". */
	TMap<FString, FString> ItemProperties;

	bool IsEmpty() const { return !bApplyAppearance && ItemProperties.IsEmpty(); }
};

/** A picture of items that somebody waits for. */
UCLASS()
class UPG2RenderIconTask : public UObject
{
	GENERATED_BODY()

public:
	FPG2OnIconRendered OnRendered;
	FSimpleDelegate OnCancelled;
	/** Has the items. */
	UPROPERTY()
	UPG2ContentLoaderPackage* Package;
	FIntPoint Size;
	/** The largest comes first. */
	int32 Priority = 0;
	/** Parts of it say what kind of picture it is. */
	FString Name;
	FPG2RenderIconCustomParameters CustomParams;
	/** Of a boxer's picture: he needs a moment to dress and to take his pose. */
	int32 FramesToWait = 0;

	bool HasMark(const TCHAR* Mark) const { return Name.Contains(Mark); }
	/** Head and chest of a boxer. */
	bool IsPortrait() const
	{
		return HasMark(TEXT("BoxingNightIcon")) || HasMark(TEXT("CareerNewIcon"))
			|| HasMark(TEXT("StarChampionshipIcon"));
	}
	/** A boxer who moves in his picture. */
	bool IsLive() const { return HasMark(TEXT("StarChampionshipBoxer")); }
};
