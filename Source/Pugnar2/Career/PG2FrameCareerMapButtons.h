#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameCareerMapButtons.generated.h"

class UPG2ControlImageContent;
class UPG2ControlReward;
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
	UPROPERTY() UPG2ControlImageContent* Picture = nullptr;
	/** Stands beside the first one, for an offer of two. */
	UPROPERTY() UTWHUDImage* SecondPicture = nullptr;
	/** Over them. */
	UPROPERTY() UTWHUDTextBox* PictureText = nullptr;
	/** In place of a picture, for an offer of one thing. */
	UPROPERTY() UPG2ControlReward* Thing = nullptr;
	/** There is something to take. */
	UPROPERTY() UTWHUDImage* Notification = nullptr;
	UPROPERTY() UTWHUDTextBox* Title = nullptr;
	/** In place of the clock, for what has none. */
	UPROPERTY() UTWHUDTextBox* Hint = nullptr;
	UPROPERTY() UPG2ControlTimer* Timer = nullptr;
	// clang-format on
};

/**
 * Buttons over the career's map: what runs only for some days, how long still, and the way there. Those that are there
 * stand in two columns at the edges of the screen, where neither the world nor a continent needs the room.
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

private:
	struct FKind;
	static const FKind Kinds[];
	/** One for each kind. */
	UPROPERTY()
	TArray<FCareerMapEventButton> Buttons;
	/** Where the button stands that reminds of itself. */
	float DiscordX = 0.0f;

	UPG2GameInstance& GetGameInstance() const;
	void MakeButton(const FKind& Kind);
	void MakeTimer(FCareerMapEventButton& Event);
	UTWHUDButton* FindButton(const TCHAR* ButtonName) const;
	bool IsDeepLinkOffered() const;
	/** The columns have no gaps. */
	void Arrange();
	static void ShowTime(FCareerMapEventButton& Event, int64 Seconds);
	static void ShowPictureText(FCareerMapEventButton& Event, const FString& Text);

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
