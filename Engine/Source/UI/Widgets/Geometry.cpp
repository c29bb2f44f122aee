#include "UI/Widgets/Geometry.h"

FGeometry FGeometry::MakeChild(const FVector2D& ChildSize, const FVector2D& Offset, const FVector2D& ChildScale) const
{
	return {
		ChildSize, Scale * ChildScale.X, FTransform2D({ChildScale.X, 0.0f}, {0.0f, ChildScale.Y}, Offset) * ToScreen};
}

bool FGeometry::IsUnderLocation(const FVector2D& Absolute) const
{
	if (ToScreen.Determinant() == 0.0f)
		return false;
	const FVector2D Local = AbsoluteToLocal(Absolute);
	return Local.X >= 0.0f && Local.Y >= 0.0f && Local.X < Size.X && Local.Y < Size.Y;
}
