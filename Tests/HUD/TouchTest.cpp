#include "HUD/HUDFixture.h"
#include "Object/StrongObjectPtr.h"

#include <sstream>

namespace
{
/** Five things in a row, one of them with a pin, a clipped one and a moved one. */
UTWHUDObject* MakeScreen()
{
	const FVector2D Size(40.0f, 40.0f);
	UTWHUDObject* Root = UTWHUDObject::Create(nullptr);
	UTestHUDObject::Create(Root, TEXT("A"), {0.0f, 0.0f}, Size);
	UTestHUDObject::Create(Root, TEXT("B"), {50.0f, 0.0f}, Size);
	UTestHUDObject* Keeps = UTestHUDObject::Create(Root, TEXT("Keeps"), {100.0f, 0.0f}, Size);
	Keeps->bKeepsTouch = true;
	UTestHUDObject::Create(Keeps, TEXT("Pin"), {30.0f, 30.0f}, {10.0f, 10.0f});
	UTestHUDObject::Create(Root, TEXT("Shares"), {150.0f, 0.0f}, Size)->bSharesTouch = true;
	UTestHUDObject::Create(Root, TEXT("Deaf"), {200.0f, 0.0f}, Size)->Disable();

	UTWHUDObject* Window = UTWHUDObject::Create(Root);
	Window->Position = {0.0f, 100.0f};
	Window->Size = Size;
	Window->bClipTouches = true;
	UTestHUDObject::Create(Window, TEXT("SticksOut"), {20.0f, 0.0f}, Size);

	UTestHUDObject* Moved = UTestHUDObject::Create(Root, TEXT("Moved"), {100.0f, 100.0f}, Size);
	Moved->bUseRenderTransform = true;
	Moved->Offset = {50.0f, 0.0f};
	Moved->Scale = {0.5f, 0.5f};
	return Root;
}

/** Steps such as "1 down 10 10, 1 move 60 10, hold, 1 up 60 10". Gives back what happened and what was used. */
std::string Play(ETouchRouting Routing, const std::string& Steps)
{
	const TStrongObjectPtr<UTWHUDObject> Root(MakeScreen());
	FTouchRouter Router;
	UTestHUDObject::Log.Empty();
	std::istringstream Input(Steps);
	for (std::string Step; std::getline(Input, Step, ',');)
	{
		char Verb[8];
		int32 Finger;
		FVector2D Place;
		if (std::sscanf(Step.c_str(), " %d %7s %f %f", &Finger, Verb, &Place.X, &Place.Y) != 4)
		{
			Router.Hold(0.1f);
			continue;
		}
		const ETouchType::Type Type = *Verb == 'd' ? ETouchType::Began
			: *Verb == 'm'						   ? ETouchType::Moved
												   : ETouchType::Ended;
		if (!Router.Handle(*Root, Routing, Finger, Type, Place))
			UTestHUDObject::Log += TEXT("unused ");
	}
	return UTestHUDObject::Log.TrimEnd().ToUtf8();
}
}

TEST(Touch, GoesToWhomItIsFor)
{
	constexpr ETouchRouting Menu = ETouchRouting::Menu, Direct = ETouchRouting::Direct;
	const struct
	{
		const char* Name;
		ETouchRouting Routing;
		const char* Steps;
		const char* Expected;
	} Cases[] = {
		{"press", Menu, "1 down 10 10, hold, hold, 1 up 10 10", "A+ A= A= A-"},
		{"press on the edge", Menu, "1 down 40 40, 1 up 40 40", "A+ A-"},
		{"press beside everything", Menu, "1 down 45 10, 1 move 10 10, 1 up 10 10", "unused unused unused"},
		{"press on a disabled one", Menu, "1 down 210 10, 1 up 210 10", "unused unused"},

		{"drag inside", Menu, "1 down 10 10, 1 move 20 10, 1 up 20 10", "A+ A~ A-"},
		{"drag off and let go", Menu, "1 down 10 10, 1 move 45 10, 1 up 45 10", "A+ Ax"},
		{"drag off and back", Menu, "1 down 10 10, 1 move 45 10, 1 move 20 10, 1 up 20 10", "A+ A~ A-"},
		{"slide to the next in a menu", Menu, "1 down 10 10, 1 move 60 10, 1 up 60 10", "A+ Ax"},
		{"slide to the next and back", Menu, "1 down 10 10, 1 move 60 10, 1 up 10 10", "A+ A-"},
		{"jump to the next in a menu", Menu, "1 down 10 10, 1 up 60 10", "A+ Ax"},
		{"slide onto one that keeps touches", Menu, "1 down 10 10, 1 move 110 10, 1 up 110 10", "A+ Ax"},
		{"jump off a button in a fight", Direct, "1 down 10 10, 1 up 60 10", "A+ A-"},
		{"slide to the next in a fight", Direct, "1 down 10 10, 1 move 60 10, 1 up 60 10", "A+ Ax unused unused"},

		{"keep it while dragging", Menu, "1 down 110 10, 1 move 10 10, 1 move 45 45, 1 up 45 45",
			"Keeps+ Keeps~ Keeps~ Keeps-"},
		{"pull at what lies on one that keeps touches", Menu, "1 down 135 35, 1 move 110 10, 1 move 45 45, 1 up 45 45",
			"Pin+ Pinx Keeps~ Keeps~ Keeps-"},
		{"keep it in a fight", Direct, "1 down 110 10, 1 move 10 10, 1 up 10 10", "Keeps+ Keeps~ Keeps-"},

		{"second finger in a menu", Menu, "1 down 10 10, 2 down 60 10, 2 up 60 10, 1 up 10 10", "A+ unused A-"},
		{"second finger in a fight", Direct, "1 down 10 10, 2 down 60 10, 2 up 60 10, 1 up 10 10",
			"A+ unused unused A-"},
		{"second finger beside one that shares", Direct,
			"1 down 160 10, 2 down 10 10, 1 move 45 45, 2 up 10 10, 1 up 45 45", "Shares+ A+ Shares~ A- Shares-"},
		{"on the stick while a button is held", Direct,
			"1 down 10 10, 2 down 160 10, 1 up 10 10, 2 move 45 45, 2 up 45 45", "A+ unused A- unused unused"},
		{"back on the stick while a button is held", Direct,
			"1 down 160 10, 2 down 10 10, 1 up 160 10, 1 down 160 10, 2 up 10 10, 1 up 160 10",
			"Shares+ A+ Shares- Shares+ A- Shares-"},
		{"second finger on nothing", Direct, "1 down 160 10, 2 down 45 45, 2 move 60 60, 2 up 60 60, 1 up 160 10",
			"Shares+ unused unused unused Shares-"},
		{"second finger on the same one", Menu, "1 down 160 10, 2 down 160 20, 2 up 160 20, 1 up 160 10",
			"Shares+ unused Shares-"},

		{"inside the clipping parent", Menu, "1 down 30 110, 1 up 30 110", "SticksOut+ SticksOut-"},
		{"outside the clipping parent", Menu, "1 down 50 110, 1 up 50 110", "unused unused"},
		{"a transform doesn't move the touchable place", Menu, "1 down 105 105, 1 up 105 105", "Moved+ Moved-"},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(Play(Case.Routing, Case.Steps), Case.Expected) << Case.Name;
}

TEST(Touch, EndsForAScreenThatWasLockedMeanwhile)
{
	// A pause's menu is gone when the fight goes on.
	for (const ETouchRouting Afterwards : {ETouchRouting::Menu, ETouchRouting::Direct})
	{
		const TStrongObjectPtr<UTWHUDObject> Root(MakeScreen());
		FTouchRouter Router;
		UTestHUDObject::Log.Empty();
		EXPECT_TRUE(Router.Handle(*Root, ETouchRouting::Menu, 0, ETouchType::Began, {10.0f, 10.0f}));
		Root->bInputEnabled = false;
		Router.Hold(0.1f);
		Router.Handle(*Root, Afterwards, 0, ETouchType::Ended, {10.0f, 10.0f});
		EXPECT_FALSE(Router.Handle(*Root, Afterwards, 0, ETouchType::Began, {10.0f, 10.0f}));
		EXPECT_TEXT(UTestHUDObject::Log, TEXT("A+ Ax "));
	}
}

TEST(Touch, TakesNothingThatHasComeUpUnderTheFinger)
{
	for (const bool bKey : {false, true})
	{
		const TStrongObjectPtr<UTWHUDObject> Root(MakeScreen());
		FTouchRouter Router;
		UTestHUDObject::Log.Empty();
		const auto Touch = [&](ETouchType::Type Type, const FVector2D& Place)
		{ Router.Handle(*Root, ETouchRouting::Menu, 0, Type, Place); };
		Touch(ETouchType::Began, {10.0f, 10.0f});
		if (bKey)
			Router.LetGo();
		else
			UTestHUDObject::Create(Root.Get(), TEXT("New"), {0.0f, 0.0f}, {40.0f, 40.0f});
		// No finger lies still.
		Touch(ETouchType::Moved, {11.0f, 10.0f});
		Touch(ETouchType::Ended, {11.0f, 11.0f});
		EXPECT_TEXT(UTestHUDObject::Log, TEXT("A+ Ax "));
	}
}

TEST(Touch, GoesWhereATutorialAllowsIt)
{
	const FHUDFixture Game;
	UTWHUDObject* Panel = UTWHUDObject::Create(Game.Root);
	UTWHUDObject* Popups = UTWHUDObject::Create(Game.Root);
	UTestHUDObject::Create(Popups, TEXT("P"), {100.0f, 0.0f}, {40.0f, 40.0f});
	Game.HUD->SetPopupLayer(Popups);
	UTestHUDObject::Create(Game.Root, TEXT("A"), {0.0f, 0.0f}, {40.0f, 40.0f});
	UTestHUDObject::Create(Panel, TEXT("B"), {50.0f, 0.0f}, {40.0f, 40.0f});
	const auto Tap = [&](float X)
	{
		UTestHUDObject::Log.Empty();
		Game.HUD->HandleTouch(0, ETouchType::Began, {X, 10.0f});
		Game.HUD->HandleTouch(0, ETouchType::Ended, {X, 10.0f});
		return UTestHUDObject::Log.ToUtf8();
	};
	Game.HUD->AddToNavigation(Panel);
	EXPECT_EQ(Tap(10.0f), "A+ A- ");
	Game.HUD->RestrictNavigation(Panel);
	EXPECT_EQ(Tap(10.0f), "");
	EXPECT_EQ(Tap(110.0f), "P+ P- ");
	EXPECT_EQ(Tap(60.0f), "B+ B- ");
	Game.HUD->RemoveRootFromNavigation();
	EXPECT_EQ(Tap(60.0f), "");
	Game.HUD->FreeNavigation(Popups);
	EXPECT_EQ(Tap(10.0f), "");
	Panel->SetActive(false);
	EXPECT_EQ(Tap(10.0f), "A+ A- ");
	Panel->SetActive(true);
	Game.HUD->FreeNavigation(Panel);
	EXPECT_EQ(Tap(10.0f), "A+ A- ");
}
