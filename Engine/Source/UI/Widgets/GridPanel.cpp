#include "UI/Widgets/GridPanel.h"

UGridSlot* UGridPanel::AddChildToGrid(UWidget* Content, int32 InRow, int32 InColumn)
{
	UGridSlot* Added = static_cast<UGridSlot*>(AddChild(Content));
	if (Added)
	{
		Added->Row = InRow;
		Added->Column = InColumn;
	}
	return Added;
}

static void MakeRoom(TArray<FLengthShare>& Shares, int32 Index, float Length)
{
	while (Shares.Num() <= Index)
		Shares.Add({0.0f, 1.0f});
	Shares[Index].Fixed = FMath::Max(Shares[Index].Fixed, Length);
}

void UGridPanel::Measure(TArray<FLengthShare>& Columns, TArray<FLengthShare>& Rows) const
{
	for (const UPanelSlot* Child : Slots)
	{
		const UGridSlot* Cell = static_cast<const UGridSlot*>(Child);
		const FVector2D Wanted = Cell->GetDesiredSize();
		MakeRoom(Columns, FMath::Max(Cell->Column, 0), Wanted.X);
		MakeRoom(Rows, FMath::Max(Cell->Row, 0), Wanted.Y);
	}
}

FVector2D UGridPanel::ComputeDesiredSize()
{
	TArray<FLengthShare> Columns, Rows;
	Measure(Columns, Rows);
	FVector2D Size;
	for (const FLengthShare& Column : Columns)
		Size.X += Column.Fixed;
	for (const FLengthShare& Row : Rows)
		Size.Y += Row.Fixed;
	return Size;
}

void UGridPanel::ArrangeChildren(const FVector2D& Size)
{
	TArray<FLengthShare> Columns, Rows;
	Measure(Columns, Rows);
	ShareLength(Size.X, Columns);
	ShareLength(Size.Y, Rows);
	for (UPanelSlot* Child : Slots)
	{
		UGridSlot* Cell = static_cast<UGridSlot*>(Child);
		const FLengthShare& Column = Columns[FMath::Max(Cell->Column, 0)];
		const FLengthShare& Row = Rows[FMath::Max(Cell->Row, 0)];
		Cell->ArrangeContent({{Column.Start, Row.Start}, {Column.Length, Row.Length}});
	}
}
