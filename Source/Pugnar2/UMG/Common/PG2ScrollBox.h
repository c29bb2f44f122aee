#pragma once

#include "UI/Widgets/ScrollBox.h"
#include "PG2ScrollBox.generated.h"

/** A list that says where it is on the screen and how it moves, for contents that follow it. */
UCLASS()
class UPG2ScrollBox : public UScrollBox
{
	GENERATED_BODY()

public:
	/** Where the player last brought the list. */
	UPROPERTY(BlueprintReadWrite)
	float LastScrollOffset;
	/** How far that was from the time before. */
	UPROPERTY(BlueprintReadWrite)
	float ScrollOffsetDifference;

	// What slows a list down that moves on its own. The list that came onto the screen last decides for all.

	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float FrictionCoefficient = 2.0f;
	/** A second. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	int32 StaticVelocityDrag = 100;

	/** Without it, only the game and the mouse wheel move the list. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool bIsUserDraggable = true;
	/** How quickly a soft movement comes near its end. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float ScrollIntoViewInterpSpeed = 15.0f;

	/** A list that glides no further than this in a frame may be multiplying that speed until it rests. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool EnableCloseUpInterpSpeedMultiplier = false;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float CloseUpTriggerDistancePoint = 4.0f;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float CloseUpInterpSpeedMultiplier = 10.0f;

	void SetUserDraggable(bool bDraggable) { bIsUserDraggable = bDraggable; }

	// On the screen. Size, position and scale are 1 while the list isn't there.

	UFUNCTION(BlueprintCallable)
	float GetCachedLeftXPosition() const { return GetCachedXPosition(0.0f); }
	UFUNCTION(BlueprintCallable)
	float GetCachedMiddleXPosition() const { return GetCachedXPosition(0.5f); }
	UFUNCTION(BlueprintCallable)
	float GetCachedRightXPosition() const { return GetCachedXPosition(1.0f); }
	UFUNCTION(BlueprintCallable)
	FVector2D GetPosition() const;
	UFUNCTION(BlueprintCallable)
	FVector2D GetSize() const;
	UFUNCTION(BlueprintCallable)
	float GetScale() const { return IsConstructed() ? GetCachedGeometry().Scale : 1.0f; }

	UFUNCTION(BlueprintCallable)
	bool GetIsScrolling() const { return IsConstructed() && Motion.IsScrolling(); }
	/** By its own momentum. */
	UFUNCTION(BlueprintCallable)
	bool GetIsInertialScrolling() const { return IsConstructed() && Motion.IsInertialScrolling(); }

protected:
	virtual void RebuildWidget() override;
	virtual bool CanBeDragged() const override { return bIsUserDraggable; }
	virtual void OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void TickScroll(float DeltaTime) override;
	virtual void HandleUserScrolled(float CurrentOffset) override;

private:
	bool bCloseUp;

	/** The fraction goes from the left edge to the right one. */
	float GetCachedXPosition(float Fraction) const;
};
