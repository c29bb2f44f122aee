#pragma once

#include "UI/Widgets/Button.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/UserWidget.h"
#include "TestWidgets.generated.h"

/** Writes down what happens to it, and what it had then. */
UCLASS()
class UTestScreen : public UUserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UButton* StartButtonRef;
	UPROPERTY()
	UTextBlock* TitleRef;
	UPROPERTY()
	UCanvasPanel* MissingRef;
	UPROPERTY()
	UWidgetAnimation* SlideRef;
	UPROPERTY()
	UTestScreen* Inner;
	UPROPERTY(Transient)
	UButton* MadeLater;

	UPROPERTY()
	int32 Number;

	TArray<FString> Events;
	FGeometry LastGeometry;

	TArray<FString> TakeEvents() { return MoveTemp(Events); }

	UFUNCTION()
	void OnStartPressed() { Events.Add(TEXT("pressed")); }
	UFUNCTION()
	void OnStartReleased() { Events.Add(TEXT("released")); }
	UFUNCTION()
	void OnStartClicked() { Events.Add(TEXT("clicked")); }
	UFUNCTION()
	void HalfWay() { Events.Add(TEXT("half way")); }
	UFUNCTION()
	void OnTextChanged(const FText& Text) { Events.Add(Text.ToString()); }
	UFUNCTION()
	void OnTextCommitted(const FText& Text, ETextCommit::Type Method)
	{
		Events.Add(Text.ToString() + (Method == ETextCommit::OnEnter ? TEXT(" by Enter") : TEXT(" by leaving")));
	}

	virtual void OnAnimationFinished_Implementation(const UWidgetAnimation* Animation) override;

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeConstruct() override { Events.Add(TEXT("construct")); }
	virtual void NativeDestruct() override { Events.Add(TEXT("destruct")); }
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override { LastGeometry = MyGeometry; }
};

/** Has no design. */
UCLASS()
class UTestUndesigned : public UUserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UButton* CloseButtonRef;
	UPROPERTY()
	UTextBlock* NameRef;
	UPROPERTY()
	UWidget* PlaceRef;
	UPROPERTY()
	UWidgetAnimation* FadeRef;
	UPROPERTY()
	UTestUndesigned* ListRef;
	UPROPERTY(Transient)
	UButton* MadeLater;
};

/** Has one in a file. */
UCLASS()
class UTestListed : public UUserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UTestUndesigned* ListRef;
};
