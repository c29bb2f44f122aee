#pragma once

#include "Object/GarbageCollection.h"
#include "Support/Test.h"
#include "Support/TestWidgets.h"
#include "UI/Widgets/WidgetDesigns.h"
#include "UI/Widgets/WidgetScreen.h"

/** A screen of 1920 by 1080, so that a unit is a pixel, with one widget. */
class FWidgetFixture : public testing::Test
{
protected:
	FWidgetScreen& Screen = FWidgetScreen::Get();
	UTestScreen* Widget = nullptr;

	virtual void SetUp() override { Screen.SetSize({1920, 1080}); }
	virtual void TearDown() override
	{
		Screen.RemoveAll();
		CollectGarbage();
	}

	UTestScreen* Make(const TCHAR* Design)
	{
		FWidgetDesigns::Get().Add(UTestScreen::StaticClass(), FWidgetDesign::Parse(Design, TEXT("Test.widget")));
		return CreateWidget<UTestScreen>(GetTransientPackage());
	}
	void Show(const TCHAR* Design)
	{
		Widget = Make(Design);
		Widget->AddToViewport();
		Screen.Tick(0.0f);
		Widget->TakeEvents();
	}
	void Tap(const FVector2D& Position)
	{
		Screen.PressPointer(0, Position);
		Screen.ReleasePointer(0, Position);
	}
	template <typename T = UWidget>
	T* Find(const TCHAR* Name)
	{
		return Cast<T>(Widget->GetWidgetFromName(Name));
	}
};
