#include "PostFight/PG2PanelPostFightResult.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2GameStateFight.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

void UPG2PanelPostFightResult::Build()
{
	GetAssets()->AppendLayoutPanelPostFightResult(LayoutsArray);
	ApplyLayoutScale();
	UTWHUDButton* Background = UTWHUDButton::Create(this);
	Background->Name = TEXT("BackgroundButton");
	Background->SetSize(Size);
	Background->bAnimateOnTouch = false;
	Background->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnTapped(); });
	GetHUD()->AddTapAnywhere(Background);

	BuildBanner();
	BuildConfetti();
	BuildTable();
	TapText = UTWHUDTextBox::Create(this, TEXT("area_text_tap_to_continue"), FString(),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	TapText->AlignToX(this, 0.5f, 0.5f);
	Owner->TweenManager->AddTween(
		TapText, TEXT("TapToSkip"), &TapText->Alpha, 1.0f, 0.2f, {.Duration = 0.7f, .LoopMode = TweenLoopMode_Bounce});
	// He may win another boxer, but he has fought as this one.
	if (GetGameStateFight(Owner))
		FillSide(*PlayerAvatar, *PlayerName, *GetPlayerProfile());
	bWantsTick = true;
}

void UPG2PanelPostFightResult::BuildBanner()
{
	constexpr FLinearColor Shade(0.0f, 0.002f, 0.008f, 0.75f);
	BannerShade = UTWHUDObject::Create(this);
	BannerShade->SetSize(Size);
	UPG2ControlRectangle* Dimmer = UPG2ControlRectangle::Create(BannerShade, NAME_None, Shade);
	Dimmer->SetVerticalGradient(Shade, Shade.CopyWithNewOpacity(0.25f));
	Dimmer->SetSize(Size);
	BannerText = UTWHUDTextBox::Create(BannerShade, TEXT("area_text_youwin"), GetText(TEXT("INGAME"), TEXT("YOU WIN!")),
		{.Font = GetAssets()->FontHandle200, .Alignment = TBA_Centered});
	BannerText->AlignToX(BannerShade, 0.5f, 0.5f);
	BannerText->bUseRenderTransform = true;
}

void UPG2PanelPostFightResult::BuildConfetti()
{
	constexpr float PieceSize = 16.0f;
	const float Width = Size.X / Owner->UIScale;
	FParticleSetup Setup;
	Setup.Life = 3.5f;
	Setup.Spawn = {{0.0f, -60.0f, 0.0f}, {Width, -20.0f, 0.0f}};
	Setup.Velocity = {{-120.0f, 200.0f, 0.0f}, {120.0f, 520.0f, 0.0f}};
	Setup.Gravity = {0.0f, 260.0f, 0.0f};
	Setup.RotationSpeed = 5.0f;
	Setup.BurstSize = 6;
	Setup.BurstInterval = 0.08f;
	Setup.BurstCount = 40;
	Setup.SizeKeys = {PieceSize, PieceSize};
	for (const FLinearColor& Color : {PaletteGold, PaletteRed, PaletteWhite, PaletteBlue})
	{
		Setup.ColorKeys = {Color, Color, Color, Color.CopyWithNewOpacity(0.0f)};
		Confetti.Add(UPG2ControlParticleEmitter::Create(this, GetAssets()->WhitePixelImage, Setup));
	}
}

void UPG2PanelPostFightResult::BuildTable()
{
	const UPG2HUDAssets& Assets = *GetAssets();
	Table = UTWHUDObject::Create(this);
	Table->SetSize(Size);
	UTWHUDObject* Face = UTWHUDObject::Create(Table, TEXT("area_bg_table"));
	Face->ScaleWidthByHUDFactor();
	MakeTileFace(Face);
	for (const TCHAR* Line : {TEXT("friend1_bg_1"), TEXT("friend1_bg_2"), TEXT("friend1_bg_3")})
		UPG2ControlRectangle::Create(Table, Line, PaletteBlue.CopyWithNewOpacity(0.2f))->ScaleWidthByHUDFactor();
	BuildSide(false);
	BuildSide(true);
	UTWHUDTextBox::Create(Table, TEXT("area_text_versus"), GetText(TEXT("INGAME"), TEXT("VS")),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});
	for (const TCHAR* Area : {TEXT("line_adjustable_1"), TEXT("line_adjustable_2")})
		UPG2ControlRectangle::Create(Table, Area, PaletteGold.CopyWithNewOpacity(0.6f))->ScaleWidthByHUDFactor();

	FriendButton = UPG2ControlButtonRhomboid::Create(
		Table, TEXT("area_text_bnt_add_to_friends"), GetText(TEXT("INGAME"), TEXT("INGAME ADD TO FRIENDS")));
	FriendButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { AskForFriendship(); });

	const FString Round = GetText(TEXT("INGAME"), TEXT("ROUND"));
	const TCHAR* const Areas[] = {TEXT("area_playerStats_1"), TEXT("area_playerStats_2"), TEXT("area_playerStats_3")};
	for (int32 Index = 0; Index < 3; ++Index)
		BuildLine(Areas[Index], FString::Printf(TEXT("%s %d"), *Round, Index + 1), Assets.FontHandle52);
	BuildLine(TEXT("friend1_bg_3"), GetText(TEXT("INGAME"), TEXT("TOTAL")), Assets.FontHandle72);
}

void UPG2PanelPostFightResult::BuildSide(bool bOpponent)
{
	const FLinearColor Color = (bOpponent ? PaletteBlue : PaletteRed).CopyWithNewOpacity(0.22f);
	UPG2ControlRectangle* Column = UPG2ControlRectangle::Create(
		Table, bOpponent ? TEXT("area_player_2_colored_gradient") : TEXT("area_player_1_colored_gradient"), Color);
	Column->SetVerticalGradient(Color, Color.CopyWithNewOpacity(0.05f));
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(Table,
		bOpponent ? TEXT("area_text_player_nick_name_2") : TEXT("area_text_player_nick_name_1"), FString(),
		{.Font = GetAssets()->FontHandle40});
	// On wide screens, too, the names stand beside the pictures.
	const float Gap = 14.0f * Owner->UIScale;
	if (bOpponent)
	{
		OpponentName = Name;
		OpponentAvatar = UPG2ControlPlayerAvatar::Create(Table, TEXT("area_playeravatar2"));
		Name->SetPositionX(OpponentAvatar->GetPosition().X + OpponentAvatar->GetSize().X + Gap);
	}
	else
	{
		PlayerName = Name;
		PlayerAvatar = UPG2ControlPlayerAvatar::Create(Table, TEXT("area_playeravatar1"));
		Name->SetPositionX(PlayerAvatar->GetPosition().X - Name->GetSize().X - Gap);
	}
}

void UPG2PanelPostFightResult::BuildLine(const TCHAR* Area, const FString& Title, int32 FontIndex)
{
	UTWHUDObject* Line = UTWHUDObject::Create(Table, Area);
	Lines.Add(Line);
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(Line, TEXT("area_text_round_1"), Title,
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered, .Color = PalettePaleGold});
	Text->AlignToY(Line, 0.5f, 0.5f);
	PlayerCounts.Add(BuildCount(Line, false, FontIndex));
	OpponentCounts.Add(BuildCount(Line, true, FontIndex));
}

UTWHUDTextBox* UPG2PanelPostFightResult::BuildCount(UTWHUDObject* Line, bool bOpponent, int32 FontIndex)
{
	UTWHUDTextBox* Count =
		UTWHUDTextBox::Create(Line, bOpponent ? TEXT("area_text_countP2_1") : TEXT("area_text_countP1_1"), FString(),
			{.Font = FontIndex, .Alignment = TBA_Centered});
	Count->AlignToY(Line, 0.5f, 0.5f);
	return Count;
}
