#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2FriendsProfilePopups.generated.h"

class UPG2FriendsListItemProfileWidget;
class UPG2PopupWidget;
class UPG2RhomboidYesNoButtonsWidget;

/** The question may be settled before the player has answered, and another one may take its place. */
void CloseWithProfileConflict(UPG2PopupWidget& Popup);

/** Two profiles belong to the player, and only one of them can stay: which? */
UCLASS()
class UPG2FriendsProfileDetectedWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* WhichProgressTextRef;
	UPROPERTY() UPG2TextBlock* OverwriteTextRef;
	UPROPERTY() UPG2FriendsListItemProfileWidget* Profile1Ref;
	UPROPERTY() UPG2FriendsListItemProfileWidget* Profile2Ref;
	// clang-format on

	/** Everything stays as it was. */
	virtual void OnCloseRequested() override;

	// clang-format off
	UFUNCTION() void OnProfile1ButtonReleased() { Choose(*Profile1Ref); }
	UFUNCTION() void OnProfile2ButtonReleased() { Choose(*Profile2Ref); }
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;

private:
	void Choose(const UPG2FriendsListItemProfileWidget& Profile);
};

/** The last chance to think again. */
UCLASS()
class UPG2FriendsProfileConfirmWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* OverwriteTextRef;
	UPROPERTY() UPG2TextBlock* DoYouWantToProceedTextRef;
	UPROPERTY() UPG2FriendsListItemProfileWidget* ProfileRef;
	UPROPERTY() UPG2RhomboidYesNoButtonsWidget* RhomboidYesNoButtonsWidgetRef;
	// clang-format on

	void SetUp(int32 AccountId);
	/** Back to the choice. */
	virtual void OnCloseRequested() override;
	UFUNCTION()
	void OnAcceptButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};
