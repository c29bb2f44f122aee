#include "ExtendedFacebookWebBrowser.h"

#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/CanvasPanelSlot.h"
#include "UI/Widgets/WidgetTree.h"

void UOnlineSubsystemExtendedFacebookWebBrowser::LoadURL(const FString& NewURL)
{
	if (!bBuilt || Url.Equals(NewURL))
		return;
	Url = NewURL;
	OnUrlChanged.Broadcast(FText::FromString(Url));
}

void UOnlineSubsystemExtendedFacebookWebBrowser::RebuildWidget()
{
	bBuilt = true;
	LoadURL(InitialURL);
}

void UOnlineSubsystemExtendedFacebookWebBrowser::ReleaseSlateResources(bool bReleaseChildren)
{
	Super::ReleaseSlateResources(bReleaseChildren);
	bBuilt = false;
	Url.Empty();
}

void UOnlineSubsystemExtendedFacebookWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	UPanelWidget* Root = Cast<UPanelWidget>(WidgetTree->RootWidget);
	if (!Root)
		WidgetTree->RootWidget = Root = WidgetTree->ConstructWidget<UCanvasPanel>(
			UCanvasPanel::StaticClass(), TEXT("RootWidget"));
	WebBrowser = WidgetTree->ConstructWidget<UOnlineSubsystemExtendedFacebookWebBrowser>(
		UOnlineSubsystemExtendedFacebookWebBrowser::StaticClass(), TEXT("WebBrowser"));
	if (UCanvasPanelSlot* Slot = Cast<UCanvasPanelSlot>(Root->AddChild(WebBrowser)))
	{
		Slot->SetAnchors(FAnchors(0.0f, 0.0f, 1.0f, 1.0f));
		Slot->SetOffsets(FMargin());
	}
	WebBrowser->OnUrlChanged.AddUniqueDynamic(this, &UOnlineSubsystemExtendedFacebookWidget::HandleOnUrlChanged);
}

void UOnlineSubsystemExtendedFacebookWidget::HandleOnUrlChanged(const FText& Text)
{
	OnPage.ExecuteIfBound(Text.ToString());
}
