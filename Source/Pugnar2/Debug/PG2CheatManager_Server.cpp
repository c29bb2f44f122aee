#include "Debug/PG2CheatManager.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerAccount.h"
#include "Server/PG2ServerApi.h"
#include "Server/PG2ServerRecords.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2MessagesManager.h"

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

void UPG2CheatManager::ShowPopup(const FString& PopupName)
{
	APG2HUD* HUD = GetGame().GetMenuHUD();
	if (HUD && PopupName == TEXT("KELPConflict"))
		HUD->ShowPopupProfileDetected(MakeShared<FServerAccount>());
	else if (HUD && PopupName == TEXT("KELPNoConn"))
		HUD->ShowPopupConnectionLost();
}

void UPG2CheatManager::GenerateMailingList()
{
	if (GetGame().GetControllerServer() && GetGame().GetControllerServer()->GetCustomDataManager())
		GetGame().GetControllerServer()->GetCustomDataManager()->SetMailingAddress(
			GetGame().GetPlayerProfile()->GetMailingList().Address);
}
