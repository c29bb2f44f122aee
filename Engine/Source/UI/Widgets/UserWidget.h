#pragma once

#include "Core/Color.h"
#include "Object/SubclassOf.h"
#include "UI/Widgets/RunningAnimation.h"
#include "UI/Widgets/Widget.h"
#include "UserWidget.generated.h"

class UWidgetTree;

/**
 * A widget made of others by a design. Members that have the name of a widget or an animation of the design are filled
 * with it, before NativeOnInitialized; those without a counterpart stay null.
 */
UCLASS()
class UUserWidget : public UWidget
{
	GENERATED_BODY()

public:
	UUserWidget() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY(Transient)
	UWidgetTree* WidgetTree;
	/** Multiplies the colours of all that is in the widget. */
	UPROPERTY()
	FLinearColor ColorAndOpacity = FLinearColor::White;

	/** Makes what the widget consists of. Happens once, at the latest when it comes onto the screen. */
	void Initialize();

	UFUNCTION()
	void SetColorAndOpacity(FLinearColor InColorAndOpacity) { ColorAndOpacity = InColorAndOpacity; }
	virtual void SetTint(const FLinearColor& Color) override { ColorAndOpacity = Color; }

	/** Shows the widget over the whole screen; higher ones are in front. */
	UFUNCTION()
	void AddToViewport(int32 ZOrder = 0);
	UFUNCTION()
	void RemoveFromViewport();
	UFUNCTION()
	bool IsInViewport() const;

	UWidget* GetRootWidget() const;
	UWidget* GetWidgetFromName(const FName& Name) const;

	/** Starts again when it plays already. No loops means without end. Nothing happens without an animation. */
	UFUNCTION()
	void PlayAnimation(UWidgetAnimation* InAnimation, float StartAtTime = 0.0f, int32 NumLoopsToPlay = 1,
		EUMGSequencePlayMode::Type PlayMode = EUMGSequencePlayMode::Forward, float PlaybackSpeed = 1.0f);
	void PlayAnimationForward(UWidgetAnimation* InAnimation, float PlaybackSpeed = 1.0f);
	void PlayAnimationReverse(UWidgetAnimation* InAnimation, float PlaybackSpeed = 1.0f);
	/** Leaves everything where it is. The animation counts as finished. */
	UFUNCTION()
	void StopAnimation(UWidgetAnimation* InAnimation);
	void StopAllAnimations();
	UFUNCTION()
	bool IsAnimationPlaying(const UWidgetAnimation* InAnimation) const;
	bool IsAnyAnimationPlaying() const { return !Running.IsEmpty(); }

	UFUNCTION(BlueprintNativeEvent)
	void OnAnimationStarted(const UWidgetAnimation* Animation);
	UFUNCTION(BlueprintNativeEvent)
	void OnAnimationFinished(const UWidgetAnimation* Animation);

protected:
	friend class FWidgetScreen;

	/** Once, when the members are filled. */
	virtual void NativeOnInitialized() {}
	/** Each time before the widget is shown. */
	virtual void NativePreConstruct() {}
	virtual void NativeConstruct() {}
	virtual void NativeDestruct() {}
	/** With every frame in which the widget can be seen. */
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) {}

	virtual void RebuildWidget() override;
	virtual void OnWidgetRebuilt() override;
	virtual void OnWidgetReleased() override { NativeDestruct(); }
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
	virtual int32 GetShownCount() const override { return GetRootWidget() ? 1 : 0; }
	virtual UWidget* GetShown(int32 Index) const override { return GetRootWidget(); }
	virtual bool WantsTick() const override { return true; }
	virtual void Tick(const FGeometry& Geometry, float DeltaTime) override { NativeTick(Geometry, DeltaTime); }
	virtual void Paint(FWidgetPainter& Painter) const override;

private:
	UPROPERTY(Transient)
	TArray<FRunningAnimation> Running;
	bool bInitialized;

	int32 FindRunning(const UWidgetAnimation* Animation) const;
	/** False when none is left. */
	bool TickAnimations(float DeltaTime);
	void AdvanceAnimation(UWidgetAnimation* Animation, float DeltaTime);
	void CallHooks(const UWidgetAnimation& Animation, float From, float To);
};

/** A widget of that class; null without a class. The owner is a player controller, a game instance, a world or a
 * widget. */
UUserWidget* CreateWidget(UObject* Owner, UClass* WidgetClass);

template <typename T = UUserWidget>
T* CreateWidget(UObject* Owner, const TSubclassOf<UUserWidget>& WidgetClass = T::StaticClass())
{
	UClass* Class = WidgetClass.Get();
	return Class && Class->IsChildOf(T::StaticClass()) ? static_cast<T*>(CreateWidget(Owner, Class)) : nullptr;
}
