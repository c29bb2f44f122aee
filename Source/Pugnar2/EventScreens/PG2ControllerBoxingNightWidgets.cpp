#include "EventScreens/PG2ControllerBoxingNightWidgets.h"

#include "EventScreens/PG2BoxingNightMenuList.h"
#include "EventScreens/PG2BoxingNightMenuOpponent.h"
#include "EventScreens/PG2BoxingNightMenuOpponentElement.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "EventScreens/PG2BoxingNightUnlockedPopup.h"

UPG2ControllerBoxingNightWidgets::UPG2ControllerBoxingNightWidgets()
{
	BoxingNightMenuListClass = UPG2BoxingNightMenuList::StaticClass();
	BoxingNightMenuOpponentClass = UPG2BoxingNightMenuOpponent::StaticClass();
	BoxingNightMenuOpponentElementClass = UPG2BoxingNightMenuOpponentElement::StaticClass();
	BoxingNightUnlockedPopupClass = UPG2BoxingNightUnlockedPopup::StaticClass();
	BoxingNightTutorialClass = UPG2BoxingNightTutorial::StaticClass();
}
