#pragma once

#include "UI/Widgets/UserWidget.h"
#include "ExtendedFacebookWebBrowser.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnWebBrowserUrlChanged, const FText&, Text);

/** Where a page would be shown. It knows the page's address; who has a real browser tells it of others. */
UCLASS()
class UOnlineSubsystemExtendedFacebookWebBrowser : public UWidget
{
	GENERATED_BODY()

public:
	UPROPERTY(BlueprintAssignable)
	FOnWebBrowserUrlChanged OnUrlChanged;
	UPROPERTY()
	FString InitialURL;
	UPROPERTY()
	bool bSupportsTransparency = false;

	/** Does nothing until the widget is on the screen. */
	UFUNCTION(BlueprintCallable)
	void LoadURL(const FString& NewURL);
	const FString& GetURL() const { return Url; }

protected:
	virtual void RebuildWidget() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	FString Url;
	bool bBuilt = false;
};

DECLARE_DELEGATE_OneParam(FOnWebPage, const FString& Url);

/** Shows a page all over its area and tells of each one that follows. */
UCLASS()
class UOnlineSubsystemExtendedFacebookWidget : public UUserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UOnlineSubsystemExtendedFacebookWebBrowser* WebBrowser;
	FOnWebPage OnPage;

	virtual void NativeOnInitialized() override;

private:
	UFUNCTION()
	void HandleOnUrlChanged(const FText& Text);
};
