#include "Controls/PG2ControlTutorialTextIngame.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2ControlTutorialTextIngame::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetPosition(FVector2D());
	SetSize(Owner->GetScreenSize());
	Bubble = UPG2ControlRectangle::Create(this, NAME_None, PaletteWhite);
	SideIcon = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_arrow_yellow_icon")));
	SideIcon->bUseRenderTransform = true;
	Pointer = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_map_focus")));
	TextBox = UTWHUDTextBox::Create(this, NAME_None, FString(),
		{.Font = ControlAssets::GetSecondMenuFont(),
			.bWraps = true,
			.Alignment = TBA_Centered,
			.Color = PaletteBlack,
			.bShrinks = false});
	SetActive(false);
}

const FString& UPG2ControlTutorialTextIngame::GetText() const
{
	return TextBox->GetText();
}

void UPG2ControlTutorialTextIngame::Show(const FString& Text, const FVector2D& TargetPoint, const FVector2D& TextPoint)
{
	const FVector2D Room = Size - Pointer->GetSize();
	const FVector2D Target = TargetPoint * Size - Pointer->GetSize() * 0.5f;
	constexpr float TopEdge = 1.0f;
	Pointer->SetPosition(
		{FMath::Clamp(Target.X, 0.0f, Room.X), Target.Y < 0.0f ? TopEdge : FMath::Min(Target.Y, Room.Y)});
	TextBox->SetPosition(TextPoint * Size);
	SetTextAndLayout(Text);
	SetActive(true);
}

void UPG2ControlTutorialTextIngame::SetTextAndLayout(const FString& Text)
{
	constexpr float WidestText = 0.4f;
	TextBox->SetText(Text);
	TextBox->SetSize({Size.X * WidestText, Size.Y});
	const FVector2D TextSize = TextBox->GetTextSize();
	TextBox->SetSize({TextSize.X + 1.0f, TextSize.Y + 1.0f});
	PlaceAroundText();
}

void UPG2ControlTutorialTextIngame::PlaceAroundText()
{
	const float IconWidth = SideIcon->GetSize().X;
	const FVector2D TextSize = TextBox->GetSize();
	const FVector2D Margin(TextSize.X * 0.05f + 6.0f, 10.0f);
	const FVector2D Room = Size - TextSize - Margin;
	const FVector2D Place = TextBox->GetPosition();
	TextBox->SetPosition(
		{FMath::Clamp(Place.X, Margin.X + IconWidth, Room.X), FMath::Clamp(Place.Y, Margin.Y, Room.Y)});
	Bubble->SetSize({TextSize.X * 1.1f, TextSize.Y});
	Bubble->AlignTo(TextBox, {0.5f, 0.5f}, {0.5f, 0.5f});
	// One pixel over the edge, so that no gap is seen.
	SideIcon->SetPosition({Bubble->GetPosition().X - IconWidth + 1.0f,
		Bubble->GetPosition().Y + (Bubble->GetSize().Y - SideIcon->GetSize().Y) * 0.5f});
	const FVector2D ToTarget =
		(Pointer->GetPosition() + Pointer->GetSize() * 0.5f) - (SideIcon->GetPosition() + SideIcon->GetSize() * 0.5f);
	SideIcon->Angle = FMath::RadiansToDegrees(FMath::Atan2(ToTarget.Y, ToTarget.X));
}
