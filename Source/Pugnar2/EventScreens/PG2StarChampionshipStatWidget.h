#pragma once

#include "Items/PG2Customizable.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipStatWidget.generated.h"

class UPG2ControllerStarChampionship;
class UPG2RhomboidPriceButtonWidget;
class UPG2StatImageWidget;
class UPG2TextBlock;
enum class ECurrencyType : uint8;
enum class EFighterStat : uint8;

/** One statistic of a boxer in the star championship. It can be improved by a point: with a token, or with money. */
UCLASS()
class UPG2StarChampionshipStatWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* StatTypeTextBlock;
	UPROPERTY() UPG2TextBlock* AddPointTextRef;
	UPROPERTY() UPG2StatImageWidget* StatWidget;
	/** Both buttons. */
	UPROPERTY() UWidget* UpgradeVertiacalBox;
	UPROPERTY() UPG2RhomboidPriceButtonWidget* UpgradeSCButton;
	UPROPERTY() UPG2RhomboidPriceButtonWidget* UpgradeTokkenButton;
	// clang-format on

	/** All rows may look different now. */
	FSimpleDelegate OnStatUpgraded;

	void Setup(EFighterStat InStat, int32 Value, bool bShowUpgrade);
	void RefreshCosts();

	UFUNCTION()
	void OnUpgradeTokkenButtonRealeased();
	UFUNCTION()
	void OnUpgradeCurrencyButtonRealeased();

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	EFighterStat StatType{};
	float AdCheckCountdown = 0.0f;
	/** As the button shows it. */
	FCustomizable::FPrice ShownPrice;

	UPG2ControllerStarChampionship& GetChampionship() const;
	/** Coins as often as the day allows, then diamonds. */
	ECurrencyType GetPayment() const;
	FCustomizable::FPrice GetPrice() const;
	void Upgrade(ECurrencyType Payment, int32 Cost);
	void AddPoint(ECurrencyType Payment);
	/** Who has no token left can watch a video. */
	bool CanWatchVideo() const;
	void WatchVideo();
	void RefreshTokenButton();
};
