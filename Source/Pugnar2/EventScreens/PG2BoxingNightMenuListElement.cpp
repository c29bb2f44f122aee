#include "EventScreens/PG2BoxingNightMenuListElement.h"

#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"

void UPG2BoxingNightMenuListElement::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (ButtonPlayRef)
		ButtonPlayRef->ButtonRef->OnClicked.AddUniqueDynamic(this, &UPG2BoxingNightMenuListElement::ButtonPlayClicked);
}
