#pragma once

#include "UI/Widgets/ScrollBox.h"
#include "PG2ScrollBox.generated.h"

/** The list of the menus. It knows how far it moved and where it stands, and screens can tune how it comes to rest. */
UCLASS()
class UPG2ScrollBox : public UScrollBox
{
	GENERATED_BODY()

public:
	/** After the player's last movement. */
	UPROPERTY(BlueprintReadWrite)
	float LastScrollOffset = 0.0f;
	UPROPERTY(BlueprintReadWrite)
	float ScrollOffsetDifference = 0.0f;
	/** Both count for all lists, from the time when this one is shown. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float FrictionCoefficient = 2.0f;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	int32 StaticVelocityDrag = 100;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool bIsUserDraggable = true;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float ScrollIntoViewInterpSpeed = 15.0f;
	/** A list that has nearly come to rest on its own goes the last bit faster. */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	bool EnableCloseUpInterpSpeedMultiplier = false;
	/** The movement of a frame that is "nearly at rest". */
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float CloseUpTriggerDistancePoint = 4.0f;
	UPROPERTY(EditAnywhere, BlueprintReadWrite)
	float CloseUpInterpSpeedMultiplier = 10.0f;

	void SetUserDraggable(bool bDraggable) { bIsUserDraggable = bDraggable; }

	// Where the list stands, in pixels of the screen.

	UFUNCTION(BlueprintCallable)
	float GetCachedLeftXPosition() const { return GetPosition().X; }
	UFUNCTION(BlueprintCallable)
	float GetCachedMiddleXPosition() const { return GetPosition().X + GetSize().X / 2.0f; }
	UFUNCTION(BlueprintCallable)
	float GetCachedRightXPosition() const { return GetPosition().X + GetSize().X; }
	UFUNCTION(BlueprintCallable)
	FVector2D GetPosition() const { return GetCachedGeometry().GetAbsolutePosition(); }
	UFUNCTION(BlueprintCallable)
	FVector2D GetSize() const { return GetCachedGeometry().GetAbsoluteSize(); }
	UFUNCTION(BlueprintCallable)
	float GetScale() const { return GetCachedGeometry().Scale; }

	UFUNCTION(BlueprintCallable)
	bool GetIsScrolling() const { return Motion.IsScrolling(); }
	UFUNCTION(BlueprintCallable)
	bool GetIsInertialScrolling() const { return Motion.IsInertialScrolling(); }
	UFUNCTION(BlueprintCallable)
	bool GetIsDragged() const { return Motion.IsScrolling() && !Motion.IsInertialScrolling(); }

protected:
	virtual void RebuildWidget() override;
	virtual bool CanBeDragged() const override { return bIsUserDraggable; }
	virtual void TickScroll(float DeltaTime) override;
	virtual void HandleUserScrolled(float CurrentOffset) override;

private:
	bool bCloseUp = false;
};
