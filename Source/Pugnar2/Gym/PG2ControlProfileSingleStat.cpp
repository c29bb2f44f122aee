#include "Gym/PG2ControlProfileSingleStat.h"

#include "Core/Clock.h"
#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlTimer.h"
#include "HUD/InterfaceSound.h"
#include "Profile/PG2CurrencyTypes.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2BoxerMenu.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

UPG2ControlProfileSingleStat* UPG2ControlProfileSingleStat::Create(
	UTWHUDObject* Parent, const FName& LayoutName, int32 NewStatIndex, const FString& NameText)
{
	UPG2ControlProfileSingleStat* Tile = Make<UPG2ControlProfileSingleStat>(Parent, TEXT("area_stats_1"));
	Tile->ScaleWidthByHUDFactor();
	Tile->StatIndex = NewStatIndex;
	Tile->bWantsTick = true;
	Tile->Build(NameText);
	Tile->PositionFromLayoutArea(LayoutName);
	return Tile;
}

void UPG2ControlProfileSingleStat::Build(const FString& NameText)
{
	constexpr const TCHAR* Icons[] = {TEXT("IT_icon_stats_strength"), TEXT("IT_icon_stats_stamina"),
		TEXT("IT_icon_stats_speed"), TEXT("IT_icon_stats_health")};
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Icon = UTWHUDImage::Create(this, TEXT("area_icon_stats"), Assets.GetImageId(Icons[StatIndex]));
	Icon->SetImageIndex(Assets.GetImageId(Icons[StatIndex]), false, true);
	Icon->AnchorLeftToParentLayout();
	UTWHUDTextBox* NameBox = UTWHUDTextBox::Create(
		this, TEXT("text_stats_name"), NameText, {.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle});
	NameBox->AnchorLeftToParentLayout();
	NameBox->SetSize({NameBox->GetSize().X * 2.0f, NameBox->GetSize().Y});
	LevelText = UTWHUDTextBox::Create(this, TEXT("text_stats_value"), FString(),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	LevelText->bUseRenderTransform = true;
	Bar = UPG2ControlFillBar::Create(this, TEXT("stats_bar"));
	Bar->ScaleWidthByHUDFactor();
	ExperienceCounter = UPG2ControlAnalogCounter::Create(this, TEXT("text_stats_exp"), Assets.FontHandle52);
	RequiredText = UTWHUDTextBox::Create(this, TEXT("text_stats_exp_amount"), FString(),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle});
	// Where one ends the other begins, also on wide screens.
	constexpr float Middle = 0.48f;
	ExperienceCounter->AlignTo(Bar, {Middle, 0.5f}, {1.0f, 0.5f});
	RequiredText->AlignToX(Bar, Middle, 0.0f);

	PlusButton = UTWHUDButton::Create(this, TEXT("btn_stats_plus"));
	PlusButton->Name = FName(FString::Printf(TEXT("BtnPlus%d"), StatIndex));
	const FVector2D Margin = PlusButton->GetSize() * 0.3f;
	PlusButton->SetTouchMargins(Margin.X, Margin.Y, Margin.X, Margin.Y);
	// Whoever still holds it when the level is reached has a price under his finger.
	PlusButton->bKeepsTouch = true;
	UTWHUDImage::Create(PlusButton, TEXT("icon_button_plus_big"))->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	PlusButton->OnPressed.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			bWaitsForRelease = false;
			HoldRest = 0.0;
			Bar->SetCharging(true);
			OnPressed.Broadcast(this);
		});
	PlusButton->OnHeld.AddWeakLambda(this, [this](UTWHUDButton*, float Seconds) { OnHeld(Seconds); });
	for (FTWHUDButtonEvent* End : {&PlusButton->OnReleased, &PlusButton->OnCancelled})
		End->AddWeakLambda(this,
			[this](UTWHUDButton*)
			{
				HeldSeconds = 0.0f;
				Bar->SetCharging(false);
				OnHoldEnded.Broadcast(this);
			});
	VideoButton = MakeExtraButton(TEXT("BtnVideo"), TEXT("<icon_watch_ad>"), OnVideoPressed);
	CurrencyButton = MakeExtraButton(TEXT("BtnLevelForGem"), TEXT("1 <diamond_store>"), OnCurrencyPressed);
	MakeCooldown();
}

UPG2ControlButtonRhomboid* UPG2ControlProfileSingleStat::MakeExtraButton(
	const TCHAR* NameStart, const TCHAR* Price, FStatTileEvent& Event)
{
	// The area has room for the plus; the price stands beside it.
	constexpr float WidthWithPrice = 2.6f, Height = 0.76f;
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_plus1"), FString(TEXT("+1  ")) + Price);
	Button->Name = FName(FString::Printf(TEXT("%s%d"), NameStart, StatIndex));
	Button->SetPositionY(Button->GetPosition().Y + Button->GetSize().Y * (1.0f - Height) * 0.5f);
	Button->SetSize(Button->GetSize() * FVector2D(WidthWithPrice, Height));
	Button->OnReleased.AddWeakLambda(this, [this, &Event](UTWHUDButton*) { Event.Broadcast(this); });
	Button->SetActive(false);
	return Button;
}

void UPG2ControlProfileSingleStat::MakeCooldown()
{
	CooldownClock = UPG2ControlTimer::Create(
		this, TEXT("text_clock_time_cooldown"), PaletteWhite, false, TBA_Left | TBA_Middle, 0.0f);
	CooldownClock->AlignToX(Bar, 0.03f, 0.0f);
	CooldownClock->OnTimerFinished.AddWeakLambda(this,
		[this](UPG2ControlTimer*)
		{
			SetCooldown(0);
			OnCooldownEnded.Broadcast(this);
		});
	UnlockButton = UPG2ControlButtonRhomboidCash::Create(this, TEXT("area_unlock_btn"),
		GetText(TEXT("TRAINING"), TEXT("TRAINING UNLOCK")), FString(), {1}, {ECurrencyType::ECT_Gems});
	UnlockButton->Name = FName(FString::Printf(TEXT("BtnUnlock%d"), StatIndex));
	UnlockButton->bCollapseWhenBought = false;
	UnlockButton->OnPressed.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			constexpr double Surprise = 0.5;
			bMeansPlus = FPlatformTime::Seconds() < UnlockTime + Surprise;
		});
	UnlockButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (std::exchange(bMeansPlus, false))
				UnlockTime = FPlatformTime::Seconds();
			else
				OnUnlockPressed.Broadcast(this);
		});
	SetCooldown(0);
}

void UPG2ControlProfileSingleStat::SetCooldown(int32 Seconds)
{
	if (!bCoolingDown && Seconds > 0)
		UnlockTime = FPlatformTime::Seconds();
	bCoolingDown = Seconds > 0;
	CooldownClock->SetActive(bCoolingDown);
	UnlockButton->SetActive(bCoolingDown);
	PlusButton->SetActive(!bCoolingDown && Level < MaxLevel);
	ShowExperience();
	if (!bCoolingDown)
		return;
	// It shows the second that has begun as well.
	CooldownClock->SetTime(static_cast<float>(Seconds + 1));
	CooldownClock->Resume();
}

int32 UPG2ControlProfileSingleStat::GetCooldownSeconds() const
{
	return bCoolingDown ? FMath::Max(CooldownClock->GetRemainingSeconds() - 1, 0) : 0;
}

void UPG2ControlProfileSingleStat::SetLevel(int32 NewLevel)
{
	Level = FMath::Min(NewLevel, MaxLevel);
	LevelText->SetText(FString::FromInt(Level));
	PlusButton->SetActive(!bCoolingDown && Level < MaxLevel);
	ShowExperience();
}

void UPG2ControlProfileSingleStat::SetExperience(int64 NewExperience, int64 NewRequired)
{
	Experience = NewExperience;
	RequiredExperience = NewRequired;
	ShowExperience();
}

void UPG2ControlProfileSingleStat::ShowExperience(bool bRolls)
{
	const bool bMaxed = Level >= MaxLevel;
	ExperienceCounter->bVisible = RequiredText->bVisible = !bCoolingDown && !bMaxed;
	ExperienceCounter->SetValue(static_cast<int32>(Experience), !bRolls);
	RequiredText->SetText(FString::Printf(TEXT("/%lld"), RequiredExperience));
	// Otherwise it would look as if nothing had been trained yet.
	Bar->SetTrackColor(bMaxed ? PaletteGold : PaletteDarkGrey);
	Bar->SetFillValue(0,
		bMaxed || RequiredExperience <= 0
			? 0.0f
			: static_cast<float>(static_cast<double>(Experience) / static_cast<double>(RequiredExperience)));
}

// --- Holding the button

double UPG2ControlProfileSingleStat::GetHoldPoints(int64 Required, float HeldSeconds, float DeltaSeconds)
{
	constexpr double ShareOfAFrame = 0.01, UsualFrames = 60.0;
	return static_cast<double>(Required) * ShareOfAFrame * UsualFrames * (1.0 + HeldSeconds) * DeltaSeconds;
}

void UPG2ControlProfileSingleStat::OnHeld(float Seconds)
{
	if (bWaitsForRelease || IsCelebrating() || Level >= MaxLevel)
		return;
	HeldSeconds += Seconds;
	HoldRest += GetHoldPoints(RequiredExperience, HeldSeconds, Seconds);
	const int32 Points = static_cast<int32>(FMath::Min<double>(HoldRest, static_cast<double>(GetRemaining())));
	HoldRest -= Points;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	USoundBase* const Sound = InterfaceSound::Find(TEXT("CUE_GUI_upgradingStatistic"));
	if (Points > 0 && !Assets.OwnerHUD->IsUISoundPlaying(Sound))
		Assets.OwnerHUD->PlayUISound(Sound);
	if (Points > 0)
		OnHoldPoints.Broadcast(this, Points);
}

void UPG2ControlProfileSingleStat::StopHolding()
{
	bWaitsForRelease = true;
}

void UPG2ControlProfileSingleStat::AddExperience(int32 Points)
{
	Experience += Points;
	if (Experience < RequiredExperience)
		return ShowExperience(true);
	Experience = 0;
	StopHolding();
	SetLevel(Level + 1);
	CelebrateLevel();
	OnLevelReached.Broadcast(this, Level);
}

void UPG2ControlProfileSingleStat::CelebrateLevel()
{
	Owner->TweenManager->AddOrReplaceTween(LevelText, TEXT("Bump"), &LevelText->Scale, FVector2D(1.0f, 1.0f),
		FVector2D(1.6f, 1.6f), {.Duration = 0.25f, .LoopMode = TweenLoopMode_BounceOnce});
	Owner->TweenManager->AddOrReplaceTween(
		LevelText, TEXT("GreyOut"), &LevelText->Alpha, 0.3f, 1.0f, {.Duration = 0.3f});
	InterfaceSound::Play(TEXT("CUE_GUI_upgradingStatisticNew_LevelUp"));
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayGesture(TEXT("Shadowboxing"));
	constexpr float Seconds = 2.0f;
	CelebrationSeconds = Seconds;
}

void UPG2ControlProfileSingleStat::Tick(float DeltaSeconds)
{
	if (!IsCelebrating())
		return;
	CelebrationSeconds -= DeltaSeconds;
	if (!IsCelebrating())
		OnCelebrated.Broadcast(this);
}
