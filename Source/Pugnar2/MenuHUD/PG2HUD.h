#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "HUD/TWHUD.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "PG2HUD.generated.h"

class APG2HostessMenu;
class APG2RenderIconManager;
class UPG2Button;
class UPG2ControllerServer;
class UPG2ControllerWidgets;
class UPG2DailyLotteryManager;
class UPG2FightInvitationManager;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2HUDNavigation;
class UPG2PlayerProfileManager;
class UPG2PopupController;
class UPG2VipManager;
class UTexture2D;
struct FPG2EconomyEvent;
struct FPG2ServerAccount;

/** What a level shows. */
UENUM()
enum class EInitializeHUD : uint8
{
	InitLoadingScreen,
	NotInitiLoadingScreen,
	NONE,
	LoadingMainMenu,
	InGameControlls,
	SimpleFight,
	TrainingMinigameHeavyBag,
	TrainingMinigameSpeedBag,
	TrainingMinigameJumpingRope
};

/** What the player hasn't got enough of. */
UENUM()
enum class ENotEnoughPopups : uint8
{
	PopType_Coins,
	PopType_Diamonds,
	PopType_XP
};

/**
 * The game's HUD. It loads what all screens share, makes the panels of its level, shows popups and messages, and
 * answers the back key.
 */
UCLASS()
class APG2HUD : public ATWHUD
{
	GENERATED_BODY()

public:
	/** Those of the menus' level. */
	UPROPERTY()
	TArray<APG2HostessMenu*> Hostesses;

	// Panels. Before there are any, the menu manager keeps what is asked for.

	UFUNCTION(BlueprintCallable)
	void ChangeMenuState(TSubclassOf<UTWHUDObject> InPanelClass);
	UFUNCTION(BlueprintCallable)
	void SetPanelToShow(TSubclassOf<UTWHUDObject> InPanelClass);
	UFUNCTION(BlueprintCallable)
	void ChangeTopBarState(bool Visibility);
	UFUNCTION(BlueprintCallable)
	void SetTopBarVisibility(bool Visibility);
	UFUNCTION(BlueprintCallable)
	void ShowLoadingScreen();
	/** From 0 to 1; does nothing without a loading screen. */
	void ShowLoadingProgress(float Progress);
	UFUNCTION(BlueprintCallable)
	UPG2HUDNavigation* GetNavigation() const { return HUDNavigation; }

	UFUNCTION(BlueprintCallable)
	void SetMenuInitializeFlag(EInitializeHUD Flag) { MenuInitializeFlag = Flag; }
	EInitializeHUD GetMenuInitializeFlag() const { return MenuInitializeFlag; }
	/** The player is in the menus. Whoever waits for a ring has left them, and is asked nothing. */
	bool IsMenuOpen() const;
	/** While the first panel is shown: the player has been there all the time, and needs no welcome. */
	bool OnlyFitsWindow() const { return bOnlyFitsWindow; }
	/** Wider than most tablets. */
	bool IsWideScreen() const;

	// Made when first asked for.

	UPG2PlayerProfileManager* GetPlayerProfileManager();
	UPG2PopupController* GetPopupController();

	// Null until these features are there.

	UPG2DailyLotteryManager* GetDailyLotteryManager() const { return DailyLotteryManager; }
	UPG2FightInvitationManager* GetFightInvitationManager() const { return FightInvitationManager; }
	UPG2VipManager* GetVipManager() const { return VipManager; }
	APG2RenderIconManager* GetIconManager() const { return IconManager; }

	// Popups

	UFUNCTION(BlueprintCallable)
	bool CheckPopupVisible();
	/** A modal one lies above all others, and the back key doesn't close it. Messages wait for each other. */
	UPG2SimpleMessagePopupWidget* ShowMessagePopup(bool bModal, const TArray<FSimpleMessagePopupElement>& Elements);
	UFUNCTION(Exec)
	void ShowPopupConnectionLost();
	/** Also has the way to go on without a server. */
	void ShowPopupNoInternet();
	/** The player has to choose between the profile of this device and that of his account. */
	void ShowPopupProfileDetected(const TSharedPtr<FPG2ServerAccount>& Other);
	/** The same player plays elsewhere as well. */
	void ShowPopupAccount();
	/** Until the profile of a new account is there. */
	void ShowPopupProfileSync();
	void ShowPopupGameOutdated();
	void ShowPopupNoVideo();
	void ShowPopupLackOfSpace();
	void ShowPopupNotEnough(ENotEnoughPopups Kind);
	/** For buttons of features that the game doesn't have yet. */
	void ShowPopupNotOpenYet();

	// The back key

	/** Closes, goes back or presses a button, whatever fits. False when there was nothing to do. */
	virtual bool HandleBackButton();
	UFUNCTION()
	void OnAndroidButtonBack() { HandleBackButton(); }
	/** Buttons that the back key presses: that of the newest widget first, then those of HUD objects. */
	void PushOpenWidget(UPG2Button* Button);
	void RemoveOpenWidget(UPG2Button* Button);
	void AddBackButtonWidget(UTWHUDObject* Button);
	/** For whoever boxes with the keys, Enter is the tap that a text asks for. */
	bool HandleEnterKey();
	/** A button that is tapped anywhere on the screen. The back key presses it, too. */
	void AddTapAnywhere(UTWHUDObject* Button);

	/** Pictures from the content server, by name; null while they are on their way. Screens drop them when they change.
	 */
	UPROPERTY()
	TMap<FString, UTexture2D*> ContentServerLoadedTextures;
	void ClearContentServerLoadedTextures();
	/** Null until it has come, which the delegate tells, as well as that it can't be had. */
	UTexture2D* GetContentServerTexture(const FString& Path);
	TMulticastDelegate<void(UTexture2D*)> ContentServerTextureLoadedDelegate;

	void SetHostessesVisible(bool bVisible);

	/** What the player has got already, when he has seen where he is. */
	void ShowGiftsSoon(const TArray<FString>& Gifts);
	bool HasGiftsToShow() const { return !GiftsToShow.IsEmpty(); }

	// Developer commands

	// clang-format off
	UFUNCTION(Exec) void DebugShowPopup(int32 PopupId);
	UFUNCTION(Exec) void AddExp(int32 Value);
	UFUNCTION(Exec) void AddVipPoints(int32 Value);
	UFUNCTION(Exec) void PG2UnlockAll();
	UFUNCTION(Exec) void LockAllItems();
	/** Percent, as for the music. */
	UFUNCTION(Exec) void PG2SetSFX(int32 SFXLevel);
	UFUNCTION(Exec) void PG2SetMusic(int32 MusicLevel);
	UFUNCTION(Exec) void PG2ToggleHUD();
	UFUNCTION(Exec) void BoxerMenuVisible(int32 InValue);
	UFUNCTION(Exec) void ResetSpecialMovesLevels();
	UFUNCTION(Exec) void SetStatAllValue(int32 InValue);
	UFUNCTION(Exec) void SetStatStrengthValue(int32 InValue) { SetStatValue(EFighterStat::EFS_Strength, InValue); }
	UFUNCTION(Exec) void SetStatStaminaValue(int32 InValue) { SetStatValue(EFighterStat::EFS_Stamina, InValue); }
	UFUNCTION(Exec) void SetStatSpeedValue(int32 InValue) { SetStatValue(EFighterStat::EFS_Speed, InValue); }
	UFUNCTION(Exec) void SetStatHealthValue(int32 InValue) { SetStatValue(EFighterStat::EFS_Health, InValue); }
	UFUNCTION(Exec) void SetLang(const FString& InLanguage);
	UFUNCTION(Exec) void MenuAtlases();
	UFUNCTION(Exec) void MenuDumpTextureMemory();
	UFUNCTION(Exec) void DumpSkinsMemory();
	UFUNCTION(Exec) void DeviceInfo();

	// Commands of older scripts, which needn't do anything any more.

	UFUNCTION(Exec) void PrintLevelContent(const FString& InLevelName) {}
	UFUNCTION(Exec) void DownloadMainContent(const FString& InPhase) {}
	UFUNCTION(Exec) void DownloadCustomizableContent(const FString& InPhase) {}
	UFUNCTION(Exec) void PrintPendingPackages(int32 InFullPrint) {}
	UFUNCTION(Exec) void PrintPendingDownloads() {}
	UFUNCTION(Exec) void StopDownloads() {}
	UFUNCTION(Exec) void StopContentDownload() {}
	UFUNCTION(Exec) void SetDailyContractDay(int32 Day) {}
	UFUNCTION(Exec) void DebugProbabilityFlag(bool FlagToSet) {}
	UFUNCTION(Exec) void AddCoins() {}
	UFUNCTION(Exec) void RemoveCoins() {}
	UFUNCTION(Exec) void AddExperience() {}
	UFUNCTION(Exec) void RemoveExperience() {}
	UFUNCTION(Exec) void AddDiamonds() {}
	UFUNCTION(Exec) void RemoveDiamonds() {}
	UFUNCTION(Exec) void SkipMenuTutorial() {}
	UFUNCTION(Exec) void TogglePopups() {}
	UFUNCTION(Exec) void UnlockAllItems() {}
	// clang-format on

	virtual void PostInitializeComponents() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void Destroyed() override;

protected:
	virtual void InitHUD() override;
	virtual bool IsMenuShown() const override;

private:
	EInitializeHUD MenuInitializeFlag = EInitializeHUD::InitLoadingScreen;
	// clang-format off
	UPROPERTY() APG2RenderIconManager* IconManager;
	UPROPERTY() UPG2DailyLotteryManager* DailyLotteryManager;
	UPROPERTY() UPG2PlayerProfileManager* PlayerProfileManager;
	UPROPERTY() UPG2FightInvitationManager* FightInvitationManager;
	UPROPERTY() UPG2VipManager* VipManager;
	UPROPERTY() UPG2HUDNavigation* HUDNavigation;
	UPROPERTY() UPG2PopupController* PopupController;
	/** Tells that the player has begun on another device. */
	UPROPERTY() UPG2SimpleMessagePopupWidget* AccountPopup;
	UPROPERTY() UPG2SimpleMessagePopupWidget* OutdatedPopup;
	// clang-format on
	TArray<TWeakObjectPtr<UPG2Button>> OpenWidgets;
	TArray<TWeakObjectPtr<UTWHUDObject>> HUDBackButtons;
	TArray<TWeakObjectPtr<UTWHUDObject>> TapAnywhereButtons;
	bool bOnlyFitsWindow = false;
	TArray<FString> GiftsToShow;

	/** Of what belongs to the player. */
	void MakeManagers(UPG2GameInstance& GameInstance);
	void FollowServer(UPG2ControllerServer& Server);
	/** The last run ended before the player took them. */
	void GiveForgottenGifts();
	void LoadInterfaceResources(bool bHoliday);
	void LoadFonts();
	void RegisterInlineIcons();
	void ApplyVolumes();

	/** Whoever plays offline is asked once the network is there. */
	void OfferToGoOnline();

	bool PressOpenWidget();
	bool PressFirst(const TArray<TWeakObjectPtr<UTWHUDObject>>& Buttons);

	UPG2ControllerWidgets* GetWidgets() const;
	UPG2FighterProfile* GetFighter();
	void SaveProfile();
	void SetStatValue(EFighterStat Stat, int32 Value);
	/** Null when it didn't come. */
	void OnContentServerTexture(const FString& Path, UTexture2D* Texture);
	/** Coins and diamonds can be heard, and the player is told when there aren't enough. */
	void OnEconomyEvent(const FPG2EconomyEvent& Event);
};
