#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "UI/Widgets/EditableTextBox.h"
#include "PG2NewProfileFlagNameChangePopupWidget.generated.h"

class UHorizontalBox;
class UPG2ControllerProfileInfo;
class UPG2Image;
class UPG2NewProfileFlagButtonWidget;
class UPG2RhomboidButtonWidget;
class UScrollBox;
enum class ECurrencyType : uint8;

/** Another name, another country, or both at once for the same price. */
UCLASS()
class UPG2NewProfileFlagNameChangePopupWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* PlayerNameTitleTextRef;
	UPROPERTY() UEditableTextBox* PlayerNameInputTextRef;
	/** What is wrong with the name. */
	UPROPERTY() UPG2TextBlock* ProfanityInfoTextRef;
	UPROPERTY() UPG2TextBlock* NationalitySelectTextBoxRef;
	UPROPERTY() UScrollBox* ScrollBoxRef;
	UPROPERTY() TArray<UPG2NewProfileFlagButtonWidget*> ScrollBoxFlagElements;
	UPROPERTY() UPG2RhomboidButtonWidget* OKButtonRef;
	UPROPERTY() UPG2Image* PriceTypeIconRef;
	UPROPERTY() UPG2TextBlock* PriceTextBoxRef;
	// clang-format on

	static void Open(APG2HUD& HUD);

	UFUNCTION()
	void OKButtonReleased();
	UFUNCTION()
	void PlayerNameTextChanged(const FText& Text);
	UFUNCTION()
	void PlayerNameTextCommitted(const FText& Text, ETextCommit::Type CommitMethod);

	/** Empty for one that is all right. */
	FString FindProblem(const FString& Name) const;
	/** Nobody pays for what he has changed on another device. */
	virtual void OnProfileReplaced() override { ShowFighter(); }

private:
	FString CurrentName;
	FString EnteredName;
	FString CurrentCountry;
	FString SelectedCountry;
	int32 Cost = 0;
	ECurrencyType Currency;

	void Setup();
	/** As he is called now. */
	void ShowFighter();
	void ReadPrice();
	void FillFlags();
	void SelectFlag(const FString& CountryCode);
	void ReportChange(const UPG2ControllerProfileInfo& Controller) const;
	/** Other capitals are the same name. */
	bool HasNewName() const { return EnteredName != CurrentName; }
	bool CanConfirm() const;
	void RefreshButton();
};
