#include "Menu/PG2NewsBarContentInfoWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/DiscordLink.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2NewsBarContentInfoWidget::SetUp(const FNewsBarConfiguration& NewsBarConfiguration)
{
	WindowTitleTextRef->SetString(NewsBarConfiguration.WindowTitleText);
	WindowMainTextRef->SetString(NewsBarConfiguration.WindowMainText);
	DiscordButtonTextRef->SetString(NewsBarConfiguration.DiscordButtonText);
	BackgroundImageRef->ShowAtlasItem(NewsBarConfiguration.WindowBgImage);
	BoxerImageRef->ShowAtlasItem(NewsBarConfiguration.WindowBoxerImage);
	DiscordButtonRef->SetVisibility(
		NewsBarConfiguration.bDiscordButton ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	OnRelease(DiscordButtonRef, &UPG2NewsBarContentInfoWidget::DiscordButtonReleased);
}

void UPG2NewsBarContentInfoWidget::DiscordButtonReleased()
{
	DiscordLink::Open(*GetPG2GameInstance(), TEXT("NewsBarContentInfo"));
}
