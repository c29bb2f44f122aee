#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameLotteryTicketsList.generated.h"

class UPG2ControlAnalogCounter;
class UPG2ControlStandardScrollbox;
class UTWHUDButton;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnTicketSelected, const FString&);

/** One row of the list: a deck, and how many of its cards the player holds. */
USTRUCT()
struct FLotteryTicketFrame
{
	GENERATED_BODY()

	FString DeckName;
	UPROPERTY()
	UTWHUDButton* Button = nullptr;
	UPROPERTY()
	UPG2ControlAnalogCounter* Counter = nullptr;
};

/** The player's lottery cards, the best ones first. */
UCLASS()
class UPG2FrameLotteryTicketsList : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameLotteryTicketsList* Create(UTWHUDObject* Parent, const FName& LayoutName, bool bNewHorizontal)
	{
		return Make<UPG2FrameLotteryTicketsList>(Parent, LayoutName, bNewHorizontal);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewHorizontal);

	/** With the deck. */
	FPG2OnTicketSelected OnTicketSelected;
	/** Counters roll, or show the new number at once. */
	void Refresh(bool bAnimate);
	/** From one to the next, in place of an even spread: each stands above what is as far apart. */
	void SetStep(float NewStep);

private:
	UPROPERTY()
	UPG2ControlStandardScrollbox* Scrollbox;
	UPROPERTY()
	TArray<FLotteryTicketFrame> Tickets;
	bool bHorizontal = false;
	float FixedStep = 0.0f;

	void MakeTicket(const FString& DeckName);
};
