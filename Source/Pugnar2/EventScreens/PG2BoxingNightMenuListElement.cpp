#include "EventScreens/PG2BoxingNightMenuListElement.h"

#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"

void UPG2BoxingNightMenuListElement::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(ButtonPlayRef, &UPG2BoxingNightMenuListElement::ButtonPlayClicked);
}
