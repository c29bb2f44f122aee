#include "Debug/PG2CheatManager.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2PopupRvWidget.h"
#include "Online/PG2MultiplayerManager.h"
#include "Popups/PG2PopupChallengedByFriend.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupInvitation.h"
#include "Popups/PG2PopupRateUs.h"
#include "Popups/PG2PopupStoreDiscount.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerAccount.h"
#include "Server/PG2ServerApi.h"
#include "Server/PG2ServerRecords.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Social/PG2ControllerFishingSystem.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerGifts.h"

void UPG2CheatManager::AddKELPFriend(int32 Id)
{
	if (GetGame().GetControllerServer() && GetGame().GetControllerServer()->GetFriendsManager())
		GetGame().GetControllerServer()->GetFriendsManager()->AddFriend(Id);
}

void UPG2CheatManager::SendMsg(int32 Id, const FString& Msg)
{
	if (!GetGame().GetControllerServer() || !GetGame().GetControllerServer()->GetMessagesManager())
		return;
	const TSharedPtr<FServerMessage> Message = MakeShared<FServerMessage>();
	Message->Type = TEXT("Smtest");
	Message->Body = MakeShared<FJsonObject>();
	Message->Body->SetStringField(TEXT("text"), Msg);
	GetGame().GetControllerServer()->GetMessagesManager()->QueueMessageToMany({Id}, Message);
}

void UPG2CheatManager::KELPEchoTest(int32 Size)
{
	constexpr int32 LargestEcho = 1 << 20;
	FServerApi* Api = GetGame().GetControllerServer() ? GetGame().GetControllerServer()->GetServerApi() : nullptr;
	if (!Api)
		return;
	Size = FMath::Clamp(Size, 0, LargestEcho);
	GetGame().PrintMessage(FString::Printf(TEXT("Sending ECHO - size: %i"), Size));
	Api->Echo(TEXT("EchoTest"),
		FOnServerText::CreateWeakLambda(this,
			[this](const FString&, const FString&, bool bSuccess)
			{
				if (bSuccess)
					GetGame().PrintMessage(TEXT("Received ECHO"), 5.0f, FLinearColor::Green);
			}),
		FString::ChrN(Size, TEXT('A')));
}

void UPG2CheatManager::SendGift(int32 AccountId, const FString& Reward)
{
	if (const UPG2ControllerGifts* Gifts = GetGame().GetGiftsController())
		Gifts->SendGiftMessage(AccountId, Reward);
}

void UPG2CheatManager::ClaimAllGifts()
{
	UPG2ControllerGifts* Gifts = GetGame().GetGiftsController();
	if (!Gifts || !GetGame().GetFriendsController())
		return;
	for (const TSharedPtr<FPG2GiftData>& Gift : UPG2ControllerGifts::FGifts(Gifts->GetGifts()))
		GetGame().GetFriendsController()->ClaimGift(*Gift);
}

void UPG2CheatManager::DabugButtonPress(int32 Button, int32 Param, const FString& Options)
{
	if (UPG2MultiplayerManager* Matches = GetGame().GetMultiplayerManager())
		Matches->DabugButtonPress(Button, Param, Options);
}

void UPG2CheatManager::ShowPopup(const FString& PopupName)
{
	static const TMap<FString, void (*)(APG2HUD&)> Popups = {
		{TEXT("KELPConflict"), [](APG2HUD& HUD) { HUD.ShowPopupProfileDetected(MakeShared<FServerAccount>()); }},
		{TEXT("KELPSynchroTrue"), [](APG2HUD& HUD) { HUD.ShowPopupProfileSync(); }},
		{TEXT("KELPSynchroFalse"), [](APG2HUD& HUD) { HUD.ShowPopupProfileSync(); }},
		{TEXT("KELPNoConn"), [](APG2HUD& HUD) { HUD.ShowPopupConnectionLost(); }},
		{TEXT("RateUs"),
			[](APG2HUD& HUD)
			{
				UPG2PopupRateUs::RequestRateUs(*HUD.GetGameInstance<UPG2GameInstance>()->GetPlayerProfile());
				UPG2PopupRateUs::OpenIfDue(HUD);
			}},
		{TEXT("Discount"),
			[](APG2HUD& HUD)
			{ HUD.GetPopupController()->PresentPopup(UPG2PopupStoreDiscount::Create(HUD.GetPopupController())); }},
		{TEXT("Video"),
			[](APG2HUD& HUD) {
				UPG2PopupRvWidget::Open(HUD, {TEXT("Diamonds 20"), TEXT("Coins 500")});
			}},
		{TEXT("Challenge"),
			[](APG2HUD& HUD)
			{
				UPG2PopupChallengedByFriend* Popup = UPG2PopupChallengedByFriend::Create(HUD.GetPopupController());
				Popup->SetChallengerName(TEXT("Iron Will"));
				Popup->Open();
			}},
		{TEXT("Invitation"),
			[](APG2HUD& HUD)
			{
				UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(HUD.GetPopupController());
				Popup->SetSecondIconVisible(true);
				Popup->SetButtons(3);
				Popup->SetTexts(TEXT("INVITATION"), TEXT("Iron Will"));
				Popup->Open();
			}}};
	APG2HUD* HUD = GetGame().GetMenuHUD();
	const auto* Show = Popups.Find(PopupName);
	if (HUD && Show)
		(*Show)(*HUD);
}

void UPG2CheatManager::GenerateMailingList()
{
	if (GetGame().GetControllerServer() && GetGame().GetControllerServer()->GetCustomDataManager())
		GetGame().GetControllerServer()->GetCustomDataManager()->SetMailingAddress(
			GetGame().GetPlayerProfile()->GetMailingList().Address);
}

void UPG2CheatManager::ShowMailingList(int32 From, int32 Count)
{
	if (const UPG2ControllerFishingSystem* MailingList = GetGame().GetControllerFishingSystem())
		MailingList->RequestAllScores(From, Count);
}
