#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2CareerMenuStageStarWonWidget.generated.h"

/** A star that flies from the opponent who was beaten to its place above. Points are on the screen. */
UCLASS()
class UPG2CareerMenuStageStarWonWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UWidget* WidgetStarRef;

	UFUNCTION(BlueprintCallable)
	void SetStarStartPosition(FVector2D AbsolutePosition) { StartPosition = AbsolutePosition; }
	UFUNCTION(BlueprintCallable)
	void SetStarEndPosition(FVector2D AbsolutePosition) { EndPosition = AbsolutePosition; }
	/** In a bow, from 0 to 1. */
	UFUNCTION(BlueprintCallable)
	void UpdateStarPosition(float LerpAmount);
	UFUNCTION()
	void StartStarWonAnimation();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	FVector2D StartPosition;
	FVector2D EndPosition;
	/** Below 0 while no star flies. */
	float Time = -1.0f;
};
