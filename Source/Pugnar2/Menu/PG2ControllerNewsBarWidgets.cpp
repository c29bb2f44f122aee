#include "Menu/PG2ControllerNewsBarWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2NewsBarContentGiftWidget.h"
#include "Menu/PG2NewsBarContentInfoWidget.h"
#include "Menu/PG2NewsBarContentItemOfTheDay.h"
#include "Menu/PG2NewsBarWidget.h"

UPG2ControllerNewsBarWidgets::UPG2ControllerNewsBarWidgets()
{
	NewsBarWidgetClass = UPG2NewsBarWidget::StaticClass();
	NewsBarContentInfoWidgetClass = UPG2NewsBarContentInfoWidget::StaticClass();
	NewsBarContentGiftWidgetClass = UPG2NewsBarContentGiftWidget::StaticClass();
	NewsBarContentItemOfTheDayWidgetClass = UPG2NewsBarContentItemOfTheDay::StaticClass();
}

void UPG2ControllerNewsBarWidgets::ShowNewsBar()
{
	// The last one may still be on its way out.
	RemoveNewsBar();
	NewsBarWidget =
		GameInstance->GetControllerWidgets()->CreateWidget<UPG2NewsBarWidget>(NewsBarWidgetClass.Get(), EWA_MainMenu);
}

void UPG2ControllerNewsBarWidgets::RemoveNewsBar()
{
	if (NewsBarWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(NewsBarWidget);
	NewsBarWidget = nullptr;
}

UPG2UserWidget* UPG2ControllerNewsBarWidgets::CreateContentWidget(ENewsBarEntryType Type)
{
	UClass* const Class = Type == ENewsBarEntryType::INFO ? NewsBarContentInfoWidgetClass.Get()
		: Type == ENewsBarEntryType::GIFT				  ? NewsBarContentGiftWidgetClass.Get()
		: Type == ENewsBarEntryType::ITEM				  ? NewsBarContentItemOfTheDayWidgetClass.Get()
														  : nullptr;
	return Class ? CreateWidget<UPG2UserWidget>(GameInstance.Get(), Class) : nullptr;
}
