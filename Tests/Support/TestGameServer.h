#pragma once

#include "Server/PG2ServerRequest.h"
#include "Support/TestRankings.h"
#include "Support/TestWebSocketServer.h"

#include <map>
#include <memory>
#include <mutex>

class UPG2PlayerProfile;

/** What the server keeps of the player, whichever of his devices he holds. */
struct FTestAccount
{
	int32 Id = 5;
	std::mutex Lock;
	std::string Profile;
	/** Messages, as the game gets them. */
	std::vector<std::string> Inbox;
	std::vector<class FTestGameServer*> Lines;
};

/** Who is who. */
struct FTestAccounts
{
	std::mutex Lock;
	int32 Count = 0;
	/** The one that belongs to the player's name in the social network; null before he has told it. */
	std::shared_ptr<FTestAccount> Linked;
};

/** How the server treats what the player did. */
enum class ETestServerMood : uint8
{
	Fair,
	Refuses,
	/** It does as it is told, but the line breaks before it can say so. */
	IsCutOff,
	/** It only says that it did as it was told. */
	Forgets
};

/**
 * The game's server, as far as tests need one. It lets in every device, keeps one player's profile, and has rankings
 * that can be joined. It answers everything else with nothing, and can be told to answer otherwise.
 */
class FTestGameServer
{
public:
	static constexpr int32 DeviceId = 77;
	/** Of the first one, and nearly always the only one. */
	static constexpr int32 AccountId = 5;

	explicit FTestGameServer(const FTestCertificate* Certificate = nullptr);
	/** Another device of the same player, and its own line to the server. */
	FTestGameServer(const FTestCertificate* Certificate, FTestGameServer& FirstDevice);

	int32 GetPort() const { return Socket.GetPort(); }
	/** From now on, this is the answer; the status 0 leaves the request without any. */
	void Answer(EServerRequest Request, const std::string& Body, int32 Status = 200);
	/** As if nobody had told it otherwise. */
	void ForgetAnswer(EServerRequest Request);
	/** The same, but only once that other request has come. */
	void AnswerAfter(EServerRequest First, EServerRequest Request, const std::string& Body);
	void Push(EServerPush Push, const std::string& Body);
	/** Called while the game waits: it has this by then, and acts on it in its next frames. */
	void PushAndWait(EServerPush NewPush, const std::string& Body);
	/** The same for whatever was said before. */
	void WaitUntilHeard();
	/** Whatever a server shouldn't say. */
	void Say(std::string_view Text);
	/** Takes every line and hangs up. */
	std::atomic<bool> bHangsUp = false;
	std::atomic<int32> Lines = 0;
	void Cut() { Socket.Cut(); }
	bool HasLine() const;
	std::atomic<ETestServerMood> Mood = ETestServerMood::Fair;
	/** It waits for the player, who gets it once. Whoever has a line hears of it at once. */
	void SendToInbox(const std::string& Message);
	/** As another device would that plays. False for a player without a profile. */
	bool ChangeProfile(TFunctionRef<void(UPG2PlayerProfile&)> Change);
	/** The player has checked in on another one. */
	void TellDevices(const FTestGameServer* Except = nullptr);
	/** It doesn't know the device any more, which has to begin anew, with another account. */
	std::atomic<bool> bHasLostDevice = false;
	int32 GetAccountId() const { return GetAccount()->Id; }
	/** Nobody gets through until it is back. */
	void SetAway(bool bNewAway)
	{
		bAway = bNewAway;
		if (bAway)
			Cut();
	}
	/** What its clock shows; 0 for the time of the game. */
	std::atomic<int64> Time = 1700000000;

	/** Of the player. */
	int32 GetScore(int32 BoardId) const;
	void SetScore(int32 BoardId, int32 WhoseId, int32 Score);
	/** Of the player, from 0; -1 when he isn't there. */
	int32 GetPlace(int32 BoardId) const;
	/** On boards that nobody has joined yet. */
	void SetRivalCount(int32 Count);
	int32 GetRivalCount() const;
	void SetRankingEnd(int64 End);
	/** Until it ends it is listed, and can be joined, with a board of its own: the text is as the game gets it. */
	void Announce(int32 TournamentId, int32 BoardId, const std::string& Text);
	/** All rankings begin anew. */
	void ClearScores();
	int32 CountRequests(EServerRequest Request) const;
	/** The last one's; empty when there was none. */
	std::string GetHeader(EServerRequest Request) const;
	std::string GetBody(EServerRequest Request) const;
	/** Each of them, from 0, for whoever mustn't miss one. */
	std::string GetBody(EServerRequest Request, int32 Number) const;

private:
	struct FScript
	{
		int32 Status = 200;
		std::string Body;
	};
	struct FRecord
	{
		std::string Header;
		std::vector<std::string> Bodies;
	};

	struct FNews
	{
		EServerRequest First;
		EServerRequest Request;
		std::string Body;
	};

	struct FTournament
	{
		int32 BoardId;
		std::string Text;
		int64 Start;
		int64 End;
		bool bJoined = false;
	};

	std::atomic<bool> bAway = false;
	mutable std::mutex Lock;
	std::map<EServerRequest, FScript> Scripts;
	std::vector<FNews> News;
	std::map<EServerRequest, FRecord> Records;
	const std::shared_ptr<FTestAccounts> Accounts;
	std::shared_ptr<FTestAccount> Account;
	const int32 OwnDeviceId;
	FTestRankings Rankings;
	/** By their numbers. */
	std::map<int32, FTournament> Tournaments;
	FTestWebSocketServer::FPeer* Peer = nullptr;
	std::atomic<int32> Pongs = 0;
	/** The last member, because its thread uses the others. */
	FTestWebSocketServer Socket;

	FTestGameServer(const FTestCertificate* Certificate, const std::shared_ptr<FTestAccounts>& InAccounts,
		const std::shared_ptr<FTestAccount>& InAccount, int32 InDeviceId);
	std::shared_ptr<FTestAccount> GetAccount() const;
	/** From now on the device belongs to it. */
	void Move(const std::shared_ptr<FTestAccount>& NewAccount);
	static void PushToAll(
		FTestAccount& Whose, EServerPush NewPush, const std::string& Body, const FTestGameServer* Except = nullptr);
	/** Each name in a social network has one account. */
	FScript Link(const FJsonObject& Request);
	bool IsLinked() const;
	FScript MakeReply(EServerRequest Request, const std::string& Body);
	void Serve(FTestWebSocketServer::FPeer& NewPeer);
	EServerRequest Handle(const FTestWebSocketServer::FFrame& Frame);
	/** The status that the mood makes of a request, and whether it does anything. */
	std::pair<int32, bool> Treat(EServerRequest Request) const;
	std::string MakeBody(EServerRequest Request, const std::string& Body);
	int64 GetNow() const;
	std::string MakeInbox() const;
	std::string ListTournaments(const char* Key, TFunctionRef<bool(const FTournament&)> IsMeant) const;
	std::string JoinTournament(const FJsonObject& Ask);
	/** Everybody has the player's profile, but those in the rankings look different. */
	std::string MakePackages(const std::string& Body) const;
};
