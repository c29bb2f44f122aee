#pragma once

#include "Object/Object.h"
#include "SystemSpinnerStatics.generated.h"

/** How screens show that the player has to wait. What is set counts from the next time it is shown. */
UCLASS()
class USystemSpinnerStatics : public UObject
{
	GENERATED_BODY()

public:
	static void ShowSystemSpinner();
	static void HideSystemSpinner();
	static bool IsSystemSpinnerVisible();

	static void SetSystemSpinnerPositionX(int32 NewPosX);
	static void SetSystemSpinnerPositionY(int32 NewPosY);
	static void SetSystemSpinnerSize(int32 NewSize);
	static void SetSystemSpinnerPosition(int32 NewPosX, int32 NewPosY);
	static void SetSystemSpinnerPositionAndSize(int32 NewPosX, int32 NewPosY, int32 NewSize);

	static int32 GetSystemSpinnerPositionX();
	static int32 GetSystemSpinnerPositionY();
	static int32 GetSystemSpinnerSize();
	static int32 GetSystemSpinnerDefaultPositionX();
	static int32 GetSystemSpinnerDefaultPositionY();
	static int32 GetSystemSpinnerDefaultSize();
};
