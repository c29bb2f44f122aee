#include "OfferScreens/PG2PopupMailingListWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlRewardWidget.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Social/PG2ControllerFishingSystem.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

static const TCHAR* const System = TEXT("FishingSystem");

bool UPG2PopupMailingListWidget::OpenIfDue(APG2HUD& HUD)
{
	UPG2GameInstance& Game = *HUD.GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerFishingSystem* MailingList = Game.GetControllerFishingSystem();
	if (!MailingList || !MailingList->ShouldShowMailingListPopup())
		return false;
	auto* Popup = Make<UPG2PopupMailingListWidget>(&HUD, Game.GetControllerWidgets()->PopupMailingListWidgetClass);
	if (!Popup)
		return false;
	Game.GetPlayerProfile()->RecordFishingPopup();
	Popup->Present();
	return true;
}

void UPG2PopupMailingListWidget::NativeOnInitialized()
{
	using F = UPG2PopupMailingListWidget;
	using WidgetHelpers::SetText;
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("POPUPS"), Key); };
	Super::NativeOnInitialized();
	SetText(TitleTextBlockRef, GetText(TEXT("MAILING_LIST_TITLE")));
	SetText(DescriptionTextBlockRef, GetText(TEXT("MAILING_LIST_DESCRIPTION")));
	SetText(ErrorTextBlockRef, GetText(TEXT("WRONG_EMAIL")));
	SetText(LegalNotesTextBlockRef, GetText(TEXT("MAILING_LIST_NOTE")));
	WidgetHelpers::Show(ErrorTextBlockRef, false);
	EmailInputTextRef->SetHintText(FText::FromString(GetText(TEXT("MAILING_LIST_HINT"))));
	SignupReward = GetPG2GameInstance()->GetControllerOnlineSettings()->GetString(TEXT("SignupReward"), System);
	WidgetHelpers::Show(ControlRewardWidgetRef, !SignupReward.IsEmpty());
	ControlRewardWidgetRef->SetupRewardFromString(SignupReward);
	SendMailButton->SetButtonText(GetText(TEXT("MAILING_LIST_SIGN_UP")));
	OnRelease(SendMailButton, &F::OnSendMailButtonReleased);
	OnRelease(CloseButtonRef, &F::CloseButtonReleased);
	EmailInputTextRef->OnTextChanged.AddUniqueDynamic(this, &F::CheckEmailSpelling);
}

FString UPG2PopupMailingListWidget::NormalizeAddress(const FString& Text)
{
	constexpr int32 ShortestPart = 2;
	TArray<FString> Pieces, Domain;
	if (Text.TrimStartAndEnd().ParseIntoArray(Pieces, TEXT("@")) < 2 || Pieces[1].ParseIntoArray(Domain, TEXT(".")) < 2
		|| Domain.ContainsByPredicate([](const FString& Part) { return Part.Len() < ShortestPart; }))
		return FString();
	return Pieces[0] + TEXT("@") + FString::Join(Domain, TEXT("."));
}

void UPG2PopupMailingListWidget::CheckEmailSpelling(const FText& Text)
{
	if (bEmailChecked)
		WidgetHelpers::Show(ErrorTextBlockRef, NormalizeAddress(Text.ToString()).IsEmpty());
}

void UPG2PopupMailingListWidget::OnSendMailButtonReleased()
{
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	const FString Address = NormalizeAddress(EmailInputTextRef->GetText().ToString());
	bEmailChecked = true;
	WidgetHelpers::Show(ErrorTextBlockRef, Address.IsEmpty());
	if (Address.IsEmpty())
		return;
	Game.GetControllerFishingSystem()->SetEmail(Address);
	Game.GetControllerFishingSystem()->SendMailingListSignUp();
	if (!SignupReward.IsEmpty())
		PG2StoreUtils::GrantReward(*GetHUD()->GetPlayerProfileManager(), SignupReward, System);
	Game.GetPlayerProfile()->Save();
	ClosePopup(TEXT("EmailSend"));
}

void UPG2PopupMailingListWidget::ClosePopup(const TCHAR* Decision)
{
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("FishingSystem_MailingList"), Decision);
	Dismiss();
}
