#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerNewProfileWidgets.generated.h"

class UUserWidget;

/** The widgets that the profile screen is made of. The content can put others in their place. */
UCLASS()
class UPG2ControllerNewProfileWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerNewProfileWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileBaseWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileFlagAndNameEditPopupWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileFlagButtonWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileAvatarChangePopupWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileAvatarContainerWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileAllStatisticsPopupWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> NewProfileMatchResultWidgetClass;
	// clang-format on
};
