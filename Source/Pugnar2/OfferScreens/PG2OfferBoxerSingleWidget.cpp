#include "OfferScreens/PG2OfferBoxerSingleWidget.h"

#include "Fighter/PG2Boost.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2OfferBoxerSingleWidget::SetBoxer(const FCustomizable& Boxer)
{
	using WidgetHelpers::SetText;
	Initialize();
	const UPG2ControllerItems& Items = *GetPG2GameInstance()->GetControllerItems();
	const FBoost* Ability = Boxer.ResolvedBoost;
	if (BoxerImage)
		BoxerImage->ShowAtlasItem(UPG2ShopItemWidget::FindBoxerPicture(Boxer));
	SetText(NameTextBlockRef, Items.GetItemDisplayName(Boxer));
	for (UPG2TextBlock* Line :
		{DescriptionLine1TextBlockRef, DescriptionLine2TextBlockRef, DescriptionLine3TextBlockRef})
		WidgetHelpers::Show(Line, Ability != nullptr);
	if (!Ability)
		return;
	SetText(DescriptionLine1TextBlockRef, GetText(TEXT("POPUPS"), TEXT("SPECIAL_ABILITY")));
	SetText(DescriptionLine2TextBlockRef, Items.GetBoostDisplayName(*Ability));
	SetText(DescriptionLine3TextBlockRef, Items.GetItemDescription(Boxer));
}
