#include "EventScreens/PG2RTGFightScreenWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGFightButton.h"
#include "EventScreens/PG2RTGRectInfoWidget.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static const TCHAR* const Texts = TEXT("ROAD TO GLORY");

TArray<UPG2RTGFightButton*> UPG2RTGFightScreenWidget::GetButtons() const
{
	return {FightButton1, FightButton2, FightButton3, FightButton4};
}

int32 UPG2RTGFightScreenWidget::GetSetting(const TCHAR* Key) const
{
	return GetPG2GameInstance()->GetControllerOnlineSettings()->GetInt(Key, TEXT("RoadToGlory"));
}

void UPG2RTGFightScreenWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	int32 Level = 0;
	for (UPG2RTGFightButton* Button : GetButtons())
	{
		++Level;
		if (!Button)
			continue;
		Button->Setup(Level);
		Button->OnNotEnoughTokens.BindUObject(this, &UPG2RTGFightScreenWidget::ShowNotEnoughTokensText);
		Button->OnOfferClosed.BindUObject(this, &UPG2RTGFightScreenWidget::RefreshButtons);
	}
	SetText(TokensText, GetText(Texts, TEXT("TOKENS")));
	SetText(NotEnoughTokensText, GetText(Texts, TEXT("NOT_ENOUGH_TOKENS")));
	SetUpTokenPurchase();
	RefreshButtons();
}

void UPG2RTGFightScreenWidget::SetUpTokenPurchase()
{
	constexpr ECurrencyType Tokens = ECurrencyType::ECT_RoadToGloryToken;
	if (!TokenHCbutton)
		return;
	TokenCost = GetSetting(TEXT("TokenHcCost"));
	TokenAmount = GetSetting(TEXT("TokenHcAmount"));
	TokenHCbutton->SetupCurrency(Tokens, TokenAmount);
	TokenHCbutton->SetSpendCurrencyIcon(ECurrencyType::ECT_Gems);
	TokenHCbutton->SetCurrencyText(FString::FromInt(TokenCost));
	OnClick(TokenHCbutton, &UPG2RTGFightScreenWidget::OnBuyButtonWithHcRealeased);
	if (!TokenSmallIapButton || !TokenBigIapButton)
		return;
	OnClick(TokenSmallIapButton, &UPG2RTGFightScreenWidget::OnBuyButtonIapSmallRealeased);
	OnClick(TokenBigIapButton, &UPG2RTGFightScreenWidget::OnBuyButtonIapBigRealeased);
	GetPG2GameInstance()->GetControllerStore()->OnPricesReceived.AddUObject(
		this, &UPG2RTGFightScreenWidget::ShowTokenPacks);
	GetPG2GameInstance()->GetControllerShopMicropayments()->RequestPrices(SMBT_RTGTokens);
	TokenPacks = GetPG2GameInstance()->GetControllerShopMicropayments()->GetPacks(SMBT_RTGTokens);
	int32 Index = 0;
	for (UPG2ControllButtonRhomboidCash* Button : {TokenSmallIapButton, TokenBigIapButton})
	{
		if (!TokenPacks.IsValidIndex(Index))
			break;
		const FStoreItemData& Pack = TokenPacks[Index++];
		Button->SetupPriceFromStore(Pack.GetProductId());
		Button->SetupCurrency(Tokens, Pack.GetFullAmount());
	}
	ShowTokenPacks();
}

void UPG2RTGFightScreenWidget::NativeDestruct()
{
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
		Store->OnPricesReceived.RemoveAll(this);
	Super::NativeDestruct();
}

void UPG2RTGFightScreenWidget::ShowTokenPacks()
{
	const UPG2ControllerStore& Store = *GetPG2GameInstance()->GetControllerStore();
	const auto IsSold = [&](int32 Index)
	{ return TokenPacks.IsValidIndex(Index) && !Store.IsProductMissing(TokenPacks[Index].GetProductId()); };
	Show(TokenSmallIapButton, IsSold(0));
	Show(TokenBigIapButton, IsSold(1));
}

void UPG2RTGFightScreenWidget::BuyTokenPack(int32 Index)
{
	if (TokenPacks.IsValidIndex(Index)
		&& GetPG2GameInstance()->GetControllerShopMicropayments()->Buy(TokenPacks[Index]))
		OnTokenPurchaseStarted.ExecuteIfBound();
}

void UPG2RTGFightScreenWidget::RefreshButtons()
{
	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	SetText(TokensAmountText, FString::FromInt(GetPG2GameInstance()->GetPlayerProfile()->GetRoadToGloryTokens()));
	Show(NotEnoughTokensText, false);
	if (StageInfoRectWidget)
		StageInfoRectWidget->Show(TEXT("STAGE"), Road.GetStageText(Road.GetFightsCount()));
	if (DifficultyInfoRectWidget)
		DifficultyInfoRectWidget->Show(TEXT("DIFFICULTY"), Road.GetCurrentFightDifficultyLabel());
	for (UPG2RTGFightButton* Button : GetButtons())
	{
		if (!Button)
			continue;
		Show(Button, !Road.HasWonAllFights());
		Button->RefreshButton();
	}
}

void UPG2RTGFightScreenWidget::ShowNotEnoughTokensText()
{
	Show(NotEnoughTokensText, true);
}

void UPG2RTGFightScreenWidget::OnBuyButtonWithHcRealeased()
{
	UPG2PlayerProfileManager& Purse = *GetPG2GameInstance()->GetPlayerProfileManager();
	if (TokenCost < 1 || TokenAmount < 1
		|| !Purse.SpendCurrencyWithEvent(TokenCost, ECurrencyType::ECT_Gems, TEXT("RtgTokenPurchase"), TokenAmount))
		return;
	Purse.AddCurrency(TokenAmount, ECurrencyType::ECT_RoadToGloryToken, true, TEXT("RoadToGloryShop"));
	RefreshButtons();
}
