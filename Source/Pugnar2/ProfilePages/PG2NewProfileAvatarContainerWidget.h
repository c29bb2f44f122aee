#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileAvatarContainerWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;
enum class ECurrencyType : uint8;

/** One picture that the player can take for himself, or buy. */
UCLASS()
class UPG2NewProfileAvatarContainerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* SelectButtonRef;
	UPROPERTY() UPG2Image* ImageRef;
	UPROPERTY() UWidget* SelectedFrameImageRef;
	UPROPERTY() UWidget* PriceRef;
	UPROPERTY() UPG2Image* PriceTypeIconRef;
	UPROPERTY() UPG2TextBlock* PriceTextBoxRef;
	// clang-format on

	/** It has to be bought before. */
	FSimpleDelegate OnBuyRequested;

	const FString& GetAvatarId() const { return AvatarId; }
	int32 GetPrice() const { return Price; }
	ECurrencyType GetCurrency() const { return Currency; }

	/** Prices are as "20-HC", "500-SC" or "FREE". */
	void Setup(const FString& InAvatarId, const FString& PriceText);
	/** Who owns the picture, and whether it is the one. */
	void Refresh();

	UFUNCTION()
	void SelectButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	FString AvatarId;
	int32 Price = 0;
	ECurrencyType Currency{};
	bool bFree = false;
	bool bSelected = false;

	/** That of his social network. */
	void ShowOwnPicture();
	bool IsOwned() const;
};
