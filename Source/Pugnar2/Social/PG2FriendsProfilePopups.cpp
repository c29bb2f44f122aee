#include "Social/PG2FriendsProfilePopups.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidYesNoButtonsWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

void CloseWithProfileConflict(UPG2PopupWidget& Popup)
{
	const auto OnChanged = [&Popup](const TSharedPtr<FServerAccount>&)
	{
		if (Popup.IsConstructed())
			Popup.Dismiss();
	};
	Popup.GetPG2GameInstance()->GetControllerServer()->OnSessionShared.AddWeakLambda(&Popup, OnChanged);
}

/** Whoever began without the server is nobody there yet. */
static int32 GetOwnAccount(const UPG2GameInstance& Game)
{
	const int32 Known = Game.GetPlayerProfile()->GetAccountId();
	return Known != 0 ? Known : Game.GetControllerServer()->GetAccountId();
}

void UPG2FriendsProfileDetectedWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	// The game can't go on with two profiles.
	bMustBeAnswered = true;
	CloseWithProfileConflict(*this);
	SetText(TitleTextRef, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG PROFILE DETECTED")));
	SetText(OverwriteTextRef, FriendsUI::GetText(TEXT("PROFILE_OVERWRITE_CAUTION")));
	const int32 Own = GetOwnAccount(*GetPG2GameInstance());
	const TSharedPtr<FServerAccount> Other = GetPG2GameInstance()->GetControllerServer()->GetProfileConflict();
	const bool bSamePlayer = Other && Other->AccountId == UPG2ProfilesManager::OtherDevice;
	SetText(WhichProgressTextRef, FriendsUI::GetText(bSamePlayer ? TEXT("WHICH_DEVICE") : TEXT("WHICH_PROGRESS")));
	Profile1Ref->Initialize();
	Profile1Ref->SetAccountId(Own);
	OnClick(Profile1Ref->ProfileButtonRef, &UPG2FriendsProfileDetectedWidget::OnProfile1ButtonReleased);
	Profile2Ref->Initialize();
	Profile2Ref->SetAccountId(Other ? Other->AccountId : Own);
	OnClick(Profile2Ref->ProfileButtonRef, &UPG2FriendsProfileDetectedWidget::OnProfile2ButtonReleased);
}

void UPG2FriendsProfileDetectedWidget::Choose(const UPG2FriendsListItemProfileWidget& Profile)
{
	const int32 AccountId = Profile.GetAccountId();
	Dismiss();
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenProfileConfirmPopup(AccountId);
}

void UPG2FriendsProfileDetectedWidget::OnCloseRequested()
{
	Dismiss();
	GetPG2GameInstance()->GetControllerServer()->CancelProfileConflict();
}

void UPG2FriendsProfileConfirmWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	// The game can't go on with two profiles.
	bMustBeAnswered = true;
	CloseWithProfileConflict(*this);
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("CONFIRM_PROFILE")));
	SetText(OverwriteTextRef, FriendsUI::GetText(TEXT("PROFILE_OVERWRITE_CAUTION")));
	SetText(DoYouWantToProceedTextRef, FriendsUI::GetText(TEXT("DO_YOU_WANT_TO_PROCEED")));
	RhomboidYesNoButtonsWidgetRef->Initialize();
	OnClick(RhomboidYesNoButtonsWidgetRef->LeftButtonRef, &UPG2FriendsProfileConfirmWidget::OnAcceptButtonReleased);
	OnClick(RhomboidYesNoButtonsWidgetRef->RightButtonRef, &UPG2FriendsProfileConfirmWidget::CloseButtonReleased);
}

void UPG2FriendsProfileConfirmWidget::SetUp(int32 AccountId)
{
	ProfileRef->Initialize();
	ProfileRef->SetAccountId(AccountId);
}

void UPG2FriendsProfileConfirmWidget::OnAcceptButtonReleased()
{
	UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
	const bool bOwn = ProfileRef->GetAccountId() == GetOwnAccount(*GetPG2GameInstance());
	Dismiss();
	if (bOwn)
		Server.KeepCurrentProfile();
	else
		Server.UseDetectedProfile();
}

void UPG2FriendsProfileConfirmWidget::OnCloseRequested()
{
	Dismiss();
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenProfileDetectedPopup();
}
