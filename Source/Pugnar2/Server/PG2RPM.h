#pragma once

#include "CoreMinimal.h"
#include "PG2RPM.generated.h"

class FJsonObject;
class UPG2ControllerServer;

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

private:
	void OnProfileUpdate(const FString& Command, const FJsonObject& Parameters) const;
	void OnPopupCommand(const FString& Command, const FJsonObject& Parameters) const;
};
