#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerStarChampionshipWidgets.generated.h"

class UPG2StarChampionshipMainWidget;
class UPG2StarChampionshipNotificationWidget;
class UUserWidget;

/** The widgets that the star championship is made of. The content can put others in their place. */
UCLASS()
class UPG2ControllerStarChampionshipWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerStarChampionshipWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampMainWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampNotificationClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampRulesPopupClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampFightsRecordsPopupClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampFightsRecordEntryClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampLeaderbaordPopupClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampEntryLeaderboardEntryClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampBoxerEntryClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> StarChampQualifiedPopupClass;
	/** Null while they aren't open. */
	UPROPERTY(Transient) UPG2StarChampionshipMainWidget* StarChampionshipMainWidget;
	UPROPERTY(Transient) UPG2StarChampionshipNotificationWidget* StarChampNotification;
	// clang-format on

	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** Null while the championship isn't for this player. */
	UPG2StarChampionshipMainWidget* GetOrCreateMainWidget();
	void RemoveMainWidget();
	void ReleaseStarChampNotification();
	/** For a video, to who has none. Nothing happens while another popup is open. */
	void OfferFreeToken();

private:
	/** Whoever looks for a fight is told of the tokens that he can spend. */
	void OnCarouselOpenChanged(bool bOpen);
	void WatchVideoForToken();
};
