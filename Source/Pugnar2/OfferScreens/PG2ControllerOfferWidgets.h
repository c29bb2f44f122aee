#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerOfferWidgets.generated.h"

class UPG2ControllerOffers;
class UPG2Image;
class UPG2OfferBaseWidget;
class UPG2OffersAggregatorWidget;
class UUserWidget;
struct FOfferRequest;

/** Has a screen for every offer. Those that have none of their own may be described in the settings. */
UCLASS()
class UPG2ControllerOfferWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerOfferWidgets();

	// clang-format off
	/** By the offer's name. */
	UPROPERTY(EditDefaultsOnly) TMap<FString, TSoftClassPtr<UUserWidget>> OfferWidgetClasses;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OfferAggregatorWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OfferParametricWidgetClass;
	/** Null while it isn't open. */
	UPROPERTY(Transient) UPG2OffersAggregatorWidget* OfferAggregatorWidget;
	// clang-format on

	/** Offers that come up anywhere are shown here from now on. */
	void Follow(UPG2ControllerOffers& Offers);

	/** Variants look like the offer itself: "MarloOffer-Road1". */
	static FString GetLookName(const FString& OfferName);
	bool HasOfferWidget(const FString& OfferName) const;
	/** The settings may do without widgets. */
	bool IsShownAsWidget(const FString& OfferName) const;
	/** Null when there is no screen for it. It isn't on the screen yet. */
	UPG2OfferBaseWidget* CreateOfferWidget(const FOfferRequest& Request) const;
	/** False when there is no screen for it. */
	bool ShowOfferWidget(const FOfferRequest& Request);

	/** What an offer is and what is in it; that of any offer for one without a screen. */
	const UPG2OfferBaseWidget* GetOfferLook(const FString& OfferName) const;

	/** Those to show one after the other. The player may have begun to watch videos for some: these come first. */
	TArray<FString> FindOpenOffers() const;
	/** To the next or the previous of them. What the player has got since is left out from now on. */
	void TurnOffers(TArray<FString>& Names, int32& Current, int32 Step) const;
	void ShowAggregator();

	/** "IT_name@r=15": a picture, and how far it is turned. */
	static void ApplyImageSpec(const FString& Spec, UPG2Image* Image);

private:
	/** The same with HUD objects. */
	bool ShowOfferPopup(const FOfferRequest& Request);
	int32 GetPriority(const FString& OfferName, int32 Place) const;
	bool IsOpen(const FString& OfferName) const;
	UClass* FindWidgetClass(const FString& OfferName) const;
};
