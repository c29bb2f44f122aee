#pragma once

#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

/**
 * A server with other players: every week has its star championship, its tournament and its prizes, and friends send
 * gifts. What happens between two deeds of the player are commands, so that it stands in the play.
 */
class FCompany : FNoncopyable
{
public:
	/** The folder is where the game will keep what it saves. */
	explicit FCompany(const FString& Saved);
	~FCompany();

	/** What might happen now, as a command. */
	static FString ThinkOf(int32 Kind);
	/**
	 * The line is back, and whoever has two profiles chooses one. Then the server must have all that the player has.
	 */
	static TArray<FString> MakePeace(bool bTakesOther);

private:
	const FTestCertificate Certificate;
	FTestGameServer Server{&Certificate};
	const FServerNearby Nearby;
	int64 Week = 0;
	int32 Gifts = 0;
	TArray<FName> Commands;
	FDelegateHandle Ticker;

	void Add(const TCHAR* Name, TFunction<void(int32 Number)> Run);
	void Live();
	void Compare();
	void Begin(int64 NewWeek);
	/** Whoever has taken part hears of it, wherever he is by then. */
	void End(int32 BoardId, const std::string& Tournament);
};
