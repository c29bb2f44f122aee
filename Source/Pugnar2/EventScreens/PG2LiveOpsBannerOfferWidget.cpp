#include "EventScreens/PG2LiveOpsBannerOfferWidget.h"

#include "Events/EventOffers.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "EventScreens/PG2LiveOpsWidget.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/ConfigSection.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
struct FLine
{
	const TCHAR* Table;
	const TCHAR* Key;
};

/** What is known of the game's own offers. */
struct FKnownOffer
{
	const TCHAR* Name;
	FLine Lines[4];
};
const FKnownOffer KnownOffers[] = {
	{TEXT("BoostsOffer"), {{TEXT("POPUPS"), TEXT("BE MORE PREPARED")}, {TEXT("POPUPS"), TEXT("GET BOOSTS")}}},
	{TEXT("LotteryCardsOffer"), {{TEXT("POPUPS"), TEXT("TRY YOUR LUCK")}, {TEXT("POPUPS"), TEXT("BUY LOTTERY CARDS")}}},
	{TEXT("MicroSubscriptionOffer"),
		{{TEXT("STORE"), TEXT("TEXT_UNLIMITED")}, {TEXT("POPUPS"), TEXT("ENERGY")},
			{TEXT("POPUPS"), TEXT("UNLIMITED_ENERGY_REFILL")}, {TEXT("POPUPS"), TEXT("NO_ADS")}}},
	{TEXT("TripleChampOffer"), {{TEXT("POPUPS"), TEXT("TRIPLE_CHAMP")}, {TEXT("POPUPS"), TEXT("ONE_TIME_OFFER")}}},
};

void ShowPicture(UPG2Image* Image, const FString& AtlasItem)
{
	if (!Image)
		return;
	Show(Image, !AtlasItem.IsEmpty());
	if (!AtlasItem.IsEmpty())
		Image->ShowAtlasItem(AtlasItem);
}
}

void UPG2LiveOpsBannerOfferWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(RefreshTextRef, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG REFRESH")));
	SetText(SetTextRef, GetText(TEXT("POPUPS"), TEXT("SET")));
	SetText(BonusTextRef, GetText(TEXT("POPUPS"), TEXT("BONUS")));
	OnClick(ExclusiveOfferButtonRef, &UPG2LiveOpsBannerOfferWidget::OfferButtonReleased);
	OnClick(ExclusiveOfferAreaButtonRef, &UPG2LiveOpsBannerOfferWidget::OfferButtonReleased);
	OnClick(RefreshButtonRef, &UPG2LiveOpsBannerOfferWidget::RefreshButtonReleased);
}

void UPG2LiveOpsBannerOfferWidget::ShowOffer(const FString& Offer)
{
	OfferName = Offer;
	FillBannerStrings();
	ShowPictures();
}

void UPG2LiveOpsBannerOfferWidget::SetAvailable(bool bAvailable)
{
	Show(ExclusiveOfferButtonRef, bAvailable);
	if (ExclusiveOfferAreaButtonRef)
		ExclusiveOfferAreaButtonRef->SetVisibility(
			bAvailable ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	Show(OfferBlinkingFrameWidgetRef, bAvailable);
	Show(ExclusiveOfferDimmingImageRef, !bAvailable);
}

void UPG2LiveOpsBannerOfferWidget::FillBannerStrings()
{
	const FKnownOffer* const End = std::end(KnownOffers);
	const FKnownOffer* Known = std::find_if(std::begin(KnownOffers), End,
		[this](const FKnownOffer& Offer) { return OfferName.Equals(Offer.Name, ESearchCase::IgnoreCase); });
	TArray<FString> Strings;
	FString ButtonText;
	if (Known != End)
	{
		for (const FLine& Line : Known->Lines)
		{
			if (Line.Key)
				Strings.Add(GetText(Line.Table, Line.Key));
		}
		ButtonText = GetText(TEXT("LIVE OPS"), TEXT("CHECK"));
	}
	else
	{
		const UPG2ControllerOnlineSettings& Online = *GetPG2GameInstance()->GetControllerOnlineSettings();
		const FConfigSection Settings(Online, OfferName);
		for (const FString& Key :
			Settings.GetStringArray(TEXT("Texts"), TEXT("FIGHT_TO_BE_THE_BEST, GET_INDEPENDENCE_SET")))
			Strings.Add(Online.GetGlossetText(TEXT("POPUPS"), Key));
		ButtonText =
			Online.GetGlossetText(TEXT("POPUPS"), Settings.GetString(TEXT("BannerButtonText"), TEXT("GET NOW!")));
	}
	if (ExclusiveOfferButtonRef)
		ExclusiveOfferButtonRef->SetButtonText(ButtonText);
	SetBannerStrings(Strings);
}

void UPG2LiveOpsBannerOfferWidget::SetBannerStrings(const TArray<FString>& BannerStrings)
{
	TArray<FString> Rest = BannerStrings;
	if (!Rest.IsEmpty())
		Rest.RemoveAt(0);
	SetText(HeadlineTextRef, BannerStrings.IsEmpty() ? FString() : BannerStrings[0]);
	SetText(DescriptionTextRef, FString::Join(Rest, TEXT("\n")));
}

void UPG2LiveOpsBannerOfferWidget::ShowPictures()
{
	const UPG2ControllerOnlineSettings& Settings = *GetPG2GameInstance()->GetControllerOnlineSettings();
	const FString Section = TEXT("LiveOpsOffer_") + OfferName;
	ShowPicture(WavingFlagRef, Settings.GetString(TEXT("OfferFlagImage"), Section));
	constexpr int32 Endless = 0;
	if (Settings.GetBool(TEXT("OfferFlagWaving"), Section))
		PlayAnimation(FlagWavingAnimationRef, 0.0f, Endless);
	FString Background = Settings.GetString(TEXT("OfferBGImage"), Section);
	UClass* const Template = GetPG2GameInstance()->GetControllerLiveOpsWidgets()->LiveOpsBannerOfferTemplate;
	const bool bCustom = GetClass() != Template;
	if (Background.IsEmpty() && bCustom && Settings.GetBool(TEXT("UseImageFromOffer"), Section))
		Background = Settings.GetString(TEXT("Bg"), OfferName);
	// Others have one of their own.
	if (!bCustom || !Background.IsEmpty())
		ShowPicture(BGImageRef, Background);
	Show(SetBonusOverlay, Settings.GetBool(TEXT("SetBonusShow"), Section));
	if (BoxerRewardsImageRef)
		BoxerRewardsImageRef->SetRenderTranslation(
			{Settings.GetFloat(TEXT("OfferRewardsImageXAnchorOffset"), Section, 0.0f), 0.0f});
	if (!Settings.GetBool(TEXT("UseTemplateBannerOffer"), Section, true))
		return;
	ShowPicture(BoxerOfferImageRef, Settings.GetString(TEXT("OfferMainImage"), Section));
	ShowPicture(BoxerRewardsImageRef, Settings.GetString(TEXT("OfferRewardsImage"), Section));
}

void UPG2LiveOpsBannerOfferWidget::ShowRefreshPrice(int32 Amount, const TCHAR* Picture, bool bVideo, bool bUseful)
{
	if (!RefreshButtonRef)
		return;
	RefreshButtonRef->SetVisibility(Amount < 1 ? ESlateVisibility::Collapsed
			: bUseful						   ? ESlateVisibility::Visible
											   : ESlateVisibility::HitTestInvisible);
	RefreshButtonRef->SetRenderOpacity(bUseful ? 1.0f : 0.4f);
	SetText(CurrencyAmountTextRef, FString::FromInt(Amount));
	Show(CurrencyAmountTextRef, !bVideo);
	if (CurrencyImageRef && Picture)
		CurrencyImageRef->ShowAtlasItem(Picture);
}

void UPG2LiveOpsBannerOfferWidget::OfferButtonReleased()
{
	const TWeakObjectPtr<UPG2LiveOpsWidget> Screen = LiveOpsWidget;
	// Whoever has bought it sees the next.
	const auto OnClosed = [Screen] { Screen.IsValid() ? Screen->SetOfferLook() : void(); };
	if (FEventOffers::Show && FEventOffers::Show(OfferName, EOfferTrigger::LiveOpsMainScreen, OnClosed))
		GetPG2GameInstance()->PrintMessage(TEXT("Offer can be shown"));
}

void UPG2LiveOpsBannerOfferWidget::RefreshButtonReleased()
{
	LiveOpsWidget->RefreshOffer();
}
