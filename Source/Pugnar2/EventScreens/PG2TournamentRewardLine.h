#pragma once

#include "Core/String.h"
#include "Core/Vector.h"

class UTWHUDImage;
class UTWHUDObject;
class UTWHUDTextBox;

/** One reward between two laurels: how much, and a picture. The objects belong to the screen that it is on. */
struct FPG2TournamentRewardLine
{
	UTWHUDTextBox* Text = nullptr;
	UTWHUDImage* Icon = nullptr;
	UTWHUDImage* LaurelLeft = nullptr;
	UTWHUDImage* LaurelRight = nullptr;
	/** Where the picture belongs, whatever it shows. */
	FVector2D IconPosition;
	FVector2D IconSize;

	/** Hidden until it has a reward. The text's area has a name of its own, the others are numbered. */
	static FPG2TournamentRewardLine Make(
		UTWHUDObject* Parent, const TCHAR* TextArea, int32 Number, int32 Font, int32 Alignment);

	/** Such as "Coins 50"; with a label, the text also says what it is. */
	void SetReward(const FString& Reward, bool bWithLabel = false) const;
	void SetVisible(bool bVisible) const;
};
