#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameCareerMapButtons.generated.h"

class UPG2ControlTimer;
class UPG2GameInstance;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** One of the buttons over the career's map. */
USTRUCT()
struct FCareerMapEventButton
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() UTWHUDButton* Button = nullptr;
	UPROPERTY() UTWHUDImage* Picture = nullptr;
	/** There is something to take. */
	UPROPERTY() UTWHUDImage* Notification = nullptr;
	UPROPERTY() UTWHUDTextBox* Title = nullptr;
	/** Null for what doesn't end. */
	UPROPERTY() UPG2ControlTimer* Timer = nullptr;
	// clang-format on
};

/** Buttons over the career's map: what runs only for some days, how long still, and the way there. */
UCLASS()
class UPG2FrameCareerMapButtons : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameCareerMapButtons* Create(UTWHUDObject* Parent) { return Make<UPG2FrameCareerMapButtons>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** Shows what runs now. */
	void Refresh();

private:
	UPROPERTY()
	FCareerMapEventButton LiveOps;
	UPROPERTY()
	FCareerMapEventButton Tournament;
	UPROPERTY()
	FCareerMapEventButton Discord;
	/** All that is on offer to the player. */
	UPROPERTY()
	FCareerMapEventButton Offers;
	/** Diamonds for a video. */
	UPROPERTY()
	FCareerMapEventButton CurrencyReward;
	UPROPERTY()
	FCareerMapEventButton DoubleOffer;

	UPG2GameInstance& GetGameInstance() const;
	FCareerMapEventButton MakeButton(int32 Place, const TCHAR* Picture, void (UPG2FrameCareerMapButtons::*Action)());
	void AddTimer(FCareerMapEventButton& Event);
	void ShowTime(FCareerMapEventButton& Event, int64 Seconds) const;

	void RefreshLiveOps();
	void RefreshTournament();
	void RefreshDiscord();
	void RefreshOffers();
	void RefreshCurrencyReward();
	void LiveOpsReleased();
	void TournamentReleased();
	void DiscordReleased();
	void OffersReleased();
	void CurrencyRewardReleased();
	void RefreshDoubleOffer();
	void DoubleOfferReleased();
	/** Now and then it reminds of itself, until the player has been there. */
	void ShakeDiscordButton(float Progress);
};
