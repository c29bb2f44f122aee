#include "Sight.h"

#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "UI/Widgets/Button.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
void ReadTexts(const UTWHUDObject& Object, TArray<FString>& Words)
{
	if (!Object.bVisible || !Object.bOnScreen)
		return;
	if (const UTWHUDTextBox* Text = Cast<UTWHUDTextBox>(&Object); Text && !Text->GetText().IsEmpty())
		Words.Add(Text->GetText());
	for (const UTWHUDObject* Child : Object.Children)
		ReadTexts(*Child, Words);
}

FVector2D GetCentre(const UWidget& Widget)
{
	const FGeometry Geometry = Widget.GetCachedGeometry();
	return Geometry.GetAbsolutePosition() + Geometry.GetAbsoluteSize() * 0.5f;
}

/** Those that lie on a button, or all. */
TArray<FString> ReadWidgets(const UWidget* Button)
{
	TArray<FString> Words;
	FWidgetScreen::Get().FindShown(
		[&](const UWidget& Widget)
		{
			const UTextBlock* Text = Cast<UTextBlock>(&Widget);
			if (Text && !Text->GetText().ToString().IsEmpty()
				&& (!Button || Button->GetCachedGeometry().IsUnderLocation(GetCentre(Widget))))
				Words.Add(Text->GetText().ToString());
			return false;
		});
	return Words;
}

/** Whoever says a lot is no button, but holds some. */
FString MakeLabel(const TArray<FString>& Words)
{
	constexpr int32 Longest = 40;
	const FString Label = FString::Join(Words, TEXT(" ")).Replace(TEXT("\n"), TEXT(" "));
	return Label.Len() <= Longest ? Label : FString();
}

/** A list gets the fingers for what is in it. */
const UTWHUDObject& FindInList(const UTWHUDObject& Object, const FVector2D& Place)
{
	for (int32 Index = Object.Children.Num() - 1; Index >= 0; --Index)
	{
		const UTWHUDObject& Child = *Object.Children[Index];
		const FVector2D Inside = Place - Child.GetAbsolutePosition();
		if (!Child.bVisible || !Child.bOnScreen || !Child.ContainsPoint(Inside))
			continue;
		const UTWHUDObject& Found = FindInList(Child, Place);
		if (Found.IsA<UTWHUDButton>())
			return Found;
	}
	return Object;
}

const UTWHUDObject* FindHUDObject(const ATWHUD* HUD, const FVector2D& Place)
{
	if (!HUD || FWidgetScreen::Get().IsCovered(nullptr, Place))
		return nullptr;
	FVector2D PlaceInHUD = HUD->GetPlaceInWindow().Inverse().TransformPoint(Place);
	const FVector2D Screen = HUD->GetScreenSize();
	// A finger beside the HUD touches its edge.
	PlaceInHUD = {FMath::Clamp(PlaceInHUD.X, 0.0f, Screen.X), FMath::Clamp(PlaceInHUD.Y, 0.0f, Screen.Y)};
	const UTWHUDObject* Target = HUD->RootObject->FindTouchTarget(PlaceInHUD);
	return Target && Target->IsA<UTWHUDScrollbox>() ? &FindInList(*Target, PlaceInHUD) : Target;
}

/** Asks at many places who would get a finger. */
TMap<const UObject*, TArray<FVector2D>> FindTargets(const ATWHUD* HUD)
{
	constexpr int32 Columns = 48, Rows = 36;
	FVector2D Window;
	GEngine->GameViewport->GetViewportSize(Window);
	TMap<const UObject*, TArray<FVector2D>> Targets;
	for (int32 Index = 0; Index < Columns * Rows; ++Index)
	{
		const FVector2D Cell(static_cast<float>(Index % Columns), static_cast<float>(Index / Columns));
		const FVector2D Place = Window * (Cell + FVector2D(0.5f)) / FVector2D(Columns, Rows);
		const UObject* Target = FWidgetScreen::Get().FindTarget(Place);
		if (!Target)
			Target = FindHUDObject(HUD, Place);
		if (Target)
			Targets.FindOrAdd(Target).Add(Place);
	}
	return Targets;
}

bool IsShown(const UTWHUDObject& Object)
{
	return Object.bVisible && (!Object.Parent || IsShown(*Object.Parent));
}

void FindThings(FSight& Sight, const ATWHUD* HUD, const UTWHUDObject* Popups)
{
	for (const auto& [Target, Places] : FindTargets(HUD))
	{
		const UTWHUDObject* Object = Cast<UTWHUDObject>(Target);
		TArray<FString> Words;
		if (Object)
			ReadTexts(*Object, Words);
		else
			Words = ReadWidgets(Cast<UWidget>(Target));
		Sight.Things.Add({MakeLabel(Words), Places[Places.Num() / 2]});
		if (Object && Popups && Object != Popups && !Popups->HasDescendant(Object))
			Sight.Behind.Add(Object->Name.ToString() + TEXT(" ") + Sight.Things.Last().Label);
		if (Object && !IsShown(*Object))
			Sight.Unseen.Add(Object->Name.ToString());
	}
	// Objects lie elsewhere in memory each time, but the same walk goes the same way.
	Sight.Things.Sort([](const FSight::FThing& A, const FSight::FThing& B)
		{ return A.Place.Y < B.Place.Y || (A.Place.Y == B.Place.Y && A.Place.X < B.Place.X); });
}
}

FSight FSight::Look()
{
	FSight Sight;
	FWidgetScreen::Get().UpdateLayout();
	Sight.Words = ReadWidgets(nullptr);
	Sight.Place = GEngine->GetWorld()->GetName();
	const APlayerController* Player = GEngine->GameInstance->GetFirstLocalPlayerController();
	ATWHUD* HUD = Player ? Cast<ATWHUD>(Player->GetHUD()) : nullptr;
	if (HUD)
		ReadTexts(*HUD->RootObject, Sight.Words);
	APG2HUD* Menus = Cast<APG2HUD>(HUD);
	Sight.bMenu = Menus && Menus->GetNavigation() && Sight.Place == TEXT("Menu_Back");
	if (Sight.bMenu)
		Sight.Place = Menus->GetNavigation()->GetCurrentMenuName();
	IPG2PopupInterface* Popup = Sight.bMenu ? Menus->GetPopupController()->GetTopPopup() : nullptr;
	if (Popup)
		Sight.Place += TEXT("+") + Popup->GetPopupObject()->GetClass()->GetName();
	FindThings(Sight, HUD, Popup ? Menus->GetPopupController() : nullptr);
	return Sight;
}

bool FSight::Shows(int32 Number) const
{
	const FString Digits = FString::FromInt(Number);
	return Words.ContainsByPredicate(
		[&Digits](const FString& Text) { return Text.Replace(TEXT(","), TEXT("")).Contains(Digits); });
}

bool FSight::IsSameAs(const FSight& Other) const
{
	if (Place != Other.Place || Words != Other.Words || Things.Num() != Other.Things.Num())
		return false;
	for (int32 Index = 0; Index < Things.Num(); ++Index)
	{
		if (Things[Index].Place != Other.Things[Index].Place)
			return false;
	}
	return true;
}
