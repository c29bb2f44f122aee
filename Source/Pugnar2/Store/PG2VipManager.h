#pragma once

#include "CoreMinimal.h"
#include "PG2VipManager.generated.h"

class UPG2GameInstance;
class UPG2PlayerProfile;

/** What a level brings, in percent where it isn't a count. */
struct FVipLevel
{
	/** From so many points on. */
	int32 Points = 0;
	int32 ShorterWaits = 0;
	int32 ConditionSlots = 0;
	int32 Experience = 0;
};

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnVipLevelChanged, int32 Level);

/** The club of the best customers. Purchases bring points, and points bring levels, from 1 to 3. */
UCLASS()
class UPG2VipManager : public UObject
{
	GENERATED_BODY()

public:
	static constexpr int32 LastLevel = 3;

	static UPG2VipManager* Create(UObject* Outer, UPG2PlayerProfile* Profile);
	/** The menus have it; null elsewhere. */
	static UPG2VipManager* Find(const UPG2GameInstance* Game);
	/** Wherever the player is. Saves. */
	static void GivePoints(UPG2GameInstance& Game, int32 Points);

	/** Of the club at all. */
	bool IsProfileVip() const { return PlayerProfile && IsProfileVip(*PlayerProfile); }
	/** Also for other players. Old saves have it the wrong way round, and so does the profile. */
	static bool IsProfileVip(const UPG2PlayerProfile& Profile);
	int32 GetVipLevel() const;
	/** 0 for whoever isn't one. */
	int32 GetVipLevelForProfile(const UPG2PlayerProfile& Profile) const;
	/** How much shorter members wait for their condition and their training, as a part of the time. */
	float GetLevelMultiplier() const;
	/** What is left of a wait, or of the price to skip it, for the player of this game. */
	static float ShortenWait(const UPG2GameInstance* Game, float Wait);
	/** What the last level adds to experience, as a part of it. */
	float GetExperienceBonus() const;
	FVipLevel DescribeLevel(int32 Level) const;
	/** Around pictures of members; empty for whoever isn't one. */
	static FString GetAvatarFrame(int32 Level);
	int32 GetConditionSlots() const { return DescribeLevel(GetVipLevel()).ConditionSlots; }
	/** Saves. */
	void AddVipPoints(int32 Points);
	/** The points may have come on another device. */
	void CatchUp() { RaiseLevel(GetVipLevel()); }
	/** For the next level; 0 on the last one. */
	int32 GetPointsForNextLevel() const;

	FPG2OnVipLevelChanged OnLevelChanged;

private:
	UPROPERTY()
	UPG2PlayerProfile* PlayerProfile;

	TArray<int32> GetLevelPoints() const;
	float GetMultiplier(int32 Level) const;
	float GetExperienceBonus(int32 Level) const;
	/** To where the points lead, and tells everybody when it was lower before. */
	void RaiseLevel(int32 Before);
	FString GetSetting(const TCHAR* Key, const TCHAR* Default) const;
};
