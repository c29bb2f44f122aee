#pragma once

#include "CoreMinimal.h"
#include "PG2BoxingNightMenu.generated.h"

class UPG2BoxingNightMenuList;
class UPG2BoxingNightMenuOpponent;
class UPG2GameInstance;

/** What the player can do with a night. */
enum EBoxingNightMenuContinentState : uint8
{
	/** The career hasn't come far enough. */
	BNMCS_Block,
	/** The night before has to be won first. */
	BNMCS_BlockPrevious,
	BNMCS_Play,
	/** It can be fought again. */
	BNMCS_Win
};

/** What new players have been shown. The profile keeps the number. */
enum EBoxingNightMenuTutorialState : uint8
{
	BNMTS_NewCarrerMenu,
	BNMTS_MenuListContinent,
	BNMTS_MenuOpponent1,
	BNMTS_MenuOpponent2,
	BNMTS_MenuOpponentWin,
	BNMTS_End
};

/** Shows either the list of all boxing nights or the opponents of one. Nights count from 0. */
UCLASS()
class UPG2BoxingNightMenu : public UObject
{
	GENERATED_BODY()

public:
	/** Null while it isn't shown; the same goes for the other. */
	UPROPERTY()
	UPG2BoxingNightMenuList* MenuListWidget;
	UPROPERTY()
	UPG2BoxingNightMenuOpponent* MenuOpponentWidget;
	UPROPERTY()
	UPG2GameInstance* GameInstance;

	UFUNCTION()
	void MenuListShow();
	UFUNCTION()
	void MenuListClose();
	UFUNCTION()
	void MenuOpponentShow();
	UFUNCTION()
	void MenuOpponentClose();
	/** In place of the list. */
	void ShowOpponents(int32 Night);
	/** Whichever of the two is there, with what the player has won since. */
	void ShowAnew();
	/** From the opponents to the list, and from there to the game modes. The trainer lets nobody go. */
	void GoBack();

	EBoxingNightMenuContinentState GetContinentState(int32 Night) const;
	/** INDEX_NONE when none is open. */
	int32 GetLastOpenContinent() const;
	FString GetContinentName(int32 Night) const;

	int32 GetTutorialState() const;
	void SetTutorialState(int32 State) const;
	void SetTopBarEnabled(bool bEnabled) const;

	/** After a night that was won, or on the way in. */
	void ShowBoxingNightOffer(bool bAfterFight) const;
	void ShowContinentOffer(int32 Night) const;
};
