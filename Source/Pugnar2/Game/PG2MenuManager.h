#pragma once

#include "Controllers/PG2Controller.h"
#include "Game/PG2MinigameResult.h"
#include "World/TimerManager.h"
#include "PG2MenuManager.generated.h"

class UPG2ContentLoaderPackage;
class UTWHUDObject;

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FPG2MenuManagerEvent);

UENUM(BlueprintType)
enum class EMinigameType : uint8
{
	MT_SpeedBag,
	MT_HeavyBag,
	MT_JumpingRope
};

/** Goes from level to level, and tells the next menu on which panel to open. Links lead through it to their screens. */
UCLASS()
class UPG2MenuManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** The one that was opened last. */
	UPROPERTY()
	EMinigameType MinigameType;
	UPROPERTY()
	TSubclassOf<UTWHUDObject> PanelToShow;
	UPROPERTY()
	bool ShowTopBar = true;
	UPROPERTY()
	FName LevelToOpen;
	/** The minigame writes it, the screens after it read it. */
	FPG2MinigameResult LastMinigameResult;
	/** The player went on with his career as an exercise, too tired for a fight. The next stage menu offers him rest.
	 */
	bool bRefillDue = false;
	/** The next menu opens for nothing but the window's new shape. */
	bool bOnlyFitsWindow = false;
	/** When whoever plays offline is asked to go online, by the game's clock. */
	double OnlineOfferTime = 0.0;
	/** He may have his reasons to stay offline, and the server may be away though the network is there. */
	void PostponeOnlineOffer();

	UPROPERTY()
	FPG2MenuManagerEvent OnPreloadTutorialAssets;

	UFUNCTION(BlueprintCallable)
	void SetInitialPanelToShow(TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar);
	/** A second later. Another call in the meantime takes its place. */
	UFUNCTION(BlueprintCallable)
	void OpenLevel(FName InLevelName, TSubclassOf<UTWHUDObject> InPanelToShow, bool InShowTopBar);
	UFUNCTION(BlueprintCallable)
	void OpenMinigame(EMinigameType InMinigameType, bool isInCareer);
	/** Otherwise the player trains in the gym. */
	bool IsMinigameInCareer() const { return bMinigameInCareer; }
	/** Back to where the minigame was opened. */
	UFUNCTION()
	void OnMinigameFinished();
	/** To where the player chose it. */
	void OnMinigameGivenUp();
	/** When the window has got another shape: opens the hub again, unless the player would miss anything. */
	void FitHubToWindow();
	UFUNCTION(BlueprintPure)
	bool IsProfileCreated() const;

	/**
	 * Has what the player and his first opponent wear loaded before the first level that shows it.
	 * OnPreloadTutorialAssets tells the end.
	 */
	UFUNCTION(BlueprintCallable)
	void PreloadTutorialAssets();
	/** 0 to 1; 0 when nothing is loading. */
	float GetLoadingFraction() const;

	// What links ask for: their parts without the verb. Words count wherever they stand in a part.

	void HandleScreenDeepLink(const TArray<FString>& Parts);
	void HandleMinigameDeepLink(const TArray<FString>& Parts);
	/** Gives coins, diamonds, experience, cards and sets of clothes. */
	void HandleGetDeepLink(const TArray<FString>& Parts);
	/** Buys a pack of coins or diamonds, an item, or an item with experience and a card. */
	void HandleBuyDeepLink(const TArray<FString>& Parts);
	/** Shows the friends, and gives a reward the first time. */
	void HandleFriendsDeepLink(const TArray<FString>& Parts);

private:
	UPROPERTY()
	UPG2ContentLoaderPackage* LoaderPackage;
	bool bMinigameInCareer = false;
	FTimerHandle OpenLevelTimer;

	void BuyLinkedPack(int32 Number, const FString& Currency);
	/** "Item;boots_3;XP;50;Card;GOLD;Price;100;Currency;Coins" */
	bool BuyLinkedBundle(const FString& Contents);
	/** False, and the player is told, when he can't pay. Without a name, reports call it as the item. */
	bool BuyForLink(const FString& ItemUID, const FString& Currency, int32 Price, const FString& Name);
	/** The smallest pack that is enough. False when there is none. */
	bool BuyMissingDiamonds(int32 Missing) const;
	void ShowBought() const;

	void OpenLevelSoon(FName LevelName);
	void OpenPendingLevel();
	void AddOpponentAssets() const;
	void FinishPreloading();
};
