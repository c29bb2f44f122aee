#include "Social/PG2FriendsPopups.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2RhomboidYesNoButtonsWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

void UPG2FriendsAddFriendWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("ADD_FRIEND")));
	SetText(EnterFriendIdTextRef, FriendsUI::GetText(TEXT("ENTER_YOUR_ID")));
	SetText(IdDoesNotExistTextRef, FString());
	FriendsUI::SetCaption(AddFriendButtonRef, TEXT("ADD_FRIEND"));
	OnClick(AddFriendButtonRef, &UPG2FriendsAddFriendWidget::OnAddFriendButtonReleased);
	GetPG2GameInstance()->GetFriendsController()->FriendProfileLoadedEvent.AddUObject(
		this, &UPG2FriendsAddFriendWidget::OnFriendProfileLoaded);
}

void UPG2FriendsAddFriendWidget::NativeDestruct()
{
	GetPG2GameInstance()->GetFriendsController()->FriendProfileLoadedEvent.RemoveAll(this);
	Super::NativeDestruct();
}

void UPG2FriendsAddFriendWidget::ShowProblem(const TCHAR* Key)
{
	RequestedAccountId = 0;
	SetText(IdDoesNotExistTextRef, FriendsUI::GetText(Key));
}

void UPG2FriendsAddFriendWidget::OnAddFriendButtonReleased()
{
	UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	const FString Text = FriendIdEditableTextRef ? FriendIdEditableTextRef->GetText().ToString() : FString();
	const int32 AccountId = Text.IsNumeric() ? FCString::Atoi(*Text) : 0;
	if (Friends.IsFriend(AccountId))
		return ShowProblem(TEXT("FRIEND_ALREADY_ON_LIST"));
	if (Friends.IsFriendListFull())
		return ShowProblem(TEXT("MAX_FRIENDS_ON_LIST"));
	if (AccountId < 1 || AccountId == GetPG2GameInstance()->GetPlayerProfile()->GetAccountId())
		return ShowProblem(TEXT("ID_NOT_EXIST"));
	SetText(IdDoesNotExistTextRef, FString());
	RequestedAccountId = AccountId;
	Friends.RequestFriendProfile(AccountId);
}

void UPG2FriendsAddFriendWidget::OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	// The list behind the popup asks for profiles as well.
	if (AccountId != RequestedAccountId)
		return;
	if (!Profile)
		return ShowProblem(TEXT("ID_NOT_EXIST"));
	GetPG2GameInstance()->GetFriendsController()->AddFriend(Profile, TEXT("friends_panel"));
	Dismiss();
}

void UPG2FriendsRemoveFriendWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("REMOVE_FRIEND")));
	SetText(ReallyWantToRemoveTextRef, FriendsUI::GetText(TEXT("REALLY_WANT_TO_REMOVE_FRIEND")));
	if (!RhomboidYesNoButtonsWidgetRef)
		return;
	RhomboidYesNoButtonsWidgetRef->Initialize();
	OnClick(RhomboidYesNoButtonsWidgetRef->LeftButtonRef,
		&UPG2FriendsRemoveFriendWidget::OnRemoveFriendAcceptButtonReleased);
	OnClick(RhomboidYesNoButtonsWidgetRef->RightButtonRef, &UPG2FriendsRemoveFriendWidget::CloseButtonReleased);
}

void UPG2FriendsRemoveFriendWidget::SetUp(UPG2PlayerProfile& Profile)
{
	FriendProfile = &Profile;
	FriendsUI::ShowPlayer(Profile, PlayerAvatarRef, PlayerNameTextRef);
}

void UPG2FriendsRemoveFriendWidget::OnRemoveFriendAcceptButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->RemoveFriend(FriendProfile);
	Dismiss();
}

void UPG2FriendsMoreInfoWidget::NativeOnInitialized()
{
	constexpr FLinearColor EvenColor(0.18f, 0.19f, 0.22f, 0.2f), OddColor(0.25f, 0.27f, 0.33f, 0.33f);
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("MORE_INFO_ABOUT_FRIENDS")));
	const UPG2ControllerFriendsWidgets& Widgets = *GetPG2GameInstance()->GetControllerFriendsWidgets();
	const TArray<FFriendArchiveAction> History = GetPG2GameInstance()->GetFriendsController()->GetArchivedActions();
	for (int32 Index = History.Num() - 1; Index >= 0 && ScrollBoxRef; --Index)
	{
		auto* Item = CreateWidget<UPG2FriendsListItemMoreInfoWidget>(this, Widgets.ListItemMoreInfoWidgetClass);
		if (!Item)
			return;
		Item->Initialize();
		Item->SetUp(History[Index], Index % 2 == 0 ? EvenColor : OddColor);
		ScrollBoxRef->AddChild(Item);
	}
}
