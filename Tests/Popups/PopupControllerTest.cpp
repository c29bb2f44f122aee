#include "Object/StrongObjectPtr.h"
#include "Popups/PG2PopupController.h"

#include "FightHUD/PG2ControlTutorialHand.h"
#include "HUD/TWHUDButton.h"
#include "MenuHUD/MenuFixture.h"
#include "Popups/TestPopup.h"
#include "Shared/PayingTap.h"
#include "Training/PG2PopupChooseParry.h"
#include "World/GameViewportClient.h"

namespace
{
class PopupController : public testing::Test
{
protected:
	FMenuFixture Game;
	UPG2PopupController* Controller = Game.GetHUD()->GetPopupController();
	TMap<FString, TStrongObjectPtr<UTestPopup>> Popups;

	PopupController() { UTestPopup::Log.Empty(); }

	UTestPopup* Get(const FString& Name)
	{
		TStrongObjectPtr<UTestPopup>& Popup = Popups.FindOrAdd(Name);
		if (!Popup)
		{
			Popup = TStrongObjectPtr<UTestPopup>(NewObject<UTestPopup>());
			Popup->Init(Game.GetHUD()->RootObject);
			Popup->PopupName = Name;
		}
		return Popup.Get();
	}

	/** "show A", "close A", "queue A", "pin A", "alone A" (no others of its class), "next", "back", "all". */
	void Do(const FString& Step)
	{
		FString Verb = Step, Name;
		Step.Split(TEXT(" "), &Verb, &Name);
		if (Verb == TEXT("next"))
			return Controller->ShowNextQueuedPopup();
		if (Verb == TEXT("back"))
			return (void)Controller->RequestCloseTopPopup();
		if (Verb == TEXT("all"))
			return Controller->CloseAllPopups();

		UTestPopup* Popup = Get(Name);
		if (Verb == TEXT("close"))
			return Controller->ClosePopup(Popup);
		if (Verb == TEXT("queue"))
			Popup->PopupState = EPG2PopupState::Queued;
		if (Verb == TEXT("pin"))
			Popup->PopupState = EPG2PopupState::Pinned;
		if (Verb == TEXT("passing"))
			Popup->PopupState = EPG2PopupState::Transient;
		Popup->bExclusiveInGroup = Verb == TEXT("alone");
		Controller->PresentPopup(Popup);
	}

	FString GetVisible() const
	{
		FString Names;
		for (const auto& [Name, Popup] : Popups)
			Names += Popup->bVisible && Popup->Parent == Controller ? Name : FString();
		return Names;
	}
};
}

TEST_F(PopupController, ShowsOneAtATime)
{
	const struct
	{
		const TCHAR* Steps;
		const TCHAR* Visible;
		const TCHAR* Log;
	} Cases[] = {
		{TEXT("show A,show B,close B"), TEXT("A"), TEXT("A+ B+ B- A+ A+ ")},
		{TEXT("show A,show B,close A"), TEXT("B"), TEXT("A+ B+ A- B+ ")},
		{TEXT("show A,show A,show B,show A"), TEXT("A"), TEXT("A+ B+ A+ ")},
		{TEXT("queue A,queue B,next"), TEXT("A"), TEXT("A+ ")},
		{TEXT("show C,queue A,next"), TEXT("C"), TEXT("C+ ")},
		{TEXT("passing A,pin B"), TEXT("B"), TEXT("A+ A- B+ ")},
		{TEXT("pin A,close A"), TEXT(""), TEXT("A+ ")},
		{TEXT("alone A,show B"), TEXT("A"), TEXT("A+ ")},
		{TEXT("show A,show B,show C,all"), TEXT(""), TEXT("A+ B+ C+ A- C+ B- C+ C- ")},
		{TEXT("show A,back"), TEXT("A"), TEXT("A+ A? ")},
	};
	for (const auto& Case : Cases)
	{
		TArray<FString> Steps;
		FString(Case.Steps).ParseIntoArray(Steps, TEXT(","));
		for (const FString& Step : Steps)
			Do(Step);
		EXPECT_TEXT(GetVisible(), Case.Visible) << FString(Case.Steps).ToUtf8();
		EXPECT_TEXT(UTestPopup::Log, Case.Log) << FString(Case.Steps).ToUtf8();

		for (const auto& [Name, Popup] : Popups)
		{
			Popup->PopupState = EPG2PopupState::Standard;
			Controller->ClosePopup(Popup.Get());
		}
		Popups.Empty();
		UTestPopup::Log.Empty();
	}
}

TEST_F(PopupController, KeepsADoubleClickFromWhatTheFirstOneHasUncovered)
{
	const TPair<const TCHAR*, float> Taps[] = {{TEXT("show A"), 0.0f}, {TEXT("close A"), 1000.0f}};
	for (const auto& [Step, Place] : Taps)
	{
		{
			const FPayingTap First({Place, 0.0f});
			EXPECT_FALSE(First.IsRepeated());
			Do(Step);
		}
		const FPayingTap Second({Place, 0.0f});
		EXPECT_TRUE(Second.IsRepeated());
	}
}

TEST_F(PopupController, TakesWhatIsBehindFromTheFinger)
{
	UTWHUDButton* Button = UTWHUDButton::Create(Game.GetHUD()->RootObject);
	Button->SetSize({50.0f, 50.0f});
	const FVector2D Finger = Game.GetHUD()->GetPlaceInWindow().TransformPoint({25.0f, 25.0f});
	Game.GetHUD()->HandleTouch(0, ETouchType::Began, Finger);
	EXPECT_EQ(Button->GetStatus(), BS_Pressed);
	Do(TEXT("show A"));
	EXPECT_EQ(Button->GetStatus(), BS_Released);
}

TEST_F(PopupController, MayBeChangedByPopupsThatClose)
{
	Do(TEXT("show A"));
	Get(TEXT("A"))->OnHidden = [this] { Do(TEXT("show B")); };
	Do(TEXT("close A"));
	EXPECT_TEXT(GetVisible(), TEXT("B"));

	Get(TEXT("B"))->OnHidden = [this] { Controller->CloseAllPopups(); };
	Do(TEXT("show C"));
	Do(TEXT("close B"));
	EXPECT_FALSE(Controller->IsAnyPopupShown());
}

TEST_F(PopupController, FitsPopupsToTheWindow)
{
	UPG2PopupChooseParry* Popup = NewObject<UPG2PopupChooseParry>();
	Popup->Init(Controller);
	Controller->PresentPopup(Popup);
	const UTWHUDObject* Frame = UPG2ControlTutorialHand::FindControl(Popup, TEXT("area_popup_bg"));
	const UTWHUDObject* Button = UPG2ControlTutorialHand::FindControl(Popup, TEXT("area_btn_yes"));
	for (const FVector2D Screen : {FVector2D(1600.0f, 720.0f), FVector2D(600.0f, 300.0f), FVector2D(640.0f, 480.0f)})
	{
		GEngine->GameViewport->SetViewportSize(Screen);
		Game.Frame();
		const FTransform2D Place = Game.GetHUD()->GetPlaceInWindow();
		const FVector2D Middle = Place.TransformPoint(Frame->GetAbsolutePosition() + Frame->GetSize() * 0.5f);
		EXPECT_NEAR(Middle.X, Screen.X * 0.5f, 15.0f);
		const FVector2D Finger = Place.TransformPoint(Button->GetAbsolutePosition() + Button->GetSize() * 0.5f);
		EXPECT_TRUE(Game.GetHUD()->HandleTouch(0, ETouchType::Began, Finger));
		EXPECT_TRUE(Game.GetHUD()->HandleTouch(0, ETouchType::Moved, Middle));
		Game.GetHUD()->HandleTouch(0, ETouchType::Ended, Middle);
	}
}
