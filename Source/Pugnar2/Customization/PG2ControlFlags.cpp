#include "Customization/PG2ControlFlags.h"

#include "Appearance/PG2ControllerFighterCreator.h"
#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlScrollDots.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTouch.h"
#include "Shared/PG2Countries.h"
#include "Shared/PG2Palette.h"

void UPG2ControlFlags::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bTouchable = bKeepsTouch = true;
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerFighterCreator* Creator = Game ? Game->GetControllerFighterCreator() : nullptr;
	// Signing in takes its place on the page.
	if (Creator && Creator->GetConfig().IsFBLoginEnabled && !Creator->GetConfig().FacebookLoginAtStart)
	{
		FlagsPerPage = 12;
		PageCount = 4;
	}
	MakeArrow(TEXT("area_arrow_touch_1"), false);
	MakeArrow(TEXT("area_arrow_touch_2"), true);
	MakeSlots();
	SelectionMarker = UPG2ControlRectangle::Create(this, NAME_None, PaletteGold);
	SelectionMarker->OutlineThickness = 8.0f * Owner->UIScale;
	PageDots = UPG2ControlScrollDots::Create(this, TEXT("area_dots"), PageCount);
	PageDots->OnDotTapped.AddWeakLambda(this, [this](int32 Page) { ShowPage(Page); });
	SelectedCode = PG2Countries[0].Code;
	ShowPage(0);
}

void UPG2ControlFlags::MakeArrow(const FName& Area, bool bNext)
{
	UTWHUDButton* Arrow = UTWHUDButton::Create(this, Area);
	UTWHUDImage* Picture =
		UTWHUDImage::Create(Arrow, NAME_None, ControlAssets::FindImage(TEXT("IT_button_arrow_gray_h")));
	Picture->bFlipX = !bNext;
	Picture->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Arrow->OnReleased.AddWeakLambda(this, [this, bNext](UTWHUDButton*) { TurnPage(bNext ? 1 : -1); });
}

void UPG2ControlFlags::MakeSlots()
{
	constexpr int32 Columns = 4;
	const TArray<FLayoutData>& Areas = GetLayoutOwner()->LayoutsArray;
	const FVector2D First = GetLayoutPosition(Areas, TEXT("area_flag1"));
	const FVector2D Step(GetLayoutPosition(Areas, TEXT("area_flag3")).X - First.X,
		GetLayoutPosition(Areas, TEXT("area_flag2")).Y - First.Y);
	const FVector2D Corner =
		GetLayoutPosition(Areas, HasRoomAbove() ? TEXT("area_flag12") : TEXT("area_flag20")) - GetPosition();
	for (int32 Slot = 0; Slot < FlagsPerPage; ++Slot)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(this, TEXT("area_flag1"));
		Button->SetPosition(Corner + Step * FVector2D(Slot % Columns, Slot / Columns));
		Button->OnReleased.AddUObject(this, &UPG2ControlFlags::SelectFlag);
		UTWHUDImage* Flag = UTWHUDImage::Create(Button, NAME_None);
		Flag->SetSize(Button->GetSize());
		Buttons.Add(Button);
		FlagImages.Add(Flag);
	}
}

const FPG2Country* UPG2ControlFlags::GetCountry(int32 Slot) const
{
	const int32 Index = CurrentPage * FlagsPerPage + Slot;
	return Index < GetArrayCount(PG2Countries) ? &PG2Countries[Index] : nullptr;
}

void UPG2ControlFlags::ShowPage(int32 Page)
{
	CurrentPage = Page;
	PageDots->Select(Page);
	for (int32 Slot = 0; Slot < Buttons.Num(); ++Slot)
	{
		const FPG2Country* Country = GetCountry(Slot);
		Buttons[Slot]->SetActive(Country != nullptr);
		if (Country)
			FlagImages[Slot]->SetImageIndex(ControlAssets::FindImage(Country->FlagItem));
	}
	UpdateMarker();
}

void UPG2ControlFlags::TurnPage(int32 Pages)
{
	ShowPage((CurrentPage + Pages + PageCount) % PageCount);
}

UTWHUDButton* UPG2ControlFlags::FindButton(const FString& Code) const
{
	for (int32 Slot = 0; Slot < Buttons.Num(); ++Slot)
	{
		if (GetCountry(Slot) && Code == GetCountry(Slot)->Code)
			return Buttons[Slot];
	}
	return nullptr;
}

void UPG2ControlFlags::UpdateMarker()
{
	const UTWHUDButton* Button = FindButton(SelectedCode);
	SelectionMarker->SetActive(Button != nullptr);
	if (!Button)
		return;
	SelectionMarker->SetSize(Button->GetSize() * 1.08f);
	SelectionMarker->AlignTo(Button, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2ControlFlags::SelectFlag(UTWHUDButton* Button)
{
	const FPG2Country* Country = GetCountry(Buttons.Find(Button));
	if (!Buttons.Contains(Button) || !Country)
		return;
	SelectedCode = Country->Code;
	UpdateMarker();
	OnFlagChanged.Broadcast(this);
}

bool UPG2ControlFlags::SelectCountry(const FString& Code)
{
	for (int32 Index = 0; Index < GetArrayCount(PG2Countries); ++Index)
	{
		if (Code != PG2Countries[Index].Code)
			continue;
		SelectedCode = PG2Countries[Index].Code;
		ShowPage(Index / FlagsPerPage);
		return true;
	}
	return false;
}

// --- Swipes. The control takes every touch of the flags, and passes taps on

UTWHUDObject* UPG2ControlFlags::FindTouchTarget(const FVector2D& Point)
{
	UTWHUDObject* Found = Super::FindTouchTarget(Point);
	// Whoever taps an arrow means its way, however his thumb rolls.
	return Buttons.Contains(Cast<UTWHUDButton>(Found)) ? this : Found;
}

void UPG2ControlFlags::OnTouchBegan(const FFocusHandle& Touch)
{
	TouchedChild = Super::FindTouchTarget(Touch.Position - GetAbsolutePosition());
	if (TouchedChild && TouchedChild != this)
		TouchedChild->OnTouchBegan(Touch);
}

void UPG2ControlFlags::OnTouchEnded(const FFocusHandle& Touch)
{
	const FVector2D Way = Touch.Position - Touch.StartPosition;
	const bool bSwipe = Way.Size() > 10.0f * Owner->UIScale;
	UTWHUDObject* Child = TouchedChild != this ? TouchedChild : nullptr;
	TouchedChild = nullptr;
	if (Child && bSwipe)
		Child->OnTouchCancelled(Touch);
	else if (Child)
		Child->OnTouchEnded(Touch);
	if (bSwipe && Way.X != 0.0f)
		TurnPage(Way.X > 0.0f ? -1 : 1);
}
