/*
 * Rebuilds the row with one dot a page; pages count from zero, so a Current outside 0 to Count - 1
 * leaves all inactive.
 */
#include "UMG/Common/PageDots.h"

#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/PG2Image.h"

void PageDots::Show(UHorizontalBox* Box, int Count, int Current)
{
	if (!Box)
		return;
	Box->ClearChildren();
	for (int Index = 0; Count > 1 && Index < Count; ++Index)
	{
		UPG2Image* Dot = NewObject<UPG2Image>(Box);
		Box->AddChildToHorizontalBox(Dot)->SetPadding(FMargin(6.0f, 0.0f));
		Dot->ShowAtlasItem(Index == Current ? TEXT("IT_dot_active") : TEXT("IT_dot_inactive"));
	}
}
