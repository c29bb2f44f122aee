#include "Menu/PG2NewsBarWidget.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Menu/PG2ControllerNewsBarWidgets.h"
#include "Menu/PG2NewsBarContentInterface.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/NamedSlot.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2NewsBarWidget::NativeConstruct()
{
	Super::NativeConstruct();
	Configuration = GetPG2GameInstance()->GetControllerNewsBar()->GetConfiguration();
	OnRelease(InteractiveButtonRef, &UPG2NewsBarWidget::InteractiveButtonReleased);
	OnRelease(CloseButtonRef, &UPG2NewsBarWidget::CloseButtonReleased);
	BreakingNewsTextRef->SetString(Configuration.AlertText);
	InteractiveButtonTextRef->SetString(Configuration.InteractiveButtonText);
	NewsTickerTextRef->SetString(Configuration.MainText);
	NewsTickerTextCopyRef->SetString(Configuration.MainText);
	SetShown(InteractiveButtonRef, Configuration.bInteractiveButton);
	SetShown(CloseButtonRef, Configuration.bXButton);
	SetShown(SlidingCanvasPanelRef, false);
	PlayAnimation(ShowBarAnimationRef);
}

void UPG2NewsBarWidget::SetShown(UWidget* Widget, bool bShown) const
{
	Widget->SetVisibility(bShown ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
}

void UPG2NewsBarWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	bDimmed = GetPG2GameInstance()->GetControllerNewsBar()->IsNewsBarDimmed();
	SetShown(MainDimImageRef, bDimmed);
	MoveTicker(InDeltaTime);
}

void UPG2NewsBarWidget::MoveTicker(float DeltaTime)
{
	const float Room = TickerAreaRef->GetCachedGeometry().GetLocalSize().X;
	const float Width = NewsTickerTextRef->GetDesiredSize().X;
	StartDelay -= DeltaTime;
	if (StartDelay > 0.0f || Room <= 0.0f || Width <= 0.0f)
	{
		NewsTickerTextRef->SetRenderTranslation({Room, 0.0f});
		NewsTickerTextCopyRef->SetRenderTranslation({Room, 0.0f});
		return;
	}
	// Two copies follow each other. The second one comes in once the first has left enough room.
	constexpr float Gap = 160.0f;
	const float Round = FMath::Max(Width, Room / 2.0f) + Gap;
	TickerPos += static_cast<float>(Configuration.PixelsPerSecondSpeed) * DeltaTime;
	const auto Place = [&](UPG2TextBlock* Text, float Way)
	{
		const float Travelled = Way > 0.0f ? FMath::Fmod(Way, 2.0f * Round) : 0.0f;
		Text->SetRenderTranslation({Room - Travelled, 0.0f});
	};
	Place(NewsTickerTextRef, TickerPos);
	Place(NewsTickerTextCopyRef, TickerPos - Round);
}

void UPG2NewsBarWidget::InteractiveButtonReleased()
{
	if (bHiding || bSliding || bDimmed)
		return;
	if (GetPG2GameInstance()->GetControllerNewsBar()->LeadsElsewhere())
		return FollowLink();
	if (bWindowOpen)
		CloseWindow();
	else
		OpenWindow();
	Report(TEXT("newsbar_ibutton_use"), {{TEXT("action"), bWindowOpen ? TEXT("OPEN") : TEXT("CLOSE")}});
}

void UPG2NewsBarWidget::FollowLink()
{
	GetPG2GameInstance()->GetControllerNewsBar()->FollowLink(false);
	const TArray<FString> Parts = PG2Utils::SplitString(Configuration.InteractiveButtonAction, TEXT("-"), true, true);
	TMap<FString, FString> Values = {{TEXT("action"), TEXT("Goto")}};
	if (Parts.Num() > 1)
		Values.Add(TEXT("link"), Parts[1]);
	Report(TEXT("newsbar_ibutton_use"), Values);
}

void UPG2NewsBarWidget::CloseButtonReleased()
{
	if (bDimmed)
		return;
	Report(TEXT("newsbar_ibutton_closebutton_use"));
	HideAnimated();
}

void UPG2NewsBarWidget::Report(const TCHAR* Event, const TMap<FString, FString>& Values) const
{
	FPG2EventParameters Parameters{.Texts = Values};
	Parameters.Texts.Add(TEXT("windowstyle"), UPG2ControllerNewsBar::EntryTypeToString(Configuration.EntryType));
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(Event, Parameters);
}

void UPG2NewsBarWidget::OpenWindow()
{
	ContentWidget = GetPG2GameInstance()->GetControllerNewsBarWidgets()->CreateContentWidget(Configuration.EntryType);
	if (ContentWidget)
		ContentSlotRef->SetContent(ContentWidget);
	if (IPG2NewsBarContentInterface* Content = Cast<IPG2NewsBarContentInterface>(ContentWidget))
		Content->SetUp(Configuration);
	bWindowOpen = bSliding = true;
	SetShown(SlidingCanvasPanelRef, true);
	PlayAnimation(SlidingWidgetOpenAnimationRef);
	InteractiveButtonTextRef->SetString(GetText(TEXT("CAREER"), TEXT("HIDE")));
	SetShown(CloseButtonRef, false);
	// The back key closes the window first.
	if (GetHUD())
		GetHUD()->PushOpenWidget(InteractiveButtonRef);
}

void UPG2NewsBarWidget::CloseWindow()
{
	bWindowOpen = false;
	bSliding = true;
	PlayAnimation(SlidingWidgetCloseAnimationRef);
	InteractiveButtonTextRef->SetString(Configuration.InteractiveButtonText);
	SetShown(CloseButtonRef, Configuration.bXButton);
	if (GetHUD())
		GetHUD()->RemoveOpenWidget(InteractiveButtonRef);
}

void UPG2NewsBarWidget::SlidingAnimationEnded()
{
	bSliding = false;
	if (bWindowOpen)
		return;
	SetShown(SlidingCanvasPanelRef, false);
	if (ContentWidget)
		ContentWidget->RemoveFromParent();
	ContentWidget = nullptr;
}

void UPG2NewsBarWidget::HideAnimated()
{
	if (bHiding)
		return;
	bHiding = true;
	if (GetHUD())
		GetHUD()->RemoveOpenWidget(InteractiveButtonRef);
	SetShown(SlidingCanvasPanelRef, false);
	PlayAnimation(HideBarAnimationRef);
}

void UPG2NewsBarWidget::HidingAnimationEnded()
{
	GetPG2GameInstance()->GetControllerNewsBar()->HideNewsBar(false);
}
