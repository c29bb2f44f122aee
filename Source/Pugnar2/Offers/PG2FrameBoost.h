#pragma once

#include "Controls/PG2ControlFrame.h"
#include "PG2FrameBoost.generated.h"

class UPG2ControlButtonRhomboidCashWithSkewLeft;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;
struct FBoost;

/** A boost on offer: what it does, and its price, or how many of it the fighter has. */
UCLASS()
class UPG2FrameBoost : public UPG2ControlFrame
{
	GENERATED_BODY()

public:
	/** Slots count from 0. */
	static UPG2FrameBoost* Create(UTWHUDObject* Parent, int32 Slot);

	UPROPERTY()
	UPG2ControlButtonRhomboidCashWithSkewLeft* BuyButton;

	/** What an arrow at the button has to stand in front of: the price is part of the button, the number isn't. */
	const UTWHUDObject* GetArrowTarget() const;

	void ShowBoost(const FBoost& Boost, int32 OwnedCount, int32 Price, ECurrencyType Currency);

private:
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UTWHUDTextBox* DescriptionText;
	UPROPERTY()
	UTWHUDTextBox* CountText;

	void Build(int32 Slot);
};
