#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2IngameBoxerPanel.generated.h"

class APG2BoxerFight;
class UPG2ComboPopup;
class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UPG2IngameBar;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTWHUDTextBox;

/** One boxer's corner of the screen: who he is, how he feels, and what he has just done. */
UCLASS()
class UPG2IngameBoxerPanel : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2IngameBoxerPanel* Create(UTWHUDObject* Parent, bool bOpponent);

	void SetName(const FString& Name);
	void Show(const APG2BoxerFight& Boxer, float DeltaSeconds);
	/** Below his bars, for some seconds. */
	void ShowActionText(const FString& Text, const FLinearColor& Color);
	/** How it stands after one more hit. */
	void ShowCombo(const APG2BoxerFight& Boxer);
	/** With the number of hits, if there were more. */
	void ShowDamage(int32 Hits, float Damage);
	void ForgetHits();

private:
	static constexpr int32 ActionTextCount = 4;
	static constexpr int32 ComboPopupCount = 4;
	static constexpr int32 DotCount = 3;

	UPROPERTY()
	UPG2IngameBar* HealthBar;
	UPROPERTY()
	UPG2IngameBar* StaminaBar;
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UTWHUDTextBox* DisorientText;
	/** They take turns. */
	UPROPERTY()
	TArray<UPG2ComboPopup*> ComboPopups;
	UPROPERTY()
	UPG2ControlPlayerAvatar* Avatar;
	/** One for each knockdown that he can still get up from. */
	UPROPERTY()
	TArray<UTWHUDImage*> Dots;
	UPROPERTY()
	TArray<UTWHUDTextBox*> ActionTexts;
	/** Each text lies on one. */
	UPROPERTY()
	TArray<UPG2ControlRectangle*> ActionGrounds;

	bool bOpponent = false;
	/** His name and his picture. He may be nameless. */
	bool bPlayerShown = false;
	int32 NextActionText = 0;
	float Clock = 0.0f;
	float ShownStamina = 1.0f;
	/** From 0 to 1, while he has little stamina left. */
	float LowStamina = 0.0f;
	int32 NextComboPopup = 0;

	void Build();
	void SetPlayer(const UPG2PlayerProfile* Profile);
	UTWHUDTextBox* MakeText(const FName& Area, int32 Font, const FLinearColor& Color);
	void MakeActionText(float Top);
	void ShowHealth(const APG2BoxerFight& Boxer);
	void ShowStamina(const APG2BoxerFight& Boxer, float DeltaSeconds);
	void ShowDots(const APG2BoxerFight& Boxer);
	void ShowDisorientation(const APG2BoxerFight& Boxer);
};
