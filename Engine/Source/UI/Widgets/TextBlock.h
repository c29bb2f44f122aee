#pragma once

#include "Core/Text.h"
#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/SlateFontInfo.h"
#include "UI/Widgets/Widget.h"
#include "TextBlock.generated.h"

class UMaterialInstanceDynamic;

/** Shows a text in one font and colour, in as many lines as it needs. */
UCLASS()
class UTextBlock : public UWidget
{
	GENERATED_BODY()

public:
	UTextBlock() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY()
	FText Text;
	UPROPERTY()
	FSlateFontInfo Font;
	UPROPERTY()
	FLinearColor ColorAndOpacity = FLinearColor::White;
	UPROPERTY()
	FVector2D ShadowOffset;
	UPROPERTY()
	FLinearColor ShadowColorAndOpacity = FLinearColor::Transparent;
	UPROPERTY()
	ETextJustify::Type Justification = ETextJustify::Left;
	/** Breaks lines that are wider than the widget. */
	UPROPERTY()
	bool AutoWrapText;
	/** Breaks lines that are wider than this, if it isn't 0. */
	UPROPERTY()
	float WrapTextAt;
	/** Writes smaller where a line is wider than the widget and may not be broken. */
	UPROPERTY()
	bool bShrinkToFit = false;

	UFUNCTION()
	FText GetText() const { return Text; }
	UFUNCTION()
	virtual void SetText(FText InText);
	/** The material of the letters, made to change when it is first asked for. Null when they have none. */
	UFUNCTION()
	UMaterialInstanceDynamic* GetDynamicFontMaterial();
	const FSlateFontInfo& GetFont() const { return Font; }
	UFUNCTION()
	void SetFont(FSlateFontInfo InFontInfo);
	UFUNCTION()
	void SetColorAndOpacity(FLinearColor InColorAndOpacity) { ColorAndOpacity = InColorAndOpacity; }
	virtual void SetTint(const FLinearColor& Color) override { ColorAndOpacity = Color; }
	UFUNCTION()
	void SetOpacity(float InOpacity) { ColorAndOpacity.A = InOpacity; }
	void SetShadowOffset(const FVector2D& InShadowOffset) { ShadowOffset = InShadowOffset; }
	void SetShadowColorAndOpacity(const FLinearColor& InShadowColorAndOpacity)
	{
		ShadowColorAndOpacity = InShadowColorAndOpacity;
	}
	UFUNCTION()
	void SetJustification(ETextJustify::Type InJustification) { Justification = InJustification; }
	UFUNCTION()
	void SetAutoWrapText(bool bInAutoWrapText);
	bool CanShrink() const { return bShrinkToFit && !AutoWrapText && WrapTextAt == 0.0f; }

protected:
	/** The text as it is broken into lines. */
	virtual FString GetShownText() const { return Text.ToString(); }
	virtual float MeasureLine(const FString& Line) const { return Font.GetWidth(Line); }
	/** The anchor tells which part of the line stands left of the position. */
	virtual void PaintLine(FWidgetPainter& Painter, const FString& Line, const FVector2D& Position, float Anchor) const;

	virtual FVector2D ComputeDesiredSize() override;
	virtual void ArrangeChildren(const FVector2D& Size) override;
	virtual void Paint(FWidgetPainter& Painter) const override;

private:
	TArray<FString> Lines;
	/** How wide the widget was when it was last laid out. */
	float WidthToWrap;
	/** The size of the font in which the lines fit. */
	int32 ShownFontSize = 0;

	float GetWidestLine() const;
	int32 FindFontSize(float Width) const;
};
