#pragma once

#include "HUD/TWHUDObject.h"
#include "Items/PG2Customizable.h"
#include "PreFight/PG2ManagerPreFightSuggestions.h"
#include "PG2ControlSuggestion.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2GameInstance;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/** One piece of advice: what it is about, what it is good for, and a button that does it at once. */
UCLASS(Abstract)
class UPG2ControlSuggestion : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The control for what the suggestion proposes. The area is the frame's. */
	static UPG2ControlSuggestion* Create(
		UTWHUDObject* Parent, const FPG2PreFightSuggestion& Suggestion, const FName& Area);

	/** The player did what was proposed. */
	FSimpleMulticastDelegate OnSuggestionUsed;

	/** Tells what the player has done with it, if anything. */
	void SendSuggestionEvent() const;
	bool IsUntouched() const { return bUntouched; }

protected:
	FPG2SuggestionProposal Proposal;
	UPROPERTY()
	UTWHUDImage* Picture;
	UPROPERTY()
	UPG2ControlButtonRhomboid* Button;

	/** Shows the proposal. */
	virtual void Fill() {}
	/** The button was pressed. False when nothing came of it. */
	virtual bool Act() { return false; }
	/** What statistics call it. */
	virtual FString GetActionText() const { return FString(); }
	/** It only has to be taken: nothing is bought or trained. */
	virtual bool IsFree() const { return false; }

	void SetPicture(const FString& AtlasItem);
	/** Larger, where little has to be said. */
	void SetDescription(const FString& Text);
	/** Below the description, one beside the other. */
	void AddStatChange(EFighterStat Stat, int32 Change);
	/** Behind them. */
	void AddNote(const FString& Note);
	/** As far as the button. */
	float GetRoomFrom(float Left) const;
	void SetButton(const FString& Caption, const FLinearColor& Color);
	/** With what it costs. */
	void SetPriceButton(int32 Price, ECurrencyType Currency);
	/** Whoever lacks some is offered more. */
	bool HasMoney(const FCustomizable::FPrice& Price) const;
	UPG2GameInstance* GetGameInstance() const;
	APG2HUD* GetHUD() const;
	UPG2FighterProfile* GetFighter() const;
	/** The boxer behind the panel wears what the fighter wears now. */
	void ShowFighter() const;

private:
	const TCHAR* Category = nullptr;
	bool bFree = false;
	bool bUntouched = true;
	/** In use below the description, from its left. */
	float NextChange = 0.0f;
	UPROPERTY()
	UTWHUDTextBox* HeadlineText;
	UPROPERTY()
	UTWHUDTextBox* DescriptionText;

	void Init(UTWHUDObject* NewParent, const FPG2PreFightSuggestion& Suggestion, const FName& Area);
	void OnButton();
};
