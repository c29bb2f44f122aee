#include "HUD/TWHUD.h"

#include "Core/Optional.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUDObject.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Host/Play/ScreenNames.h"
#include "Shared/PayingTap.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"

namespace
{
const FVector2D DesignSize(2048.0f, 1536.0f);

bool IsCalled(const UTWHUDObject& Object, const FString& Name)
{
	const UTWHUDTextBox* Text = Cast<UTWHUDTextBox>(&Object);
	// An icon may follow what the text says.
	return Object.Name == FName(Name)
		|| (Text && (Text->GetText() == Name || Text->GetText().StartsWith(Name + TEXT(" <"))));
}

/** Some objects have got a name of their own. */
bool LiesOnArea(const UTWHUDObject& Object, const FString& Area)
{
	return Object.Layout.Name == FName(Area);
}

/** What the screen and the lists around it leave of it. Some objects have no size, and only hold others together. */
FNamedThing GetShownPart(UTWHUDObject& Object)
{
	FNamedThing Thing{&Object, Object.GetAbsolutePosition(), Object.GetSize()};
	if (Thing.IsEmpty())
		return Thing;
	Thing.CutTo(FVector2D(), Object.Owner->GetScreenSize());
	for (const UTWHUDObject* Around = Object.Parent; Around; Around = Around->Parent)
	{
		if (Around->bClipChildren)
			Thing.CutTo(Around->GetAbsolutePosition(), Around->GetSize());
	}
	return Thing;
}

bool CanBeSeen(UTWHUDObject& Object)
{
	return !GetShownPart(Object).IsEmpty() || Object.GetSize().X <= 0.0f || Object.GetSize().Y <= 0.0f;
}

/** The object in front, of those that can be seen. */
UTWHUDObject* FindVisible(
	UTWHUDObject& Object, const FString& Name, bool (*IsMeant)(const UTWHUDObject&, const FString&))
{
	if (!Object.bVisible || !Object.bOnScreen)
		return nullptr;
	for (int32 Index = Object.Children.Num() - 1; Index >= 0; --Index)
	{
		if (UTWHUDObject* Found = FindVisible(*Object.Children[Index], Name, IsMeant))
			return Found;
	}
	return IsMeant(Object, Name) && CanBeSeen(Object) ? &Object : nullptr;
}

/** Which of the HUD's screens it belongs to. */
int32 FindScreen(const UTWHUDObject& Root, const UTWHUDObject& Object)
{
	return Root.Children.IndexOfByPredicate(
		[&Object](const UTWHUDObject* Screen) { return Screen == &Object || Screen->HasDescendant(&Object); });
}

/** Whether a finger would find a widget there, or another screen of the HUD. */
bool IsCovered(UTWHUDObject& Root, const UTWHUDObject& Object, const FVector2D& Place)
{
	if (FWidgetScreen::Get().IsCovered(nullptr, Object.Owner->GetPlaceInWindow().TransformPoint(Place)))
		return true;
	const UTWHUDObject* Touched = Root.FindTouchTarget(Place);
	return Touched && FindScreen(Root, *Touched) > FindScreen(Root, Object);
}

/** Plays find HUD objects by the names of their areas, and texts by what they say. */
const FScreenNames HUDObjects(
	[](const FString& Name) -> TOptional<FNamedThing>
	{
		const APlayerController* Player = GEngine ? GEngine->GameInstance->GetFirstLocalPlayerController() : nullptr;
		const ATWHUD* HUD = Player ? Cast<ATWHUD>(Player->GetHUD()) : nullptr;
		if (!HUD || Name.IsEmpty())
			return {};
		UTWHUDObject* Object = FindVisible(*HUD->RootObject, Name, IsCalled);
		if (!Object)
			Object = FindVisible(*HUD->RootObject, Name, LiesOnArea);
		if (!Object)
			return {};
		FNamedThing Thing = GetShownPart(*Object);
		if (!Thing.IsEmpty())
			Thing.bCovered = IsCovered(*HUD->RootObject, *Object, Thing.GetCentre());
		const FTransform2D Place = HUD->GetPlaceInWindow();
		Thing.Position = Place.TransformPoint(Thing.Position);
		Thing.Size = Place.TransformVector(Thing.Size);
		return Thing;
	});
}

ATWHUD::ATWHUD()
{
	PrimaryActorTick.bCanEverTick = true;
}

static FVector2D GetWindowSize()
{
	FVector2D Size(1280.0f, 720.0f);
	if (GEngine && GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Size);
	return Size;
}

FVector2D ATWHUD::GetWantedSize()
{
	const FVector2D Window = GetWindowSize();
	return {Window.X, FMath::Min(Window.Y, FMath::RoundToFloat(Window.X * DesignSize.Y / DesignSize.X))};
}

FVector2D ATWHUD::GetScreenSize() const
{
	return MadeFor.IsZero() ? GetWantedSize() : MadeFor;
}

FTransform2D ATWHUD::GetPlaceInWindow() const
{
	const FVector2D Window = GetWindowSize(), Own = GetScreenSize();
	const float Scale = (Window / Own).GetMin();
	return FTransform2D::Scale(FVector2D(Scale)) * FTransform2D::Translation((Window - Own * Scale) * 0.5f);
}

FIntPoint ATWHUD::GetStage(const FIntPoint& Window) const
{
	return {Window.X, FMath::RoundToInt(GetPlaceInWindow().TransformVector(GetScreenSize()).Y)};
}

float ATWHUD::GetWidening() const
{
	const FVector2D Shape = GetScreenSize() / DesignSize;
	return FMath::Max(Shape.X / Shape.Y, 1.0f);
}

bool ATWHUD::IsOutOfShape() const
{
	constexpr float SecondsToSettle = 0.3f, LeastChange = 0.01f;
	const FVector2D Growth = GetWantedSize() / GetScreenSize();
	return SecondsOfWantedSize >= SecondsToSettle && FMath::Abs(Growth.X / Growth.Y - 1.0f) > LeastChange;
}

void ATWHUD::InitHUD()
{
	MadeFor = GetWantedSize();
	RootObject->SetSize(MadeFor);
	UIScale = (MadeFor / DesignSize).GetMin();
	HorizontalStretch = GetWidening();
}

void ATWHUD::LoadResourcesInTree(UTWHUDObject* Object, bool bImmediate)
{
	if (IsValid(Object))
		Object->LoadResourcesInTree(bImmediate);
}

void ATWHUD::ReleaseResourcesInTree(UTWHUDObject* Object)
{
	if (!IsValid(Object))
		return;
	Object->ReleaseResources();
	for (UTWHUDObject* Child : Object->Children)
		ReleaseResourcesInTree(Child);
}

void ATWHUD::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	DrawHelper = NewObject<UTWDraw>();
	DrawHelper->Init();
	TweenManager = NewObject<UTWHUDTweenManager>();
	RootObject = NewObject<UTWHUDObject>();
	RootObject->SetOwner(this);
	RootObject->Name = TEXT("WholeHUD");
	RootObject->SetSize(GetScreenSize());
}

void ATWHUD::BeginPlay()
{
	Super::BeginPlay();
	RootObject->SetSize(GetScreenSize());
}

void ATWHUD::Destroyed()
{
	Super::Destroyed();
	if (IsValid(RootObject))
		RootObject->Destroy();
}

void ATWHUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	TweenManager->Tick(DeltaSeconds);
	TickObject(*RootObject, DeltaSeconds);
	TouchRouter.Hold(DeltaSeconds);
	const FVector2D WantedSize = GetWantedSize();
	SecondsOfWantedSize =
		WantedSize == std::exchange(LastWantedSize, WantedSize) ? SecondsOfWantedSize + DeltaSeconds : 0.0f;
}

void ATWHUD::TickObject(UTWHUDObject& Object, float DeltaSeconds)
{
	// Objects may come and go meanwhile.
	for (int32 Index = 0; Index < Object.Children.Num(); ++Index)
	{
		UTWHUDObject* Child = Object.Children[Index];
		if (IsValid(Child) && Child->bActive)
			TickObject(*Child, DeltaSeconds);
	}
	Object.UpdateRenderTexture();
	if (Object.bWantsTick && Object.bActive)
		Object.Tick(DeltaSeconds);
}

bool ATWHUD::HandleTouch(int32 TouchIndex, ETouchType::Type TouchType, const FVector2D& Location)
{
	const ETouchRouting Routing = IsMenuShown() ? ETouchRouting::Menu : ETouchRouting::Direct;
	// What a finger holds stays under it when the window changes.
	if (TouchType == ETouchType::Began)
		PlaceOfTouch = GetPlaceInWindow();
	FVector2D Place = PlaceOfTouch.Inverse().TransformPoint(Location);
	const FVector2D Screen = GetScreenSize(), Window = GetWindowSize();
	// A finger that was taken away ends far outside of the window, and leaves sliders as they are.
	if (Routing == ETouchRouting::Menu && Location.X < -Window.X)
		LetGo();
	// What fills the HUD can be touched beside it as well.
	if (FMath::IsWithinInclusive(Location.X, 0.0f, Window.X) && FMath::IsWithinInclusive(Location.Y, 0.0f, Window.Y))
		Place = {FMath::Clamp(Place.X, 0.0f, Screen.X), FMath::Clamp(Place.Y, 0.0f, Screen.Y)};
	// A button may come up where there is none yet.
	if (TouchType != ETouchType::Moved)
		FPayingTap::Touch(Location, TouchType == ETouchType::Began);
	return TouchRouter.Handle(*RootObject, Routing, TouchIndex, TouchType, Place);
}

bool ATWHUD::TurnMouseWheel(const FVector2D& Location, float Notches)
{
	UTWHUDObject* Under = TouchRouter.FindTarget(*RootObject, GetPlaceInWindow().Inverse().TransformPoint(Location));
	while (Under && !Under->IsA<UTWHUDScrollbox>())
		Under = Under->Parent;
	if (UTWHUDScrollbox* List = static_cast<UTWHUDScrollbox*>(Under))
		List->ScrollBy(-Notches);
	return Under != nullptr;
}

void ATWHUD::AddToNavigation(UTWHUDObject* Object)
{
	TouchRouter.Allowed.AddUnique(Object);
}

void ATWHUD::RemoveRootFromNavigation()
{
	TouchRouter.Allowed.Empty();
}
