#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ProfilesManager.generated.h"

class UPG2PlayerProfile;

/**
 * Keeps the live profile in its file: reads it when the game starts, and writes it once at the end of a frame in which
 * it was saved. So a purchase that saves twice is in the file as a whole or not at all.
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

	static FString GetProfileFilePath();

private:
	UPROPERTY()
	UPG2PlayerProfile* Profile;
	bool bLocalSavePending = false;
	/** Not while the file holds something damaged that couldn't be set aside. */
	bool bMayWrite = true;

	void LoadLocalProfile();
	void TellCareer() const;
};
