#pragma once

#include "HUD/TWTextEntry.h"
#include "Popups/PG2PopupUpgraded.h"
#include "PG2PopupChangeName.generated.h"

class UPG2ControlRectangle;
class UTWHUDTextBox;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnNameChanged, const FString&);

/** Asks for the fighter's name. Until the player has typed one, there is one by chance. */
UCLASS()
class UPG2PopupChangeName : public UPG2PopupUpgraded
{
	GENERATED_BODY()

public:
	static constexpr int32 ShortestName = 3;
	static constexpr int32 LongestName = 10;

	/** Begins with the name that the fighter has; without one it proposes something. */
	static UPG2PopupChangeName* Create(UTWHUDObject* Parent, const FString& Name = FString())
	{
		return Make<UPG2PopupChangeName>(Parent, Name);
	}
	void Init(UTWHUDObject* NewParent, const FString& Name);

	FPG2OnNameChanged OnNameChanged;
	/** The popup has closed. */
	FSimpleDelegate OnAccepted;

	/** What is wrong with the name, as a key of the popups' texts; null for a good one. */
	static const TCHAR* FindFault(const FString& Name);
	/** False, and the player hears why, for a name that can't be taken. */
	bool TakeName(const FString& Text);
	void ShowNameProblem(const FString& Message);
	void Accept();

	virtual void Tick(float DeltaSeconds) override;
	virtual void OnShow() override;
	virtual void SetPopupActive(bool bNewActive) override;
	/** It was to be the name of the other profile's boxer. */
	virtual void OnProfileReplaced() override { Dismiss(); }

private:
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UPG2ControlRectangle* Cursor;
	UPROPERTY()
	UTWHUDTextBox* InappropriateText;
	FString CurrentName;
	/** What the player has typed so far, and not yet accepted. */
	FString Draft;
	/** Nobody typed it. */
	bool bProposed = false;
	FTWTextEntry Keyboard;

	void MakeNameField();
	void ShowDraft(const FString& Text);
	void BeginTyping();
	bool IsInappropriate(const FString& Name) const;
};
