#pragma once

#include "CoreMinimal.h"
#include "PG2HUDNavigation.generated.h"

class APG2HUD;
class UPG2IngameHUD;
class UPG2MenuPanel;
class UPG2PanelTopBar;
class UPG2PanelTrainingMinigameHUD;
class UPG2PopupConditionRefill;
class UPG2TopBarWidget;
class UTWHUDObject;
enum class EInitializeHUD : uint8;

/** The new panel and the one before it. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnPanelChanged, UTWHUDObject*, UTWHUDObject*);

/**
 * Makes the panels of a level and shows one of them at a time. Each panel has a short name, by which other parts of the
 * game and analytics know where the player is. A panel whose class isn't part of the program is absent.
 */
UCLASS()
class UPG2HUDNavigation : public UObject
{
	GENERATED_BODY()

public:
	/** Null in levels without menus. */
	UPROPERTY()
	UPG2TopBarWidget* TopBar;
	/** In its place when the content has no such widget. */
	UPROPERTY()
	UPG2PanelTopBar* TopBarPanel;
	/** Keeps the condition of the player's boxer. Null in levels without menus, too. */
	UPROPERTY()
	UPG2PopupConditionRefill* ConditionRefill;
	/** Null where nothing is fought. */
	UPROPERTY()
	UPG2IngameHUD* IngameHUD;
	/** Null where nobody trains. */
	UPROPERTY()
	UPG2PanelTrainingMinigameHUD* MinigameHUD;
	FPG2OnPanelChanged OnPanelChanged;

	void Setup(APG2HUD* InHUD, EInitializeHUD Mode);
	/** The one that the menu manager was told of. It counts once. */
	void ShowInitialPanel();
	void SetTopBarShown(bool bShown);
	/** Unless there is a popup already. */
	void OpenEnergyRefill();

	/** Hides the current panel. Does nothing for null and for the current one. */
	void ShowPanel(UTWHUDObject* Panel, bool bReleaseContentTextures = true);
	/** In a fight, where there is none most of the time. */
	void CloseCurrentPanel();
	/** Whether the program has such a panel, for those who ask while the panels are being made. */
	static bool HasPanelClass(const TCHAR* MenuName);
	/** For buttons: tells the player when there is no such panel. */
	void OpenPanel(const TCHAR* MenuName);
	/** Whoever follows a link to the menu that he is in wants to see it. */
	void Uncover(const UTWHUDObject* Panel);

	UTWHUDObject* GetCurrentPanel() const { return CurrentPanel; }
	UTWHUDObject* GetPreviousPanel() const { return PreviousPanel; }
	/** Where most menus lead back to: the main hub or the career's map, whichever the player has seen last. */
	UTWHUDObject* GetReturnPanel() const;
	/** The panels that the player has opened one after the other since that one, and the current one. */
	const TArray<UTWHUDObject*>& GetWay() const { return Way; }
	/** Nobody is led back to that panel. */
	void LeaveWay(UTWHUDObject* Panel) { Way.Remove(Panel); }
	/** Empty for panels of others. */
	FString GetMenuName(const UTWHUDObject* Panel) const;
	UFUNCTION()
	FString GetCurrentMenuName() const { return GetMenuName(CurrentPanel); }
	/** Of a fight or an exercise. */
	bool IsPauseMenuOpen() const { return GetCurrentMenuName() == TEXT("pause"); }

	/** Of exactly that class. */
	UPG2MenuPanel* FindPanel(const UClass* Class) const;
	UPG2MenuPanel* FindPanelByMenuName(const TCHAR* MenuName) const;
	template <typename T>
	T* FindPanel() const
	{
		return static_cast<T*>(FindPanel(T::StaticClass()));
	}

private:
	UPROPERTY()
	APG2HUD* HUD;
	UPROPERTY()
	TArray<UPG2MenuPanel*> Panels;
	UPROPERTY()
	UTWHUDObject* CurrentPanel;
	UPROPERTY()
	UTWHUDObject* PreviousPanel;
	UPROPERTY()
	UTWHUDObject* ReturnPanel;
	UPROPERTY()
	TArray<UTWHUDObject*> Way;

	bool bMenuLevel = false;
	bool bFightLevel = false;

	void FollowPlayer(UTWHUDObject* Panel);
	void CountVisit(const UTWHUDObject& Panel) const;
	void MakeTopBar();
	void TellProfileChanged();
	void MakeConditionRefill();
	void MakePanels();
	void MakePanel(UClass* Class);
};
