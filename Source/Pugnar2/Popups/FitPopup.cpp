#include "Popups/FitPopup.h"

#include "Popups/PG2Popup.h"

namespace
{
struct FScreenChange
{
	FVector2D Old;
	FVector2D New;
	float Factor;

	/** The place is one on the screen. */
	void Fit(FVector2D& Place, FVector2D& Size) const
	{
		for (float FVector2D::*Axis : {&FVector2D::X, &FVector2D::Y})
		{
			constexpr float Rounding = 1.0f;
			const bool bFromEdgeToEdge =
				FMath::Abs(Place.*Axis) <= Rounding && FMath::Abs(Size.*Axis - Old.*Axis) <= Rounding;
			Place.*Axis = bFromEdgeToEdge ? 0.0f : (Place.*Axis - Old.*Axis * 0.5f) * Factor + New.*Axis * 0.5f;
			Size.*Axis = bFromEdgeToEdge ? New.*Axis : Size.*Axis * Factor;
		}
	}

	void Fit(FLayoutData& Area) const
	{
		Fit(Area.Position, Area.Size);
		Area.UnstretchedPosition *= Factor;
	}
};

struct FPlacedObject
{
	UTWHUDObject* Object;
	FVector2D Place;
	FVector2D Size;
};

void AddPlaces(UTWHUDObject& Object, TArray<FPlacedObject>& Places)
{
	Places.Add({&Object, Object.GetAbsolutePosition(), Object.GetSize()});
	for (UTWHUDObject* Child : Object.Children)
		AddPlaces(*Child, Places);
}
}

void FitPopup(UPG2Popup& Popup, const FVector2D& OldScreen, const FVector2D& NewScreen)
{
	const FVector2D& First = Popup.FirstScreen;
	const FScreenChange Change{
		OldScreen, NewScreen, (NewScreen / First).GetMin() / (OldScreen / First).GetMin()};
	// Written down before, as many arrange their children when they get another size.
	TArray<FPlacedObject> Places;
	AddPlaces(Popup, Places);
	for (FPlacedObject& Placed : Places)
	{
		Change.Fit(Placed.Place, Placed.Size);
		Change.Fit(Placed.Object->Layout);
		for (FLayoutData& Area : Placed.Object->LayoutsArray)
			Change.Fit(Area);
		Placed.Object->SetSize(Placed.Size);
		Placed.Object->SetAbsolutePosition(Placed.Place.X, Placed.Place.Y);
	}
}
