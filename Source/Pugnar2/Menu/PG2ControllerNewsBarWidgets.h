#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerNewsBarWidgets.generated.h"

class UPG2NewsBarWidget;
class UPG2UserWidget;
enum class ENewsBarEntryType : uint32;

/** Makes the widgets of the news bar. */
UCLASS()
class UPG2ControllerNewsBarWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerNewsBarWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> NewsBarWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> NewsBarContentInfoWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> NewsBarContentGiftWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> NewsBarContentItemOfTheDayWidgetClass;
	/** Null while there is none. */
	UPROPERTY() UPG2NewsBarWidget* NewsBarWidget;
	// clang-format on

	void ShowNewsBar();
	void RemoveNewsBar();
	/** Null for news without a window. */
	UPG2UserWidget* CreateContentWidget(ENewsBarEntryType Type);
};
