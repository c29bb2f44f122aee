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
	/** The player left the text with the back key. */
	OnCleared,
	/** The player went on to something else. */
	OnUserMovedFocus
};
}

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnEditableTextBoxChangedEvent, const FText&, Text);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(
	FOnEditableTextBoxCommittedEvent, const FText&, Text, ETextCommit::Type, CommitMethod);

/** One line that the player writes. A tap begins it, Enter ends it, and keys do in it what they do everywhere. */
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
	/** How many characters stand before it. */
	int32 GetCaret() const;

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
	/** Characters behind the caret. So it stands at the end of whatever text the game sets. */
	int32 Behind = 0;
	/** The whole text is marked, and the next letter replaces it. */
	bool bMarked = false;

	bool MoveCaret(int32 Place);
	void Replace(int32 Begin, int32 End, const FString& Typed);
	void Leave(ETextCommit::Type Method);
};
