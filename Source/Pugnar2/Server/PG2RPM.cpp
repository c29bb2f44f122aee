#include "Server/PG2RPM.h"

#include "Core/Json/JsonObject.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/PG2Constants.h"

void UPG2RPM::Init(UPG2ControllerServer* Controller)
{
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
	if (Command.Equals(PopupCommand) && Parameters.HasTypedField<EJson::String>(TEXT("text")))
		OnPopup.Broadcast(Parameters.GetStringField(TEXT("text")));
}
