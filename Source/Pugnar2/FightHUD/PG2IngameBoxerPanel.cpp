#include "FightHUD/PG2IngameBoxerPanel.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "FightHUD/PG2ComboPopup.h"
#include "FightHUD/PG2IngameBar.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2VipManager.h"

namespace
{
constexpr FLinearColor HealthFrontColor{0.674384f, 0.0392157f, 0.113725f, 1.0f};
constexpr FLinearColor HealthBackColor{0.574f, 0.07f, 0.035f, 1.0f};
constexpr FLinearColor HealthBlinkColor{1.1f, 0.0f, 0.0f, 1.0f};
constexpr FLinearColor HealthWarningColor{1.0f, 0.25f, 0.2f, 1.0f};
constexpr FLinearColor StaminaFrontColor{0.913725f, 0.682353f, 0.066667f, 1.0f};
constexpr FLinearColor StaminaBackColor{0.413725f, 0.382353f, 0.036667f, 1.0f};
/** Nothing keeps him from punching. */
constexpr FLinearColor FullStaminaShine{0.086275f, 0.317647f, -0.066667f, 0.0f};
constexpr FLinearColor FullStaminaBackShine{0.2f, 0.2f, 0.2f, 0.0f};
constexpr FLinearColor BoostStaminaColor{0.4706f, 0.749f, 1.0f, 1.0f};
constexpr float LowStaminaRatio = 0.25f;

float GetRatio(float Value, float Total)
{
	return Total > 0.0f ? FMath::Clamp(Value / Total, 0.0f, 1.0f) : 0.0f;
}

constexpr float ActionTextFading = 0.2f;
}

UPG2IngameBoxerPanel* UPG2IngameBoxerPanel::Create(UTWHUDObject* Parent, bool bOpponent)
{
	UPG2IngameBoxerPanel* Panel = NewObject<UPG2IngameBoxerPanel>();
	Panel->bOpponent = bOpponent;
	Panel->Init(Parent);
	Panel->SetSize(Parent->GetSize());
	Panel->Build();
	return Panel;
}

void UPG2IngameBoxerPanel::Build()
{
	const UPG2HUDAssets* Assets = Cast<UPG2HUDAssets>(Owner->Images);
	const auto Area = [this](const TCHAR* Prefix, const TCHAR* Suffix = TEXT(""))
	{ return FName(FString::Printf(TEXT("%s%d%s"), Prefix, bOpponent ? 2 : 1, Suffix)); };

	Avatar = UPG2ControlPlayerAvatar::Create(this, Area(TEXT("area_avatar_player")));
	HealthBar = UPG2IngameBar::Create(this, Area(TEXT("area_health_bar_player")), bOpponent);
	HealthBar->Name = TEXT("BarHealth");
	HealthBar->SetColors(HealthFrontColor, HealthBackColor);
	StaminaBar = UPG2IngameBar::Create(this, Area(TEXT("area_stamina_bar_player")), bOpponent);
	StaminaBar->Name = TEXT("BarStamina");
	NameText = MakeText(Area(TEXT("area_text_player"), TEXT("_name")), Assets->FontHandle52, PaletteWhite);

	UTWHUDImage::Create(this, Area(TEXT("icon_kd_")));
	// From the middle of the screen outwards, where the areas have other numbers.
	for (const int32 Dot : {0, 2, 1})
		Dots.Add(UTWHUDImage::Create(
			this, FName(FString::Printf(TEXT("icon_win_dot_%d"), Dot + 1 + (bOpponent ? DotCount : 0)))));
	Dots[1]->Name = TEXT("KnockdownDots");

	// Below the bars: how a combo grows, then, with room for the boost that is shown at first, what the boxer did.
	constexpr float FirstLine = 3.85f;
	const float Line = Owner->UIScale * 64.0f;
	const float Top = StaminaBar->GetPosition().Y + Line * 1.2f;
	// Whole pixels: its ground is made of two pieces, whose seam could be seen.
	const FVector2D ComboRoom(FMath::RoundToFloat(HealthBar->GetSize().X * 0.6f), Line * 2.0f);
	const float ComboLeft =
		FMath::RoundToFloat(HealthBar->GetPosition().X + (bOpponent ? HealthBar->GetSize().X - ComboRoom.X : 0.0f));
	for (int32 Index = 0; Index < ComboPopupCount; ++Index)
		ComboPopups.Add(UPG2ComboPopup::Create(this, {ComboLeft, Top}, ComboRoom, bOpponent));
	DisorientText = MakeText(Area(TEXT("area_text_player"), TEXT("_name")), Assets->FontHandle72, HealthWarningColor);
	DisorientText->SetText(NSLOCTEXT("INGAME", "DISORIENT", "DISORIENT!!!").ToString());
	DisorientText->SetPositionY(Top + Line * FirstLine);
	// Two more above, where only a fight's first seconds show the boost. Further down are buttons.
	constexpr float ActionLines[ActionTextCount] = {FirstLine, FirstLine + 1.0f, FirstLine - 0.95f, FirstLine - 1.9f};
	for (const float ActionLine : ActionLines)
		MakeActionText(Top + Line * ActionLine);
}

/** At the edge of the screen, since the boxers are in its middle. */
void UPG2IngameBoxerPanel::MakeActionText(float Top)
{
	const FVector2D Room(Size.X * 0.19f, NameText->GetSize().Y);
	const FLinearColor Dark = PaletteBlack.CopyWithNewOpacity(0.6f), Clear = PaletteBlack.CopyWithNewOpacity(0.0f);
	UPG2ControlRectangle* Ground = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Ground->SetHorizontalGradient(bOpponent ? Clear : Dark, bOpponent ? Dark : Clear);
	Ground->SetSize(Room);
	Ground->SetPositionY(Top);
	Ground->AlignToX(Avatar, bOpponent ? 1.0f : 0.0f, bOpponent ? 1.0f : 0.0f);
	Ground->Alpha = 0.0f;
	UTWHUDTextBox* Text = UPG2ControlShadowText::Create(Ground, NAME_None, FString(),
		UPG2HUDAssets::Get()->FontHandle52, (bOpponent ? TBA_Right : TBA_Left) | TBA_Middle);
	Text->SetSize(Room * FVector2D(0.94f, 1.0f));
	Text->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	ActionGrounds.Add(Ground);
	ActionTexts.Add(Text);
}

UTWHUDTextBox* UPG2IngameBoxerPanel::MakeText(const FName& Area, int32 Font, const FLinearColor& Color)
{
	UTWHUDTextBox* Text = UPG2ControlShadowText::Create(
		this, Area, FString(), Font, (bOpponent ? TBA_Right : TBA_Left) | TBA_Middle, Color);
	// As wide as the bar, from its outer end on.
	Text->SetSize({HealthBar->GetSize().X, Text->GetSize().Y});
	Text->AlignToX(HealthBar, bOpponent ? 1.0f : 0.0f, bOpponent ? 1.0f : 0.0f);
	return Text;
}

void UPG2IngameBoxerPanel::SetPlayer(const UPG2PlayerProfile* Profile)
{
	Avatar->SetPlayer(Profile);
	const UPG2VipManager* Club = UPG2VipManager::Find(Owner->GetGameInstance<UPG2GameInstance>());
	Avatar->SetVipLevel(Club && Profile ? Club->GetVipLevelForProfile(*Profile) : 0);
}

void UPG2IngameBoxerPanel::SetName(const FString& Name)
{
	NameText->SetText(Name);
}

void UPG2IngameBoxerPanel::Show(const APG2BoxerFight& Boxer, float DeltaSeconds)
{
	Clock += DeltaSeconds;
	if (!bPlayerShown && Boxer.FighterProfile)
	{
		bPlayerShown = true;
		// Another machine's boxer is here only now.
		SetPlayer(Boxer.FighterProfile->GetTypedOuter<UPG2PlayerProfile>());
		SetName(GetShownName(*Boxer.FighterProfile));
		Avatar->ShowFace(*Boxer.FighterProfile);
	}
	ShowHealth(Boxer);
	ShowStamina(Boxer, DeltaSeconds);
	ShowDots(Boxer);
	ShowDisorientation(Boxer);
}

void UPG2IngameBoxerPanel::ShowHealth(const APG2BoxerFight& Boxer)
{
	HealthBar->SetFill(GetRatio(Boxer.Health, Boxer.TotalHealth), GetRatio(Boxer.MaxHealth, Boxer.TotalHealth));
	// It blinks twice a second while he is dazed, and four times while he lies on the floor.
	const float Period = Boxer.IsKnockedDown() ? 0.25f : 0.5f;
	const bool bWarns = (Boxer.IsKnockedDown() || Boxer.IsInEscapeState()) && std::fmod(Clock, Period) > Period * 0.5f;
	HealthBar->SetColors(bWarns ? HealthBlinkColor : HealthFrontColor, HealthBackColor);
	HealthBar->SetGlow(HealthWarningColor.CopyWithNewOpacity(bWarns ? 0.7f : 0.0f));
}

void UPG2IngameBoxerPanel::ShowStamina(const APG2BoxerFight& Boxer, float DeltaSeconds)
{
	// Even an empty bar shows where it is.
	constexpr float Least = 0.05f;
	// Against somebody who is dazed, he has all he needs.
	const bool bOpponentDazed = Boxer.Opponent && Boxer.Opponent->IsInEscapeState();
	const bool bBoosted = Boxer.IsStaminaConsumptionStopped(), bUnlimited = bOpponentDazed || bBoosted;
	const float Stamina = bUnlimited ? 1.0f : GetRatio(Boxer.Stamina, Boxer.TotalStamina);
	ShownStamina += (FMath::Max(Stamina, Least) - ShownStamina) * (1.0f - std::exp2(-20.0f * DeltaSeconds));
	StaminaBar->SetFill(ShownStamina, bUnlimited ? 1.0f : GetRatio(Boxer.MaxStamina, Boxer.TotalStamina));

	const float Change = 2.0f * DeltaSeconds;
	LowStamina = FMath::Clamp(LowStamina + (Stamina <= LowStaminaRatio ? Change : -Change), 0.0f, 1.0f);
	FLinearColor Front = StaminaFrontColor + FLinearColor(0.05f, -0.36f, 0.02f, 0.0f) * LowStamina;
	FLinearColor Back = StaminaBackColor;
	if (Boxer.Stamina >= Boxer.MaxStamina || bOpponentDazed)
	{
		Front = Front + FullStaminaShine;
		Back = Back + FullStaminaBackShine;
	}
	StaminaBar->SetColors(bBoosted ? BoostStaminaColor : Front, bBoosted ? BoostStaminaColor : Back);
	// Out of breath: it throbs.
	const bool bTired = !Boxer.bFocusActive && !bUnlimited;
	const float Throb = 0.55f + 0.35f * FMath::Sin(Clock * 3.0f * PI);
	StaminaBar->SetGlow(StaminaFrontColor.CopyWithNewOpacity(bTired ? LowStamina * Throb : 0.0f));
}

void UPG2IngameBoxerPanel::ShowDots(const APG2BoxerFight& Boxer)
{
	const int32 Most = FMath::RoundToInt(Boxer.MaxKD);
	const int32 Left = Most - Boxer.KDcounter;
	for (int32 Dot = 0; Dot < DotCount; ++Dot)
	{
		Dots[Dot]->bVisible = Dot < Most;
		Dots[Dot]->SetColor(Dot < Left ? PaletteLime : PaletteGrey24);
	}
	if (Left == 1)
	{
		const float Pulse = 0.75f + 0.25f * FMath::Sin(Clock * PI);
		Dots[0]->SetColor(FLinearColor(Pulse, 0.1f, 0.05f, 1.0f));
	}
}

void UPG2IngameBoxerPanel::ShowCombo(const APG2BoxerFight& Boxer)
{
	if (Boxer.ComboCounter > 1 || (Boxer.ComboCounter == 1 && Boxer.ComboDamageSum >= 1.0f))
		ShowDamage(Boxer.ComboCounter, Boxer.ComboDamageSum);
}

void UPG2IngameBoxerPanel::ShowDamage(int32 Hits, float Damage)
{
	ComboPopups[NextComboPopup]->Leave();
	NextComboPopup = (NextComboPopup + 1) % ComboPopupCount;
	ComboPopups[NextComboPopup]->Show(Hits, Damage);
}

void UPG2IngameBoxerPanel::ForgetHits()
{
	for (UPG2ComboPopup* Popup : ComboPopups)
		Popup->Hide();
}

void UPG2IngameBoxerPanel::ShowDisorientation(const APG2BoxerFight& Boxer)
{
	const bool bDazed = Boxer.IsInEscapeState() && !Boxer.IsKnockedDown();
	if (bDazed && !DisorientText->bVisible)
	{
		// Nobody praises him now.
		for (UPG2ControlRectangle* Ground : ActionGrounds)
			Owner->TweenManager->AddOrReplaceTween(
				Ground, TEXT("ActionText"), &Ground->Alpha, Ground->Alpha, 0.0f, {.Duration = ActionTextFading});
	}
	DisorientText->bVisible = bDazed;
	const float Phase = std::fmod(Clock * 2.0f, 1.0f);
	DisorientText->Alpha = 4.0f * (Phase - Phase * Phase) * 0.6f + 0.3f;
}

void UPG2IngameBoxerPanel::ShowActionText(const FString& Text, const FLinearColor& Color)
{
	constexpr float Shown = 3.3f;
	if (DisorientText->bVisible)
		return;
	ActionTexts[NextActionText]->SetText(Text);
	ActionTexts[NextActionText]->SetTextColor(Color);
	UPG2ControlRectangle* Ground = ActionGrounds[NextActionText];
	NextActionText = (NextActionText + 1) % ActionTextCount;
	Ground->Alpha = 1.0f;
	// It drops into its place.
	Ground->bUseRenderTransform = true;
	Owner->TweenManager->AddOrReplaceTween(Ground, TEXT("ActionTextDrop"), &Ground->Offset,
		FVector2D(0.0f, -Ground->GetSize().Y), FVector2D(),
		{.Duration = 0.2f, .Method = InterpolationMethod_SmoothstepOut});
	Owner->TweenManager->AddOrReplaceTween(
		Ground, TEXT("ActionText"), &Ground->Alpha, 1.0f, 0.0f, {.Duration = ActionTextFading, .Delay = Shown});
}
