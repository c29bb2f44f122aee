#pragma once

#include "UI/Widgets/Widget.h"
#include "UMG/Common/PG2TextBlock.h"

/** For widgets whose designs may leave out any of their parts. */
namespace WidgetHelpers
{
inline FString GetText(const TCHAR* Table, const TCHAR* Key)
{
	return FText::FromStringTable(Table, Key).ToString();
}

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
