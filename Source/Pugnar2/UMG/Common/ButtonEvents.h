#pragma once

#include "UI/Widgets/Button.h"

/** Buttons that a design left out are never tapped. */
namespace ButtonEvents
{
inline UButton* Find(UButton* Button)
{
	return Button;
}
/** The one in the middle of a widget. */
template <typename Widget>
	requires requires(Widget* Around)
	{
		Around->ButtonRef;
	}
UButton* Find(Widget* Around)
{
	return Around ? Around->ButtonRef : nullptr;
}

template <typename Event, typename Class, typename Method>
void Bind(UButton* Button, Event UButton::*Member, Class* Object, Method Handler, const TCHAR* Name)
{
	if (Button)
		(Button->*Member).AddNamed(Object, Handler, Name);
}
}

// `OnClick(BuyButtonRef, &ThisClass::Buy);` calls this object's method, and only once, however often it is written.
#define OnClick(Button, Method) \
	ButtonEvents::Bind(ButtonEvents::Find(Button), &UButton::OnClicked, this, Method, FunctionNameFrom(TEXT(#Method)))
#define OnRelease(Button, Method) \
	ButtonEvents::Bind(ButtonEvents::Find(Button), &UButton::OnReleased, this, Method, FunctionNameFrom(TEXT(#Method)))
