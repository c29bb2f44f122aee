#pragma once

#include "Controllers/PG2Controller.h"
#include "Object/DynamicDelegate.h"
#include "ProfilePages/PG2ProfileInfoRecords.h"
#include "Profile/PG2EconomyEvent.h"
#include "World/TimerManager.h"
#include "PG2ControllerProfileInfo.generated.h"

class APG2BoxerMenu;
class UPG2FighterProfile;
struct FKeyedRecord;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FProfileResponseDelegate, int32, AccountId);
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnNewProfilePropertieChange);

/**
 * Knows whose profile the profile screen shows, and all that it says there. Profiles of others are kept for a while. It
 * also keeps the player's fights of each mode.
 */
UCLASS()
class UPG2ControllerProfileInfo : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerProfileInfo();
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void OnProfileReplaced() override;

	/** Pictures by the names under which players choose them. */
	UPROPERTY(EditDefaultsOnly)
	TMap<FString, FString> Avatars;
	/** A profile that was asked for is there. */
	UPROPERTY(BlueprintAssignable)
	FProfileResponseDelegate OnProfileInfoReady;
	/** The player has another name, or another country. */
	UPROPERTY(BlueprintAssignable)
	FOnNewProfilePropertieChange OnNameChange;
	FSimpleMulticastDelegate OnAvatarChanged;

	bool IsNewProfileEnabled() const { return bNewProfileEnabled; }
	/** There is something to see, and the player hasn't looked yet. */
	bool IsNewProfilePending() const;

	// Whose profile is shown. Without anybody else's, it is the player's own.

	/** Answers on a later frame. */
	void RequestProfile(int32 AccountId);
	/** Nobody waits for a profile any longer. */
	void CancelRequest();
	UPG2PlayerProfile* GetShownProfile() const;
	int32 GetShownAccountId() const;
	bool IsOwnProfile() const;
	void AddCachedProfile(UPG2PlayerProfile* Profile);
	/** The player's own is always there. */
	UPG2PlayerProfile* FindCachedProfile(int32 AccountId);

	// The pages

	FPIBasicInfo GetBasicInfo() const;
	TArray<FPostFightStatistic> GetProfileSummary() const;
	TArray<FPostFightStatistic> GetStyleStatistics() const;
	TArray<FPostFightStatistic> GetActionStatistics() const;
	/** Of the modes that the player of this game knows already. */
	TArray<FPIFightsInfo> GetFightRecords() const;
	/** The own player's: others don't tell. */
	TArray<FPostFightStatistic> GetAchievements() const;
	TArray<FPostFightStatistic> GetTrophies() const;
	/** The newest first. */
	TArray<EFightResult> GetLastFightResults() const;

	// The boxers that can be looked at

	const TArray<FPIBoxerInfo>& GetBoxers() const { return Boxers; }
	/** Again when the shown player has got another one. */
	void BuildBoxers();
	/** The shown fighter in that body, with the clothes that come with it. Null without a fighter. */
	UPG2FighterProfile* MakeFighter(const FPIBoxerInfo& Boxer) const;
	void ApplyBoxerToMenuBoxer(const FPIBoxerInfo& Boxer) const;
	/** Of all statistics that any of them has. */
	int32 GetMaxBoxerStatValue() const;
	void RestoreMenuBoxer() const;
	/** The offer that sells this boxer to the player; empty when he has him, or there is none for him. */
	FString FindSkinOffer(const FPIBoxerInfo& Boxer) const;

	// What players can change about themselves. All of it is saved.

	void SetAvatar(const FString& AvatarId);
	void SetName(const FString& Name);
	void SetNationality(const FString& CountryCode);
	struct FAvatarOffer
	{
		FString Id;
		/** "FREE", or such as "20-HC". */
		FString Price;
	};
	TArray<FAvatarOffer> GetAvatarList() const;
	/** The picture for a name; empty for one that a social network has. */
	FString GetAvatarForConnector(const FString& AvatarId) const;

	/** Tells that the profile was opened, and from where. */
	void ReportEntered(const FString& From) const;
	/** Tells what the player has done there: "avatar_buy", "name_change" and the like. */
	void ReportAction(const FString& Action, FPG2EventParameters Parameters = {}) const;

	// Fights that were fought

	void AddLastFightResult(EFightResult Result);
	/** The fight isn't lost yet. */
	void TakeBackLastLoss();
	void AddTournamentWin();
	/** How much of both careers the player has done, for everybody who looks at his page. */
	void StoreCareerProgress();
	/** "CA 10 2 5 1": the mode, wins, losses, knockouts, draws. */
	void SetFightRecordFromText(const FString& Text);

private:
	UPROPERTY()
	UPG2PlayerProfile* Profile;
	UPROPERTY()
	TArray<FPICachedProfile> CachedProfiles;
	int32 MaxCachedProfiles = 0;
	/** Seconds. */
	int32 ProfileCacheExpirationTime = 0;
	bool bNewProfileEnabled = false;
	TArray<FPIBoxerInfo> Boxers;
	FTimerHandle AnswerTimer;
	/** Who is asked for at the server. */
	int32 WantedAccountId = 0;
	/** Won in a row before the last result. */
	int32 OnlineRowBefore = 0;

	UPG2PlayerProfile* GetOwnProfile() const;
	/** From the server, again and again until it answers or nobody waits any longer. */
	void DownloadProfile(int32 AccountId);
	void Answer();
	FKeyedRecord& GetRecords() const { return GetRecords(GetShownProfile()); }
	static FKeyedRecord& GetRecords(UPG2PlayerProfile* Whose);
	FPIFightsInfo GetFightsInfo(const FString& Label, const FString& Mode) const;
	/** Empty for fights that don't count. */
	FString GetModePrefix() const;
};
