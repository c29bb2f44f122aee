#pragma once

#include "Events/PG2StarChampionshipTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipBoxerEntryWidget.generated.h"

class UPG2TextBlock;

DECLARE_DELEGATE_OneParam(FPG2OnBoxerPicked, const FString& BoxerName);

/** A boxer who can be sent into the star championship, or could be if he were the player's. */
UCLASS()
class UPG2StarChampionshipBoxerEntryWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* BoxerNameTextBlock;
	UPROPERTY() UPG2Button* SelectButtonRef;
	/** Behind the one that is picked. */
	UPROPERTY() UWidget* ActiveRef;
	UPROPERTY() UWidget* LockRef;
	// clang-format on

	FPG2OnBoxerPicked OnBoxerSelected;

	void SetBoxer(const FStarChampionshipBoxer& NewBoxer);
	void SetButtonActive(bool bActive);
	const FString& GetBoxerName() const { return Boxer.Name; }
	/** The player has got him since. */
	bool IsLockOutdated() const;

	UFUNCTION()
	void OnSelectButtonReleased() { OnBoxerSelected.ExecuteIfBound(Boxer.Name); }

protected:
	virtual void NativeOnInitialized() override;

private:
	FStarChampionshipBoxer Boxer;
	bool bLocked = false;
};
