#pragma once

#include "Core/Optional.h"
#include "CoreMinimal.h"
#include "TWTaggedText.generated.h"

class UFont;
class UTWDraw;
class UTWHUDAssets;

/** A picture that texts show by its name. */
USTRUCT()
struct FImageTag
{
	GENERATED_BODY()

	int32 ImageIndex = 0;
	FVector2D Size;
	/** 0.5 centres it on the letters, more lifts it. */
	float VerticalScale = 0.5f;
};

/** A piece of a line: letters in one colour, a picture, or the room for a HUD object. */
struct FTaggedText
{
	FString Text;
	/** Unset for the colour of the text as a whole. */
	TOptional<FLinearColor> Color;
	/** 0 for none. */
	int32 ImageIndex = 0;
	/** Into the text's objects; -1 for none. */
	int32 ObjectIndex = INDEX_NONE;
	/** From the top left of the line. */
	FVector2D Position;
	FVector2D Size;
};

/** What goes on from one line of a text to the next. */
struct FTaggedTextState
{
	TOptional<FLinearColor> Color;
	int32 NextObject = 0;
};

/**
 * Draws texts with tags in them:
 *
 *	You win <color=ffd700>500</color> <coins> and <hudobject>
 *
 * gives "500" in gold, the picture that was registered as "coins", and room for an object of the text's own. What isn't
 * a tag is shown as it stands.
 */
UCLASS()
class UTWTaggedText : public UObject
{
	GENERATED_BODY()

public:
	/** The picture's size in the design is multiplied by the scale. Returns this, for the next one. */
	UTWTaggedText* RegisterImageTag(
		const FString& Name, UTWHUDAssets* InAssets, int32 ImageIndex, float Scale, float VerticalScale = 0.5f);

	/** Sets one line. The letters have the font's own size times the font scale. */
	TArray<FTaggedText> Parse(const FString& Line, const UFont& Font, float FontScale, float ImageScale,
		const TArray<FVector2D>& ObjectSizes, FTaggedTextState& State) const;

	void DrawSegments(UTWDraw& Drawer, const TArray<FTaggedText>& Segments, const FVector2D& Position,
		const UFont& Font, float FontScale, const FLinearColor& Color) const;

private:
	UPROPERTY()
	UTWHUDAssets* Assets;
	UPROPERTY()
	TMap<FString, FImageTag> Tags;

	struct FLineBuilder;
};
