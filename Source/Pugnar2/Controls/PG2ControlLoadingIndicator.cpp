#include "Controls/PG2ControlLoadingIndicator.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "Shared/PG2Palette.h"

static const FName CircleTween(TEXT("LoadingCircleIndicator"));
static const FName ArrowTween(TEXT("DownloadingProgress"));

void UPG2ControlLoadingIndicator::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	const auto MakeImage = [](UTWHUDObject* Holder, const TCHAR* Item)
	{ return UTWHUDImage::Create(Holder, NAME_None, ControlAssets::FindImage(Item)); };
	LoadingCircle = MakeImage(this, TEXT("IT_icon_loading"));
	LoadingCircle->bUseRenderTransform = true;
	DownloadingContainer = UTWHUDObject::Create(this);
	DownloadingBase = MakeImage(DownloadingContainer, TEXT("IT_icon_downloading_base"));
	DownloadingArrow = MakeImage(DownloadingContainer, TEXT("IT_icon_downloading_arrow"));
	Bar = UPG2ControlRectangle::Create(DownloadingContainer, NAME_None, PaletteGreen);
	DownloadProgressText = UTWHUDTextBox::Create(DownloadingContainer, NAME_None, TEXT("0 %"),
		{.Font = ControlAssets::GetSmallFont(), .Alignment = TBA_Center | TBA_Top});
	PlaceParts();
	HideLoadingCircle();
	HideDownloading();
	bWantsTick = true;
}

void UPG2ControlLoadingIndicator::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (DownloadProgressText)
		PlaceParts();
}

void UPG2ControlLoadingIndicator::PlaceParts()
{
	LoadingCircle->SetPosition((Size - LoadingCircle->GetSize()) * 0.5f);
	const FVector2D BaseSize = DownloadingBase->GetSize();
	// The arrow comes down from above.
	const float BaseTop = DownloadingArrow->GetSize().Y * 0.5f + 10.0f * ControlAssets::GetScale();
	DownloadingBase->SetPosition({0.0f, BaseTop});
	DownloadingContainer->SetSize({BaseSize.X, BaseTop + BaseSize.Y});
	DownloadingContainer->SetPosition((Size - DownloadingContainer->GetSize()) * 0.5f);
	const float BarHeight = BaseSize.Y * 0.15f;
	Bar->SetPosition({0.0f, BaseTop + BaseSize.Y + BarHeight});
	Bar->SetSize({BaseSize.X * ShownProgress, BarHeight});
	DownloadProgressText->SetSize({BaseSize.X * 3.0f, BaseSize.Y});
	DownloadProgressText->SetPosition({-BaseSize.X, BaseTop + BaseSize.Y + BarHeight * 3.0f});
}

void UPG2ControlLoadingIndicator::ShowLoadingCircle()
{
	HideDownloading();
	LoadingCircle->SetActive(true);
	Owner->TweenManager->AddOrReplaceTween(LoadingCircle, CircleTween, &LoadingCircle->Angle, 0.0f, 360.0f,
		{.Duration = 1.0f, .LoopMode = TweenLoopMode_Repeat});
}

void UPG2ControlLoadingIndicator::HideLoadingCircle()
{
	Owner->TweenManager->RemoveTweens(LoadingCircle, CircleTween);
	LoadingCircle->SetActive(false);
}

void UPG2ControlLoadingIndicator::ShowDownloading(bool bShowText)
{
	if (DownloadingContainer->bVisible)
		return;
	HideLoadingCircle();
	ShownProgress = 0.0f;
	SetProgress(0.0f);
	DownloadingContainer->SetActive(true);
	DownloadProgressText->SetActive(bShowText);
	constexpr float BounceFactor = 1.5f;
	const float Height = DownloadingArrow->GetSize().Y, BaseTop = DownloadingBase->GetPosition().Y;
	Owner->TweenManager->AddOrReplaceTween(DownloadingArrow, ArrowTween, &DownloadingArrow->Position.Y,
		BaseTop - BounceFactor * Height, BaseTop - Height,
		{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2ControlLoadingIndicator::HideDownloading()
{
	Owner->TweenManager->RemoveTweens(DownloadingArrow, ArrowTween);
	DownloadingContainer->SetActive(false);
}

void UPG2ControlLoadingIndicator::SetProgress(float Progress)
{
	ShownProgress = FMath::Clamp(Progress, ShownProgress, 1.0f);
	DownloadProgressText->SetText(FString::Printf(TEXT("%d %%"), FMath::FloorToInt(ShownProgress * 100.0f)));
	PlaceParts();
}

void UPG2ControlLoadingIndicator::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	if (!LoadingCircle)
		return;
	if (bNewActive)
		ShowLoadingCircle();
	else
		HideLoadingCircle();
}

void UPG2ControlLoadingIndicator::Tick(float DeltaSeconds)
{
	if (!LoaderPackage)
		return;
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ContentLoader* Loader = Game ? Game->GetContentLoader() : nullptr;
	if (Loader && Loader->IsPackageLoading(LoaderPackage) && Loader->IsPackageDownloading(LoaderPackage))
	{
		ShowDownloading();
		return SetProgress(Loader->GetPackageProgress(LoaderPackage));
	}
	if (DownloadingContainer->bVisible)
		ShowLoadingCircle();
	if (!Loader || !Loader->IsPackageLoading(LoaderPackage))
		LoaderPackage = nullptr;
}
