#include "Controls/PG2ControlRhomboid.h"

#include "HUD/TWHUD.h"

UPG2ControlRhomboid* UPG2ControlRhomboid::Create(
	UTWHUDObject* Parent, const FName& LayoutName, const FLinearColor& Color)
{
	UPG2ControlRhomboid* Rhomboid = Make<UPG2ControlRhomboid>(Parent, LayoutName);
	Rhomboid->SetColors(true, Color);
	Rhomboid->UpdateLook();
	return Rhomboid;
}

void UPG2ControlRhomboid::SetColors(bool bStartsFull, const FLinearColor& Color)
{
	BaseColor = Color;
	const FLinearColor Half = (Color * 0.5f).CopyWithNewOpacity(1.0f);
	StartColor = bStartsFull ? Color : Half;
	EndColor = bStartsFull ? Half : Color;
}

void UPG2ControlRhomboid::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	UpdateLook();
}

void UPG2ControlRhomboid::UpdateLook()
{
	// High bars are a little more slanted.
	const struct
	{
		float Height;
		float Slant;
	} Looks[] = {{100.0f, 0.33f}, {140.0f, 0.357142f}, {BIG_NUMBER, 0.36868f}};
	const float Scale = Owner ? Owner->UIScale : 1.0f;
	for (const auto& Look : Looks)
	{
		if (Look.Height * Scale <= Size.Y)
			continue;
		Slants.LeftTop = Slants.RightBottom = FMath::CeilToInt(Size.Y * Look.Slant);
		break;
	}
	bDirty = true;
}
