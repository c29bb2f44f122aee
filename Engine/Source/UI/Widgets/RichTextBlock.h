#pragma once

#include "UI/Widgets/TextBlock.h"
#include "RichTextBlock.generated.h"

/** A text with small pictures in it: `Pay <img id="Coins"/>100`. A picture nobody knows shows as its name. */
UCLASS()
class URichTextBlock : public UTextBlock
{
	GENERATED_BODY()

public:
	/** Those of the class's default object serve all rich texts of the game. */
	UPROPERTY()
	TMap<FName, FSlateBrush> Images;

	virtual void SetText(FText InText) override;

protected:
	virtual FString GetShownText() const override { return Shown; }
	virtual float MeasureLine(const FString& Line) const override;
	virtual void PaintLine(
		FWidgetPainter& Painter, const FString& Line, const FVector2D& Position, float Anchor) const override;
	virtual void SynchronizeProperties() override;

private:
	/** The text with one character for each picture: the first one counts from FirstImage. */
	FString Shown;
	TArray<FSlateBrush> ShownImages;

	static constexpr TCHAR FirstImage = 0xE000;

	void ReadTags();
	const FSlateBrush* FindImage(const FName& Name) const;
	const FSlateBrush* GetImage(TCHAR Char) const;
	/** As high as the line, in the shape of the picture. */
	FVector2D GetImageSize(const FSlateBrush& Image) const;
	using FVisitor = TFunctionRef<void(const FString& Words, const FSlateBrush* Image, float Width)>;
	/** The words and pictures of a line, one after the other. */
	void VisitParts(const FString& Line, const FVisitor& Visitor) const;
};
