#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileBottomButtonsWidget.generated.h"

class UPG2ShopIndexedButtonsWidget;
class UPG2TextBlock;

/** The pages of a player's profile. */
UENUM()
enum ENewProfileSection : uint8
{
	ENPS_NEWPROFILE_INFO,
	ENPS_NEWPROFILE_ACHIEVEMENTS,
	ENPS_NEWPROFILE_TROPHIES,
	ENPS_NONE
};

/** The way back, and the profile's pages. */
UCLASS()
class UPG2NewProfileBottomButtonsWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* LeftButtonRef;
	UPROPERTY() UPG2TextBlock* LeftButtonTextRef;
	UPROPERTY() UPG2ShopIndexedButtonsWidget* IndexedButtonsWidgetRef;
	// clang-format on

	FSimpleDelegate OnLeftButtonClicked;
	TDelegate<void(ENewProfileSection)> OnBottomButtonClicked;

	/** Nobody knows of others what they have achieved. */
	void SetSections(bool bOwnProfile);
	/** Marks its button. */
	void SetSection(ENewProfileSection Section);

	UFUNCTION()
	void LeftButtonClicked() { OnLeftButtonClicked.ExecuteIfBound(); }
	UFUNCTION()
	void IndexedButtonClicked(int32 Index) { OnBottomButtonClicked.ExecuteIfBound(ButtonToSection[Index]); }

protected:
	virtual void NativeOnInitialized() override;

private:
	TArray<ENewProfileSection> ButtonToSection;
};
