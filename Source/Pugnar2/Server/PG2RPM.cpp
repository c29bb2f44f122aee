#include "Server/PG2RPM.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Constants.h"

void UPG2RPM::Init(UPG2ControllerServer* Controller)
{
	Server = Controller;
	const UPG2MessagesManager& Messages = *Controller->GetMessagesManager();
	Messages.GetProfileUpdateMessages()->OnCommand.AddUObject(this, &UPG2RPM::OnProfileUpdate);
	Messages.GetPopupMessages()->OnCommand.AddUObject(this, &UPG2RPM::OnPopupCommand);

	UPG2ProfileFixer* Fixer = Controller->GetProfilesManager()->GetProfileFixer();
	OnAddGold.AddUObject(Fixer, &UPG2ProfileFixer::AddCoins);
	OnAddDiamonds.AddUObject(Fixer, &UPG2ProfileFixer::AddGems);
	OnAddVip.AddUObject(Fixer, &UPG2ProfileFixer::AddVipPoints);
}

void UPG2RPM::OnProfileUpdate(const FString& Command, const FJsonObject& Parameters) const
{
	if (!Parameters.HasTypedField<EJson::Number>(TEXT("v")))
		return;
	const int32 Amount = Parameters.GetIntegerField(TEXT("v"));
	if (Command.Equals(AddGoldCommand))
		OnAddGold.Broadcast(Amount);
	else if (Command.Equals(AddDiamondsCommand))
		OnAddDiamonds.Broadcast(Amount);
	else if (Command.Equals(AddVipCommand))
		OnAddVip.Broadcast(Amount);
}

void UPG2RPM::OnPopupCommand(const FString& Command, const FJsonObject& Parameters) const
{
	if (!Command.Equals(PopupCommand) || !Parameters.HasTypedField<EJson::String>(TEXT("text")))
		return;
	const FString Text = Parameters.GetStringField(TEXT("text"));
	FString& Waiting = GetWaitingTexts(*Server->GetGameInstance());
	Waiting += Waiting.IsEmpty() ? Text : TEXT("\n") + Text;
	Server->GetGameInstance()->GetPlayerProfile()->Save();
	OnPopup.Broadcast(Text);
}

FString& UPG2RPM::GetWaitingTexts(const UPG2GameInstance& Game)
{
	return Game.GetPlayerProfile()->GetNamedRecord(TEXT("ServerTexts")).Text;
}

void UPG2RPM::ShowTexts(APG2HUD& HUD)
{
	const UPG2GameInstance& Game = *HUD.GetGameInstance<UPG2GameInstance>();
	if (!HUD.IsMenuOpen() || GetWaitingTexts(Game).IsEmpty())
		return;
	HUD.ShowMessagePopup(false,
		{{SMK_Message, std::exchange(GetWaitingTexts(Game), {})},
			{SMK_CenterButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
	Game.GetPlayerProfile()->Save();
}
