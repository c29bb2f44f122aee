#pragma once

#include "Core/Color.h"
#include "Object/Object.h"
#include "WidgetAnimation.generated.h"

class UWidget;

/** What a track changes of its widget. */
UENUM()
enum class EWidgetTrack : uint8
{
	Translation,
	Scale,
	Shear,
	Angle,
	Opacity,
	Color
};

/** How one widget of a design changes in the course of an animation. */
struct FWidgetTrack
{
	struct FKey
	{
		float Time;
		/** As many of the numbers as the kind of track has. */
		FLinearColor Value;
	};

	FName Widget;
	EWidgetTrack Kind = EWidgetTrack::Opacity;
	/** Moves evenly from key to key; otherwise it starts and stops softly at each. */
	bool bLinear = false;
	TArray<FKey> Keys;

	FLinearColor Evaluate(float Time) const;
	void Apply(UWidget& Target, float Time) const;
};

/** A movement that belongs to a widget's design. Any number of widgets of that design can play it. */
UCLASS()
class UWidgetAnimation : public UObject
{
	GENERATED_BODY()

public:
	/** A function of the user widget that is called when the animation passes this time, in either direction. */
	struct FHook
	{
		float Time;
		FName Function;
	};

	float Length = 0.0f;
	TArray<FWidgetTrack> Tracks;
	TArray<FHook> Hooks;

	float GetStartTime() const { return 0.0f; }
	float GetEndTime() const { return Length; }
};
