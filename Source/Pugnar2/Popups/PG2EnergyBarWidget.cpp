#include "Popups/PG2EnergyBarWidget.h"

#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/PG2Image.h"

void UPG2EnergyBarWidget::SetCondition(int32 Current, int32 Maximum)
{
	constexpr float Width = 900.0f, LargestPoint = 210.0f, HeightPart = 0.6f;
	if (!SlotsHorizontalBoxRef || Maximum < 1)
		return;
	FullPoints = Current;
	if (Points.Num() != Maximum)
	{
		SlotsHorizontalBoxRef->ClearChildren();
		Points.Empty();
		const float PointWidth = FMath::Min(Width / static_cast<float>(Maximum), LargestPoint);
		for (int32 Index = 0; Index < Maximum; ++Index)
		{
			UPG2Image* Point = NewObject<UPG2Image>(this);
			Point->bOverrideSize = false;
			Point->SetBrushSize({PointWidth, PointWidth * HeightPart});
			SlotsHorizontalBoxRef->AddChild(Point);
			Points.Add(Point);
		}
	}
	for (int32 Index = 0; Index < Maximum; ++Index)
	{
		Points[Index]->ShowAtlasItem(Index < Current ? TEXT("IT_energy_bar_on") : TEXT("IT_energy_bar_off"));
		Points[Index]->SetOpacity(1.0f);
	}
}

void UPG2EnergyBarWidget::SetNextPointProgress(float Progress)
{
	constexpr float Faintest = 0.25f;
	if (!Points.IsValidIndex(FullPoints))
		return;
	Points[FullPoints]->ShowAtlasItem(TEXT("IT_energy_bar_on"));
	Points[FullPoints]->SetOpacity(FMath::Lerp(Faintest, 0.8f, Progress));
}
