#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2OfferBaseWidget.generated.h"

class UPG2ArenaIntroductionBadgeWidget;
class UPG2BonusesFrameWidget;
class UPG2Button;
class UGridPanel;
class UPG2BuyButtonWithDiscount;
class UPG2ControlTimerWidget;
class UPG2Image;
class UPG2NoAdsBadgeWidget;
class UPG2OfferSale;
class UPG2OfferTimerWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UPanelWidget;
class USizeBox;
enum class EFighterStat : uint8;
struct FBoost;
struct FOfferRequest;

/** What an offer tells of the statistics of its things. */
UENUM()
enum class EOfferStats : uint8
{
	/** What they add together. */
	Totals,
	/** Gloves, trunks and shoes one after the other, and then what they add as a set. */
	Pieces,
	None
};

/**
 * An offer: who or what it is, what the player gets, and the buttons with which he does. Each offer is a class of the
 * content, which says what is in it and how it looks.
 */
UCLASS()
class UPG2OfferBaseWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2BuyButtonWithDiscount* DiscountWidget;
	UPROPERTY() UPG2RhomboidButtonWidget* WatchAdButtonRef;
	UPROPERTY() UPG2TextBlock* OrTextRef;
	/** Until the videos count from the start again. */
	UPROPERTY() UPG2ControlTimerWidget* ControlTimerWidgetRef;
	UPROPERTY() UPG2NoAdsBadgeWidget* NoAdsBadgeRef;
	/** For an offer that the settings name, and who hasn't paid yet. */
	UPROPERTY() UPG2ArenaIntroductionBadgeWidget* ArenaIntroductionBadgeWidgetRef;
	/** Until the offer itself is over. */
	UPROPERTY() UPG2OfferTimerWidget* LimitedOfferTimerRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	/** Over all of it while the store or a video has the word. */
	UPROPERTY() UWidget* InputBlocker;
	UPROPERTY() UPG2TextBlock* NameTextBlockRef;
	UPROPERTY() UPG2BonusesFrameWidget* BonusFrameWidgetRef;
	/** All within it show what the clothes of the offer do. */
	UPROPERTY() UPanelWidget* StatWidgetHorizontalBox;
	/** Clothes that belong to no boxer, a card for each. */
	UPROPERTY() USizeBox* ItemsSizeBoxRef;
	UPROPERTY() UGridPanel* ItemsGridRef;
	/** One of its children for each boxer, where there are several. */
	UPROPERTY() UPanelWidget* BoxersBoxRef;

	/** Its name in the settings. */
	UPROPERTY(EditDefaultsOnly) FString OfferId;
	/**
	 * By the name of the text block: "POPUPS/FIGHT PACK", "STABLES/BOXER:" with the boxer's name behind it, or
	 * "CAREER/ALL_STATS+" with what he adds to each statistic. They go before what a boxer is called and can do. An area
	 * of the plain popup may have a text of its own.
	 */
	UPROPERTY(EditDefaultsOnly) TMap<FString, FString> Texts;
	/** By the name of the image: what it shows of the HUD's atlases. */
	UPROPERTY(EditDefaultsOnly) TMap<FString, FString> Pictures;
	UPROPERTY(EditDefaultsOnly) EOfferStats Stats = EOfferStats::Totals;
	/** Side by side, before a new row begins. */
	UPROPERTY(EditDefaultsOnly) int32 RewardsPerRow = 3;
	// clang-format on

	/** Once, before it is shown. */
	virtual void SetupOffer(const FOfferRequest& Request);
	/** "Exit", "Buy", "BuyForRV" or "Restore". */
	void CloseOffer(const TCHAR* Decision);
	const UPG2OfferSale* GetSale() const { return Sale; }
	/** One of the texts of an offer's look. */
	static FString GetLookText(const FString& Text, const UPG2OfferSale& Sale);
	/** "+20,000 XP". Larger amounts have no second comma. */
	static FString FormatXPText(int32 Amount);

	virtual void OnCloseRequested() override;
	/** The player may have been led elsewhere. */
	virtual void OnPopupClosed() override;

protected:
	UPROPERTY()
	UPG2OfferSale* Sale;

	void ShowText(const FString& BlockName, const FString& Text) const;
	void ShowPicture(const FString& ImageName, const FString& Picture) const;
	void ShowAbility(const FBoost& Boost) const;

private:
	FSimpleDelegate OnClosed;
	FString Place;
	bool bClosed = false;

	void TellClosed() const;
	void ShowBoxers() const;
	void ShowClothes() const;
	TArray<TPair<EFighterStat, int32>> GetItemStats() const;
	void ShowItemStats() const;
	void ShowRewards() const;
	/** Gold, silver or bronze, of the cards that are in it. */
	FString GetBestDeck() const;
	void ShowTimeLeft();
	void BindButtons();
	void UpdateButtons();
	UFUNCTION()
	void OnBuyButtonReleased();
	UFUNCTION()
	void OnWatchAdButtonReleased();
	UFUNCTION()
	void OnCloseButtonPressed() { OnCloseRequested(); }

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	/** Whether there are videos is asked once a second. */
	float WatchAdRefreshCountdown = 0.0f;
};
