#include "Controls/PG2ControlTutorialText.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

void UPG2ControlTutorialText::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetPosition(FVector2D());
	SetSize(Owner->GetScreenSize());
	TextBackground = UPG2ControlRectangle::Create(this, NAME_None, PaletteWhite);
	BubbleTail = UPG2ControlRectangle::Create(this, NAME_None, PaletteWhite);
	BubbleTail->SetSize(FVector2D(Size.Y * 0.026f));
	BubbleTail->bUseRenderTransform = true;
	BubbleTail->Angle = 45.0f;
	Portrait = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_img_trainer_pose")));
	Text = UTWHUDTextBox::Create(this, NAME_None, FString(),
		{.Font = ControlAssets::GetSecondMenuFont(), .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteBlack});

	TapToSkip = UTWHUDButton::Create(this);
	TapToSkip->SetSize(Size * FVector2D(0.5f, 0.08f));
	UPG2ControlShadowText::Create(TapToSkip, NAME_None, ::GetText(TEXT("INGAME"), TEXT("INGAME TAP TO CONTINUE")),
		ControlAssets::GetSecondMenuFont(), TBA_Centered)
		->SetSize(TapToSkip->GetSize());
	TapToSkip->SetActive(false);
	SetActive(false);
}

void UPG2ControlTutorialText::ShowAt(const FString& NewText, const FVector2D& Center, const FVector2D& TextSize)
{
	Text->SetSize(Size * TextSize);
	Text->SetPosition(Size * (Center - TextSize * 0.5f));
	SetText(NewText);
	SetActive(true);
}

void UPG2ControlTutorialText::SetText(const FString& NewText)
{
	Text->SetText(NewText);
	PlaceAroundText();
}

const FString& UPG2ControlTutorialText::GetText() const
{
	return Text->GetText();
}

void UPG2ControlTutorialText::SetTapHintVisible(bool bShow)
{
	TapToSkip->SetActive(bShow);
	PlaceAroundText();
}

void UPG2ControlTutorialText::PlaceAroundText()
{
	const FVector2D TextSize = Text->GetTextSize();
	TextBackground->SetSize({TextSize.X * 1.1f + 6.0f, TextSize.Y + 6.0f});
	TextBackground->AlignTo(Text, {0.5f, 0.5f}, {0.5f, 0.5f});
	TapToSkip->AlignTo(TextBackground, {0.5f, 1.0f}, {0.5f, 0.0f});
	TapToSkip->SetPositionY(TapToSkip->GetPosition().Y + 5.0f);

	BubbleTail->AlignTo(TextBackground, {0.0f, 0.5f}, {0.5f, 0.5f});
	PlacePortrait();

	constexpr float BottomMargin = 10.0f;
	const float Excess = TapToSkip->GetPosition().Y + TapToSkip->GetSize().Y + BottomMargin - Size.Y;
	if (TapToSkip->bVisible && Excess > 0.0f)
		MoveBubble({0.0f, -Excess});
}

void UPG2ControlTutorialText::PlacePortrait()
{
	constexpr float Gap = 0.1f;
	const FVector2D PortraitSize = Portrait->GetSize();
	Portrait->AlignTo(BubbleTail, {0.5f, 0.5f}, {0.5f, 0.5f});
	Portrait->SetPositionX(BubbleTail->GetPosition().X - PortraitSize.X * (1.0f + Gap));

	const FVector2D Place = Portrait->GetPosition();
	if (Place.Y < 0.0f)
		Portrait->SetPositionY(1.0f);
	else if (Place.Y + PortraitSize.Y > Size.Y * Ground)
		Portrait->SetPositionY(Size.Y * Ground - PortraitSize.Y);

	const float Left = FMath::Min(Place.X, TextBackground->GetPosition().X);
	const float Right =
		FMath::Max(Place.X + PortraitSize.X, TextBackground->GetPosition().X + TextBackground->GetSize().X);
	const float Distance = FMath::Clamp(Left, 0.0f, Size.X - (Right - Left)) - Left;
	Portrait->SetPositionX(Place.X + Distance);
	// Letters look best on whole pixels.
	MoveBubble({FMath::TruncToFloat(Distance), 0.0f});
}

void UPG2ControlTutorialText::MoveBubble(const FVector2D& Distance)
{
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Text), static_cast<UTWHUDObject*>(TapToSkip),
			 static_cast<UTWHUDObject*>(TextBackground), static_cast<UTWHUDObject*>(BubbleTail)})
		Part->SetPosition(Part->GetPosition() + Distance);
}

UPG2ControlTutorialText* UPG2ControlTutorialText::ShowCareerMapHint(UTWHUDObject* Parent)
{
	UPG2ControlTutorialText* Hint = Create(Parent);
	Hint->ShowAt(::GetText(TEXT("TUTORIAL"), TEXT("TUTORIAL_MENU_41")), {0.35f, 0.86f}, {0.4f, 0.28f});
	return Hint;
}
