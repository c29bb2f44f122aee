/*
 * Mixes pictures into text by putting one character in the place of each. ReadTags makes Shown and
 * ShownImages from Text; they belong together, since such a character is an index into the array.
 * Measuring and painting both go through VisitParts, so that their widths agree.
 */
#include "UI/Widgets/RichTextBlock.h"

#include "UI/Widgets/WidgetPainter.h"

void URichTextBlock::SetText(FText InText)
{
	Text = MoveTemp(InText);
	SynchronizeProperties();
}

void URichTextBlock::SynchronizeProperties()
{
	// Comes before the base class, so that it finds the new Shown.
	ReadTags();
	Super::SynchronizeProperties();
}

// The widget's own images go before those of the default object.
const FSlateBrush* URichTextBlock::FindImage(const FName& Name) const
{
	const FSlateBrush* Image = Images.Find(Name);
	return Image ? Image : GetDefault<URichTextBlock>()->Images.Find(Name);
}

void URichTextBlock::ReadTags()
{
	static const FString Start = TEXT("<img id=\"");
	static const FString End = TEXT("\"/>");
	Shown.Empty();
	ShownImages.Empty();

	FString Rest = Text.ToString();
	FString Before, Name;
	while (Rest.Split(Start, &Before, &Rest) && Rest.Split(End, &Name, &Rest))
	{
		// `Pay <img id="Coins"/>100` becomes "Pay ", the character 0xE000 and "100"; a second
		// picture would get 0xE001. A picture used twice has two entries.
		Shown += Before;
		if (const FSlateBrush* Image = FindImage(FName(Name)))
			Shown += static_cast<TCHAR>(FirstImage + ShownImages.Add(*Image));
		else
			Shown += Name + TEXT(" ");
	}
	Shown += Rest;
}

const FSlateBrush* URichTextBlock::GetImage(TCHAR Char) const
{
	// A letter such as "A" lies below FirstImage and gives a negative index, which is no picture,
	// so it counts as text.
	const int32 Index = static_cast<int32>(Char) - static_cast<int32>(FirstImage);
	return ShownImages.IsValidIndex(Index) ? &ShownImages[Index] : nullptr;
}

FVector2D URichTextBlock::GetImageSize(const FSlateBrush& Image) const
{
	const float Height = Font.GetLineHeight();
	return {Height * Image.ImageSize.X / FMath::Max(Image.ImageSize.Y, 1.0f), Height};
}

// Gathers characters up to the next picture, so that they are measured and drawn as one piece. The
// visitor gets either words and a null image, or an image and empty words.
void URichTextBlock::VisitParts(const FString& Line, const FVisitor& Visitor) const
{
	FString Words;
	const auto VisitWords = [&]
	{
		if (!Words.IsEmpty())
			Visitor(Words, nullptr, Font.GetWidth(Words));
		Words.Empty();
	};
	for (const TCHAR Char : Line)
	{
		const FSlateBrush* Image = GetImage(Char);
		if (!Image)
		{
			Words += Char;
			continue;
		}
		VisitWords();
		Visitor(FString(), Image, GetImageSize(*Image).X);
	}
	// Hands over the words after the last picture.
	VisitWords();
}

float URichTextBlock::MeasureLine(const FString& Line) const
{
	float Total = 0.0f;
	VisitParts(Line, [&Total](const FString&, const FSlateBrush*, float Width) { Total += Width; });
	return Total;
}

void URichTextBlock::PaintLine(
	FWidgetPainter& Painter, const FString& Line, const FVector2D& Position, float Anchor) const
{
	FVector2D Place = Position - FVector2D(MeasureLine(Line) * Anchor, 0.0f);
	VisitParts(Line,
		[&](const FString& Words, const FSlateBrush* Image, float Width)
		{
			// Place is already the left edge of the part, so the words go on with an anchor of 0
			// and aren't shifted again.
			if (Image)
				Painter.DrawBrush(*Image, Place, GetImageSize(*Image));
			else
				Super::PaintLine(Painter, Words, Place, 0.0f);
			Place.X += Width;
		});
}
