#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameLotteryCard.generated.h"

class UPG2ControlLoadingIndicator;
class UPG2ControlReward;
class UTWHUDImage;

/** The back of a deck's cards. It can show for a moment what there is to win. */
UCLASS()
class UPG2FrameLotteryCard : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** A card means its deck. */
	static UPG2FrameLotteryCard* Create(
		UTWHUDObject* Parent, const FName& LayoutName, const FString& CardName, bool bShowBestReward = false)
	{
		return Make<UPG2FrameLotteryCard>(Parent, LayoutName, CardName, bShowBestReward);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CardName, bool bShowBestReward);

	void SetCard(const FString& CardName);
	const FString& GetDeck() const { return DeckName; }
	/** Both in seconds. Does nothing while it is still shown. */
	void ShowBestReward(float HoldTime, float Delay);
	/** At once. */
	void HideBestReward();
	bool IsShowingBestReward() const;

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	UPROPERTY()
	UTWHUDImage* CardImage;
	/** Turns until the card's own picture is loaded. */
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	UPROPERTY()
	UTWHUDImage* LogoImage;
	/** Null when it wasn't asked for. */
	UPROPERTY()
	UTWHUDObject* BestRewardGroup;
	UPROPERTY()
	UPG2ControlReward* BestRewardIcon;
	FString DeckName;

	void MakeBestReward();
	void PlaceLogo();
};
