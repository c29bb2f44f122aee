#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2FriendsPopups.generated.h"

class UEditableTextBox;
class UPG2ControlPlayerAvatarWidget;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidYesNoButtonsWidget;
class UPG2ScrollBox;

/** Makes a friend of whoever has told the player his number. */
UCLASS()
class UPG2FriendsAddFriendWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* EnterFriendIdTextRef;
	UPROPERTY() UEditableTextBox* FriendIdEditableTextRef;
	UPROPERTY() UPG2TextBlock* IdDoesNotExistTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* AddFriendButtonRef;
	// clang-format on

	UFUNCTION()
	void OnAddFriendButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	int32 RequestedAccountId = 0;

	void OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
	void ShowProblem(const TCHAR* Key);
};

/** Whether a friend shall go. */
UCLASS()
class UPG2FriendsRemoveFriendWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PlayerProfile* FriendProfile;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2TextBlock* ReallyWantToRemoveTextRef;
	UPROPERTY() UPG2RhomboidYesNoButtonsWidget* RhomboidYesNoButtonsWidgetRef;
	// clang-format on

	void SetUp(UPG2PlayerProfile& Profile);
	UFUNCTION()
	void OnRemoveFriendAcceptButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};

/** What happened between the player and the friends. */
UCLASS()
class UPG2FriendsMoreInfoWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ScrollBox* ScrollBoxRef;
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
};
