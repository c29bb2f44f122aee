#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerOnlineFightWidgets.generated.h"

class UPG2OnlineFightMenuLeaderboardsWidget;
class UPG2MenuPanel;
class UUserWidget;

/** Opens and closes what is seen of online fights. The content can put other widgets in their place. */
UCLASS()
class UPG2ControllerOnlineFightWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerOnlineFightWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OnlineFightMenuLeaderboardsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OnlineFightMenuPointsListElementWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OnlineFightCongratulationsPopupWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> OnlineFightRulesPopupWidgetClass;
	// clang-format on

	void OpenLeaderboards(UPG2MenuPanel* MenuOwner);
	void CloseLeaderboards();
	/** For the next ranking that is over and whose reward waits, if there is one. */
	void ShowClaimPopup();
	void ShowRulesPopup();

private:
	UPROPERTY()
	UPG2OnlineFightMenuLeaderboardsWidget* OnlineFightMenuLeaderboardsWidget;
};
