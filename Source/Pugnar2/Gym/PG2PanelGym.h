#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelGym.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2FighterProfile;
class UPG2GameInstance;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EMinigameType : uint8;

/** A card for each minigame of the gym: what it trains, and how often it can still be played. */
UCLASS()
class UPG2PanelGym : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	FSimpleMulticastDelegate OnLeaderboardsPressed;
	/** They are on the server. */
	bool HasLeaderboards() const;

	/** Takes one of the fighter's plays; nothing happens when there is none. */
	static void Play(UPG2GameInstance& Game, EMinigameType Minigame);

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnProfileChanged() override;

private:
	static constexpr int32 CardCount = 3;
	static constexpr int32 PlayCount = 3;
	struct FCardRow;
	static const FCardRow& GetRow(int32 Card);

	// clang-format off
	UPROPERTY() UPG2ControlButtonRhomboid* LeaderboardsButton;
	// By card.
	UPROPERTY() TArray<UTWHUDTextBox*> LevelTexts;
	/** Three for each card. */
	UPROPERTY() TArray<UTWHUDImage*> PlayIcons;
	UPROPERTY() TArray<UTWHUDTextBox*> ExtraPlaysTexts;
	UPROPERTY() TArray<UPG2ControlButtonRhomboid*> PlayButtons;
	UPROPERTY() TArray<UPG2ControlButtonRhomboidCash*> RefillButtons;
	// clang-format on

	void BuildMinigameCard(int32 Card);
	void MakeTexts(int32 Card, UTWHUDObject* Frame);
	void MakePlayIcons(int32 Card, UTWHUDObject* Frame);
	void MakeCardButtons(int32 Card, UTWHUDObject* Frame);
	void RefreshMinigameCard(int32 Card);
	/** Coins; more with every chapter of the career. */
	int32 GetRefillPrice() const;
	void Refill(int32 Card);
	UPG2FighterProfile* GetFighter() const;
};
