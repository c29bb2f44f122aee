#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerCareerWidgets.generated.h"

class UPG2PostFightWidget;
class UTWHUDObject;
class UUserWidget;
struct FPostFightSummaryData;

/** The widgets that the career's screens are made of. The content can put others in their place. */
UCLASS()
class UPG2ControllerCareerWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerCareerWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> CareerMenuStageClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> CareerPremiuStagePopupWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> PostFightWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> PostFightStatLineWidgetClass;
	// clang-format on
	/** Null while it isn't open. */
	UPROPERTY(Transient)
	UPG2PostFightWidget* PostFightPopupWidget;

	/** One that is open already stays. The summary has to outlive the widget. */
	void OpenPostFight(UTWHUDObject* HudParent, const FPostFightSummaryData& Summary);
	void ClosePostFight();
};
