#pragma once

#include "UI/Widgets/ContentWidget.h"
#include "SizeBox.generated.h"

/** Gives its content a width, a height or both, whatever it would like itself. Below 0, the content decides. */
UCLASS()
class USizeBox : public UContentWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	float WidthOverride = -1.0f;
	UPROPERTY()
	float HeightOverride = -1.0f;

	UFUNCTION()
	void SetWidthOverride(float InWidthOverride);
	UFUNCTION()
	void SetHeightOverride(float InHeightOverride);
	void ClearWidthOverride() { SetWidthOverride(-1.0f); }
	void ClearHeightOverride() { SetHeightOverride(-1.0f); }

protected:
	virtual FVector2D ComputeDesiredSize() override;
};
