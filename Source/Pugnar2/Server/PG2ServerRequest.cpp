#include "Server/PG2ServerRequest.h"

#include "Shared/FindRow.h"

const FServerRequestKind& FServerRequestKind::Get(EServerRequest Request)
{
	using enum EServerRequest;
	static const FServerRequestKind Kinds[] = {
		{Register, TEXT("Register"), Nothing},
		{UpdateDevice, TEXT("UpdateDevice"), DeviceId},
		{CheckIn, TEXT("CheckIn"), DeviceId},
		{GetConfigs, TEXT("GetConfigs"), Nothing},
		{GetTime, TEXT("GetTime"), Nothing, NeverPacked},
		{SetCustomData, TEXT("SetCustomData")},
		{GetCustomData, TEXT("GetCustomData"), AccountId, AnswerIsArray},
		{SendPackage, TEXT("SendPackage")},
		{GetPackages, TEXT("GetPackages"), AccountId, AnswerIsArray},
		{JoinTournement, TEXT("JoinTournement")},
		{ListTournaments, TEXT("ListTournaments")},
		{GetPlayerTournaments, TEXT("GetPlayerTournaments")},
		{ListFutureTournaments, TEXT("ListFutureTournaments")},
		{Reconnect, TEXT("Reconnect"), AccountId, NeverPacked | WhileReconnecting},
		{Echo, TEXT("Echo"), Nothing},
		{GetFriends, TEXT("GetFriends")},
		{AddFriends, TEXT("AddFriends")},
		{RemoveFriends, TEXT("RemoveFriends")},
		{GetScores, TEXT("GetScores")},
		{SendMessageToFriends, TEXT("SendMessageToFriends")},
		{SendMessage, TEXT("SendMessage")},
		{GetMessages, TEXT("GetMessages")},
		{DeleteMessages, TEXT("DeleteMessages"), AccountId, NeverPacked},
		{SendScores, TEXT("SendScores"), AccountId, AnswerIsArray},
		{SendMessageToMany, TEXT("SendMessageToMany")},
		{SetState, TEXT("SetState")},
		{AddNetwork, TEXT("AddNetwork")},
		{RemoveNetwork, TEXT("RemoveNetwork")},
		{SetName, TEXT("SetName")},
		{UpdateGhostParams, TEXT("UpdateGhostParams")},
		{GetGhostParams, TEXT("GetGhostParams")},
		{GetEvents, TEXT("GetEvents")},
	};
	const FServerRequestKind* Kind = FindRow(Kinds, &FServerRequestKind::Request, Request);
	check(Kind);
	return *Kind;
}
