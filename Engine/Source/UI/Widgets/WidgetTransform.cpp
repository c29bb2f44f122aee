#include "UI/Widgets/WidgetTransform.h"

FTransform2D FWidgetTransform::ToTransform2D() const
{
	return FTransform2D::Scale(Scale) * FTransform2D::Shear(Shear) * FTransform2D::Rotation(Angle)
		* FTransform2D::Translation(Translation);
}
