#include "EventScreens/PG2ControlTournamentPlayerPlaceBox.h"

#include "Controls/PG2ControlFrame.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

void UPG2ControlTournamentPlayerPlaceBox::Init(UTWHUDObject* NewParent, bool bPointerOnTop)
{
	constexpr FLinearColor Dark(0.6784f, 0.6784f, 0.6784f, 1.0f), Light(0.9765f, 0.9765f, 0.9765f, 1.0f);
	const TCHAR* const Area = TEXT("area_player_place_frame");
	Super::Init(NewParent);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Frame = UPG2ControlFrame::Create(NewParent, Area);
	Frame->SetColor(FLinearColor::Transparent);
	Rectangle = UPG2ControlRectangle::Create(Frame, Area, Dark);
	Rectangle->SetVerticalGradient(Light, Dark);
	PlaceText = UTWHUDTextBox::Create(Rectangle, TEXT("area_text_player_place"), FString(),
		{.Font = Assets.FontHandle40, .Alignment = TBA_Centered, .Color = PaletteBlack});
	PointsText = UTWHUDTextBox::Create(Rectangle, TEXT("area_text_player_points"), FString(),
		{.Font = Assets.FontHandle32, .Alignment = TBA_Centered, .Color = PaletteBlack});
	Avatar = UPG2ControlPlayerAvatar::Create(Rectangle, TEXT("area_avatar"));
	// The box is as wide on every screen.
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(PlaceText), static_cast<UTWHUDObject*>(PointsText),
			 static_cast<UTWHUDObject*>(Avatar)})
		Part->AnchorLeftToParentLayout();
	Triangle = UTWHUDImage::Create(Frame, TEXT("area_triangle_icon"), Assets.GetImageId(TEXT("IT_triangle")));
	Triangle->SetColor(bPointerOnTop ? Light : Dark);

	const float Height = FMath::RoundToFloat(Triangle->GetSize().Y);
	Frame->SetSize({Frame->GetSize().X, FMath::RoundToFloat(Frame->GetSize().Y) + Height});
	if (!bPointerOnTop)
		return;
	Frame->SetPositionY(Frame->GetPosition().Y - Height);
	Rectangle->SetPositionY(Rectangle->GetPosition().Y + Height);
	Triangle->SetPositionY(0.0f);
	Triangle->bFlipY = true;
}

void UPG2ControlTournamentPlayerPlaceBox::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	Frame->SetActive(bNewActive);
	Triangle->SetActive(bNewActive);
}

FString UPG2ControlTournamentPlayerPlaceBox::DescribePlace(int32 Place)
{
	const FString Name = GetText(TEXT("TOURNAMENTS"), TEXT("TOUR_PLACE")).Replace(TEXT("<X>"), TEXT(""));
	return Name.TrimStartAndEnd() + TEXT(": ") + FString::FromInt(Place);
}

FString UPG2ControlTournamentPlayerPlaceBox::DescribePoints(int32 Points)
{
	return GetText(TEXT("CAREER"), TEXT("CAREER_POINTS")) + TEXT(": ") + FString::FromInt(Points);
}

void UPG2ControlTournamentPlayerPlaceBox::SetPlaceAndPoints(int32 Place, int32 Points)
{
	PlaceText->SetText(DescribePlace(Place));
	PointsText->SetText(DescribePoints(Points));
}

void UPG2ControlTournamentPlayerPlaceBox::MoveTo(int32 Place, int32 Points, float X, float Duration)
{
	SetPlaceAndPoints(Place, Points);
	const float Width = Frame->GetSize().X, TriangleWidth = Triangle->GetSize().X;
	const float Most = FMath::Max(Parent->GetSize().X - Width, 0.0f);
	const float BoxX = FMath::Clamp(FMath::RoundToFloat(X - Width / 2.0f), 0.0f, Most);
	// At the ends the pointer leaves the middle of the box, but not the box.
	const float PointerX =
		FMath::Clamp(FMath::RoundToFloat(X - BoxX - TriangleWidth / 2.0f), 0.0f, Width - TriangleWidth);
	Slide(Frame, TEXT("PlayerPlaceBoxMove"), BoxX, Duration);
	Slide(Triangle, TEXT("TriangleImgMove"), PointerX, Duration);
}

void UPG2ControlTournamentPlayerPlaceBox::Slide(
	UTWHUDObject* Object, const TCHAR* TweenName, float X, float Duration) const
{
	Owner->TweenManager->AddOrReplaceTween(Object, TweenName, &Object->Position.X, Object->GetPosition().X, X,
		{.Duration = Duration, .Method = InterpolationMethod_Smoothstep});
}

void UPG2ControlTournamentPlayerPlaceBox::SetAvatar(const UPG2PlayerProfile* Player)
{
	Avatar->SetPlayer(Player);
}
