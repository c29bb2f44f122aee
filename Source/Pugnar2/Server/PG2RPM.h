#pragma once

#include "CoreMinimal.h"
#include "PG2RPM.generated.h"

class APG2HUD;
class FJsonObject;
class UPG2ControllerServer;
class UPG2GameInstance;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnRemoteAmount, int32);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnRemoteText, const FString&);

/** What the server tells the game to do: give something to the player, show a text. */
UCLASS()
class UPG2RPM : public UObject
{
	GENERATED_BODY()

public:
	FPG2OnRemoteAmount OnAddGold;
	FPG2OnRemoteAmount OnAddDiamonds;
	FPG2OnRemoteAmount OnAddVip;
	FPG2OnRemoteText OnPopup;

	void Init(UPG2ControllerServer* Controller);
	/** Those that the player hasn't seen yet, if he is in the menu now. They wait in his profile. */
	static void ShowTexts(APG2HUD& HUD);

private:
	UPROPERTY()
	UPG2ControllerServer* Server;

	static FString& GetWaitingTexts(const UPG2GameInstance& Game);
	void OnProfileUpdate(const FString& Command, const FJsonObject& Parameters) const;
	void OnPopupCommand(const FString& Command, const FJsonObject& Parameters) const;
};
