#include "OfferScreens/PG2PopupOffersAggregator.h"

#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2PopupOffer.h"

UPG2PopupOffersAggregator* UPG2PopupOffersAggregator::Create(UTWHUDObject* Parent)
{
	const UPG2GameInstance* Game = Parent->Owner->GetGameInstance<UPG2GameInstance>();
	const TArray<FString> Names = Game->GetControllerOfferWidgets()->FindOpenOffers().FilterByPredicate(
		[](const FString& Name) { return UPG2PopupOffer::HasLayout(Name); });
	if (Names.IsEmpty())
		return nullptr;
	UPG2PopupOffersAggregator* Aggregator = NewObject<UPG2PopupOffersAggregator>();
	Aggregator->Init(Parent, Names);
	return Aggregator;
}

void UPG2PopupOffersAggregator::Init(UTWHUDObject* NewParent, const TArray<FString>& Names)
{
	Super::Init(NewParent);
	OfferNames = Names;
	UPG2HUDAssets::Get()->AppendLayoutPopupOffersAggregator(LayoutsArray);
	SetSize(Owner->GetScreenSize());
	ArrowsLayer = UTWHUDObject::Create(this);
	ArrowsLayer->SetSize(Size);
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_2"), TEXT("button_arrow_gray_h_2"), -1);
	MakeArrow(TEXT("area_touch_button_arrow_gray_h_1"), TEXT("button_arrow_gray_h_1"), 1);
	MakeDots();
	ShowCurrentOffer();
}

void UPG2PopupOffersAggregator::MakeArrow(const TCHAR* TouchArea, const TCHAR* PictureArea, int32 Step)
{
	UTWHUDButton* Arrow = UTWHUDButton::Create(ArrowsLayer, TouchArea);
	UTWHUDImage::Create(Arrow, PictureArea);
	Arrow->OnReleased.AddWeakLambda(this, [this, Step](UTWHUDButton*) { Turn(Step); });
}

float UPG2PopupOffersAggregator::GetDotPlace(int32 Index) const
{
	const float Step = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_dot_2")).Position.X
		- UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_dot_1")).Position.X;
	return FMath::Abs(Step) * static_cast<float>(Index);
}

void UPG2PopupOffersAggregator::MakeDots()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const FVector2D DotSize = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_dot_1")).Size;
	const auto MakeDot = [&](const TCHAR* Picture, int32 Index)
	{
		UTWHUDImage* Dot = UTWHUDImage::Create(DotsRow, NAME_None, Assets->GetImageId(Picture));
		Dot->SetSize(DotSize);
		Dot->SetPosition({GetDotPlace(Index), 0.0f});
		return Dot;
	};
	DotsRow = UTWHUDObject::Create(ArrowsLayer, TEXT("area_dots"));
	const float Middle = DotsRow->GetPosition().X + DotsRow->GetSize().X * 0.5f;
	DotsRow->SetPositionX(Middle - (GetDotPlace(OfferNames.Num() - 1) + DotSize.X) * 0.5f);
	for (int32 Index = 0; Index < OfferNames.Num(); ++Index)
		MakeDot(TEXT("IT_dot_inactive"), Index);
	ActiveDot = MakeDot(TEXT("IT_dot_active"), 0);
}

void UPG2PopupOffersAggregator::ShowCurrentOffer()
{
	if (CurrentPopup)
		CurrentPopup->Destroy();
	FOfferRequest Request;
	Request.Offer = OfferNames[CurrentIndex];
	Request.Trigger = EOfferTrigger::OffersAggregator;
	Request.Place = UPG2ControllerOffers::GetOfferTriggerName(EOfferTrigger::OffersAggregator);
	Request.OnClosed = FSimpleDelegate::CreateUObject(this, &UPG2PopupOffersAggregator::Hide);
	CurrentPopup = UPG2PopupOffer::Create(this, Request);
	ArrowsLayer->BringToFront();
	Owner->TweenManager->AddOrReplaceTween(ActiveDot, TEXT("ActiveDotMovement"), &ActiveDot->Position.X,
		ActiveDot->Position.X, GetDotPlace(CurrentIndex),
		{.Duration = 0.25f, .Method = InterpolationMethod_Smoothstep});
}

void UPG2PopupOffersAggregator::Turn(int32 Step)
{
	if (CurrentPopup->IsBusy())
		return;
	const int32 DotCount = OfferNames.Num();
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOfferWidgets()->TurnOffers(OfferNames, CurrentIndex, Step);
	if (OfferNames.Num() < DotCount)
	{
		DotsRow->Destroy();
		MakeDots();
	}
	ShowCurrentOffer();
}

void UPG2PopupOffersAggregator::OnCloseRequested()
{
	CurrentPopup->OnCloseRequested();
}

void UPG2PopupOffersAggregator::Hide()
{
	Dismiss();
}

void UPG2PopupOffersAggregator::SetPopupActive(bool bNewActive)
{
	Super::SetPopupActive(bNewActive);
	CastChecked<APG2HUD>(Owner)->GetNavigation()->SetTopBarShown(!bNewActive);
}
