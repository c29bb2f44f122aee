#include "EventScreens/PG2PopupTournament.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/TournamentGround.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"

void UPG2PopupTournament::MakeFrame(const TCHAR* Area, const FString& Title)
{
	SetSize(Owner->GetScreenSize());
	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(this, Area, PaletteBlack);
	Frame->ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(Frame);
	AddTournamentGround(*Frame);
	MakeText(TEXT("area_text_header"), Title, UPG2HUDAssets::Get()->FontHandle100, PaletteGold);
}

void UPG2PopupTournament::MakeShade(const TCHAR* Area)
{
	constexpr FLinearColor Dark(0.0f, 0.0f, 0.0f, 0.6f);
	for (const bool bRight : {false, true})
	{
		UPG2ControlRectangle* Half = UPG2ControlRectangle::Create(this, Area, Dark);
		Half->ScaleWidthByHUDFactor();
		// Whole pixels, or a line shines through between them.
		const float Width = FMath::RoundToFloat(Half->GetSize().X / 2.0f);
		if (bRight)
			Half->SetPositionX(Half->GetPosition().X + Width);
		Half->SetSize({Width, Half->GetSize().Y});
		Half->SetHorizontalGradient(
			bRight ? Dark : Dark.CopyWithNewOpacity(0.0f), bRight ? Dark.CopyWithNewOpacity(0.0f) : Dark);
	}
}

UTWHUDImage* UPG2PopupTournament::MakeGlow(const TCHAR* Area)
{
	constexpr float TurnSeconds = 15.0f;
	UTWHUDImage* Glow =
		UTWHUDImage::Create(this, Area, UPG2HUDAssets::Get()->GetImageId(TEXT("IT_Tournaments_gold_glow")));
	Glow->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Glow, TEXT("GlowIconRotate"), &Glow->Angle, 360.0f, 0.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	return Glow;
}

UTWHUDTextBox* UPG2PopupTournament::MakeText(
	const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
{
	return UTWHUDTextBox::Create(this, Area, Text, {.Font = Font, .Alignment = TBA_Centered, .Color = Color});
}

UPG2ControlButtonRhomboid* UPG2PopupTournament::MakeButton(
	const TCHAR* Area, const TCHAR* ButtonName, const FString& Caption, TFunction<void()> OnClicked)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
	Button->Name = ButtonName;
	Button->SetColor(PaletteRed);
	Button->OnReleased.AddWeakLambda(this, [OnClicked = MoveTemp(OnClicked)](UTWHUDButton*) { OnClicked(); });
	return Button;
}

APG2HUD* UPG2PopupTournament::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2ControllerTournaments* UPG2PopupTournament::GetTournaments() const
{
	return Owner->GetGameInstance<UPG2GameInstance>()->GetControllerTournaments();
}

FString UPG2PopupTournament::GetText(const FString& Key)
{
	return ::GetText(TEXT("TOURNAMENTS"), Key);
}
