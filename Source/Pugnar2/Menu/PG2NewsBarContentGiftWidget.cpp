#include "Menu/PG2NewsBarContentGiftWidget.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/RichTextBlock.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2NewsBarContentGiftWidget::SetUp(const FNewsBarConfiguration& NewsBarConfiguration)
{
	Configuration = NewsBarConfiguration;
	// It may have a price, and the player the thing.
	Configuration.Gift = ChooseReward(*GetPG2GameInstance(), Configuration.Gift);
	WindowTitleTextRef->SetString(Configuration.WindowTitleText);
	WindowMainTextRef->SetString(Configuration.WindowMainText);
	BackgroundImageRef->ShowAtlasItem(Configuration.WindowBgImage);
	if (RewardWidgetRef)
		RewardWidgetRef->SetupRewardFromString(Configuration.Gift);
	ClaimButtonRef->SetVisibility(Configuration.bClaimButton ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	OnRelease(ClaimButtonRef, &UPG2NewsBarContentGiftWidget::ClaimButtonReleased);
	AddPicture(TEXT("SC"), ECurrencyType::ECT_Coins);
	AddPicture(TEXT("HC"), ECurrencyType::ECT_Gems);
	AddPicture(TEXT("RVblack"), ECurrencyType::ECT_Ad);
	UpdateCaption();
}

void UPG2NewsBarContentGiftWidget::AddPicture(const TCHAR* PictureName, ECurrencyType Currency)
{
	UPG2Image* Picture = NewObject<UPG2Image>(this);
	Picture->ShowAtlasItem(FCurrencyLook::Find(Currency).Icon);
	ClaimButtonTextOrIconAndAmountRef->Images.Add(PictureName, Picture->Brush);
}

void UPG2NewsBarContentGiftWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	// The next video may still be on its way.
	ClaimButtonRef->SetIsEnabled(
		!IsForVideos() || GetPG2GameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_NewsBar));
}

void UPG2NewsBarContentGiftWidget::UpdateCaption()
{
	FString Caption = GetText(TEXT("LOTTERY"), TEXT("CLAIM"));
	if (IsForVideos())
		Caption += FString::Printf(TEXT(" <img id=\"RVblack\"/>%d/%d"),
			GetPG2GameInstance()->GetPlayerProfile()->GetNewsBar().VideoCount, Configuration.ClaimAmount);
	else if (!Configuration.ClaimCurrency.IsEmpty())
		Caption += FString::Printf(TEXT(" <img id=\"%s\"/>%d"),
			Configuration.ClaimCurrency == TEXT("SC") ? TEXT("SC") : TEXT("HC"), Configuration.ClaimAmount);
	ClaimButtonTextOrIconAndAmountRef->SetText(FText::FromString(Caption));
}

bool UPG2NewsBarContentGiftWidget::Pay() const
{
	if (Configuration.ClaimCurrency.IsEmpty())
		return true;
	// As the button shows it.
	const ECurrencyType Currency =
		Configuration.ClaimCurrency == TEXT("SC") ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems;
	return GetPG2GameInstance()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
		Configuration.ClaimAmount, Currency, TEXT("NewsBar Gift Price"));
}

void UPG2NewsBarContentGiftWidget::ClaimButtonReleased()
{
	// A quick finger comes twice before the bar has gone.
	if (!Configuration.bClaimButton || GetPG2GameInstance()->GetPlayerProfile()->GetNewsBar().bGiftClaimed)
		return;
	if (IsForVideos())
		WatchVideo();
	else if (Pay())
		GiveGift();
}

void UPG2NewsBarContentGiftWidget::WatchVideo()
{
	UPG2ControllerAds& Ads = *GetPG2GameInstance()->GetControllerAds();
	if (!Ads.CanShowAd(ERVPlacement::ERV_NewsBar))
		return GetHUD()->ShowPopupNoVideo();
	const auto OnFinished = [this](ERVPlacement, bool bWatched)
	{
		UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
		GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(
			TEXT("NewsBarGift"), {.Texts = {{TEXT("success"), bWatched ? TEXT("true") : TEXT("false")}}});
		if (bWatched && ++Profile.GetNewsBar().VideoCount >= Configuration.ClaimAmount)
			return GiveGift();
		Profile.Save();
		UpdateCaption();
	};
	Ads.ShowRewardedVideo(ERVPlacement::ERV_NewsBar, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2NewsBarContentGiftWidget::GiveGift()
{
	UPG2PlayerProfileManager* Purse = GetPG2GameInstance()->GetPlayerProfileManager();
	FNewsBarState& State = Purse->GetPlayerProfile()->GetNewsBar();
	PG2StoreUtils::GrantReward(*Purse, Configuration.Gift, TEXT("NewsBarGift"));
	State.bGiftClaimed = true;
	State.VideoCount = 0;
	Purse->GetPlayerProfile()->Save();
	GetPG2GameInstance()->GetControllerNewsBar()->HideNewsBar(true);
}
