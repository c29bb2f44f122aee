#include "OfferScreens/PG2OfferBaseParametric.h"

#include "Fighter/PG2Boost.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "OfferScreens/PG2BonusesFrameWidget.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Offers/PG2ControllerOffers.h"
#include "Shared/PG2PlayerParameters.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

FString UPG2OfferBaseParametric::GetVisualOfferName(const FString& OfferName)
{
	constexpr int32 EndingLength = 3;
	return OfferName.Contains(TEXT("_d")) ? OfferName.LeftChop(EndingLength) : OfferName;
}

TMap<FString, FString> UPG2OfferBaseParametric::ParseVisuals(const TArray<FString>& Elements)
{
	TMap<FString, FString> Visuals;
	for (const FString& Element : Elements)
	{
		FString Key, Value;
		if (Element.Split(TEXT("-"), &Key, &Value))
			Visuals.Add(Key, Value);
	}
	return Visuals;
}

void UPG2OfferBaseParametric::SetupOffer(const FOfferRequest& Request)
{
	Super::SetupOffer(Request);
	ShowVisuals(ParseVisuals(FPG2PlayerParameters(*GetPG2GameInstance()).GetTexts(GetVisualOfferName(OfferId))));
}

void UPG2OfferBaseParametric::ShowExtraRewards(const TMap<FString, FString>& Visuals)
{
	BonusFrameWidgetRef->SetFramed(!Visuals.Contains(TEXT("framenone")));
	constexpr const TCHAR* Lines[][3] = {{TEXT("noads"), TEXT("POPUPS"), TEXT("REMOVE ADS")},
		{TEXT("fightpack"), TEXT("FIGHTPACK"), TEXT("FIGHT PACK")}};
	for (const auto& [Key, Table, Text] : Lines)
	{
		if (!Visuals.Contains(Key))
			continue;
		BonusFrameWidgetRef->AddRow({{GetText(Table, Text)}});
		WidgetHelpers::Show(BonusFrameWidgetRef, true);
	}
}

void UPG2OfferBaseParametric::ShowVisuals(const TMap<FString, FString>& Visuals)
{
	constexpr const TCHAR* Images[][2] = {{TEXT("bg"), TEXT("BGImage")}, {TEXT("bgboxer"), TEXT("AlterImage")},
		{TEXT("boxer"), TEXT("AlterImage")}, {TEXT("center"), TEXT("AlterImage")},
		{TEXT("additional"), TEXT("AdditionalImage")}};
	constexpr const TCHAR* Blocks[][2] = {{TEXT("title"), TEXT("NameTextBlockRef")},
		{TEXT("desc"), TEXT("DescTextBlockRef")}, {TEXT("frametext"), TEXT("DiscriptionFrameTextBlockRef")},
		{TEXT("footer"), TEXT("FooterTextBlockRef")}, {TEXT("toprighttext"), TEXT("AdditionalTextRefTopRightRef")}};
	for (const auto& [Key, ImageName] : Images)
	{
		if (const FString* Spec = Visuals.Find(Key))
		{
			UPG2Image* Image = Cast<UPG2Image>(GetWidgetFromName(ImageName));
			WidgetHelpers::Show(Image, true);
			UPG2ControllerOfferWidgets::ApplyImageSpec(*Spec, Image);
		}
	}
	const FString Things = FString::FromInt(Sale->GetBoxers().Num() + Sale->GetClothes().Num());
	for (const auto& [Key, BlockName] : Blocks)
	{
		if (const FString* Text = Visuals.Find(Key))
			ShowText(BlockName, GetText(TEXT("POPUPS"), **Text).Replace(TEXT("<X>"), *Things));
	}
	if (BonusFrameWidgetRef)
		ShowExtraRewards(Visuals);
	if (const FBoost* Boost =
			GetPG2GameInstance()->GetControllerItems()->FindBoostByUID(Visuals.FindRef(TEXT("boosttext"))))
		ShowAbility(*Boost);
}
