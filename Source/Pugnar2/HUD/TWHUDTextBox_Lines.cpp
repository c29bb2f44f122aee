#include "HUD/TWHUDTextBox.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "UI/Canvas/Font.h"

/** An empty word stands for a line break. */
static TArray<FString> SplitIntoWords(const FString& Text)
{
	TArray<FString> Lines, Words;
	Text.ParseIntoArrayLines(Lines);
	for (const FString& Line : Lines)
	{
		TArray<FString> LineWords;
		Line.ParseIntoArray(LineWords, TEXT(" "));
		if (!Words.IsEmpty())
			Words.Add(FString());
		Words.Append(MoveTemp(LineWords));
	}
	return Words;
}

float UTWHUDTextBox::GetFontSize() const
{
	const UTWHUDAssets* Assets = Owner ? Owner->Images : nullptr;
	return Assets ? Assets->GetFontSize(FontIndex) : static_cast<float>(Font->LegacyFontSize);
}

float UTWHUDTextBox::GetFontScale() const
{
	return LetterSize / static_cast<float>(Font->LegacyFontSize);
}

void UTWHUDTextBox::UpdateLines()
{
	if (!bDirty)
		return;
	bDirty = false;
	Lines.Reset();
	if (!Owner || Text.IsEmpty() || Size.X <= 0.0f || Size.Y <= 0.0f)
		return;

	const TArray<FString> Words = SplitIntoWords(Text);
	LetterSize = GetFontSize();
	BreakLines(Words);
	while (bAutoShrink && !DoLinesFit() && Shrink())
		BreakLines(Words);
	AlignLines();
}

void UTWHUDTextBox::BreakLines(const TArray<FString>& Words)
{
	Lines.Reset();
	FTaggedTextState State;
	for (int32 NextWord = 0; NextWord < Words.Num();)
		AddLine(TakeLine(Words, NextWord, State), State);
}

FString UTWHUDTextBox::TakeLine(const TArray<FString>& Words, int32& NextWord, FTaggedTextState State) const
{
	const float SpaceWidth = Font->GetStringSize(TEXT(" "), GetFontScale());
	FString Line;
	float Width = 0.0f;
	for (; NextWord < Words.Num(); ++NextWord)
	{
		const FString& Word = Words[NextWord];
		if (Word.IsEmpty())
		{
			if (!bWordWrap)
				continue;
			++NextWord;
			break;
		}
		if (bWordWrap)
		{
			float WordWidth = 0.0f;
			for (const FTaggedText& Segment : Parse(Word, State))
				WordWidth += Segment.Size.X;
			// A line has one word at least, even if that is too wide.
			if (!Line.IsEmpty() && Width + SpaceWidth + WordWidth > Size.X)
				break;
			Width += (Line.IsEmpty() ? 0.0f : SpaceWidth) + WordWidth;
		}
		Line += Line.IsEmpty() ? Word : TEXT(" ") + Word;
	}
	return Line;
}

void UTWHUDTextBox::AddLine(const FString& Text, FTaggedTextState& State)
{
	FLine& Line = Lines.AddDefaulted_GetRef();
	Line.Segments = Parse(Text, State);
	if (Lines.Num() > 1)
		Line.Position.Y = Lines.Last(1).Position.Y + Lines.Last(1).Size.Y;
	for (const FTaggedText& Segment : Line.Segments)
		Line.Size = {Line.Size.X + Segment.Size.X, FMath::Max(Line.Size.Y, Segment.Size.Y)};
}

TArray<FTaggedText> UTWHUDTextBox::Parse(const FString& Line, FTaggedTextState& State) const
{
	TArray<FVector2D> ObjectSizes;
	for (const UTWHUDObject* Object : Objects)
		ObjectSizes.Add(Object ? Object->GetSize() : FVector2D());
	// Icons shrink along, or a high one would make the letters vanish.
	return Owner->DrawHelper->TaggedText->Parse(
		Line, *Font, GetFontScale(), LetterSize / GetFontSize(), ObjectSizes, State);
}

bool UTWHUDTextBox::DoLinesFit() const
{
	for (const FLine& Line : Lines)
	{
		if (Line.Size.X >= Size.X)
			return false;
	}
	return Lines.IsEmpty() || Lines.Last().Position.Y + Lines.Last().Size.Y < Size.Y;
}

bool UTWHUDTextBox::Shrink()
{
	// Letters are drawn in whole pixels, so a smaller step would change nothing.
	const float Smaller = FMath::Min(LetterSize * 0.99f, FMath::CeilToFloat(LetterSize) - 1.0f);
	if (Smaller < 1.0f)
		return false;
	LetterSize = Smaller;
	return true;
}

void UTWHUDTextBox::AlignLines()
{
	if (Lines.IsEmpty())
		return;
	const auto GetShare = [this](int32 Center, int32 End) {
		return Alignment & Center ? 0.5f : Alignment & End ? 1.0f : 0.0f;
	};
	const float Height = Lines.Last().Position.Y + Lines.Last().Size.Y;
	const float Top = GetShare(TBA_Middle, TBA_Bottom) * (Size.Y - Height);
	for (FLine& Line : Lines)
		Line.Position += FVector2D(GetShare(TBA_Center, TBA_Right) * (Size.X - Line.Size.X), Top);
}
