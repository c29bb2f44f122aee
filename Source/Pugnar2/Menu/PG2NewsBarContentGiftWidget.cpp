#include "Menu/PG2NewsBarContentGiftWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/RichTextBlock.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2NewsBarContentGiftWidget::SetUp(const FNewsBarConfiguration& NewsBarConfiguration)
{
	Configuration = NewsBarConfiguration;
	WindowTitleTextRef->SetString(Configuration.WindowTitleText);
	WindowMainTextRef->SetString(Configuration.WindowMainText);
	BackgroundImageRef->ShowAtlasItem(Configuration.WindowBgImage);
	ClaimButtonRef->SetVisibility(Configuration.bClaimButton ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	ClaimButtonRef->OnReleased.AddUniqueDynamic(this, &UPG2NewsBarContentGiftWidget::ClaimButtonReleased);
	UpdateCaption();
}

void UPG2NewsBarContentGiftWidget::UpdateCaption()
{
	FString Caption = FText::FromStringTable(TEXT("LOTTERY"), TEXT("CLAIM")).ToString();
	if (Configuration.ClaimCurrency == TEXT("RV"))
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
	// Nobody shows videos yet.
	if (Configuration.ClaimCurrency == TEXT("RV"))
		return false;
	const ECurrencyType Currency =
		Configuration.ClaimCurrency == TEXT("SC") ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems;
	return GetPG2GameInstance()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
		Configuration.ClaimAmount, Currency, TEXT("NewsBar Gift Price"));
}

void UPG2NewsBarContentGiftWidget::ClaimButtonReleased()
{
	UPG2PlayerProfileManager* Purse = GetPG2GameInstance()->GetPlayerProfileManager();
	FNewsBarState& State = Purse->GetPlayerProfile()->GetNewsBar();
	// A quick finger comes twice before the bar has gone.
	if (State.bGiftClaimed || !Pay())
		return;
	PG2StoreUtils::GrantReward(*Purse, Configuration.Gift, TEXT("NewsBarGift"));
	State.bGiftClaimed = true;
	State.VideoCount = 0;
	Purse->GetPlayerProfile()->Save();
	GetPG2GameInstance()->GetControllerNewsBar()->HideNewsBar(true);
}
