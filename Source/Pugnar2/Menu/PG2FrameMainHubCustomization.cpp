#include "Menu/PG2FrameMainHubCustomization.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlTimer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

void UPG2FrameMainHubCustomization::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName, true);
	ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(this);
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	UTWHUDTextBox::Create(this, TEXT("area_text_customization"), GetText(TEXT("MAIN_MENU"), TEXT("MM CUSTOMIZATION")),
		{.Font = Assets->FontHandle72, .AdjustPosition = EHOAP_LEFT});
	RewardPreview = UPG2ControlReward::Create(this, TEXT("area_special_offer_item"));
	RewardPreview->SetHighlighted(true);

	SpecialOfferGroup = UTWHUDObject::Create(this);
	SpecialOfferGroup->SetSize(Size);
	UTWHUDTextBox::Create(SpecialOfferGroup, TEXT("area_text_special_offer"),
		GetText(TEXT("MAIN_MENU"), TEXT("SPECIAL OFFER")),
		{.Font = Assets->FontHandle52, .Alignment = TBA_Center | TBA_Bottom, .Color = PaletteGold});
	OfferTimer = UPG2ControlTimer::Create(
		SpecialOfferGroup, TEXT("area_time_offer_timer"), FLinearColor::White, true, TBA_Centered, 0.0f);
	OfferTimer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { Refresh(); });
	SpecialOfferGroup->SetActive(false);
	Notification = UTWHUDImage::Create(this, TEXT("icon_notification_customization"), INDEX_NONE, EHOAP_RIGHT);
	Notification->SetActive(false);
	// The button lies under all that now, which can't be touched.
	TouchArea->BringToFront();
}

const FCustomizable* UPG2FrameMainHubCustomization::ShowSpecialOffer()
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerSpecialOffer* Offers = Game->GetControllerSpecialOffer();
	const FSpecialOfferConfig* Offer = Offers && Offers->HasActiveOffer() ? Offers->GetActiveOffer() : nullptr;
	if (!Offer)
		return nullptr;
	OfferTimer->SetTime(static_cast<float>(Offers->GetSecondsLeft()));
	SpecialOfferGroup->SetActive(true);
	return Game->GetControllerItems()->FindItem(Offer->ItemUID);
}

void UPG2FrameMainHubCustomization::Refresh()
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	if (!Game || !Game->GetControllerItems())
		return;
	const FCustomizable* Before = ShownItem;
	SpecialOfferGroup->SetActive(false);
	const FCustomizable* Special = RefreshCount++ % 2 == 1 ? ShowSpecialOffer() : nullptr;
	ShownItem = Special ? Special : Game->GetControllerItems()->GetSpecialOfferCandidate(true);
	// An offer has words below its picture.
	RewardPreview->SetSize(RewardPreview->Layout.Size * (Special ? 0.8f : 1.0f));
	RewardPreview->AlignToX(this, 0.5f, 0.5f);
	if (ShownItem != Before)
		SetRewardItem(ShownItem);
}

void UPG2FrameMainHubCustomization::LeaveOutOwned()
{
	const UPG2FighterProfile* Fighter =
		Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile()->GetCurrentFighter();
	if (ShownItem && Fighter->HasItem(ShownItem->Category, ShownItem->ItemUID))
		Refresh();
}

void UPG2FrameMainHubCustomization::SetRewardItem(const FCustomizable* Item)
{
	if (Item)
		RewardPreview->SetRewardFromCode(TEXT("Item ") + Item->ItemUID);
}

void UPG2FrameMainHubCustomization::SetNotification(bool bShown)
{
	Notification->SetActive(bShown);
}
