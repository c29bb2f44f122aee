#include "UMG/Common/PG2ControllButtonRhomboidCash.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Shared/CurrencyLook.h"
#include "Store/PG2ControllerStore.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/SizeBox.h"
#include "UI/Widgets/Spacer.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2PriceLoaderWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

FString UPG2ControllButtonRhomboidCash::GetCurrencyIcon(ECurrencyType Kind, bool bGold)
{
	// Without a currency it is a refill of condition.
	if (Kind == ECurrencyType::ECT_None)
		return bGold ? TEXT("IT_condition_gold") : TEXT("IT_condition_bronze");
	return FCurrencyLook::Find(Kind).Icon;
}

void UPG2ControllButtonRhomboidCash::ShowValue(bool bShown, const FString& Text)
{
	Show(ValueTextBlockRef, bShown);
	SetText(ValueTextBlockRef, Text);
}

void UPG2ControllButtonRhomboidCash::SetupCurrency(ECurrencyType Kind, int32 Value, int32 Extra)
{
	Show(CurrencySB, true);
	const FString Icon = GetCurrencyIcon(Kind, Extra >= 1);
	if (Icon.IsEmpty())
		return;
	Show(IconBgHorizontalBox, Kind == ECurrencyType::ECT_None || Kind == ECurrencyType::ECT_RoadToGloryToken);
	if (CurrencyImageRef)
		CurrencyImageRef->ShowAtlasItem(Icon);
	if (Kind == ECurrencyType::ECT_None)
		ShowValue(false);
	else if (Kind != ECurrencyType::ECT_Ad)
		ShowValue(true, FString::FromInt(Value));
	else
		ShowValue(Extra != 1, Extra >= 2 ? FString::Printf(TEXT("%d/%d"), Value, Extra) : FString::FromInt(Extra));
}

void UPG2ControllButtonRhomboidCash::SetSpendCurrencyIcon(ECurrencyType Kind)
{
	Show(CurrenySpendImage, true);
	if (CurrenySpendImage)
		CurrenySpendImage->ShowAtlasItem(GetCurrencyIcon(Kind));
}

void UPG2ControllButtonRhomboidCash::SetCurrencyText(const FString& Text)
{
	SetText(CurrencyTextBlockRef, Text);
	Show(CurrencySpacer, !Text.IsEmpty());
}

void UPG2ControllButtonRhomboidCash::SetupPriceFromStore(const FString& InProductId, bool bFlag)
{
	SetCurrencyText(FString());
	ProductId = InProductId;
	Show(CurrenySpendImage, false);
	Show(IconBgHorizontalBox, false);
	if (!PriceLoader)
		return;
	Show(PriceLoader, true);
	PriceLoader->OnPriceAvailable.RemoveAll(this);
	PriceLoader->OnPriceAvailable.AddUObject(this, &UPG2ControllButtonRhomboidCash::OnPriceLoaded);
	PriceLoader->StartLoading(ProductId, bFlag);
}

void UPG2ControllButtonRhomboidCash::OnPriceLoaded()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerStore* Store = Game ? Game->GetControllerStore() : nullptr;
	SetCurrencyText(Store ? Store->GetProductDisplayPrice(ProductId) : FString());
}
