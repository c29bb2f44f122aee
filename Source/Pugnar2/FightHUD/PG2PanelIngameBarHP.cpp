#include "FightHUD/PG2PanelIngameBarHP.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2IngameBoxerPanel.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2TutorialManager.h"

namespace
{
constexpr FLinearColor BloodColor{0.35f, 0.0f, 0.0f, 0.8f};
constexpr FLinearColor ActionTextColor{1.0f, 0.8627f, 0.0f, 1.0f};
constexpr FLinearColor SpecialMoveTextColor{0.5f, 0.85f, 1.0f, 1.0f};

/** In parts of the screen's height, from the middle of the splash. */
struct FBloodDrop
{
	float X;
	float Y;
	float Width;
	float Height;
};
constexpr FBloodDrop BloodDrops[] = {{0.0f, 0.0f, 0.11f, 0.13f}, {0.07f, 0.05f, 0.06f, 0.07f},
	{-0.08f, 0.06f, 0.045f, 0.05f}, {0.03f, -0.1f, 0.05f, 0.05f}, {0.14f, -0.04f, 0.035f, 0.035f},
	{0.19f, 0.08f, 0.05f, 0.045f}, {-0.03f, 0.15f, 0.035f, 0.06f}, {0.11f, 0.17f, 0.025f, 0.03f},
	{0.26f, 0.0f, 0.02f, 0.02f}, {-0.13f, -0.05f, 0.025f, 0.025f}, {0.09f, -0.17f, 0.022f, 0.022f},
	{0.31f, 0.13f, 0.028f, 0.024f}};
}

void UPG2PanelIngameBarHP::Build()
{
	MakeOverlays();
	GetAssets()->FillLayoutPanelIngameBarHP(LayoutsArray);
	MakeGround();
	PlayerPanel = UPG2IngameBoxerPanel::Create(this, false);
	OpponentPanel = UPG2IngameBoxerPanel::Create(this, true);
	UPG2ControlRectangle* ClockPlate =
		UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.45f));
	TimeText = UTWHUDTextBox::Create(
		this, TEXT("area_text_time"), FString(), {.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	RoundText = UTWHUDTextBox::Create(this, TEXT("area_text_round"), FString(),
		{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteGrey70});
	ClockPlate->SetPosition(RoundText->GetPosition());
	ClockPlate->SetSize(
		{RoundText->GetSize().X, TimeText->GetPosition().Y + TimeText->GetSize().Y - RoundText->GetPosition().Y});
	EndlessIcon = UTWHUDImage::Create(this, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_infinity_gold")));
	EndlessIcon->SetSize(FVector2D(TimeText->GetSize().X, TimeText->GetSize().X * 0.52f) * 0.7f);
	EndlessIcon->AlignTo(TimeText, {0.5f, 0.5f}, {0.5f, 0.5f});
	MakePauseButton();
}

/** Names, bars and the clock are read over ropes, lamps and white posts. */
void UPG2PanelIngameBarHP::MakeGround()
{
	constexpr float SolidHeight = 0.085f, FadingHeight = 0.075f;
	const FLinearColor Dark = PaletteBlack.CopyWithNewOpacity(0.7f);
	UPG2ControlRectangle* Solid = UPG2ControlRectangle::Create(this, NAME_None, Dark);
	Solid->SetSize({Size.X, FMath::RoundToFloat(Size.Y * SolidHeight)});
	UPG2ControlRectangle* Fading = UPG2ControlRectangle::Create(this, NAME_None, Dark);
	Fading->SetPositionY(Solid->GetSize().Y);
	Fading->SetSize({Size.X, Size.Y * FadingHeight});
	Fading->SetVerticalGradient(Dark, Dark.CopyWithNewOpacity(0.0f));
}

void UPG2PanelIngameBarHP::MakeOverlays()
{
	DarkRectangle = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	DarkRectangle->SetSize(Size);
	DarkRectangle->Alpha = 0.0f;

	const FLinearColor Clear = BloodColor.CopyWithNewOpacity(0.0f);
	const float Depth = Size.Y * 0.22f;
	const auto AddEdge = [&](const FVector2D& EdgePosition, const FVector2D& EdgeSize)
	{
		UPG2ControlRectangle* Edge = UPG2ControlRectangle::Create(this, NAME_None, BloodColor);
		Edge->SetPosition(EdgePosition);
		Edge->SetSize(EdgeSize);
		Blood.Add(Edge);
		return Edge;
	};
	AddEdge({0.0f, 0.0f}, {Size.X, Depth})->SetVerticalGradient(BloodColor, Clear);
	AddEdge({0.0f, Size.Y - Depth}, {Size.X, Depth})->SetVerticalGradient(Clear, BloodColor);
	AddEdge({0.0f, 0.0f}, {Depth, Size.Y})->SetHorizontalGradient(BloodColor, Clear);
	AddEdge({Size.X - Depth, 0.0f}, {Depth, Size.Y})->SetHorizontalGradient(Clear, BloodColor);
	MakeSplashes();
}

void UPG2PanelIngameBarHP::MakeSplashes()
{
	// The picture fades out towards its edge.
	constexpr float SoftEdge = 1.9f;
	const int32 Picture = GetAssets()->GetImageId(TEXT("IT_particle"));
	// One in each quarter of the screen, all turned to its middle.
	for (const FVector2D& Side :
		{FVector2D(1.0f, 1.0f), FVector2D(-1.0f, -1.0f), FVector2D(-1.0f, 1.0f), FVector2D(1.0f, -1.0f)})
	{
		UTWHUDObject* Splash = Splashes.Add_GetRef(UTWHUDObject::Create(this));
		Splash->Alpha = 0.0f;
		const FVector2D Middle(Size.X * (0.5f - 0.3f * Side.X), Size.Y * (0.5f - 0.18f * Side.Y));
		for (const FBloodDrop& Drop : BloodDrops)
		{
			UTWHUDImage* Image = UTWHUDImage::Create(Splash, NAME_None, Picture);
			const FVector2D DropSize = FVector2D(Drop.Width, Drop.Height) * (Size.Y * SoftEdge);
			Image->SetSize(DropSize);
			Image->SetPosition(Middle + FVector2D(Drop.X * Side.X, Drop.Y * Side.Y) * Size.Y - DropSize * 0.5f);
			Image->SetColor(BloodColor.CopyWithNewOpacity(1.0f));
		}
	}
}

void UPG2PanelIngameBarHP::SplashBlood()
{
	constexpr float FreshAlpha = 0.75f;
	LastSplash = (LastSplash + 1) % Splashes.Num();
	if (Splashes[LastSplash]->Alpha > 0.0f)
		return;
	for (UTWHUDObject* Splash : Splashes)
		Splash->Alpha = Splash == Splashes[LastSplash] ? FreshAlpha : 0.0f;
}

void UPG2PanelIngameBarHP::MakePauseButton()
{
	UTWHUDButton* Button = UTWHUDButton::Create(this, TEXT("icon_pause"));
	Button->Name = TEXT("BtnPause");
	const FVector2D Margin = Button->GetSize() * 2.0f;
	Button->SetTouchMargins(Margin.X, Margin.Y, Margin.X, Margin.Y);
	PauseMark = UTWHUDImage::Create(Button, TEXT("icon_pause"));
	Button->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { GetHUD()->GetNavigation()->OpenPanel(TEXT("pause")); });
	GetHUD()->AddBackButtonWidget(Button);
}

void UPG2PanelIngameBarHP::Tick(float DeltaSeconds)
{
	PauseMark->bVisible = !GetHUD()->GetNavigation()->IsPauseMenuOpen();
	const UPG2ControllerGameVisuals* Visuals = GetGameInstance()->GetControllerGameVisuals();
	const float Reverting = Visuals ? Visuals->GetScreenDarkeningTimeToRevert() : 0.0f;
	Darkness = Reverting > 0.0f ? FMath::Max(Darkness - DeltaSeconds / Reverting, 0.0f) : 0.0f;
	DarkRectangle->Alpha = Darkness;

	const APG2GameStateFight* Fight = GetFight();
	APG2BoxerFight* Boxer = GetBoxer();
	if (!Fight || !Boxer)
		return;
	if (KnownBoxer != Boxer)
		MeetBoxers(*Boxer);
	ShowTime(*Fight);
	ShowBlood(*Boxer, DeltaSeconds);
	PlayerPanel->Show(*Boxer, DeltaSeconds);
	if (Boxer->Opponent)
		OpponentPanel->Show(*Boxer->Opponent, DeltaSeconds);
}

void UPG2PanelIngameBarHP::OnShow()
{
	Darkness = 0.0f;
	for (UTWHUDObject* Splash : Splashes)
		Splash->Alpha = 0.0f;
	PlayerPanel->ForgetHits();
	OpponentPanel->ForgetHits();
}

void UPG2PanelIngameBarHP::MeetBoxers(APG2BoxerFight& Boxer)
{
	KnownBoxer = &Boxer;
	LastHealth = Boxer.Health;
	for (APG2BoxerFight* Each : {&Boxer, Boxer.Opponent})
	{
		if (!Each)
			continue;
		Each->OnActionText.AddUObject(this, &UPG2PanelIngameBarHP::OnActionText);
		Each->OnGuardLeaked.AddUObject(this, &UPG2PanelIngameBarHP::OnGuardLeaked);
		Each->OnShowOff.AddUObject(this, &UPG2PanelIngameBarHP::OnShowOff);
	}
}

UPG2IngameBoxerPanel* UPG2PanelIngameBarHP::GetPanel(const APG2BoxerFight* Boxer) const
{
	return Boxer == KnownBoxer ? PlayerPanel : OpponentPanel;
}

void UPG2PanelIngameBarHP::OnShowOff(APG2BoxerFight* Boxer, EBoxerShowOffType Type)
{
	// At once: who is hit back in the same moment has no combo any more.
	if (Type == EBoxerShowOffType::EBSOT_Combo || Type == EBoxerShowOffType::EBSOT_MassiveCombo)
		GetPanel(Boxer)->ShowCombo(*Boxer);
	else if (Boxer != KnownBoxer)
		DarkenByHit(*Boxer, Type);
}

void UPG2PanelIngameBarHP::DarkenByHit(const APG2BoxerFight& Opponent, EBoxerShowOffType Type)
{
	const UPG2ControllerGameVisuals* Visuals = GetGameInstance()->GetControllerGameVisuals();
	if (!Visuals || !Visuals->GameVisualsEnabled)
		return;
	if (Type == EBoxerShowOffType::EBSOT_HaymakerHit)
		DarkenScreen(Visuals->GetHaymakerDarkeningMultiplier());
	else if (Type == EBoxerShowOffType::EBSOT_Hit
		&& Opponent.ComboCounter >= Visuals->GetScreenDarkeningComboThreshold())
		DarkenScreen(Visuals->GetScreenDarkeningGrowthDegree());
}

void UPG2PanelIngameBarHP::OnActionText(APG2BoxerFight* Boxer, const FString& Text, EPG2ActionText Kind)
{
	GetPanel(Boxer)->ShowActionText(Text, Kind == EPG2ActionText::SpecialMove ? SpecialMoveTextColor : ActionTextColor);
}

void UPG2PanelIngameBarHP::OnGuardLeaked(APG2BoxerFight* Boxer, float Damage)
{
	if (Damage >= 1.0f)
		GetPanel(Boxer)->ShowDamage(1, Damage);
}

void UPG2PanelIngameBarHP::SetNames(const FString& Player, const FString& Opponent)
{
	PlayerPanel->SetName(Player);
	OpponentPanel->SetName(Opponent);
}

void UPG2PanelIngameBarHP::DarkenScreen(float Degree)
{
	const UPG2ControllerGameVisuals* Visuals = GetGameInstance()->GetControllerGameVisuals();
	const float Darkest = Visuals ? Visuals->GetScreenDarkeningDegree() : 1.0f;
	Darkness = FMath::Min(Darkness + Degree, Darkest);
}

FString UPG2PanelIngameBarHP::FormatTime(int32 Seconds)
{
	return FString::Printf(TEXT("%d:%02d"), Seconds / 60, Seconds % 60);
}

void UPG2PanelIngameBarHP::ShowTime(const APG2GameStateFight& Fight)
{
	// A lesson lasts until it is learnt.
	const bool bEndless = Fight.TutorialManager && Fight.IsRoundClockFrozen();
	TimeText->bVisible = !bEndless;
	// Of the lessons, only the second fight has several rounds.
	const int32 Number = Fight.GetFightConfig().TutorialNumber;
	RoundText->bVisible = TimeText->bVisible && (Number == 0 || Number == APG2TutorialManager::SecondFightType);
	EndlessIcon->bVisible = bEndless;
	const int32 Seconds = Fight.GetRemainingRoundTime();
	if (Seconds != ShownSeconds)
		TimeText->SetText(FormatTime(Seconds));
	ShownSeconds = Seconds;

	const int32 Round = FMath::Min(Fight.RoundIndex + 1, Fight.GetFightConfig().RoundsCount);
	if (Round != ShownRound)
		RoundText->SetText(FString::Printf(TEXT("%s %d/%d"), *NSLOCTEXT("INGAME", "HUD_ROUND", "ROUND").ToString(),
			Round, Fight.GetFightConfig().RoundsCount));
	ShownRound = Round;
}

float UPG2PanelIngameBarHP::GetBloodAlpha(float ConsciousnessRatio, bool bDazed, bool& bWasDazed)
{
	constexpr float Recovered = 0.9f;
	constexpr float Unsteady = 0.65f;
	constexpr float Lost = 0.3f;
	const float Loss = (Lost - ConsciousnessRatio) / (Unsteady - Lost);
	bWasDazed = bDazed || (bWasDazed && ConsciousnessRatio < Recovered);
	if (bDazed)
		return 1.0f;
	if (bWasDazed)
		return FMath::Clamp(Loss + 1.0f, 0.5f, 1.0f);
	return FMath::Clamp(Loss + 0.3f, 0.0f, 0.3f);
}

void UPG2PanelIngameBarHP::ShowBlood(const APG2BoxerFight& Boxer, float DeltaSeconds)
{
	const float Ratio = Boxer.MaxConsciousness > 0.0f ? Boxer.Consciousness / Boxer.MaxConsciousness : 1.0f;
	float Alpha = GetBloodAlpha(Ratio, Boxer.IsInEscapeState() || Boxer.IsStunned(), bWasDazed);

	// A hit is felt for a moment.
	HitPulse = Boxer.Health < LastHealth ? 1.0f : FMath::Max(HitPulse - 6.0f * DeltaSeconds, 0.0f);
	LastHealth = Boxer.Health;
	Alpha = FMath::Min(Alpha + 0.2f * FMath::Sin(HitPulse * PI), 1.0f);
	constexpr float SplashFading = 0.3f;
	for (UTWHUDObject* Splash : Splashes)
		Splash->Alpha = FMath::Max(Splash->Alpha - SplashFading * DeltaSeconds, 0.0f);
	for (UPG2ControlRectangle* Edge : Blood)
		Edge->Alpha = Boxer.IsScreenBloodEnabled ? Alpha : 0.0f;
}
