#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2UMGSpecialFXWidget.generated.h"

class UTextBlock;

/** A widget that trembles, less and less. */
USTRUCT()
struct FPG2UMGSpecialFXShake
{
	GENERATED_BODY()

	UPROPERTY()
	UWidget* TargetWidget = nullptr;
	FVector2D Amount;
	/** Radians a second. */
	FVector2D Frequency;
	float Time = 0.0f;
	float TimeLeft = 0.0f;
	/** Where the widget rests. */
	FVector2D InitialTranslation;
};

/** A text that counts from one number to another. */
USTRUCT()
struct FPG2UMGSpecialFXNumberCounting
{
	GENERATED_BODY()

	UPROPERTY()
	UTextBlock* TargetWidget = nullptr;
	int32 FromValue = 0;
	int32 ToValue = 0;
	float Time = 0.0f;
	float TimeLeft = 0.0f;
	/** Above 1, it starts slowly. */
	float Power = 1.0f;
	float Delay = 0.0f;
	FString Prefix;
	FString Postfix;
};

/** Shakes widgets and lets numbers count, for the screens that have one of these. */
UCLASS()
class UPG2UMGSpecialFXWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UFUNCTION(BlueprintCallable)
	void Shake(UWidget* Target, float FrequencyX, float FrequencyY, float AmountX, float AmountY, float Time);
	UFUNCTION(BlueprintCallable)
	void CountFromTo(UTextBlock* Target, int32 FromValue, int32 ToValue, float Time, float Power, float Delay);
	UFUNCTION(BlueprintCallable)
	void CountFromToWithSuffixes(UTextBlock* Target, int32 FromValue, int32 ToValue, float Time, float Power,
		float Delay, const FString& Prefix, const FString& Postfix);
	/** From what the text shows. Does nothing when that is no plain number. */
	UFUNCTION(BlueprintCallable)
	void CountTo(UTextBlock* Target, int32 ToValue, float Time, float Power, float Delay);

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	UPROPERTY()
	TArray<FPG2UMGSpecialFXShake> ActiveShakes;
	UPROPERTY()
	TArray<FPG2UMGSpecialFXNumberCounting> ActiveNumberCountings;

	static void TickShake(FPG2UMGSpecialFXShake& Shake, float DeltaTime);
	static void TickCounting(FPG2UMGSpecialFXNumberCounting& Counting, float DeltaTime);
};
