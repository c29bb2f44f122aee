#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlSpecialMoveItem.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlSpecialMoveIcon;
class UPG2FighterProfile;
class UPG2GameInstance;
class UTWHUDImage;
class UTWHUDTextBox;
struct FSpecialMove;
enum class ECurrencyType : uint8;

/** One special move: what it does, and the buttons to use it and to train its next level. */
UCLASS()
class UPG2ControlSpecialMoveItem : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlSpecialMoveItem* Create(UTWHUDObject* Parent, const FString& MoveUID);

	/** Another move was put to use. */
	FSimpleMulticastDelegate OnChanged;

	/** The career's stage that brings the move; 0 for one that is open. */
	void Refresh(int32 LockedUntilStage);
	/** Its next level, for what the player has. */
	bool CanTrain() const;
	/** What is to be done with it first. */
	const UTWHUDObject* GetNextButton() const;
	virtual void Tick(float DeltaSeconds) override;

	/** What the move does, with the numbers of that level. */
	static FString Describe(const UPG2GameInstance& Game, const FSpecialMove& Move, int32 Level);
	/** Puts a move that the fighter knows to use. The place is for reports. Saves. */
	static bool Choose(const UPG2GameInstance& Game, const FString& MoveUID, const TCHAR* Where);
	/** "2:05" */
	static FString FormatTrainingTime(int32 Seconds);

private:
	// clang-format off
	UPROPERTY() UPG2ControlSpecialMoveIcon* SpecialMoveIcon;
	UPROPERTY() UTWHUDTextBox* DescriptionText;
	UPROPERTY() UTWHUDTextBox* UpgradeDescriptionText;
	/** When its stage of the career brings it. */
	UPROPERTY() UTWHUDTextBox* LockedText;
	/** Whom it hits goes down. */
	UPROPERTY() UTWHUDImage* KnockdownIcon;
	/** There is something to do. */
	UPROPERTY() UTWHUDImage* NotificationIcon;
	UPROPERTY() UPG2ControlButtonRhomboid* ActionButton;
	UPROPERTY() UPG2ControlButtonRhomboidCash* UpgradeButton;
	UPROPERTY() UPG2ControlButtonRhomboidCash* SkipButton;
	// clang-format on
	FString SpecialMoveUID;
	/** Of the training of its next level. */
	int32 ShownSeconds = 0;
	/** Until then the next training is too new to be meant. */
	double UnseenUntil = 0.0;

	void Build();
	void MakeLockedText();
	void MakeKnockdownIcon();
	APG2HUD* GetHUD() const;
	UPG2GameInstance* GetGame() const;
	UPG2FighterProfile* GetFighter() const;
	const FSpecialMove& GetMove() const;
	FString DescribeUpgrade() const;
	void Activate();
	void Upgrade();
	int32 GetTrainingSeconds() const;
	int32 GetSkipPrice() const;
	void ShowTraining();
	/** While he trains it. */
	void Pulse(bool bBusy);
	void SkipTraining();
};
