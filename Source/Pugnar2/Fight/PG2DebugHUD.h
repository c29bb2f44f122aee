#pragma once

#include "MenuHUD/PG2HUD.h"
#include "PG2DebugHUD.generated.h"

class APG2BoxerFight;
class UFont;

/** Shows developers what a fight counts and what the opponent is up to. The console switches each part. */
UCLASS()
class APG2DebugHUD : public APG2HUD
{
	GENERATED_BODY()

public:
	APG2DebugHUD() { SetMenuInitializeFlag(EInitializeHUD::InGameControlls); }

	/** The canvas' own without one. */
	UPROPERTY()
	UFont* HUDFont;

	// clang-format off
	UFUNCTION(Exec) void DebugFight() { bShowFight = !bShowFight; }
	UFUNCTION(Exec) void DebugStats() { bShowStats = !bShowStats; }
	UFUNCTION(Exec) void DebugSumStats() { bShowSumStats = !bShowSumStats; }
	UFUNCTION(Exec) void DebugAI() { bShowAI = !bShowAI; }
	/** What boosts change: "Dmg" is damage, "Hp" health, anything else the rest. */
	UFUNCTION(Exec) void DebugBoost(const FString& Mode);
	// clang-format on

	/** Rises from there for a moment. */
	void AddDamage(float Damage, const FVector2D& Place, const FColor& Color);

	virtual void DrawHUD() override;

private:
	struct FDamageText
	{
		float Damage;
		FVector2D Place;
		FColor Color;
		float Time;
	};
	TArray<FDamageText> DamageTexts;

	bool bShowFight = false;
	bool bShowStats = false;
	bool bShowSumStats = false;
	bool bShowAI = false;
	bool bShowDamageBoosts = false;
	bool bShowHealthBoosts = false;
	bool bShowOtherBoosts = false;

	/** Where the next line goes. */
	float LineY = 0.0f;

	void DrawDamage();
	void DrawLine(const FString& Text);
	void DrawBoxer(const APG2BoxerFight& Boxer);
	void DrawBoosts(const APG2BoxerFight& Boxer);
	bool ShowsBoost(const FString& Name) const;
};
