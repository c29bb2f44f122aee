#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentTournament.generated.h"

/** The tournament of these days. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentTournament : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* CoinsCanvasPanelRef;
	UPROPERTY() UWidget* GemsCanvasPanelRef;
	UPROPERTY() UWidget* CardsCanvasPanelRef;
	/** For who hasn't joined yet. */
	UPROPERTY() UWidget* FreeEntryCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* FreeEntryTextRef;
	UPROPERTY() UPG2TextBlock* CoinsTextRef;
	UPROPERTY() UPG2TextBlock* GemsTextRef;
	UPROPERTY() UPG2TextBlock* CardsTextRef;
	UPROPERTY() UPG2TextBlock* CoinsValueTextRef;
	UPROPERTY() UPG2TextBlock* GemsValueTextRef;
	UPROPERTY() UPG2TextBlock* CardsValueTextRef;
	// clang-format on

	UPG2CareerCarouselMenuSlotContentTournament();

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override;
	virtual void Refresh() override;

private:
	/** What the winner gets. */
	void ShowReward(UWidget* Panel, UPG2TextBlock* Value, const TCHAR* Kind);
};
