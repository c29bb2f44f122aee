#include "OfferScreens/PG2ControllerOfferWidgets.h"

#include "Core/Console.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2OfferBaseParametric.h"
#include "OfferScreens/PG2OfferSale.h"
#include "OfferScreens/PG2OffersAggregatorWidget.h"
#include "OfferScreens/PG2PopupOffer.h"
#include "OfferScreens/PG2PopupOffersAggregator.h"
#include "Popups/PG2PopupController.h"
#include "Popups/SpecialOfferPopups.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2PlayerParameters.h"
#include "UMG/Common/PG2Image.h"
#include "World/Engine.h"

static const TCHAR* const FeatureSection = TEXT("FeatureOfferWidgets");

static const FAutoConsoleCommand ShowCommand(TEXT("offers.Show"),
	TEXT("Shows an offer at once: NAME, or nothing for all that are open to the player"),
	[](const TArray<FString>& Words)
	{
		const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
		if (Game && Words.IsEmpty())
			Game->GetControllerOfferWidgets()->ShowAggregator();
		else if (Game)
			Game->GetControllerOffers()->TryShowOffer({Words[0]}, true, false);
	});

UPG2ControllerOfferWidgets::UPG2ControllerOfferWidgets()
{
	OfferAggregatorWidgetClass = UPG2OffersAggregatorWidget::StaticClass();
	OfferParametricWidgetClass = UPG2OfferBaseParametric::StaticClass();
}

void UPG2ControllerOfferWidgets::Follow(UPG2ControllerOffers& Offers)
{
	if (!Offers.Screens.IsEmpty())
		return;
	Offers.Screens.Add(FShowOffer::CreateWeakLambda(this,
		[this](const FOfferRequest& Request)
		{
			const bool bShown = SpecialOfferPopups::Show(*GameInstance, Request);
			if (bShown)
				GameInstance->GetControllerOffers()->MarkOfferShown();
			return bShown;
		}));
	Offers.Screens.Add(FShowOffer::CreateUObject(this, &UPG2ControllerOfferWidgets::ShowOfferWidget));
	Offers.Screens.Add(FShowOffer::CreateUObject(this, &UPG2ControllerOfferWidgets::ShowOfferPopup));
}

FString UPG2ControllerOfferWidgets::GetLookName(const FString& OfferName)
{
	FString Name = OfferName;
	OfferName.Split(TEXT("-"), &Name, nullptr);
	return Name;
}

UClass* UPG2ControllerOfferWidgets::FindWidgetClass(const FString& OfferName) const
{
	if (GameInstance->GetControllerOffers()->IsParametric(OfferName))
		return OfferParametricWidgetClass;
	const TSoftClassPtr<UUserWidget>* Found = OfferWidgetClasses.Find(GetLookName(OfferName));
	return Found ? Found->LoadSynchronous() : nullptr;
}

bool UPG2ControllerOfferWidgets::HasOfferWidget(const FString& OfferName) const
{
	return FindWidgetClass(OfferName) != nullptr;
}

bool UPG2ControllerOfferWidgets::IsShownAsWidget(const FString& OfferName) const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("OfferWidgetsEnabled"), FeatureSection, true)
		&& HasOfferWidget(OfferName);
}

UPG2OfferBaseWidget* UPG2ControllerOfferWidgets::CreateOfferWidget(const FOfferRequest& Request) const
{
	auto* Widget =
		UPG2PopupWidget::Make<UPG2OfferBaseWidget>(GameInstance->GetMenuHUD(), FindWidgetClass(Request.Offer));
	if (Widget)
		Widget->SetupOffer(Request);
	return Widget;
}

bool UPG2ControllerOfferWidgets::ShowOfferWidget(const FOfferRequest& Request)
{
	const bool bWidget = Request.bFromEvent ? HasOfferWidget(Request.Offer) : IsShownAsWidget(Request.Offer);
	UPG2OfferBaseWidget* Widget = bWidget ? CreateOfferWidget(Request) : nullptr;
	if (Widget)
		Widget->Present();
	return Widget != nullptr;
}

const UPG2OfferBaseWidget* UPG2ControllerOfferWidgets::GetOfferLook(const FString& OfferName) const
{
	UClass* Class = FindWidgetClass(OfferName);
	return CastChecked<UPG2OfferBaseWidget>((Class ? Class : UPG2OfferBaseWidget::StaticClass())->GetDefaultObject());
}

bool UPG2ControllerOfferWidgets::ShowOfferPopup(const FOfferRequest& Request)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2PopupOffer* Popup = HUD ? UPG2PopupOffer::Create(HUD->RootObject, Request) : nullptr;
	if (!Popup)
		return false;
	HUD->GetPopupController()->ShowPopup(Popup, false);
	GameInstance->GetControllerOffers()->MarkOfferShown();
	return true;
}

int32 UPG2ControllerOfferWidgets::GetPriority(const FString& OfferName, int32 Place) const
{
	constexpr int32 NotBegun = 1000;
	const UPG2OfferSale* Sale = UPG2OfferSale::Create(GameInstance.Get(), OfferName);
	const int32 Left = Sale->GetMaxAds() - Sale->GetAdCounter();
	return Sale->GetAdCounter() > 0 && Left > 0 ? Left : NotBegun + Place;
}

bool UPG2ControllerOfferWidgets::IsOpen(const FString& OfferName) const
{
	const UPG2ControllerOffers& Offers = *GameInstance->GetControllerOffers();
	return Offers.IsOfferAvailable(OfferName) && !Offers.IsOver(OfferName);
}

TArray<FString> UPG2ControllerOfferWidgets::FindOpenOffers() const
{
	const TArray<FString> Listed =
		FPG2PlayerParameters(*GameInstance, TEXT("Seg_AggregatorOffersList")).GetTexts(TEXT("AggregatorOffersList"));
	TMap<FString, int32> Priorities;
	for (int32 Index = 0; Index < Listed.Num(); ++Index)
	{
		const FString Name = Listed[Index].TrimStartAndEnd();
		if (IsOpen(Name) && (HasOfferWidget(Name) || UPG2PopupOffer::HasLayout(Name)))
			Priorities.Add(Name, GetPriority(Name, Index));
	}
	TArray<FString> Names;
	Priorities.GetKeys(Names);
	Names.Sort([&Priorities](const FString& A, const FString& B) { return Priorities[A] < Priorities[B]; });
	return Names;
}

void UPG2ControllerOfferWidgets::TurnOffers(TArray<FString>& Names, int32& Current, int32 Step) const
{
	const FString Shown = Names[Current];
	Names.RemoveAll([&](const FString& Name) { return Name != Shown && !IsOpen(Name); });
	Current = (Names.IndexOfByKey(Shown) + Step + Names.Num()) % Names.Num();
}

void UPG2ControllerOfferWidgets::ShowAggregator()
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (OfferAggregatorWidget || !HUD)
		return;
	if (!GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("AggregatorWidgetEnabled"), FeatureSection))
	{
		UPG2PopupOffersAggregator* Popup = UPG2PopupOffersAggregator::Create(HUD->RootObject);
		if (!Popup)
			return;
		HUD->GetPopupController()->ShowPopup(Popup, false);
		return GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::OffersEntered);
	}
	OfferAggregatorWidget = UPG2PopupWidget::Make<UPG2OffersAggregatorWidget>(HUD, OfferAggregatorWidgetClass);
	if (!OfferAggregatorWidget)
		return;
	OfferAggregatorWidget->Present();
	OfferAggregatorWidget->Open();
}

void UPG2ControllerOfferWidgets::ApplyImageSpec(const FString& Spec, UPG2Image* Image)
{
	TArray<FString> Parts;
	if (!Image || Spec.ParseIntoArray(Parts, TEXT("@")) == 0)
		return;
	Image->SetRenderTransformAngle(0.0f);
	Image->ShowAtlasItem(Parts[0]);
	for (int32 Index = 1; Index < Parts.Num(); ++Index)
	{
		if (Parts[Index].StartsWith(TEXT("r=")))
			Image->SetRenderTransformAngle(FCString::Atof(*Parts[Index].RightChop(2)));
		else if (Parts[Index].StartsWith(TEXT("h=")))
			Image->SetCustomMaterialScalarAtRuntime(TEXT("HueShift"), FCString::Atof(*Parts[Index].RightChop(2)));
	}
}
