#pragma once

#include "Core/Name.h"
#include "Core/Set.h"

/**
 * How a user widget is made, as a text file: one widget a line, with those inside it indented by a tab more.
 *
 *     CanvasPanel
 *         Image Backdrop          [Anchors=0,0,1,1 Offsets=0]            ColorAndOpacity=#10182080
 *         Button CloseButtonRef   [Anchors=1,0 Offsets=-90,10,80,80]     Visibility=Hidden
 *             TextBlock           [Padding=8]                            Text="Close" Font.Size=18
 *
 *     animation SlideAnimationRef 0.4
 *         CloseButtonRef Translation 0:0,200 0.4:0,0
 *         at 0.2 HalfWay
 *
 * A line has the class, perhaps a name, in brackets how the parent places the widget, and the widget's own properties.
 * The keys of a track are times with values; `linear` before them makes the movement even. `at` calls a function.
 */
struct FWidgetDesign
{
	/** A property's name or path, and its value as text. */
	struct FSetting
	{
		FString Property;
		FString Value;
	};

	struct FNode
	{
		int32 Line = 0;
		/** The index of the node around this one. */
		int32 Parent = INDEX_NONE;
		FString Type;
		FName Name;
		TArray<FSetting> SlotSettings;
		TArray<FSetting> Settings;
	};

	struct FTrack
	{
		int32 Line = 0;
		FName Widget;
		FString Property;
		bool bLinear = false;
		/** Times with their values. */
		TArray<FSetting> Keys;
	};

	struct FAnimation
	{
		int32 Line = 0;
		FName Name;
		float Length = 0.0f;
		TArray<FTrack> Tracks;
		/** Functions with their times. */
		TArray<FSetting> Hooks;
	};

	FString File;
	TArray<FNode> Nodes;
	TArray<FAnimation> Animations;

	/** Lines that make no sense are reported and left out. */
	static FWidgetDesign Parse(const FString& Text, const FString& File);
	/** One warning with file and line for each mistake, however many widgets are made from the design. */
	void Report(int32 Line, const FString& Sentence) const;

private:
	mutable TSet<FString> Reported;
};
