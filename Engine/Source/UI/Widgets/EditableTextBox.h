#pragma once

#include "Core/Text.h"
#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/SlateFontInfo.h"
#include "UI/Widgets/Widget.h"
#include "EditableTextBox.generated.h"

UENUM()
namespace ETextCommit
{
enum Type : uint8
{
	OnEnter,
	/** The player went on to something else. */
	OnUserMovedFocus
};
}

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnEditableTextBoxChangedEvent, const FText&, Text);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(
	FOnEditableTextBoxCommittedEvent, const FText&, Text, ETextCommit::Type, CommitMethod);

/** One line that the player writes, from its first letter to its last. A tap begins it, Enter ends it. */
UCLASS()
class UEditableTextBox : public UWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FText Text;
	/** Shown as long as there is no text. */
	UPROPERTY()
	FText HintText;
	UPROPERTY()
	FSlateFontInfo Font;
	UPROPERTY()
	FSlateBrush Background{FLinearColor(0.0f, 0.0f, 0.0f, 0.5f)};
	UPROPERTY()
	FLinearColor ForegroundColor = FLinearColor::White;
	UPROPERTY()
	bool IsReadOnly;

	UPROPERTY()
	FOnEditableTextBoxChangedEvent OnTextChanged;
	UPROPERTY()
	FOnEditableTextBoxCommittedEvent OnTextCommitted;

	UFUNCTION()
	FText GetText() const { return Text; }
	UFUNCTION()
	void SetText(FText InText) { Text = InText; }
	UFUNCTION()
	void SetHintText(FText InText) { HintText = InText; }
	UFUNCTION()
	void SetIsReadOnly(bool bReadOnly) { IsReadOnly = bReadOnly; }

protected:
	virtual FVector2D ComputeDesiredSize() override;
	virtual void Paint(FWidgetPainter& Painter) const override;
	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) override { return true; }
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual bool OnTextTyped(const FString& Typed) override;
	virtual bool OnKeyPressed(const FName& Key) override;
	virtual void OnFocusLost() override;

private:
	ETextCommit::Type CommitMethod = ETextCommit::OnUserMovedFocus;

	void Change(const FString& NewText);
};
