#include "Host/ApplicationFocus.h"

#include "Platform/CoreDelegates.h"

#include <utility>

void FApplicationFocus::Set(bool bNewShown, bool bNewFocused)
{
	bNewFocused = bNewFocused && bNewShown;
	const bool bWasShown = std::exchange(bShown, bNewShown);
	const bool bWasFocused = std::exchange(bFocused, bNewFocused);
	if (bWasFocused && !bNewFocused)
		FCoreDelegates::ApplicationWillDeactivateDelegate.Broadcast();
	if (bWasShown && !bNewShown)
		FCoreDelegates::ApplicationWillEnterBackgroundDelegate.Broadcast();
	if (!bWasShown && bNewShown)
		FCoreDelegates::ApplicationHasEnteredForegroundDelegate.Broadcast();
	if (!bWasFocused && bNewFocused)
		FCoreDelegates::ApplicationHasReactivatedDelegate.Broadcast();
}
