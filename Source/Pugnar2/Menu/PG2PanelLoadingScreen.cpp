#include "Menu/PG2PanelLoadingScreen.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlRectangle.h"
#include "Core/OnScreenMessages.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2LoadingScreenHintString.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("OptionsConfiguration");
constexpr int32 LoadingTextCount = 4;
constexpr float ZoomSeconds = 30.0f;
/** The rest of the texture is empty. */
constexpr float PictureFraction = 0.75f;

void Say(const TCHAR* Text)
{
	FOnScreenMessages::Get().Add(25.0f, FColor::Green, Text);
}
}

void UPG2PanelLoadingScreen::Build()
{
	bWantsTick = true;
	// The ring's buttons still lie behind it.
	bTouchable = true;
	GetAssets()->FillLayoutPanelLoadingScreen(LayoutsArray);
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor::Black)->SetSize(Size);
	Background = UTWHUDImage::Create(this, NAME_None);
	LoadBackground();
	MakeTexts();

	if (UPG2ControllerOnlineSettings* Settings =
			GetGameInstance() ? GetGameInstance()->GetControllerOnlineSettings() : nullptr)
		Settings->OnInitializedNative.AddWeakLambda(this, [this](bool, bool) { LoadBackground(); });
}

void UPG2PanelLoadingScreen::LoadBackground()
{
	const UPG2ControllerOnlineSettings* Settings =
		GetGameInstance() ? GetGameInstance()->GetControllerOnlineSettings() : nullptr;
	const auto IsOn = [&](const TCHAR* Key) { return !Settings || Settings->GetBool(Key, ConfigSection, true); };
	bZoomEnabled = IsOn(TEXT("LoadingScreenZoomEnabled"));
	const FString Name = IsOn(TEXT("NewLoadingScreenEnabled")) ? TEXT("MenuLoadingScreen") : TEXT("LoadingScreen");
	ShowBackdrop(Background, *Name, PictureFraction);
}

void UPG2PanelLoadingScreen::MakeTexts()
{
	const UPG2HUDAssets* Assets = GetAssets();
	const FVector2D TextSize = FVector2D(600.0f, 100.0f) * Owner->UIScale;
	const FVector2D BarSize(TextSize.X, 0.5f * TextSize.Y);

	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(this, NAME_None, FLinearColor::Black);
	Shade->SetSize({Size.X, 0.3f * Size.Y});
	Shade->SetVerticalGradient(FLinearColor::Transparent, FLinearColor(0.0f, 0.0f, 0.0f, 0.85f));
	Shade->AlignToParent({0.0f, 1.0f}, {0.0f, 1.0f});

	LoadingTextBox = UTWHUDTextBox::Create(
		this, NAME_None, FString(), {.Font = Assets->FontHandle72, .Alignment = TBA_Left | TBA_Middle});
	LoadingTextBox->SetSize(TextSize);
	LoadingTextBox->AlignToParent({0.05f, 0.05f}, {});
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this);
	LoadingIndicator->SetSize(FVector2D(0.8f * TextSize.Y));

	ProgressBar = UPG2ControlFillBar::Create(this, NAME_None);
	ProgressBar->SetSize(BarSize);
	ProgressBar->SetPosition(LoadingTextBox->GetPosition() + FVector2D(0.0f, 1.2f * TextSize.Y));
	PercentTextBox = UTWHUDTextBox::Create(
		ProgressBar, NAME_None, FString(), {.Font = Assets->FontHandle40, .Alignment = TBA_Centered});
	PercentTextBox->SetSize(BarSize);
	SetProgress(0.0f);

	const FString Key = FString::Printf(TEXT("LOADING_TEXT_%d"), 1 + FMath::RandHelper(LoadingTextCount));
	SetLoadingText(FText::FromStringTable(TEXT("LOADINGTEXT"), Key), true);
	HintString = UPG2LoadingScreenHintString::Create(this);
}

void UPG2PanelLoadingScreen::SetLoadingText(const FText& Text, bool bShowIndicator)
{
	LoadingTextBox->SetText(Text.ToString());
	const float Gap = 0.3f * LoadingTextBox->GetSize().Y;
	LoadingIndicator->SetPosition(LoadingTextBox->GetPosition()
		+ FVector2D(LoadingTextBox->GetTextSize().X + Gap, 0.1f * LoadingTextBox->GetSize().Y));
	if (bShowIndicator)
		LoadingIndicator->ShowLoadingCircle();
	else
		LoadingIndicator->HideLoadingCircle();
}

void UPG2PanelLoadingScreen::SetProgress(float Progress)
{
	ProgressBar->SetActive(Progress > 0.0f && Progress < 1.0f);
	ProgressBar->SetFillValue(0, Progress);
	PercentTextBox->SetText(FString::Printf(TEXT("%d %%"), FMath::TruncToInt(Progress * 100.0f)));
}

void UPG2PanelLoadingScreen::OnShow()
{
	constexpr int32 LastBeginnerChapter = 4;
	Say(TEXT("UPG2PanelLoadingScreen::OnShow"));
	const UPG2ControllerCareer* Career = GetGameInstance() ? GetGameInstance()->GetControllerCareer() : nullptr;
	SetProgress(0.0f);
	HintString->ShowHint(!Career || !Career->IsChapterUnlocked(LastBeginnerChapter + 1));
	if (LiveOpsInfo)
		LiveOpsInfo->Destroy();
	LiveOpsInfo = nullptr;
	bLiveOpsInfoPending = true;
	ShowLiveOpsInfo();
	ApplyZoom();
}

void UPG2PanelLoadingScreen::OnHide()
{
	Say(TEXT("UPG2PanelLoadingScreen::OnHide"));
}

void UPG2PanelLoadingScreen::ShowLiveOpsInfo()
{
	UPG2ControllerLiveOps* LiveOps = GetGameInstance() ? GetGameInstance()->GetControllerLiveOps() : nullptr;
	// When the game starts, nobody knows yet which event there is.
	if (!bLiveOpsInfoPending || !LiveOps || !LiveOps->IsEventActive())
		return;
	bLiveOpsInfoPending = false;
	if (!LiveOps->TryActivate())
		return;
	const UPG2HUDAssets* Assets = GetAssets();
	const int32 Host = Assets->GetImageId(LiveOps->GetEvent().EventMainImage + TEXT("_small"));
	if (Host == 0)
		return;

	constexpr FLinearColor Blue(0.0f, 0.05f, 0.27f, 0.5f);
	LiveOpsInfo = UTWHUDObject::Create(this, TEXT("area_liveops_gradient"));
	UTWHUDImage::Create(LiveOpsInfo, TEXT("area_liveops_gradient"), Assets->GetImageId(TEXT("IT_liveops_gradient")))
		->SetColor(Blue);
	const FString Name = GetGameInstance()->GetControllerOnlineSettings()->GetString(
		TEXT("Boxer_Name"), LiveOps->GetEvent().ConfigResourceName);
	TArray<FString> Lines;
	GetText(TEXT("LIVE OPS"), TEXT("LOADING_INFO")).Replace(TEXT("<NAME>"), *Name).ParseIntoArrayLines(Lines);
	constexpr const TCHAR* Areas[] = {TEXT("area_text_liveops_boxer_name"), TEXT("area_text_challenge_is_live")};
	for (int32 Index = 0; Index < FMath::Min(Lines.Num(), 2); ++Index)
		UTWHUDTextBox::Create(
			LiveOpsInfo, Areas[Index], Lines[Index], {.Font = Assets->FontHandle52, .Alignment = TBA_Centered});
	UTWHUDImage::Create(LiveOpsInfo, TEXT("liveops_boxer_icon"), Host);
}

void UPG2PanelLoadingScreen::Tick(float DeltaSeconds)
{
	ApplyZoom();
	ZoomClock += DeltaSeconds;
	ShowLiveOpsInfo();
}

void UPG2PanelLoadingScreen::ApplyZoom()
{
	if (!bZoomEnabled)
		return;
	const float Part = FMath::Clamp(ZoomClock / ZoomSeconds, 0.0f, 1.0f);
	Background->bUseRenderTransform = true;
	Background->Scale = FVector2D(1.0f + 0.5f * Part);
	Background->Offset = {0.0f, 0.125f * Part * Background->GetSize().Y};
	Background->Angle = 2.5f * Part;
}
