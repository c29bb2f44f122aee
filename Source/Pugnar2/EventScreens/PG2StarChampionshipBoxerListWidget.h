#pragma once

#include "Events/PG2StarChampionshipTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipBoxerListWidget.generated.h"

class UPG2RhomboidButtonWidget;
class UPG2StarChampionshipBoxerEntryWidget;
class UPG2TextBlock;
class UScrollBox;
class UWidgetSwitcher;

DECLARE_DELEGATE_OneParam(FPG2OnChampionShown, const FStarChampionshipBoxer& Boxer);

/** The player looks at the boxers of the star championship, and sends one of his own into it. */
UCLASS()
class UPG2StarChampionshipBoxerListWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* SelectChampionTextBoxRef;
	UPROPERTY() UScrollBox* BoxerScrollBox;
	UPROPERTY() UPG2RhomboidButtonWidget* BuyBoxerButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* SelectBoxerButtonRef;
	/** To buy one, or to select him. */
	UPROPERTY() UWidgetSwitcher* ButtonsSwitcherRef;
	UPROPERTY(Transient) TArray<UPG2StarChampionshipBoxerEntryWidget*> Entries;
	// clang-format on

	FPG2OnChampionShown OnBoxerShown;
	/** He is on his way into the championship. */
	FSimpleDelegate OnBoxerConfirmed;

	/** The player's own boxers first; he himself is shown. */
	void FillBoxerList();
	/** Again, as soon as the player has got one of them. */
	void OnProfileChanged();
	void ShowBoxer(const FString& Name);

	UFUNCTION()
	void OnSelectBoxerButtonReleased();
	UFUNCTION()
	void OnBuyBoxerButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	FStarChampionshipBoxer ShownBoxer;
	/** Whom the player would enter with: the last one that he has or can buy. */
	FStarChampionshipBoxer SelectedBoxer;

	void AddEntry(const FStarChampionshipBoxer& Boxer);
	/** The catalogue may lack his body. Then he can be neither chosen nor bought. */
	bool IsShownBoxerKnown() const;
	/** With the boxer who is shown; empty without any. */
	FString FindOffer() const;
};
