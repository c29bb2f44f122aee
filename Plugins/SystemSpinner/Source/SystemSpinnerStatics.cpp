#include "SystemSpinnerStatics.h"

#include "SystemSpinner.h"

void USystemSpinnerStatics::ShowSystemSpinner()
{
	FSystemSpinner::Get().Show();
}

void USystemSpinnerStatics::HideSystemSpinner()
{
	FSystemSpinner::Get().Hide();
}

bool USystemSpinnerStatics::IsSystemSpinnerVisible()
{
	return FSystemSpinner::Get().IsVisible();
}

void USystemSpinnerStatics::SetSystemSpinnerPositionX(int32 NewPosX)
{
	FSystemSpinner::Get().PosX = FMath::Max(NewPosX, 0);
}

void USystemSpinnerStatics::SetSystemSpinnerPositionY(int32 NewPosY)
{
	FSystemSpinner::Get().PosY = FMath::Max(NewPosY, 0);
}

void USystemSpinnerStatics::SetSystemSpinnerSize(int32 NewSize)
{
	FSystemSpinner::Get().Size = FMath::Max(NewSize, 1);
}

void USystemSpinnerStatics::SetSystemSpinnerPosition(int32 NewPosX, int32 NewPosY)
{
	SetSystemSpinnerPositionX(NewPosX);
	SetSystemSpinnerPositionY(NewPosY);
}

void USystemSpinnerStatics::SetSystemSpinnerPositionAndSize(int32 NewPosX, int32 NewPosY, int32 NewSize)
{
	SetSystemSpinnerPosition(NewPosX, NewPosY);
	SetSystemSpinnerSize(NewSize);
}

int32 USystemSpinnerStatics::GetSystemSpinnerPositionX()
{
	return FSystemSpinner::Get().PosX;
}

int32 USystemSpinnerStatics::GetSystemSpinnerPositionY()
{
	return FSystemSpinner::Get().PosY;
}

int32 USystemSpinnerStatics::GetSystemSpinnerSize()
{
	return FSystemSpinner::Get().Size;
}

int32 USystemSpinnerStatics::GetSystemSpinnerDefaultPositionX()
{
	return FSystemSpinner::Get().DefaultPosX;
}

int32 USystemSpinnerStatics::GetSystemSpinnerDefaultPositionY()
{
	return FSystemSpinner::Get().DefaultPosY;
}

int32 USystemSpinnerStatics::GetSystemSpinnerDefaultSize()
{
	return FSystemSpinner::Get().DefaultSize;
}
