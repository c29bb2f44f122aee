#include "OfferScreens/PG2OfferBaseParametric.h"

#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2StoreUtils.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

static const TCHAR* const ContentsEnding = TEXT("ParamBased");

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

TArray<FString> UPG2OfferBaseParametric::ParseContents(const TArray<FString>& Elements)
{
	return Elements.FilterByPredicate(
		[](const FString& Element)
		{
			FString Kind, Amount;
			if (!Element.Split(TEXT(" "), &Kind, &Amount) || FCString::Atoi(*Amount) <= 0)
				return false;
			return Kind.StartsWith(TEXT("Boost_"))
				|| PG2StoreUtils::ParseRewardType(Element) != EPG2RewardType::Unknown;
		});
}

UPG2OfferSale* UPG2OfferBaseParametric::MakeSale(const FString& OfferName) const
{
	return UPG2OfferSale::CreateParametric(GetPG2GameInstance(), OfferName, OfferName + ContentsEnding, Rewards);
}

void UPG2OfferBaseParametric::SetupOffer(const FOfferRequest& Request)
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const auto GetElements = [Game](const FString& Key)
	{
		TArray<FString> Elements;
		FPG2PlayerParameters(*Game).GetText(Key).ParseIntoArray(Elements, TEXT(","));
		for (FString& Element : Elements)
			Element = Element.TrimStartAndEnd();
		return Elements;
	};
	OfferId = Request.Offer;
	Rewards = ParseContents(GetElements(OfferId + ContentsEnding));
	Super::SetupOffer(Request);
	ShowVisuals(ParseVisuals(GetElements(GetVisualOfferName(OfferId))));
}

void UPG2OfferBaseParametric::ShowVisuals(const TMap<FString, FString>& Visuals)
{
	constexpr const TCHAR* Images[][2] = {{TEXT("bg"), TEXT("BGImage")}, {TEXT("center"), TEXT("AlterImage")},
		{TEXT("additional"), TEXT("AdditionalImage")}};
	constexpr const TCHAR* Blocks[][2] = {{TEXT("title"), TEXT("NameTextBlockRef")},
		{TEXT("desc"), TEXT("DescTextBlockRef")}, {TEXT("footer"), TEXT("FooterTextBlockRef")},
		{TEXT("toprighttext"), TEXT("AdditionalTextRefTopRightRef")}};
	for (const auto& [Key, ImageName] : Images)
	{
		if (const FString* Spec = Visuals.Find(Key))
		{
			UPG2Image* Image = Cast<UPG2Image>(GetWidgetFromName(ImageName));
			WidgetHelpers::Show(Image, true);
			UPG2ControllerOfferWidgets::ApplyImageSpec(*Spec, Image);
		}
	}
	for (const auto& [Key, BlockName] : Blocks)
	{
		if (const FString* Text = Visuals.Find(Key))
			ShowText(BlockName, GetText(TEXT("POPUPS"), **Text));
	}
	ShowBoxer(Visuals.FindRef(TEXT("boxer")), Visuals.FindRef(TEXT("boosttext")));
}
