#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupDiscordWidget.generated.h"

class UPG2TextBlock;

/** Invites the player to the community outside the game. */
UCLASS()
class UPG2PopupDiscordWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2Button* JoinButtonRef;
	UPROPERTY() UPG2TextBlock* JoinDiscordTextRef;
	UPROPERTY() UPG2TextBlock* JoinButtonTextRef;
	// clang-format on

	/** Does nothing while the configuration knows no such place. Nobody is invited twice. */
	static void Open(APG2HUD& HUD, const FString& Place);

	UFUNCTION()
	void CloseButtonReleased();
	UFUNCTION()
	void JoinButtonReleased();
	virtual void OnCloseRequested() override { CloseButtonReleased(); }

protected:
	virtual void NativeOnInitialized() override;

private:
	void Close(const TCHAR* Decision);

	FString Place;
};
