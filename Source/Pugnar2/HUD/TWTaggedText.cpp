#include "HUD/TWTaggedText.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDAssets.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/Texture2D.h"

UTWTaggedText* UTWTaggedText::RegisterImageTag(
	const FString& Name, UTWHUDAssets* InAssets, int32 ImageIndex, float Scale, float VerticalScale)
{
	Assets = InAssets;
	if (InAssets && InAssets->ImagesData.IsValidIndex(ImageIndex))
		Tags.Add(Name, {ImageIndex, InAssets->ImagesData[ImageIndex].GetSize() * Scale, VerticalScale});
	return this;
}

/** Puts the pieces of a line side by side. */
struct UTWTaggedText::FLineBuilder
{
	const UFont& Font;
	const float FontScale;
	const float LetterHeight;
	TArray<FTaggedText> Segments;
	float PenX = 0.0f;

	FLineBuilder(const UFont& InFont, float InFontScale)
		: Font(InFont), FontScale(InFontScale), LetterHeight(InFont.GetMaxCharHeight(InFontScale))
	{
	}

	FTaggedText& Add(const FVector2D& Size, float Y)
	{
		FTaggedText& Segment = Segments.AddDefaulted_GetRef();
		Segment.Position = {PenX, Y};
		Segment.Size = Size;
		PenX += Size.X;
		return Segment;
	}

	void AddText(const FString& Text, const TOptional<FLinearColor>& Color)
	{
		if (Text.IsEmpty())
			return;
		FTaggedText& Segment = Add({Font.GetStringSize(Text, FontScale), LetterHeight}, 0.0f);
		Segment.Text = Text;
		Segment.Color = Color;
	}

	FTaggedText& AddPicture(const FVector2D& Size, float VerticalScale)
	{
		return Add(Size, (LetterHeight - Size.Y) * VerticalScale);
	}

	TArray<FTaggedText> Finish()
	{
		// A small icon by itself stands no lower than letters would.
		float Top = Segments.IsEmpty() ? 0.0f : Segments[0].Position.Y;
		for (const FTaggedText& Segment : Segments)
			Top = FMath::Min(Top, Segment.Position.Y);
		for (FTaggedText& Segment : Segments)
			Segment.Position.Y -= Top;
		return MoveTemp(Segments);
	}
};

/** Only small letters count as digits above 9. */
static int32 ReadHexDigit(const FString& Text, int32 Index)
{
	const TCHAR Digit = Text.IsValidIndex(Index) ? Text[Index] : TEXT('0');
	if (FChar::IsDigit(Digit))
		return Digit - TEXT('0');
	return Digit >= TEXT('a') && Digit <= TEXT('f') ? Digit - TEXT('a') + 10 : 0;
}

/** "rrggbb"; whatever follows doesn't count. */
static FLinearColor ReadColor(const FString& Digits)
{
	const auto ReadByte = [&](int32 Index)
	{ return static_cast<uint8>(ReadHexDigit(Digits, Index) * 16 + ReadHexDigit(Digits, Index + 1)); };
	return FColor(ReadByte(0), ReadByte(2), ReadByte(4)).ReinterpretAsLinear();
}

TArray<FTaggedText> UTWTaggedText::Parse(const FString& Line, const UFont& Font, float FontScale, float ImageScale,
	const TArray<FVector2D>& ObjectSizes, FTaggedTextState& State) const
{
	FLineBuilder Builder(Font, FontScale);
	const auto AddTag = [&](const FString& Tag)
	{
		if (Tag.StartsWith(TEXT("color="), ESearchCase::CaseSensitive))
			State.Color = ReadColor(Tag.Mid(6));
		else if (Tag.Equals(TEXT("/color")))
			State.Color.Reset();
		else if (Tag.Equals(TEXT("hudobject")) && ObjectSizes.IsValidIndex(State.NextObject))
		{
			const int32 Index = State.NextObject++;
			Builder.AddPicture(ObjectSizes[Index], 1.0f).ObjectIndex = Index;
		}
		else if (const FImageTag* Image = Tags.Find(Tag))
			Builder.AddPicture(Image->Size * ImageScale, Image->VerticalScale).ImageIndex = Image->ImageIndex;
		else
			Builder.AddText(TEXT("<") + Tag + TEXT(">"), State.Color);
	};

	int32 Start = 0;
	while (Start < Line.Len())
	{
		const int32 Open = Line.Find(TEXT("<"), ESearchCase::CaseSensitive, ESearchDir::FromStart, Start);
		const int32 Close = Open == INDEX_NONE
			? INDEX_NONE
			: Line.Find(TEXT(">"), ESearchCase::CaseSensitive, ESearchDir::FromStart, Open);
		if (Close == INDEX_NONE)
			break;
		Builder.AddText(Line.Mid(Start, Open - Start), State.Color);
		AddTag(Line.Mid(Open + 1, Close - Open - 1));
		Start = Close + 1;
	}
	Builder.AddText(Line.Mid(Start), State.Color);
	return Builder.Finish();
}

void UTWTaggedText::DrawSegments(UTWDraw& Drawer, const TArray<FTaggedText>& Segments, const FVector2D& Position,
	const UFont& Font, float FontScale, const FLinearColor& Color) const
{
	for (const FTaggedText& Segment : Segments)
	{
		const FVector2D Place = Position + Segment.Position;
		if (Segment.ImageIndex > 0)
		{
			// Looked up first, because that may load it.
			UTexture2D* Texture = Assets->GetTexture(Segment.ImageIndex);
			const FImageData& Image = Assets->ImagesData[Segment.ImageIndex];
			if (Texture)
				Drawer.DrawImage(Texture, Place, Segment.Size, Image.GetUV(), Image.GetUVSize(), FVector2D(),
					FLinearColor::White.CopyWithNewOpacity(Color.A));
			else
				Drawer.DrawMissing(Image.ItemName, Place, Segment.Size, Color.A);
		}
		else if (!Segment.Text.IsEmpty())
			Drawer.DrawText(&Font, Segment.Text, Place, Segment.Color.Get(Color).CopyWithNewOpacity(Color.A),
				{FontScale, FontScale});
	}
}
