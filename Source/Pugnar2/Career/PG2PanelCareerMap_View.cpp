#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CloudRenderer.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDLine.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTouch.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2ControllerShopInventory.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
/** Units of the design. */
const FVector2D TileSize(1024.0f, 1024.0f);
const FVector2D TileGrid(2.0f, 1.0f);
const FVector2D WorldPlace(0.5f, 0.5f);
/** Between the bars at the top and at the bottom. */
constexpr float ViewCentreY = 0.476f;
}

FVector2D UPG2PanelCareerMap::GetMapPixels() const
{
	return TileGrid * TileSize * MapViewScale;
}

FVector2D UPG2PanelCareerMap::GetViewCentre() const
{
	return Size * FVector2D(0.5f, ViewCentreY);
}

FVector2D UPG2PanelCareerMap::GetScreenPlace(const FVector2D& MapPlace) const
{
	return GetViewCentre() + (MapPlace - MapTranslate) * GetMapPixels();
}

float UPG2PanelCareerMap::GetWorldScale() const
{
	// All continents are seen; what is left of the screen is sea.
	constexpr float Margin = 1.12f;
	return Margin * Size.X / (TileGrid * TileSize).X;
}

float UPG2PanelCareerMap::GetChapterScale(int32 Chapter) const
{
	const FCareerChapterSettings* Settings = ControllerCareer->GetChapterInfo(FMath::Max(Chapter, 0));
	return (Settings ? Settings->MapZoom : 1.0f) * MapScale;
}

FVector2D UPG2PanelCareerMap::GetChapterPlace(int32 Chapter) const
{
	const FCareerChapterSettings* Settings = ControllerCareer->GetChapterInfo(FMath::Max(Chapter, 0));
	return Settings ? Settings->MapPosition : WorldPlace;
}

void UPG2PanelCareerMap::Arrange()
{
	if (!MapRoot)
		return;
	if (std::exchange(bStageIconsDirty, false))
		RefreshStageIcons();
	PlaceMap();
}

void UPG2PanelCareerMap::PlaceMap()
{
	MapRoot->SetSize(GetMapPixels());
	MapRoot->SetPosition(GetScreenPlace(FVector2D()));
	for (int32 Index = 0; Index < BackgroundTiles.Num(); ++Index)
	{
		// Half a pixel more closes the gap between the two.
		BackgroundTiles[Index]->SetSize(TileSize * MapViewScale + FVector2D(0.5f));
		BackgroundTiles[Index]->SetPosition(FVector2D(TileSize.X * MapViewScale * static_cast<float>(Index), 0.0f));
	}
	// Clouds know the screen, not the map.
	Clouds->SetPosition(-MapRoot->GetPosition());
	PlaceStages();
	PlaceChapters();
}

void UPG2PanelCareerMap::PlaceStages()
{
	const FVector2D Pixels = GetMapPixels();
	for (const FCareerMapStageIcon& Icon : StageIcons)
	{
		Icon.Group->SetPosition(Icon.Place * Pixels - Icon.Group->GetSize() / 2.0f);
		Icon.Group->Scale = FVector2D(StageIconScale);
	}
	for (const FCareerMapPath& Path : StagePaths)
		PlaceLine(Path.Line, Path.From * Pixels, Path.To * Pixels,
			ControllerCareer->IsStageUnlocked(Path.Chapter, Path.TargetStage));

	// He stands on the upper edge of the stage, and breathes.
	const float Height = 96.0f * Owner->UIScale * StageIconScale;
	const float Bob = 6.0f * Owner->UIScale * FMath::Sin(ZoomTime * PI);
	PlayerAvatar->SetPosition(
		AvatarMapPosition * Pixels - PlayerAvatar->GetSize() / 2.0f - FVector2D(0.0f, Height + Bob));
	PlayerAvatar->bVisible = !bIntroActive && !bZoomingIn && !bZoomingOut && SelectedChapter == CurrentChapter;
}

void UPG2PanelCareerMap::PlaceLine(UTWHUDLine* Line, const FVector2D& From, const FVector2D& To, bool bOpen) const
{
	const FVector2D Low(FMath::Min(From.X, To.X), FMath::Min(From.Y, To.Y));
	Line->SetPosition(Low);
	Line->SetSize(FVector2D(FMath::Abs(To.X - From.X), FMath::Abs(To.Y - From.Y)));
	const float Unit = Owner->UIScale;
	Line->DashLength = 18.0f * Unit;
	Line->SetLine(From - Low, To - Low, GetAssets()->WhitePixelImage, (bOpen ? 9.0f : 6.0f) * Unit,
		bOpen ? PaletteLightOrange : PaletteGrey70.CopyWithNewOpacity(0.55f), FVector2D(3.0f * Unit));
}

void UPG2PanelCareerMap::PlaceChapters()
{
	// Wide screens end before the world does.
	constexpr float Lowest = 0.76f;
	const auto GetPlace = [this](int32 Chapter)
	{
		const FVector2D Place = GetScreenPlace(ControllerCareer->GetChapterInfo(Chapter)->LogoMapPosition);
		return FVector2D(Place.X, FMath::Min(Place.Y, Lowest * Size.Y));
	};
	for (int32 Chapter = 0; Chapter < Chapters.Num(); ++Chapter)
	{
		const FVector2D Place = GetPlace(Chapter);
		Chapters[Chapter].Button->SetPosition(Place - Chapters[Chapter].Button->GetSize() / 2.0f);
		if (Chapter > 0)
			PlaceLine(
				Chapters[Chapter - 1].Link, GetPlace(Chapter - 1), Place, ControllerCareer->IsChapterUnlocked(Chapter));
	}
}

void UPG2PanelCareerMap::DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	DrawDarkness(Drawer, DrawPosition, StageZoomFadeout * DrawAlpha);
}

void UPG2PanelCareerMap::SetZoomProgress(float Progress)
{
	// First the chapters' buttons fade, then the map comes nearer.
	constexpr float FadePart = 0.33f;
	const float Nearness = FMath::Clamp((Progress - FadePart) / (1.0f - FadePart), 0.0f, 1.0f);
	const float WorldAlpha = FMath::Clamp(1.0f - Progress / FadePart, 0.0f, 1.0f);
	const float Far = GetWorldScale(), Near = GetChapterScale(CurrentChapter);
	const float Turn = FMath::Sin(Nearness * PI / 2.0f);
	MapViewScale = FMath::Lerp(Far, Near, Nearness * Nearness * Nearness);
	MapTranslate = FMath::Lerp(WorldPlace, GetChapterPlace(CurrentChapter), Turn * Turn * Turn);
	StageIconScale = MapViewScale / Near;
	SetStageAlpha([&](int32 Chapter) { return Chapter == CurrentChapter ? Nearness * Nearness : 0.0f; });

	ChapterButtonsRoot->Alpha = WorldAlpha;
	ChapterButtonsRoot->bVisible = WorldAlpha > 0.0f;
	ChapterButtonsRoot->bInputEnabled = WorldAlpha == 1.0f;
	MapRoot->bInputEnabled = Nearness == 1.0f;
	ChapterTitle.Shadow->Alpha = Nearness;
	PreviousChapterTitle.Shadow->Alpha = 0.0f;
}

void UPG2PanelCareerMap::LookAtSelectedChapter()
{
	CurrentChapter = TargetChapter = SelectedChapter;
	PreviousChapter = INDEX_NONE;
	bBusy = bZoomingIn = bZoomingOut = false;
	ZoomTime = SelectionGlowTime = 0.0f;
	ChapterHintText->Alpha = 0.0f;
	SetZoomProgress(bIntroActive ? 0.0f : 1.0f);
	LastMapTranslate = MapTranslate;
	if (std::exchange(StageZoomFadeout, 0.0f) > 0.0f)
		GetHUD()->TweenManager->AddOrReplaceTween(this, TEXT("StageZoomFadeout"), &StageZoomFadeout, 1.0f, 0.0f,
			{.Duration = 0.3f, .Method = InterpolationMethod_Smoothstep});
}

void UPG2PanelCareerMap::SetStageAlpha(TFunctionRef<float(int32)> GetAlpha)
{
	const auto Set = [&](UTWHUDObject* Object, int32 Chapter)
	{
		Object->Alpha = GetAlpha(Chapter);
		Object->bVisible = Object->bInputEnabled = Object->Alpha > 0.0f;
	};
	for (const FCareerMapStageIcon& Icon : StageIcons)
		Set(Icon.Group, Icon.Chapter);
	for (const FCareerMapPath& Path : StagePaths)
		Set(Path.Line, Path.Chapter);
}

void UPG2PanelCareerMap::StartZoomIn(int32 Chapter)
{
	CurrentChapter = TargetChapter = Chapter;
	PreviousChapter = INDEX_NONE;
	bZoomingIn = bBusy = true;
	ZoomTime = 0.0f;
	SetChapterLogo(ChapterTitle, Chapter);
}

void UPG2PanelCareerMap::ChapterFadeOut()
{
	if (bBusy || bIntroActive)
		return;
	HideLesson();
	StopTravelling();
	RefreshWorldMap();
	bZoomingOut = bBusy = true;
	ZoomTime = 0.0f;
	HideChapterHint(0.0f);
}

void UPG2PanelCareerMap::HideChapterHint(float Delay)
{
	// It may just be coming.
	Owner->TweenManager->RemoveTweens(this, TEXT("ChapterFadeIn"));
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("ChapterFadeOut"), &ChapterHintText->Alpha,
		ChapterHintText->Alpha, 0.0f, {.Duration = 1.0f, .Delay = Delay, .Method = InterpolationMethod_Smoothstep});
}

void UPG2PanelCareerMap::TickZoom()
{
	if (!bZoomingIn && !bZoomingOut)
		return;
	const float Progress = FMath::Clamp(ZoomTime, 0.0f, 1.0f);
	SetZoomProgress(bZoomingIn ? Progress : 1.0f - Progress);
	if (ZoomTime < 1.0f)
		return;
	const bool bArrived = bZoomingIn;
	bIntroActive = bZoomingOut;
	bBusy = bZoomingIn = bZoomingOut = false;
	RefreshBottomBar();
	if (!bArrived)
		return;
	OnMapMoveFinished(nullptr, NAME_None);
	if (GetMenuTutorialStep() == MapTutorial::TapChapter)
		return SelectIntroChapter(CurrentChapter);
	UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	if (Offers && !GetHUD()->CheckPopupVisible())
		Offers->ShowTriggerOffer(GetCareer()->IsSecondTableActive() ? EOfferTrigger::CareerNightChapterSelect
																	: EOfferTrigger::ChapterSelect);
}

void UPG2PanelCareerMap::GoToChapter(int32 Chapter, float Duration, float Delay)
{
	const int32 Step = GetMenuTutorialStep();
	const UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	// Whoever knows another shop already may look around.
	const bool bNewcomer = Shop && Shop->GetStoreTutorialStep() == ESITS_01_MenuInfo;
	if (Step == MapTutorial::BeforeFirstStage || Step == MapTutorial::TapFirstStage || (bNewcomer && IsSentToShop()))
		return;
	const int32 Count = Chapters.Num();
	const int32 Wanted = Chapter >= Count ? 0 : Chapter < 0 ? Count - 1 : Chapter;
	if (Wanted == TargetChapter)
		return;
	HideLesson();
	InterfaceSound::Play(TEXT("CUE_GUI_MapSlide"));
	SetChapterLogo(PreviousChapterTitle, CurrentChapter);
	SetChapterLogo(ChapterTitle, Wanted);
	PreviousChapter = CurrentChapter;
	CurrentChapter = TargetChapter = Wanted;

	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	const FTWHUDTweenRun Run{.Duration = Duration, .Delay = Delay, .Method = InterpolationMethod_Smoothstep};
	FTWHUDTweenRun Move = Run;
	Move.OnFinished.BindUObject(this, &UPG2PanelCareerMap::OnMapMoveFinished);
	Tweens.AddTween(this, TEXT("MapTranslatePosition"), &MapTranslate, MapTranslate, GetChapterPlace(Wanted), Move);
	Tweens.AddTween(this, TEXT("MapViewScale"), &MapViewScale, MapViewScale, GetChapterScale(Wanted), Run);
	Tweens.AddTween(this, TEXT("FadeChapterStages"),
		TDelegate<void(float)>::CreateUObject(this, &UPG2PanelCareerMap::FadeChapterStages), 0.0f, 1.0f,
		{.Duration = Duration, .Delay = Delay});
	if (ControllerCareer->IsChapterUnlocked(Wanted))
		HideChapterHint(Delay);
	// The one goes before the other comes.
	constexpr float FadePart = 0.75f;
	ChapterTitle.Shadow->Alpha = 0.0f;
	PreviousChapterTitle.Shadow->Alpha = 1.0f;
	Tweens.AddOrReplaceTween(this, TEXT("ChapterLogo1Alpha"), &ChapterTitle.Shadow->Alpha, 0.0f, 1.0f,
		{.Duration = FadePart * Duration,
			.Delay = Delay + (1.0f - FadePart) * Duration,
			.Method = InterpolationMethod_SmoothstepIn});
	Tweens.AddOrReplaceTween(this, TEXT("ChapterLogo2Alpha"), &PreviousChapterTitle.Shadow->Alpha, 1.0f, 0.0f,
		{.Duration = FadePart * Duration, .Delay = Delay, .Method = InterpolationMethod_SmoothstepOut});
}

void UPG2PanelCareerMap::FadeChapterStages(float Progress)
{
	SetStageAlpha(
		[&](int32 Chapter) {
			return Chapter == CurrentChapter ? Progress : Chapter == PreviousChapter ? 1.0f - Progress : 0.0f;
		});
}

bool UPG2PanelCareerMap::IsTravelling() const
{
	return Owner->TweenManager->FindTween(this, TEXT("MapTranslatePosition"));
}

void UPG2PanelCareerMap::StopTravelling()
{
	for (const TCHAR* Tween : {TEXT("MapTranslatePosition"), TEXT("MapViewScale"), TEXT("FadeChapterStages"),
			 TEXT("ChapterLogo1Alpha"), TEXT("ChapterLogo2Alpha")})
		Owner->TweenManager->RemoveTweens(this, Tween);
}

void UPG2PanelCareerMap::OnMapMoveFinished(UObject* Target, FName TweenName)
{
	bStageIconsDirty = true;
	if (!ControllerCareer->IsChapterUnlocked(CurrentChapter))
	{
		UTWHUDTweenManager& Tweens = *Owner->TweenManager;
		Tweens.AddOrReplaceTween(this, TEXT("ChapterFadeIn"), &ChapterHintText->Alpha, ChapterHintText->Alpha, 1.0f,
			{.Duration = 0.5f, .Method = InterpolationMethod_Smoothstep});
		Tweens.AddOrReplaceTween(this, TEXT("ChapterFadeOut"), &ChapterHintText->Alpha, 1.0f, 0.0f,
			{.Duration = 1.0f, .Delay = 4.0f, .Method = InterpolationMethod_Smoothstep});
	}
}

void UPG2PanelCareerMap::OnTouchEnded(const FFocusHandle& Touch)
{
	const FVector2D Movement = Touch.Position - Touch.StartPosition;
	if (bBusy || bIntroActive || Movement.Size() <= Size.X / 24.0f || IsTravelling())
		return;
	// The map follows the finger: away from the chapter that the finger points at.
	const int32 Count = Chapters.Num();
	const int32 Next = (CurrentChapter + 1) % Count, Previous = (CurrentChapter + Count - 1) % Count;
	const auto GetTurn = [&](int32 Chapter)
	{
		return FMath::Abs(
			PG2Utils::GetAngleBetween2D(Movement, GetChapterPlace(Chapter) - GetChapterPlace(CurrentChapter)));
	};
	GoToChapter(GetTurn(Previous) < GetTurn(Next) ? Next : Previous, 1.25f);
}
