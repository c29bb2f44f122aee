#pragma once

#include "OfferScreens/PG2OfferBaseWidget.h"
#include "PG2OfferBaseParametric.generated.h"

/**
 * An offer that needs no class of its own: the settings say what is in it and how it looks. Its contents stand under
 * its name with "ParamBased" behind it, its looks under its name alone.
 */
UCLASS()
class UPG2OfferBaseParametric : public UPG2OfferBaseWidget
{
	GENERATED_BODY()

public:
	virtual void SetupOffer(const FOfferRequest& Request) override;

	/** A variant for less, such as "ButcherOffer_d1", looks like the offer itself. */
	static FString GetVisualOfferName(const FString& OfferName);
	/** "title-BOXER_BUTCHER" for "title" is what follows the first "-". */
	static TMap<FString, FString> ParseVisuals(const TArray<FString>& Elements);

private:
	/** What no reward stands for. */
	void ShowExtraRewards(const TMap<FString, FString>& Visuals);
	void ShowVisuals(const TMap<FString, FString>& Visuals);
};
