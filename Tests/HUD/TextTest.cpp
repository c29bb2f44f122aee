#include "Core/IntRect.h"
#include "HUD/TWHUDTextBox.h"

#include "HUD/HUDFixture.h"
#include "HUD/TWDraw.h"
#include "UI/Canvas/Font.h"

namespace
{
/** A HUD that knows the icon "coins". */
struct FTextFixture : FHUDFixture
{
	UTWTaggedText* TaggedText;

	FTextFixture() : FHUDFixture({400.0f, 300.0f})
	{
		UPG2HUDAssets* Assets = UPG2HUDAssets::Create(HUD);
		HUD->Images = Assets;
		int32 Coins = 0;
		Assets->AddAtlasItem(Coins, TEXT("IT_coin"), TEXT("/Game/GUI"), TEXT("Nowhere"), 0.0f, 0.0f, 40.0f, 40.0f);
		TaggedText = HUD->DrawHelper->TaggedText;
		TaggedText->RegisterImageTag(TEXT("coins"), Assets, Coins, 0.5f);
	}
};

/** "plain|#ff0000 red|[image]|{object 0}". */
FString Describe(const TArray<FTaggedText>& Segments)
{
	TArray<FString> Parts;
	for (const FTaggedText& Segment : Segments)
	{
		FString Part = Segment.Text;
		if (Segment.ImageIndex > 0)
			Part = TEXT("[image]");
		if (Segment.ObjectIndex != INDEX_NONE)
			Part = FString::Printf(TEXT("{object %d}"), Segment.ObjectIndex);
		if (Segment.Color)
			Part = TEXT("#") + Segment.Color->Quantize().ToHex().Left(6).ToLower() + TEXT(" ") + Part;
		Parts.Add(Part);
	}
	return FString::Join(Parts, TEXT("|"));
}

/** The smallest rectangle around everything that isn't black. */
FIntRect GetInk(const FPicture& Picture)
{
	FIntRect Ink(Picture.Size, FIntPoint());
	for (int32 Y = 0; Y < Picture.Size.Y; ++Y)
	{
		for (int32 X = 0; X < Picture.Size.X; ++X)
		{
			if (Picture.Pixels[Y * Picture.Size.X + X] != FColor::Black)
				Ink = {FMath::Min(Ink.Min.X, X), FMath::Min(Ink.Min.Y, Y), FMath::Max(Ink.Max.X, X + 1),
					FMath::Max(Ink.Max.Y, Y + 1)};
		}
	}
	return Ink;
}
}

TEST(TaggedText, FindsColoursIconsAndObjects)
{
	const FTextFixture Game;
	const struct
	{
		const TCHAR* Text;
		const TCHAR* Expected;
	} Cases[] = {
		{TEXT("plain"), TEXT("plain")},
		{TEXT("a <color=ff0000>red</color> word"), TEXT("a |#ff0000 red| word")},
		{TEXT("<color=ff0000>red <coins> too"), TEXT("#ff0000 red |[image]|#ff0000  too")},
		{TEXT("<color=0a0b0cff>eight digits"), TEXT("#0a0b0c eight digits")},
		{TEXT("<color=FF0000>only small letters count"), TEXT("#000000 only small letters count")},
		{TEXT("<color=>no digits"), TEXT("#000000 no digits")},
		{TEXT("500 <coins>"), TEXT("500 |[image]")},
		{TEXT("<nobody knows>"), TEXT("<nobody knows>")},
		{TEXT("1 < 2"), TEXT("1 < 2")},
		{TEXT("open <coins"), TEXT("open <coins")},
		{TEXT("<hudobject> and <hudobject>"), TEXT("{object 0}| and |<hudobject>")},
	};
	for (const auto& Case : Cases)
	{
		FTaggedTextState State;
		EXPECT_TEXT(
			Describe(Game.TaggedText->Parse(Case.Text, *UFont::GetMediumFont(), 1.0f, 1.0f, {{10.0f, 10.0f}}, State)),
			Case.Expected);
	}
}

TEST(TaggedText, ALineBeginsWithItsHighestPart)
{
	const FTextFixture Game;
	constexpr float Tall = 10.0f;
	for (const TCHAR* Text : {TEXT("<coins>"), TEXT("5 <coins>"), TEXT("<coins><coins>")})
	{
		FTaggedTextState State;
		float Top = 1000.0f;
		for (const FTaggedText& Segment : Game.TaggedText->Parse(Text, *UFont::GetMediumFont(), Tall, 1.0f, {}, State))
			Top = FMath::Min(Top, Segment.Position.Y);
		EXPECT_EQ(Top, 0.0f) << FString(Text).ToUtf8();
	}
}

TEST(TextBox, BreaksLines)
{
	FTextFixture Game;
	UTWHUDTextBox* Box = UTWHUDTextBox::Create(Game.Root, NAME_None, TEXT("one"));
	Box->SetSize({1000.0f, 100.0f});
	const float One = Box->GetTextSize().X;
	const struct
	{
		const TCHAR* Text;
		bool bWordWrap;
		/** In widths of "one". */
		float Width;
		int32 Expected;
	} Cases[] = {
		{TEXT(""), true, 10.0f, 0},
		{TEXT("one one one"), false, 1.5f, 1},
		{TEXT("one one one"), true, 1.5f, 3},
		{TEXT("one one one"), true, 2.5f, 2},
		{TEXT("one\none"), false, 10.0f, 1},
		{TEXT("one\n\none"), true, 10.0f, 2},
		{TEXT("oneoneone one"), true, 1.5f, 2},
		{TEXT("<color=ff0000>one one</color> one"), true, 2.5f, 2},
	};
	for (const auto& Case : Cases)
	{
		Box->Init(
			Game.Root, NAME_None, Case.Text, {.bWraps = Case.bWordWrap, .Alignment = TBA_Left, .bShrinks = false});
		Box->SetSize({Case.Width * One, 100.0f});
		EXPECT_EQ(Box->GetLineCount(), Case.Expected) << FString(Case.Text).ToUtf8() << " " << Case.Width;
	}
}

TEST(TextBox, FillsEachLineBeforeTheNext)
{
	FTextFixture Game;
	UTWHUDTextBox* Box = UTWHUDTextBox::Create(
		Game.Root, NAME_None, TEXT("one one one one"), {.bWraps = true, .Alignment = TBA_Centered, .bShrinks = false});
	Box->SetSize({1000.0f, 100.0f});
	const float Four = Box->GetTextSize().X;
	Box->SetSize({0.9f * Four, 100.0f});
	EXPECT_EQ(Box->GetLineCount(), 2);
	EXPECT_GT(Box->GetTextSize().X, 0.7f * Four);
}

TEST(TextBox, ShrinksUntilItFits)
{
	FTextFixture Game;
	for (const TCHAR* Text :
		{TEXT("A long text with some more words in it <coins>"), TEXT("Donaudampfschiffahrtsgesellschaft"), TEXT("A")})
	{
		for (const FVector2D& Size : {FVector2D(100.0f, 40.0f), FVector2D(30.0f, 12.0f), FVector2D(1.0f, 1.0f)})
		{
			UTWHUDTextBox* Box =
				UTWHUDTextBox::Create(Game.Root, NAME_None, Text, {.bWraps = true, .Alignment = TBA_Centered});
			Box->SetSize(Size);
			const FVector2D Taken = Box->GetTextSize();
			EXPECT_GT(Taken.X, 0.0f);
			if (Size.X > 50.0f)
				EXPECT_TRUE(Taken.X < Size.X && Taken.Y < Size.Y) << FString(Text).ToUtf8();
		}
	}
}

TEST(TextBox, StandsWhereItIsAligned)
{
	FTextFixture Game;
	UTWHUDTextBox* Box = UTWHUDTextBox::Create(Game.Root, NAME_None, TEXT("H"));
	Box->SetPosition({100.0f, 100.0f});
	Box->SetSize({200.0f, 100.0f});
	const struct
	{
		int32 Alignment;
		/** Part of the free room before the letter. */
		FVector2D Expected;
	} Cases[] = {{TBA_Left | TBA_Top, {0.0f, 0.0f}}, {TBA_Centered, {0.5f, 0.5f}},
		{TBA_Right | TBA_Bottom, {1.0f, 1.0f}}, {0, {0.0f, 0.0f}}};
	const FVector2D Line = Box->GetTextSize();
	for (const auto& Case : Cases)
	{
		Box->SetAlignment(Case.Alignment);
		const FIntRect Ink = GetInk(Game.Frame());
		const FVector2D Start = FVector2D(100.0f, 100.0f) + Case.Expected * (FVector2D(200.0f, 100.0f) - Line);
		EXPECT_GE(Ink.Min.X, Start.X - 1.0f) << Case.Alignment;
		EXPECT_GE(Ink.Min.Y, Start.Y - 1.0f) << Case.Alignment;
		EXPECT_LE(Ink.Max.X, Start.X + Line.X + 1.0f) << Case.Alignment;
		EXPECT_LE(Ink.Max.Y, Start.Y + Line.Y + 1.0f) << Case.Alignment;
	}
}

TEST(TextBox, CarriesObjectsAlong)
{
	FTextFixture Game;
	UTWHUDTextBox* Box = UTWHUDTextBox::Create(Game.Root, NAME_None, FString());
	Box->SetSize({200.0f, 100.0f});
	UTWHUDObject* Icon = UTestHUDObject::Create(Box, TEXT("Icon"), {}, {10.0f, 10.0f});
	UTWHUDObject* Left = UTestHUDObject::Create(Box, TEXT("Left"), {}, {10.0f, 10.0f});
	Box->SetTextWithObject(TEXT("Win <hudobject> now"), Icon);
	Box->SetSideObjects(Left, nullptr);
	Game.UnseenFrame();
	EXPECT_GT(Icon->GetPosition().X, 10.0f);
	EXPECT_LT(Icon->GetPosition().X, Box->GetTextSize().X - 10.0f);
	EXPECT_EQ(Left->GetPosition().X, -7.0f);
}
