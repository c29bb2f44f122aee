#pragma once

#include "Controllers/PG2Controller.h"
#include "Training/PG2FlexTutorial.h"
#include "PG2ControllerFlexTutorials.generated.h"

class UPG2ControllerOnlineSettings;

/** From where on in the career a technique may be used. Stages and events count from 1; 0 is from the beginning. */
struct FGameMechanicUnlock
{
	int32 Stage = 0;
	int32 Event = 0;
	/** The event of the stage has to be won; otherwise it is enough that the stage is open. */
	bool bEvent = false;
};

/** How new players learn: the scripted lessons, hints during fights, and which techniques open when. */
UCLASS()
class UPG2ControllerFlexTutorials : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Null before the first one is ready. */
	static UPG2ControllerFlexTutorials* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	TArray<FFlexEvent> Events;
	/** One for each event. */
	TArray<FFlexTutorial> Tutorials;

	// Which variant of a hint is shown; 0 for none.

	int32 Tutorial_BoostShop = 0;
	int32 Tutorial_Stamina = 0;
	int32 Tutorial_KD = 0;
	FString Tutorial_KD_Hints;
	FString Tutorial_BoostShop_Hints;
	FString Tutorial_Stamina_Hints;
	/** What the boost shop offers during its lesson. */
	TArray<FString> Tutorial_BoostShop_Available;

	FGameMechanicUnlock Dash;
	FGameMechanicUnlock Dodge;
	FGameMechanicUnlock Focus;
	FGameMechanicUnlock Parry;
	FGameMechanicUnlock Sidestep;
	FGameMechanicUnlock SpecialMove;
	FGameMechanicUnlock ParryPopup;
	FGameMechanicUnlock SpecialMovePopup;
	FGameMechanicUnlock FocusPopup;

	/** Null for a number that no lesson has. */
	const FFlexTutorial* FindTutorial(int32 Id) const;
	/** The first fight of a new player; null without one. */
	const FFlexTutorial* FindStageZero() const;

	FFlexTutorial BuildTutorial(const FFlexEvent& Event) const;
	/** A text in the player's language; behind "#:" it stands as it is. */
	FString ResolveText(const FString& Text) const;

private:
	void ReadEvents(const UPG2ControllerOnlineSettings& Settings);
	void ReadHints(const UPG2ControllerOnlineSettings& Settings);
	void ReadMechanicUnlocks(const UPG2ControllerOnlineSettings& Settings);
	static void ReadMechanicUnlock(FGameMechanicUnlock& Unlock, const FString& Text);

	static void ParseStepOptions(const FString& Text, FFlexTutorialStep& Step);
	void ParseStepHints(const FString& Text, FFlexTutorialStep& Step) const;
};
