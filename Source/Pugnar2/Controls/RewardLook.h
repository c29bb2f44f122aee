#pragma once

#include "Core/String.h"

struct FCustomizable;
enum class EPG2RewardType : int32;

/** What the player sees of a reward. */
struct FRewardLook
{
	EPG2RewardType Type;
	/** On the HUD's atlases. Also for items, until their picture is there. */
	FString Icon;
	float IconScale = 1.0f;
	/** The sign for a row with others, and the one on a card of the day's tasks. Never empty. */
	FString SmallIcon;
	FString TaskIcon;
	/** Within a text of the HUD. Empty for what has none. */
	FString Tag;
	FString Title;
	FString Description;
	/** What was asked for, such as "50". Empty for things. */
	FString Amount;
	/** The thing itself; null for what is counted. */
	const FCustomizable* Item = nullptr;

	/** What stands beside the small sign: a thing's name, or how many there are. */
	FString GetCaption() const;
	/** The title, with the number where there may be several. */
	FString GetCountedTitle() const;

	static FRewardLook Find(const FString& Reward);
	/** For a type by itself. */
	static FRewardLook Find(EPG2RewardType Type, const FString& Amount);
	/** "BRONZE" and the like for what looks like a card of that deck, else null. */
	static const TCHAR* GetDeck(EPG2RewardType Type);
};
