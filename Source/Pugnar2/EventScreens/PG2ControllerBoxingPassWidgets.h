#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerBoxingPassWidgets.generated.h"

class UPG2BoxingPassBase;
class UUserWidget;

/** Opens and closes the screen of the boxing pass. The content can put others in its place. */
UCLASS()
class UPG2ControllerBoxingPassWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerBoxingPassWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingPassWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingPassRewardWidgetClass;
	/** Null while it isn't open. */
	UPROPERTY(Transient) UPG2BoxingPassBase* BoxingPassMainWidget;
	// clang-format on

	/** Does nothing between two seasons. */
	void ShowMainWidget();
	void ReleaseMainWidget();
};
