#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameStoreSpecialOffer.generated.h"

struct FCustomizable;
struct FSpecialOfferConfig;

/** The item of the day or the week: how long it is to be had, at which price, and how it feels in a fight. */
UCLASS()
class UPG2FrameStoreSpecialOffer : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameStoreSpecialOffer* Create(UTWHUDObject* Parent, const FSpecialOfferConfig& Offer)
	{
		return Make<UPG2FrameStoreSpecialOffer>(Parent, Offer);
	}
	void Init(UTWHUDObject* NewParent, const FSpecialOfferConfig& Offer);

	/** It was bought, or is over. */
	FSimpleDelegate OnEnded;

private:
	const FCustomizable* Item = nullptr;
	int32 TryOutNumber = 0;

	void ShowItem();
	void ShowTime();
	void MakeBuyButton(const FSpecialOfferConfig& Offer);
	void MakeTrialButton();
	void Buy(const FSpecialOfferConfig& Offer);
	void StartTrial();
	void Write(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color);
};
