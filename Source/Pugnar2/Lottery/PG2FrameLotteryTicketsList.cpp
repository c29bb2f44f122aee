#include "Lottery/PG2FrameLotteryTicketsList.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2FrameLotteryCard.h"

void UPG2FrameLotteryTicketsList::Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewHorizontal)
{
	Super::Init(NewParent, LayoutName);
	bHorizontal = bNewHorizontal;
	if (bHorizontal)
		ScaleWidthByHUDFactor();
	Scrollbox = UPG2ControlStandardScrollbox::Create(this, NAME_None, bHorizontal);
	Scrollbox->SetSize(Size);
	Scrollbox->SetGradientsHidden(true);
	UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	if (!Lottery)
		return;
	Lottery->OnCardsChanged.AddUObject(this, &UPG2FrameLotteryTicketsList::Refresh, true);
	const TArray<FString>& Decks = Lottery->GetDeckNames();
	for (int32 Index = Decks.Num() - 1; Index >= 0; --Index)
	{
		if (Lottery->FindDeck(Decks[Index])->bEnabled || Lottery->GetCardCount(Decks[Index]) > 0)
			MakeTicket(Decks[Index]);
	}
	Refresh(false);
}

void UPG2FrameLotteryTicketsList::MakeTicket(const FString& DeckName)
{
	const FString Start = bHorizontal ? TEXT("area_cards_h_scrollbox_") : TEXT("area_cards_scrollbox_");
	FLotteryTicketFrame Ticket{.DeckName = DeckName};
	Ticket.Button = UTWHUDButton::Create(Scrollbox->ScrollArea, FName(Start + TEXT("card_button")));
	// Dark enough for the number on it.
	const FLinearColor Face =
		(UPG2DailyLotteryManager::Get()->FindDeck(DeckName)->DeckColor * 0.3f).CopyWithNewOpacity(0.85f);
	UPG2ControlRectangle::Create(Ticket.Button, NAME_None, Face)->SetSize(Ticket.Button->GetSize());
	UPG2FrameLotteryCard* Card = UPG2FrameLotteryCard::Create(Ticket.Button, FName(Start + TEXT("card")), DeckName);
	Ticket.Counter = UPG2ControlAnalogCounter::Create(
		Ticket.Button, FName(Start + TEXT("value_of_card")), ControlAssets::GetRatingFont());
	// The button is as wide on every screen; so is what is in it.
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Card), static_cast<UTWHUDObject*>(Ticket.Counter)})
		Part->SetPositionX(Part->GetPosition().X / Owner->HorizontalStretch);
	if (bHorizontal)
		Ticket.Counter->SetPositionX(Ticket.Counter->GetPosition().X - Ticket.Button->GetSize().X * 0.25f);
	Ticket.Button->OnReleased.AddWeakLambda(
		this, [this, DeckName](UTWHUDButton*) { OnTicketSelected.Broadcast(DeckName); });
	Tickets.Add(Ticket);
}

void UPG2FrameLotteryTicketsList::SetStep(float NewStep)
{
	FixedStep = NewStep;
	Refresh(false);
}

void UPG2FrameLotteryTicketsList::Refresh(bool bAnimate)
{
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	if (!Lottery)
		return;
	Tickets.RemoveAll(
		[Lottery](const FLotteryTicketFrame& Ticket)
		{
			const bool bGone =
				!Lottery->FindDeck(Ticket.DeckName)->bEnabled && Lottery->GetCardCount(Ticket.DeckName) < 1;
			if (bGone)
				Ticket.Button->Destroy();
			return bGone;
		});
	if (Tickets.IsEmpty())
		return;
	const FVector2D Entry = Tickets[0].Button->GetSize();
	const float Free = Size.X - Entry.X * static_cast<float>(Tickets.Num());
	float Gap = FMath::Max(Free / static_cast<float>(Tickets.Num() + 1), Entry.X * 0.5f);
	float Step = bHorizontal ? Entry.X + Gap : FMath::Min(Size.Y * 0.25f, Entry.Y * 1.25f);
	if (FixedStep > 0.0f)
	{
		Step = FixedStep;
		Gap = FMath::Max((Size.X - Entry.X - Step * static_cast<float>(Tickets.Num() - 1)) * 0.5f, Step - Entry.X);
	}
	for (int32 Index = 0; Index < Tickets.Num(); ++Index)
	{
		const float Place = Step * static_cast<float>(Index);
		Tickets[Index].Button->SetPosition(bHorizontal ? FVector2D(Gap + Place, (Size.Y - Entry.Y) * 0.5f)
													   : FVector2D((Size.X - Entry.X) * 0.5f, Place));
		Tickets[Index].Counter->SetValue(Lottery->GetCardCount(Tickets[Index].DeckName), !bAnimate);
	}
	const float Length = Step * static_cast<float>(Tickets.Num()) + (bHorizontal ? Gap : 0.0f);
	Scrollbox->ScrollArea->SetSize(bHorizontal ? FVector2D(Length, Size.Y) : FVector2D(Size.X, Length));
}
