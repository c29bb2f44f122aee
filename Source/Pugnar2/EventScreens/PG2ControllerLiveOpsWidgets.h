#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerLiveOpsWidgets.generated.h"

class UPG2ControllerLiveOps;
class UPG2LiveOpsCompletedWidget;
class UPG2LiveOpsIngameNotification;
class UPG2LiveOpsWidget;
class UUserWidget;
struct FLiveOpsEvent;

/** Opens and closes the screens of the live event. The content can put others in their place. */
UCLASS()
class UPG2ControllerLiveOpsWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerLiveOpsWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsSingleTaskWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsIngameNotificationWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsCompletedWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsSingleTaskSummaryWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsSingleTaskRewardWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsDoubleRewardWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> LiveOpsBannerOfferTemplate;
	/** By the offer's name after "LiveOpsOffer_". */
	UPROPERTY(EditDefaultsOnly) TMap<FString, TSubclassOf<UUserWidget>> CustomBannerOffersWidgetClasses;
	// Null while they aren't open.
	UPROPERTY(Transient) UPG2LiveOpsWidget* LiveOpsMainWidget;
	UPROPERTY(Transient) UPG2LiveOpsCompletedWidget* LiveOpsCompletedWidget;
	UPROPERTY(Transient) UPG2LiveOpsIngameNotification* LiveOpsIngameNotificationWidget;
	// clang-format on

	/** From now on, progress is announced wherever the player is. */
	void Follow(UPG2ControllerLiveOps& LiveOps);
	bool IsTellingProgress() const;

	UClass* GetBannerClass(const FString& Offer) const;

	/** The event, or how it ended. The source is where the player comes from. */
	void ShowEvent(const FString& Source);
	/** If there is something new. */
	void ShowAfterFight();
	void ShowMainWidget(const FString& Source);
	void ReleaseMainWidget();
	void ShowCompletedWidget(const FString& Source);
	/** It has been closed. */
	void ReleaseCompletedWidget();

private:
	void NotifyTaskProgress(const FLiveOpsEvent& Event, int32 TaskIndex);
};
