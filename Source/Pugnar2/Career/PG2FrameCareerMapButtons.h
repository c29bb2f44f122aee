#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameCareerMapButtons.generated.h"

class UPG2ControlButtonDiamond;
class UPG2ControlImageContent;
class UPG2ControlReward;
class UPG2ControlTimer;
class UPG2GameInstance;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** One of the buttons over the career's map. What its kind has no place for is null. */
USTRUCT()
struct FCareerMapEventButton
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() UTWHUDButton* Button = nullptr;
	UPROPERTY() UPG2ControlImageContent* Picture = nullptr;
	/** Looks at the first one, for an offer of two. */
	UPROPERTY() UPG2ControlImageContent* SecondPicture = nullptr;
	/** In place of a picture, for an offer of one thing. */
	UPROPERTY() UPG2ControlReward* Thing = nullptr;
	UPROPERTY() UTWHUDTextBox* Amount = nullptr;
	/** There is something to take. */
	UPROPERTY() UTWHUDImage* Badge = nullptr;
	UPROPERTY() UTWHUDTextBox* Title = nullptr;
	UPROPERTY() UTWHUDTextBox* SecondTitle = nullptr;
	/** Below the picture, with a word or with a clock. */
	UPROPERTY() UPG2ControlButtonDiamond* Plate = nullptr;
	UPROPERTY() UPG2ControlTimer* Timer = nullptr;
	// clang-format on
};

/**
 * Buttons over the career's map: what runs only for some days, how long still, and the way there. Each has its place at
 * one of the edges, where neither the world nor a continent needs the room.
 */
UCLASS()
class UPG2FrameCareerMapButtons : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameCareerMapButtons* Create(UTWHUDObject* Parent) { return Make<UPG2FrameCareerMapButtons>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** To the other of the two careers. */
	FSimpleDelegate OnCareerSwitched;

	/** Shows what runs now. */
	void Refresh();

	virtual void Tick(float DeltaSeconds) override;

private:
	struct FKind;
	static const FKind Kinds[];
	/** One for each kind. */
	UPROPERTY()
	TArray<FCareerMapEventButton> Buttons;
	/** Where the button stands that reminds of itself. */
	float DiscordX = 0.0f;
	float SecondsToVideoCheck = 0.0f;

	UPG2GameInstance& GetGameInstance() const;
	void MakeButton(const FKind& Kind);
	void RefreshButton(int32 Index);
	void MakePlate(const FKind& Kind, FCareerMapEventButton& Event);
	UTWHUDButton* FindButton(const TCHAR* ButtonName) const;
	bool IsDeepLinkOffered() const;
	/** Its picture may still be on its way, or never come. */
	bool IsDeepLinkReady() const;
	/** In the middle of that area, or on its own. */
	void PlaceAtHome(UTWHUDButton& Button, const TCHAR* Area) const;
	/** Those at the bottom stand above the bar there, and push the others up. */
	void PlaceButtons();
	static void ShowClock(FCareerMapEventButton& Event, int64 Seconds);
	/** Only as long as there is time left. */
	static void ShowTime(FCareerMapEventButton& Event, int64 Seconds);

	void RefreshCareerSwitch(FCareerMapEventButton& Event);
	void RefreshLiveOps(FCareerMapEventButton& Event);
	void RefreshTournament(FCareerMapEventButton& Event);
	void RefreshDiscord(FCareerMapEventButton& Event);
	void RefreshOffers(FCareerMapEventButton& Event);
	void RefreshCurrencyReward(FCareerMapEventButton& Event);
	void RefreshDoubleOffer(FCareerMapEventButton& Event);
	void RefreshOfferwall(FCareerMapEventButton& Event);
	void RefreshSpecialOffer(FCareerMapEventButton& Event);
	void RefreshDeepLink(FCareerMapEventButton& Event);
	void RefreshClub(FCareerMapEventButton& Event);

	void CareerSwitchReleased() { OnCareerSwitched.ExecuteIfBound(); }
	void LiveOpsReleased();
	void TournamentReleased();
	void DiscordReleased();
	void OffersReleased();
	void CurrencyRewardReleased();
	void DoubleOfferReleased();
	void OfferwallReleased();
	void SpecialOfferReleased();
	void DeepLinkReleased();
	void ClubReleased();

	/** Says when the next diamonds are free. */
	void ScheduleCurrencyReminder(int64 Seconds) const;
	/** Now and then it reminds of itself, until the player has been there. */
	void ShakeDiscordButton(float Progress);
};
