#include "UI/Widgets/WidgetFixture.h"
#include "UMG/Common/PG2UMGSpecialFXWidget.h"

class TextEffectsTest : public FWidgetFixture
{
protected:
	UPG2UMGSpecialFXWidget* Effects = nullptr;
	UTextBlock* Text = nullptr;

	virtual void SetUp() override
	{
		FWidgetFixture::SetUp();
		Show(TEXT("CanvasPanel\n\tPG2UMGSpecialFXWidget Effects\n\tTextBlock TitleRef Text=\"7\"\n"));
		Effects = Find<UPG2UMGSpecialFXWidget>(TEXT("Effects"));
		Text = Widget->TitleRef;
	}

	/** What the text shows after each quarter of a second. */
	FString Watch(int32 Quarters)
	{
		TArray<FString> Seen;
		for (int32 Quarter = 0; Quarter < Quarters; ++Quarter)
		{
			Screen.Tick(0.25f);
			Seen.Add(Text->GetText().ToString());
		}
		return FString::Join(Seen, TEXT(" "));
	}
};

TEST_F(TextEffectsTest, NumbersCountToTheExactEnd)
{
	Effects->CountTo(Text, 107, 1.0f, 1.0f, 0.0f);
	EXPECT_TEXT(Watch(5), "32 57 82 107 107");
	Effects->CountFromTo(Text, 100, 0, 1.0f, 2.0f, 0.5f);
	EXPECT_TEXT(Watch(6), "107 107 93 75 43 0");
	Screen.Tick(0.25f);

	// More than a float can tell apart, and a way that is longer than an int32.
	Effects->CountFromToWithSuffixes(Text, MIN_int32, MAX_int32, 0.5f, 1.0f, 0.0f, TEXT("<"), TEXT(">"));
	EXPECT_TEXT(Watch(2), "<0> <2147483647>");
	Screen.Tick(0.25f);

	Text->SetText(FText::FromString(TEXT("1,000")));
	Effects->CountTo(Text, 5, 1.0f, 1.0f, 0.0f);
	Effects->CountTo(nullptr, 5, 1.0f, 1.0f, 0.0f);
	EXPECT_TEXT(Watch(1), "1,000");
}
