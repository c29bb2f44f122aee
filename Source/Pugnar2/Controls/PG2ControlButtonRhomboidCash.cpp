/*
 * Sells a list of steps, with the price in a container beside the part that is pressed. Step is
 * the index into prices and currencies, and a step past the end means that everything is bought.
 * Click notes the balance, lets the listeners act and goes on only if the money has become less or
 * nothing was due. After the last step the price slides towards the button and fades; SetPriceList
 * stops that and opens it again.
 */
#include "Controls/PG2ControlButtonRhomboidCash.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlRhomboid.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2CurrencyInfo.h"
#include "Shared/CurrencyLook.h"

// Parts of the button's width: the price, a gap, and what is pressed.
static constexpr float PriceWidth = 222.0f / 512.0f;
// In a button 512 wide the price takes 0 to 222 and the pressed part 266 to 512, with a gap of 44.
static constexpr float BuyStart = 266.0f / 512.0f;

void UPG2ControlButtonRhomboidCash::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText,
	const FString& NewBoughtText, const TArray<int32>& Prices, const TArray<ECurrencyType>& NewCurrencies)
{
	Super::Init(NewParent, LayoutName);
	CaptionString = CaptionText;
	BoughtText = NewBoughtText;
	// Panel, text and lines are its children, so one position and one alpha move and fade the
	// whole price.
	PriceContainer = UTWHUDObject::Create(this);
	PricePanel = MakePricePanel();
	PricePanel->Alpha = 0.66f;
	PriceText = UTWHUDTextBox::Create(PriceContainer, NAME_None, FString(),
		{.Font = ControlAssets::GetSecondMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	Background = UPG2ControlRhomboid::Create(this, NAME_None);
	Caption = UTWHUDTextBox::Create(this, NAME_None, CaptionText,
		{.Font = ControlAssets::GetMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	for (UTWHUDImage*& Line : Lines)
		Line = UTWHUDImage::Create(PriceContainer, NAME_None, ControlAssets::FindImage(TEXT("IT_line_adjustable")));
	SetColor(PaletteGreen);
	// SetPriceList comes last, since it writes to the price text and the caption and moves the
	// container.
	PlaceParts();
	SetPriceList(Prices, NewCurrencies);
}

UTWHUDObject* UPG2ControlButtonRhomboidCash::MakePricePanel()
{
	return UPG2ControlRectangle::Create(PriceContainer, NAME_None, PaletteDarkGrey);
}

void UPG2ControlButtonRhomboidCash::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	// The size can be set before the parts are made; Init places them itself afterwards.
	if (Caption)
		PlaceParts();
}

float UPG2ControlButtonRhomboidCash::GetPricePlace(bool bOpen) const
{
	return bOpen ? 0.0f : Size.X * BuyStart;
}

void UPG2ControlButtonRhomboidCash::PlaceParts()
{
	const FVector2D PriceSize = Size * FVector2D(PriceWidth, 1.0f);
	PriceContainer->SetSize(PriceSize);
	PricePanel->SetSize(PriceSize);
	PriceText->SetSize(PriceSize);
	for (int32 Edge = 0; Edge < 2; ++Edge)
	{
		const float Thickness = Lines[Edge]->GetSize().Y;
		Lines[Edge]->SetSize({PriceSize.X, Thickness});
		// Each line is centred on its edge: with a height of 60 and a thickness of 4 they start at
		// -2 and 58.
		Lines[Edge]->SetPosition({0.0f, PriceSize.Y * static_cast<float>(Edge) - Thickness * 0.5f});
	}
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Background), static_cast<UTWHUDObject*>(Caption)})
	{
		Part->SetPosition({Size.X * BuyStart, 0.0f});
		Part->SetSize({Size.X * (1.0f - BuyStart), Size.Y});
	}
}

void UPG2ControlButtonRhomboidCash::SetColor(const FLinearColor& Color)
{
	Background->SetColors(true, Color);
	for (UTWHUDImage* Line : Lines)
		Line->SetColor(Color);
}

void UPG2ControlButtonRhomboidCash::SetPriceList(
	const TArray<int32>& Prices, const TArray<ECurrencyType>& NewCurrencies, int32 NewStep)
{
	Prize = Prices;
	Currencies = NewCurrencies;
	// Tells a Click that is still running that a listener has brought new prices, whose step it
	// must not move on.
	bPricesAreNew = true;
	SetStep(NewStep);
	// It may have closed over the last of the old ones.
	for (const TCHAR* Closing : {TEXT("button collapse"), TEXT("button collapse2")})
		Owner->TweenManager->RemoveTweens(this, Closing);
	// The tweens have to be gone by now, or they would go on overwriting the position and alpha
	// that this sets. Without a price at this step the look stays as it is.
	if (Prize.IsValidIndex(Step))
		SetSelected(false);
}

void UPG2ControlButtonRhomboidCash::SetStep(int32 NewStep)
{
	// Negative steps become the first one. There is no upper limit, as a step past the last price
	// stands for everything bought.
	Step = FMath::Max(NewStep, 0);
	UpdatePriceText();
}

void UPG2ControlButtonRhomboidCash::SetPrice(int32 Price)
{
	if (Prize.IsValidIndex(Step))
		Prize[Step] = Price;
	UpdatePriceText();
}

ECurrencyType UPG2ControlButtonRhomboidCash::GetCurrency() const
{
	// A list of currencies shorter than the prices is filled up with coins.
	return Currencies.IsValidIndex(Step) ? Currencies[Step] : ECurrencyType::ECT_Coins;
}

/** What the player has; -1 for what can't be kept, such as a video to watch. */
static int32 GetBalance(const UTWHUDObject& Control, ECurrencyType Currency)
{
	const UPG2GameInstance* Game = Control.Owner ? Control.Owner->GetGameInstance<UPG2GameInstance>() : nullptr;
	const UPG2PlayerProfile* Profile = Game ? Game->GetPlayerProfile() : nullptr;
	if (!FPG2CurrencyInfo::Find(Currency))
		return INDEX_NONE;
	return Profile ? Profile->GetBalance(Currency) : 0;
}

bool UPG2ControlButtonRhomboidCash::CanAfford() const
{
	const int32 Balance = GetBalance(*this, GetCurrency());
	// What can't be kept counts as affordable, whatever the price.
	return Balance == INDEX_NONE || Balance >= GetPrice();
}

void UPG2ControlButtonRhomboidCash::UpdatePriceText()
{
	if (!Prize.IsValidIndex(Step))
		return;
	FString Price = FString::FromInt(GetPrice());
	// Contracts are few, so it also tells how many there are.
	if (GetCurrency() == ECurrencyType::ECT_BoxerContract)
		Price = FString::FromInt(GetBalance(*this, GetCurrency())) + TEXT("/") + Price;
	// With 3 contracts and a price of 2 it begins with "3/2".
	PriceText->SetText(Price + TEXT(" ") + FCurrencyLook::Find(GetCurrency()).Tag);
}

void UPG2ControlButtonRhomboidCash::ShowRewardedVideo()
{
	Caption->SetText(BoughtText + TEXT(" <watch_ad>"));
	PriceContainer->Alpha = 1.0f;
	SetPrice(0);
	// SetPrice writes a price text of its own, so this has to follow it.
	PriceText->SetText(NSLOCTEXT("LOTTERY", "FREE", "FREE").ToString());
}

void UPG2ControlButtonRhomboidCash::SetSelected(bool bSelected)
{
	Caption->SetText(bSelected ? BoughtText : CaptionString);
	// The place is set at once, without a tween: 0 when not selected, the start of the pressed
	// part when selected.
	PriceContainer->SetPositionX(GetPricePlace(!bSelected));
	PriceContainer->Alpha = bSelected ? 0.0f : 1.0f;
}

void UPG2ControlButtonRhomboidCash::Click()
{
	// Asked before the listeners take the money.
	const bool bBuys = CanAfford() && Alpha >= 1.0f && PriceContainer->Alpha >= 1.0f && Prize.IsValidIndex(Step);
	// Noted beforehand because listeners may change the step, the prices and the balance.
	const ECurrencyType Currency = GetCurrency();
	const int32 Balance = GetBalance(*this, Currency), Price = GetPrice();
	bPricesAreNew = false;
	// Runs even if the player can't pay, so listeners hear of those clicks as well.
	Super::Click();
	// They may have asked the player first, and he may have thought better of it.
	const bool bSold = Price <= 0 || GetBalance(*this, Currency) < Balance;
	// With 500 coins and a price of 200, a balance of 300 afterwards means sold, and one of still
	// 500 leaves the step alone. New prices have set their own step, which NextStep would skip.
	if (bBuys && bSold && !bPricesAreNew)
		NextStep();
}

void UPG2ControlButtonRhomboidCash::NextStep()
{
	// After the last step this equals the number of prices, so GetPrice gives 0 and further clicks
	// buy nothing.
	++Step;
	if (Prize.IsValidIndex(Step))
		UpdatePriceText();
	else if (bCollapseWhenBought)
		ShowEverythingBought();
}

void UPG2ControlButtonRhomboidCash::Fade(const TCHAR* TweenName, float* Value, float Target)
{
	// The tween gets the address of the value, so that has to be a field that outlives it, not a
	// local.
	Owner->TweenManager->AddOrReplaceTween(this, TweenName, Value, *Value, Target, {.Duration = 0.25f});
}

void UPG2ControlButtonRhomboidCash::ShowEverythingBought()
{
	// SetPriceList removes these two tweens by name, so the names have to match there.
	Fade(TEXT("button collapse"), &PriceContainer->Position.X, GetPricePlace(false));
	Fade(TEXT("button collapse2"), &PriceContainer->Alpha, 0.0f);
	if (bFadeOutWhenBought)
	{
		Fade(TEXT("button update"), &Alpha, 0.0f);
		bTouchable = false;
		// A button that fades away needs neither the new text nor the new colour.
		return;
	}
	if (bShowBoughtText)
		Caption->SetText(BoughtText);
	if (bRecolorWhenBought)
	{
		Caption->SetTextColor(PaletteLime);
		SetColor(PaletteMidGrey);
	}
}
