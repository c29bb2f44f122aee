#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/ProfileNews.h"
#include "Server/PG2TimeLocks.h"
#include "PG2ProfilesManager.generated.h"

class UPG2ControllerServer;
class UPG2PlayerProfile;
class UPG2ProfileFixer;
enum class EFileSafety : uint8;
struct FPG2ServerAccount;
using FServerAccount = FPG2ServerAccount;
struct FServerPackage;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnProfileUploaded, bool bSuccess);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnProfileGivenUp, UPG2PlayerProfile& Other);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(FPG2OnPlayerProfileChangedDelegate, bool, bDidChanged, bool, bDidSuccess);
/** Null for a profile that can't be had. */
DECLARE_DELEGATE_TwoParams(FPG2OnProfileDownloaded, UPG2PlayerProfile* Profile, bool bSuccess);

/**
 * Keeps the live profile in its file: reads it when the game starts, and writes it once at the end of a frame in which
 * it was saved. So a purchase that saves twice is in the file as a whole or not at all.
 *
 * With a server, the profile is there as well, and changes go there as they come. Whenever another device may have
 * played in between, the two are compared first: the one that was built on the other counts, and the player decides
 * when both have something new.
 */
UCLASS()
class UPG2ProfilesManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;
	virtual void BeginDestroy() override;

	/** From now on this is the live profile. It is filled from the file, or stays new when there is none. */
	void SetProfile(UPG2PlayerProfile* NewProfile);
	/** As if the game had ended and begun again. */
	void ReloadProfile();
	/** The player begins anew. */
	void ResetProfile(bool bFirst, bool bSave);

	/** Called by the live profile. False while its saving is blocked. */
	bool SaveProfile(UPG2PlayerProfile& Changed, bool bUpload, bool bSkipSync);
	/** Writes what waits to be written, for moments after which there may be no other frame. */
	void Flush();
	/**
	 * For what is forgotten elsewhere afterwards: the file outlives a loss of power, too. False, and worth another try
	 * in a later frame, while that can't be had.
	 */
	bool SaveForGood();

	static FString GetProfileFilePath();

	// With a server

	/** While checked in, and after everything that the server has said. */
	void TickTransfer(float DeltaTime);
	/** The player's profile has been compared with the server's. */
	bool IsSynchronized() const { return bSynchronized; }
	/** The server has all of it. What came from elsewhere may be forgotten there. */
	bool IsUploaded() const;
	/** Finds out which of the two profiles counts. */
	void SyncProfile();
	/** What the server has for a player. False, and the callback has been told so, while another one is on its way. */
	bool GetPlayerProfile(int32 AccountId, const FPG2OnProfileDownloaded& Callback);
	/** Waits for the other one. */
	void GetPlayerProfileInTurn(int32 AccountId, const FPG2OnProfileDownloaded& Callback);
	/** False when there is nothing new, or no way to send it. */
	bool SendPlayerProfile();
	UPG2ProfileFixer* GetProfileFixer() const { return ProfileFixer; }
	/** Another device may have played since: until the profiles have been compared, nothing goes to the server. */
	void CompareAgain();
	/** The same player plays on another device now. */
	void OnCheckedInElsewhere();
	/**
	 * The player goes through the menus. He may have put down another device a moment ago, and shouldn't have to choose
	 * between two profiles after his next fight.
	 */
	void LookForNews() { bLookDue = true; }

	// The server's profile may be of another account than the device's, or both may have something new. Then the player
	// decides.

	/** Stands for the player's account where his other profile is on another device. */
	static constexpr int32 OtherDevice = MAX_int32;
	/** Null without such a doubt. */
	UPG2PlayerProfile* GetOtherProfile() const { return OtherProfile; }
	/** The player has decided already. */
	void ExpectOtherAccount() { bOtherAccountExpected = true; }
	void ChooseProfile(bool bOther);
	/** Until the next check-in nothing goes to the server. */
	void PutChoiceOff();
	bool IsChoicePutOff() const { return bChoicePutOff; }

	/** The player has got, spent or done something, whatever brought it. Told once for all of a frame. */
	FSimpleMulticastDelegate OnProfileChanged;
	/** The player has chosen between two profiles, and this one isn't his any more. */
	FPG2OnProfileGivenUp OnProfileGivenUp;
	FPG2OnProfileUploaded OnProfileUploaded;
	/** After each comparison. */
	UPROPERTY()
	FPG2OnPlayerProfileChangedDelegate OnPlayerProfileChangedDelegate;

private:
	UPROPERTY()
	UPG2PlayerProfile* Profile;
	UPROPERTY()
	UPG2ProfileFixer* ProfileFixer;
	UPROPERTY()
	UPG2PlayerProfile* OtherProfile;
	bool bLocalSavePending = false;
	bool bChangeUntold = false;
	/** Not while the file holds something damaged that couldn't be set aside. */
	bool bMayWrite = true;
	bool bToldOfLackOfSpace = false;
	/** Until the next try to write what has found no room. */
	float SecondsToNextTry = 0.0f;

	/** One profile at a time is on its way, in either direction. */
	enum class EState : uint8
	{
		Idle,
		Sending,
		Loading
	};
	EState State = EState::Idle;
	FPG2OnProfileDownloaded DownloadCallback;

	bool bSynchronized = false;
	/** Whether another device may have played since the last one. */
	enum class EComparison : uint8
	{
		/** There was no time for that. */
		JustMade,
		/** If the player has another one. */
		Made,
		/** This one has slept, or heard of the other profile late. */
		Outdated
	};
	EComparison Comparison = EComparison::Made;
	/** For the server's copy of the profile, by the clock that also runs while the device sleeps. */
	double AskedAt = 0.0;
	bool bLookDue = false;
	bool bChoicePutOff = false;
	bool bOtherAccountExpected = false;
	bool bPlayedElsewhere = false;

	/** Something waits to be uploaded. */
	bool bDirty = false;
	bool bNewsForOthers = false;
	int64 PendingVersion = 0;
	int64 AcknowledgedVersion = 0;
	float TimeSinceUpload = 0.0f;
	float TimeSinceComparison = 0.0f;
	double LastFrame = 0.0;
	float RetryCountdown = 0.0f;
	/** Of uploads and downloads. */
	FRetryPause TransferPause;
	/** Seconds between two uploads. */
	float UploadDelay = 0.0f;

	void LoadLocalProfile();
	bool Write(EFileSafety Safety);
	/** Once in a game: what is said more often is read less. */
	void TellOfLackOfSpace();
	void TellEverybody() const;

	/** Null without a server, or before the check-in. */
	UPG2ControllerServer* GetCheckedInServer() const;
	/** By the server's profile, at this moment. */
	bool CanBeReplaced() const;
	void ReadConfiguration();
	void MarkForUpload(bool bAtOnce);
	/** What they may know of the player. */
	void TellOthers(UPG2ControllerServer& Server) const;
	void OnProfileSent(bool bSuccess);
	void OnPackages(int32 AccountId, const TArray<FServerPackage>& Packages, bool bSuccess);
	/** The player has. */
	bool HasOtherDevices() const;
	void DownloadOwnProfile(const UPG2ControllerServer& Server);
	void OnOwnProfileDownloaded(UPG2PlayerProfile* ServerProfile, bool bSuccess);
	/** Of the account that is checked in. Null when the server has none. */
	ProfileNews::EDifference CompareWith(UPG2PlayerProfile* ServerProfile, int32 OwnAccount) const;
	void AskThePlayer(UPG2PlayerProfile& ServerProfile, UPG2ControllerServer& Server);
	void FinishSync(UPG2PlayerProfile* ServerProfile, bool bAdopt);
	void Adopt(UPG2PlayerProfile& ServerProfile);
};
