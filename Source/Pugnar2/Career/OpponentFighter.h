#pragma once

#include "CoreMinimal.h"

class UPG2ControllerOnlineSettings;
class UPG2FighterProfile;
class UPG2PlayerProfile;
struct FEventOpponent;
struct FFighterAppearance;

/**
 * "Champion/Wall": a mind of the configuration, and how its owner boxes. Where only the mind stands, his name chooses
 * the style; but how hard a main fight is depends on that, so those have their own.
 */
struct FOpponentMind
{
	FString Name;
	/** May be empty. */
	FString Style;

	explicit FOpponentMind(const FString& Text);
};

/** Makes a fighter of an opponent's entry: his name, his numbers, his mind, and what he wears. */
void SetUpOpponentFighter(
	UPG2FighterProfile& Fighter, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings);
/** The same with what the player sees of its owner. The profile is new. */
void SetUpOpponentProfile(
	UPG2PlayerProfile& Profile, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings);
/** Only his looks, in the things' own colours. They don't become the fighter's. */
void LookLike(UPG2FighterProfile& Fighter, const FEventOpponent& Model);
/** He wears these and nothing else. An item may say its colours: "normal_gloves_5(16711680/255)". */
void WearItems(UPG2FighterProfile& Fighter, const TArray<FString>& ItemTexts);
/** The other way round: what he would wear with these looks, in his own colours. */
TArray<FString> DescribeItems(const UPG2FighterProfile& Fighter, const FFighterAppearance& Looks);
