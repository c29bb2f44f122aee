#pragma once

#include "UI/Canvas/Canvas.h"
#include "TestPainter.generated.h"

/** Fills a render target's left half with half-transparent white. */
UCLASS()
class UTestPainter : public UObject
{
	GENERATED_BODY()

public:
	UFUNCTION()
	void Paint(UCanvas* Canvas, int32 Width, int32 Height)
	{
		Canvas->SetDrawColor(255, 255, 255, 128);
		Canvas->DrawTile(
			Canvas->DefaultTexture, 0.0f, 0.0f, Width / 2.0f, static_cast<float>(Height), 0.0f, 0.0f, 1.0f, 1.0f);
	}
};
