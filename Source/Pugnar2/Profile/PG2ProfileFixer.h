#pragma once

#include "CoreMinimal.h"
#include "PG2ProfileFixer.generated.h"

class UPG2GameInstance;
struct FKeyedRecord;

/** What the server grants waits in the profile until somebody can give it, so that it outlives the game's end. */
UCLASS()
class UPG2ProfileFixer : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2GameInstance* InGameInstance) { GameInstance = InGameInstance; }

	// Nothing can be taken away this way.
	void AddCoins(int32 Amount) { Add(CoinsKey, Amount); }
	void AddGems(int32 Amount) { Add(GemsKey, Amount); }
	void AddVipPoints(int32 Amount) { Add(VipPointsKey, Amount); }

	/** True when the profile has got something; it is saved then. */
	bool ApplyPending();

private:
	static constexpr const TCHAR* CoinsKey = TEXT("Coins");
	static constexpr const TCHAR* GemsKey = TEXT("Gems");
	static constexpr const TCHAR* VipPointsKey = TEXT("Vip");

	TWeakObjectPtr<UPG2GameInstance> GameInstance;

	FKeyedRecord& GetPending() const;
	void Add(const TCHAR* Key, int32 Amount);
};
