#pragma once

#include "Shared/GameText.h"
#include "UI/Widgets/Widget.h"
#include "UMG/Common/PG2TextBlock.h"

/** For widgets whose designs may leave out any of their parts. */
namespace WidgetHelpers
{
inline void SetText(UPG2TextBlock* Block, const FString& Text)
{
	if (Block)
		Block->SetString(Text);
}

/** What can be touched within it stays so. */
inline void Show(UWidget* Widget, bool bShown)
{
	if (Widget)
		Widget->SetVisibility(bShown ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
}
}
