#include "OfferScreens/PG2PopupPrefightStorePack.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"

static int32 GetBalance(const UTWHUDObject* Object, bool bDiamonds)
{
	return Cast<APG2HUD>(Object->Owner)
		->GetPlayerProfileManager()
		->GetCurrencyAmount(bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins);
}

bool UPG2PopupPrefightStorePack::CheckMoney(UTWHUDObject* Parent, bool bDiamonds, int32 Price)
{
	if (GetBalance(Parent, bDiamonds) >= Price)
		return true;
	UPG2PopupPrefightStorePack* Popup = Create(Parent);
	Popup->Setup(bDiamonds, Price);
	Cast<APG2HUD>(Parent->Owner)->GetPopupController()->ShowPopup(Popup, false);
	return false;
}

void UPG2PopupPrefightStorePack::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	Assets->AppendLayoutPopupNotEnoughCurrency(LayoutsArray);
	KeepTogether();
	SetSize(Owner->GetScreenSize());
	UPG2MenuPanel::MakeTileFace(UTWHUDObject::Create(this, TEXT("area_popup_bg")));
	const auto MakeLight = [this, Assets](const TCHAR* Picture, float Scale)
	{
		UTWHUDImage* Light = UTWHUDImage::Create(this, TEXT("area_popup_bg"), Assets->GetImageId(Picture));
		const FVector2D Middle = Light->GetPosition() + Light->GetSize() * 0.5f;
		Light->SetSize(Light->GetSize() * Scale);
		Light->SetPosition(Middle - Light->GetSize() * 0.5f);
		return Light;
	};
	Glow = MakeLight(TEXT("IT_career_event_icon_active_glow"), 2.0f);
	Rays = MakeLight(TEXT("IT_background_splendor"), 1.7f);
	Rays->Alpha = 0.7f;
	Rays->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Rays, TEXT("LightsRotation9"), &Rays->Angle, 0.0f, 360.0f,
		{.Duration = 16.0f, .LoopMode = TweenLoopMode_Repeat});
	UPG2ControlFrameHeader::Create(this, TEXT("area_header"), 2, GetText(TEXT("POPUPS"), TEXT("POP IMPORTANT")));
	TitleText = UTWHUDTextBox::Create(this, TEXT("area_text_des_1"), FString(),
		{.Font = Assets->FontHandle72, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteWhite});
	QuestionText = UTWHUDTextBox::Create(this, TEXT("area_text_des_2"), GetText(TEXT("POPUPS"), TEXT("NEEDMORE")),
		{.Font = Assets->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	Icon = UTWHUDImage::Create(this, TEXT("area_icon"));
	const auto MakeButton = [this](const TCHAR* Area, const TCHAR* Key, const FLinearColor& Color)
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, GetText(TEXT("PAUSE"), Key));
		Button->SetColor(Color);
		return Button;
	};
	MakeButton(TEXT("area_btn_no"), TEXT("PAUSE NO"), PaletteMidGrey)
		->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Dismiss(); });
	YesButton = MakeButton(TEXT("area_btn_yes"), TEXT("YES"), PaletteRed);
	YesButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			BuyPack();
			Dismiss();
		});
}

void UPG2PopupPrefightStorePack::Setup(bool bDiamonds, int32 Price)
{
	constexpr FLinearColor Violet(0.2f, 0.12f, 0.4f);
	TitleText->SetText(GetText(TEXT("POPUPS"), bDiamonds ? TEXT("NOTENOUGHDIAMONDS") : TEXT("YOUDONTHAVECOINS")));
	Icon->SetImageIndex(
		UPG2HUDAssets::Get()->GetImageId(bDiamonds ? TEXT("IT_hc_big") : TEXT("IT_sc_big")), false, true);
	Glow->SetColor(bDiamonds ? FLinearColor(0.5f, 0.5f, 0.9f, 0.5f) : Violet);
	Rays->SetColor(bDiamonds ? FLinearColor(0.09f, 0.33f, 0.58f, 0.7f) : Violet);
	UPG2ControllerShopMicropayments* Shop =
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerShopMicropayments();
	if (!Shop)
		return;
	const int32 Type = bDiamonds ? SMBT_Diamonds : SMBT_Coins;
	Shop->RequestPrices(Type);
	Pack = Shop->FindSmallestPack(Type, Price - GetBalance(this, bDiamonds));
	// What costs money, the platform's store asks for by itself.
	if (Pack && Pack->IsSoldForGameMoney())
		ShowPrice();
}

void UPG2PopupPrefightStorePack::ShowPrice()
{
	const UPG2ControllerShopMicropayments& Shop =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetControllerShopMicropayments();
	QuestionText->SetText(GetText(TEXT("POPUPS"), TEXT("NEEDMORE")) + TEXT(" ")
		+ FString::FormatAsNumber(Pack->GetFullAmount()) + TEXT(" ")
		+ FCurrencyLook::Find(Shop.GetPackCurrency(*Pack)).SmallTag);
	YesButton->SetCaption(GetText(TEXT("PAUSE"), TEXT("YES")) + TEXT("  ") + Pack->GetGamePriceText());
}

void UPG2PopupPrefightStorePack::BuyPack()
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	if (!Pack || !Game->GetControllerStore())
		return;
	Game->GetControllerStore()->AddPurchaseListener(Pack->GetProductId(), TEXT("Prefight"));
	Game->GetControllerShopMicropayments()->Buy(*Pack);
}
