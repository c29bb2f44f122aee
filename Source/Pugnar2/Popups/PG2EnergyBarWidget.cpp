#include "Popups/PG2EnergyBarWidget.h"

#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/PG2Image.h"

static constexpr float Faintest = 0.2f;

void UPG2EnergyBarWidget::SetCondition(int32 Current, int32 Maximum)
{
	constexpr float Width = 900.0f, LargestPoint = 130.0f;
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
			Point->SetBrushSize({PointWidth, PointWidth});
			Point->ShowAtlasItem(TEXT("IT_icon_condition"));
			SlotsHorizontalBoxRef->AddChild(Point);
			Points.Add(Point);
		}
	}
	for (int32 Index = 0; Index < Maximum; ++Index)
		Points[Index]->SetOpacity(Index < Current ? 1.0f : Faintest);
}

void UPG2EnergyBarWidget::SetNextPointProgress(float Progress)
{
	if (Points.IsValidIndex(FullPoints))
		Points[FullPoints]->SetOpacity(FMath::Lerp(Faintest, 0.8f, Progress));
}
