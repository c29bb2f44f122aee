#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileFlagButtonWidget.generated.h"

class UPG2Image;
struct FPG2Country;

DECLARE_DELEGATE_OneParam(FPG2OnFlagChosen, const FPG2Country&);

/** A country that the player can box for. */
UCLASS()
class UPG2NewProfileFlagButtonWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* FlagButtonRef;
	UPROPERTY() UPG2Image* FlagImageRef;
	UPROPERTY() UWidget* SelectedFrameImageRef;
	// clang-format on

	FPG2OnFlagChosen OnChosen;

	void Setup(const FPG2Country& InCountry);
	/** Says whether it is this one. */
	bool SetSelected(const FString& CountryCode);

	UFUNCTION()
	void FlagButtonReleased() { OnChosen.ExecuteIfBound(*Country); }

protected:
	virtual void NativeOnInitialized() override;

private:
	/** Of the table that all countries are in. */
	const FPG2Country* Country = nullptr;
};
