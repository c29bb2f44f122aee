#pragma once

#include "HUD/TWHUDLayout.h"

/** The tables in Content/HUD, each read when it is first needed. */
struct FHUDTables
{
	struct FArea
	{
		/** In units of the design, without its picture. */
		FLayoutData Design;
		/** Empty for none. */
		FString Image;
	};
	/** Empty for an unknown one. */
	static const TArray<FArea>& GetLayout(const FName& Name);

	/** The rectangle is in texels of the full-size picture. */
	struct FAtlasItem
	{
		FString Name;
		float X;
		float Y;
		float Width;
		float Height;
	};
	static const TArray<FAtlasItem>& GetAtlas(const FName& Name);

	struct FMenuAtlas
	{
		FName Name;
		FString Folder;
		/** "always", "holiday", "new-campaign" or "old-campaign". */
		FString Condition;
	};
	/** In the order in which the menu loads them. */
	static const TArray<FMenuAtlas>& GetMenuAtlases();

	/** A sound or material that all screens share. */
	struct FResource
	{
		/** "sound" or "material". */
		FString Kind;
		FName Folder;
		FName Name;
	};
	static const TArray<FResource>& GetResources();

	/** A picture that texts show by its tag. */
	struct FTextIcon
	{
		FString Tag;
		FString Image;
		float VerticalScale;
		float Size;
	};
	static const TArray<FTextIcon>& GetTextIcons();
};
