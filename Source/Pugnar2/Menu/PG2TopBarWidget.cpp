#include "Menu/PG2TopBarWidget.h"

#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "World/World.h"

namespace
{
/** Condition comes back while the player looks on. */
constexpr float ConditionSeconds = 3.0f;

void SetText(UPG2TextBlock* Block, const FString& Text)
{
	if (Block)
		Block->SetString(Text);
}
}

void UPG2TopBarWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
#define BIND_CLICK(Button, Handler) \
	if (Button) \
		Button->OnClicked.AddUniqueDynamic(this, &UPG2TopBarWidget::Handler);
	BIND_CLICK(OptionsButtonRef, ButtonOptionsPressed)
	BIND_CLICK(SoftCurrencyButtonRef, ButtonCoinsPressed)
	BIND_CLICK(HardCurrencyButtonRef, ButtonDiamondsPressed)
	BIND_CLICK(LevelButtonRef, ButtonLevelPressed)
	BIND_CLICK(ConditionButtonRef, ButtonConditionPressed)
	BIND_CLICK(ProfileButtonRef, ButtonProfilePressed)
#undef BIND_CLICK
	if (UPG2PlayerProfile* Profile = GetPG2GameInstance() ? GetPG2GameInstance()->GetPlayerProfile() : nullptr)
	{
		if (const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings())
			Profile->SetNewEnergySystem(Settings->GetBool(TEXT("NewEnergyPopup"), TEXT("EnergyConfig"))
				&& Settings->GetBool(TEXT("NewEnergySystem"), TEXT("EnergyConfig")));
		SetCoins(Profile->GetCoins(), true);
		SetDiamonds(Profile->GetGems(), true);
		Profile->OnProfileChanged.AddWeakLambda(this, [this](const auto&...) { Refresh(); });
	}
	SetDim(false);
}

void UPG2TopBarWidget::NativeConstruct()
{
	Super::NativeConstruct();
	Refresh();
	if (APG2HUD* HUD = GetHUD())
		HUD->GetWorldTimerManager().SetTimer(
			ConditionTimer, this, &UPG2TopBarWidget::UpdateCondition, ConditionSeconds, true);
}

void UPG2TopBarWidget::SetShown(bool bShown)
{
	SetVisibility(bShown ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
}

void UPG2TopBarWidget::Open(const TCHAR* MenuName)
{
	APG2HUD* HUD = GetHUD();
	if (HUD && HUD->GetNavigation() && !HUD->CheckPopupVisible())
		HUD->GetNavigation()->OpenPanel(MenuName);
}

void UPG2TopBarWidget::Refresh()
{
	const UPG2GameInstance* GameInstance = GetPG2GameInstance();
	const UPG2PlayerProfile* Profile = GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
	if (!Profile)
		return;
	UpdateName();
	UpdateAvatar();
	SetText(ProfileScoreTextBlockRef, Profile->GetCurrentFighter()->GetRecordText());
	FollowBalances(*Profile);
	UpdateLevel();
	UpdateCondition();
}

void UPG2TopBarWidget::FollowBalances(const UPG2PlayerProfile& Profile)
{
	if (Coins.Target != Profile.GetCoins())
		SetCoins(Profile.GetCoins(), false);
	if (Diamonds.Target != Profile.GetGems())
		SetDiamonds(Profile.GetGems(), false);
}

void UPG2TopBarWidget::UpdateName()
{
	SetText(ProfileNameTextBlockRef, GetShownName(*GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter()));
}

void UPG2TopBarWidget::UpdateAvatar()
{
	if (AvatarImageRef)
		AvatarImageRef->SetupFromProfile(GetPG2GameInstance()->GetPlayerProfile());
}

void UPG2TopBarWidget::UpdateLevel()
{
	const UPG2FighterProfile* Fighter = GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
	if (ExpProgressBarRef)
		ExpProgressBarRef->SetPercent(Fighter->GetLevelProgress());
	const int32 Level = Fighter->GetLevel();
	if (Level == LastLevel)
		return;

	const auto GetLevelText = [](int32 Number) {
		return FText::FromStringTable(TEXT("INGAME"), TEXT("INGLEVEL")).ToString() + TEXT(" ")
			+ FString::FromInt(Number);
	};
	// The old level gives way to the new one.
	SetText(LevelTextBlockRef, LastLevel > 0 ? GetLevelText(LastLevel) : FString());
	SetText(LevelPreviewTextBlockRef, GetLevelText(Level));
	LastLevel = Level;
	if (APG2HUD* HUD = GetHUD())
		HUD->TweenManager->AddTween(this, TEXT("LevelUpPreview"),
			TDelegate<void(float)>::CreateUObject(this, &UPG2TopBarWidget::OnLevelPreview), 0.0f, 1.0f,
			{.Duration = 1.0f});
}

void UPG2TopBarWidget::OnLevelPreview(float Progress)
{
	if (LevelTextBlockRef)
		LevelTextBlockRef->SetRenderOpacity(FMath::Clamp(1.0f - 4.0f * Progress, 0.0f, 1.0f));
	if (LevelPreviewTextBlockRef)
		LevelPreviewTextBlockRef->SetRenderOpacity(FMath::Clamp(1.5f * Progress, 0.0f, 1.0f));
}

void UPG2TopBarWidget::UpdateCondition()
{
	const UPG2PlayerProfile* Profile = GetPG2GameInstance()->GetPlayerProfile();
	const bool bUnlimited = Profile->bUnlimitedCondition || Profile->IsEnergyUnlimitedTimeActive();
	SetText(ConditionTextBlockRef,
		bUnlimited ? FString() : FString::Printf(TEXT("%d/%d"), Profile->GetCondition(), Profile->GetMaxCondition()));
}

void UPG2TopBarWidget::Set(FCounter& Counter, int32 Value, bool bImmediate)
{
	Counter.Target = Value;
	if (bImmediate)
		Counter.Shown = Value;
	Counter.Start = Counter.Shown;
	Counter.Time = 0.0f;
	ShowCounters();
}

bool UPG2TopBarWidget::FCounter::Tick(float DeltaTime)
{
	if (Shown == Target)
		return false;
	Time = FMath::Min(Time + DeltaTime, 1.0f);
	const double Rest = FMath::Pow(1.0f - Time, 4.0f);
	Shown = Time < 1.0f ? static_cast<int32>(Start + (1.0 - Rest) * (static_cast<double>(Target) - Start)) : Target;
	return true;
}

void UPG2TopBarWidget::ShowCounters()
{
	if (SoftCurrencyTextBlockRef)
		SoftCurrencyTextBlockRef->SetNumericIntegerString(Coins.Shown);
	if (HardCurrencyTextBlockRef)
		HardCurrencyTextBlockRef->SetNumericIntegerString(Diamonds.Shown);
}

void UPG2TopBarWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (const UPG2GameInstance* GameInstance = GetPG2GameInstance())
		FollowBalances(*GameInstance->GetPlayerProfile());
	const bool bCoinsChanged = Coins.Tick(InDeltaTime), bDiamondsChanged = Diamonds.Tick(InDeltaTime);
	if (bCoinsChanged || bDiamondsChanged)
		ShowCounters();
}

void UPG2TopBarWidget::SetDimRequest(bool bAdd, const FString& Reason)
{
	if (bAdd)
		DimReasons.Add(Reason);
	else
		DimReasons.Remove(Reason);
	SetDim(!DimReasons.IsEmpty());
}

void UPG2TopBarWidget::SetDim(bool bInShouldUseDim)
{
	const ESlateVisibility Wanted = bInShouldUseDim ? ESlateVisibility::Visible : ESlateVisibility::Collapsed;
	if (DimImageRef)
		DimImageRef->SetVisibility(Wanted);
	if (InputBlockButtonRef)
		InputBlockButtonRef->SetVisibility(Wanted);
}
