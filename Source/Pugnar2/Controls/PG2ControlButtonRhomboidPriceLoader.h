#pragma once

#include "Controls/PG2ControlButtonRhomboid.h"
#include "PG2ControlButtonRhomboidPriceLoader.generated.h"

class UPG2ControllerStore;
class UTWHUDImage;

/** Gets the price of a product as its caption as soon as the store knows it. */
UCLASS()
class UPG2ControlButtonRhomboidPriceLoader : public UPG2ControlButtonRhomboid
{
	GENERATED_BODY()

public:
	static UPG2ControlButtonRhomboidPriceLoader* Create(
		UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText)
	{
		return Make<UPG2ControlButtonRhomboidPriceLoader>(Parent, LayoutName, CaptionText);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText);

	FSimpleMulticastDelegate OnPriceLoaded;

	/** The caption goes until the price is there, unless it shall stay for good. */
	void SetProductId(const FString& NewProductId, bool bNewKeepText = false);

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UTWHUDImage* LoadingCircle;
	FString ProductId;
	bool bWaiting = false;
	bool bKeepText = false;
	float TimeLeft = 0.0f;

	void ShowMissing(const UPG2ControllerStore& Store);
};
