#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelPostFightResult.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlParticleEmitter;
class UPG2ControlPlayerAvatar;
class UPG2FriendsInviting;
class UPG2PlayerProfile;
class UTWHUDTextBox;
enum class EFightResult : uint8;

/** Still in the arena: who has won, in large letters, and then how the jury saw each round. Taps lead on. */
UCLASS()
class UPG2PanelPostFightResult : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void HandleBack() override { OnTapped(); }
	virtual void Tick(float DeltaSeconds) override;

private:
	enum class EPhase : uint8
	{
		Waiting,
		Banner,
		Table,
		Left
	};

	UPROPERTY()
	UTWHUDObject* BannerShade;
	UPROPERTY()
	UTWHUDTextBox* BannerText;
	/** Of each colour one. */
	UPROPERTY()
	TArray<UPG2ControlParticleEmitter*> Confetti;
	UPROPERTY()
	UTWHUDTextBox* TapText;

	UPROPERTY()
	UTWHUDObject* Table;
	UPROPERTY()
	UPG2ControlPlayerAvatar* PlayerAvatar;
	UPROPERTY()
	UPG2ControlPlayerAvatar* OpponentAvatar;
	/** After a fight against another player's boxer. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* FriendButton;
	UPROPERTY()
	UTWHUDTextBox* PlayerName;
	UPROPERTY()
	UTWHUDTextBox* OpponentName;
	/** One for each round, and the last one for all of them together. */
	UPROPERTY()
	TArray<UTWHUDObject*> Lines;
	UPROPERTY()
	TArray<UTWHUDTextBox*> PlayerCounts;
	UPROPERTY()
	TArray<UTWHUDTextBox*> OpponentCounts;

	EPhase Phase = EPhase::Waiting;
	/** Seconds in this phase. */
	float PhaseTime = 0.0f;
	/** One tap is enough, even if it comes before the rankings. */
	bool bWantsToLeave = false;

	void BuildBanner();
	void BuildConfetti();
	void BuildTable();
	void BuildSide(bool bOpponent);
	void BuildLine(const TCHAR* Area, const FString& Title, int32 FontIndex);
	UTWHUDTextBox* BuildCount(UTWHUDObject* Line, bool bOpponent, int32 FontIndex);

	EFightResult GetResult() const;
	void EnterPhase(EPhase NewPhase);
	void ShowBanner();
	void ShowTable();
	void FillNames();
	void FillSide(UPG2ControlPlayerAvatar& Avatar, UTWHUDTextBox& Name, const UPG2PlayerProfile& Profile) const;
	UPG2FriendsInviting* GetInviting() const;
	void AskForFriendship();
	void FillCounts();
	void OnTapped();
	void Continue();
};
