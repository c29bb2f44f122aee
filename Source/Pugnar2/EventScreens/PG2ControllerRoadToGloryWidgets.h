#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerRoadToGloryWidgets.generated.h"

class UPG2RTGMainScreenWidget;
class UUserWidget;

/** The widgets that the road to glory is made of, and its invitation. The content can put others in their place. */
UCLASS()
class UPG2ControllerRoadToGloryWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerRoadToGloryWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> RoadToGloryMainWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> RoadToGloryJoinPopupClass;
	/** Null while it isn't open. */
	UPROPERTY(Transient) UPG2RTGMainScreenWidget* RoadToGloryMainWidget;
	// clang-format on

	virtual void Init(UPG2GameInstance* InGameInstance) override;

	UPG2RTGMainScreenWidget* CreateMainWidget();
	void ReleaseMainWidget();

private:
	/** Whoever looks for a fight learns of the event, once. */
	void OnCarouselOpenChanged(bool bOpen);
};
