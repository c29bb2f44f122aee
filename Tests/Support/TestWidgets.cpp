#include "Support/TestWidgets.h"

void UTestScreen::NativeOnInitialized()
{
	Events.Add(StartButtonRef && TitleRef ? TEXT("initialized with members") : TEXT("initialized"));
	if (!StartButtonRef)
		return;
	StartButtonRef->OnPressed.AddDynamic(this, &UTestScreen::OnStartPressed);
	StartButtonRef->OnReleased.AddDynamic(this, &UTestScreen::OnStartReleased);
	StartButtonRef->OnClicked.AddDynamic(this, &UTestScreen::OnStartClicked);
}

void UTestScreen::OnAnimationFinished_Implementation(const UWidgetAnimation* Animation)
{
	Events.Add(TEXT("finished ") + Animation->GetName());
}
