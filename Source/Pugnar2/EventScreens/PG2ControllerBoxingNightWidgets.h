#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerBoxingNightWidgets.generated.h"

class UUserWidget;

/** The widgets that the screens of the boxing nights are made of. The content can put others in their place. */
UCLASS()
class UPG2ControllerBoxingNightWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerBoxingNightWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingNightMenuListClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingNightMenuOpponentClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingNightMenuOpponentElementClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingNightUnlockedPopupClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BoxingNightTutorialClass;
	// clang-format on
};
