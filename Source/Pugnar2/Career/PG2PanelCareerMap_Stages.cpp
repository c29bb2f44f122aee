#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2FrameCareerMapButtons.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Customization/BoxerPortrait.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2ControllerOptions.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2VipManager.h"

namespace
{
/** What a stage shows: closed, open, and all won. */
enum EMedal
{
	Locked,
	Silver,
	Gold,
	MedalCount
};
struct FIconRow
{
	const TCHAR* Items[MedalCount];
};
// By ECareerMapIconType.
constexpr FIconRow IconRows[] = {
	{{TEXT("IT_carrer_gloves_locked_icon"), TEXT("IT_carrer_gloves_silver_icon"), TEXT("IT_carrer_gloves_gold_icon")}},
	{{TEXT("IT_carrer_boxer_locked_icon"), TEXT("IT_carrer_boxer_silver_icon"), TEXT("IT_carrer_boxer_gold_icon")}},
	{{TEXT("IT_carrer_cup_locked_icon"), TEXT("IT_carrer_cup_silver_icon"), TEXT("IT_carrer_cup_gold_icon")}},
	{{TEXT("IT_carrer_ring_silver_locked"), TEXT("IT_carrer_ring_silver_icon"), TEXT("IT_carrer_ring_gold_icon")}},
};

int32 GetPercent(int32 Part, int32 Whole)
{
	return Whole > 0 ? Part * 100 / Whole : 0;
}
}

FCareerMapStageIcon* UPG2PanelCareerMap::FindIcon(int32 Chapter, int32 Stage)
{
	return StageIcons.FindByPredicate(
		[=](const FCareerMapStageIcon& Icon) { return Icon.Chapter == Chapter && Icon.Stage == Stage; });
}

int32 UPG2PanelCareerMap::GetStagePercent(int32 Chapter, int32 Stage) const
{
	int32 Won = 0, Fights = 0;
	for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
	{
		Won += GetCareer()->GetStageTierProgress(Chapter, Stage, Tier);
		Fights += GetCareer()->GetTierFightCount(Chapter, Stage, Tier);
	}
	return GetPercent(Won, Fights);
}

int32 UPG2PanelCareerMap::GetChapterPercent(int32 Chapter) const
{
	return GetPercent(GetCareer()->GetChapterProgress(Chapter), ControllerCareer->GetChapterMaxProgress(Chapter));
}

static const TCHAR* GetLogoState(int32 Percent, bool bUnlocked)
{
	if (Percent >= 100)
		return TEXT("gold");
	if (Percent >= 50)
		return TEXT("silver");
	if (Percent >= 1)
		return TEXT("bronze");
	return bUnlocked ? TEXT("active") : TEXT("locked");
}

static FLinearColor GetMedalColor(int32 Percent)
{
	if (Percent >= 100)
		return {0.9961f, 0.8549f, 0.3569f};
	if (Percent >= 50)
		return {0.7961f, 0.7961f, 0.7843f};
	return Percent >= 1 ? FLinearColor(0.8157f, 0.5098f, 0.1922f) : PaletteWhite;
}

const FCareerMapContinent& UPG2PanelCareerMap::GetContinent(int32 Chapter)
{
	static constexpr FCareerMapContinent Continents[] = {
		{TEXT("s_america"), TEXT("area_s_america_maplogo_silver"), TEXT("South_America_logo")},
		{TEXT("australia"), TEXT("area_australia_maplogo_gold"), TEXT("Australia_logo")},
		{TEXT("asia"), TEXT("area_asia_maplogo_locked"), TEXT("Asia_logo")},
		{TEXT("europe"), TEXT("area_europe_maplogo_gold"), TEXT("Europe_logo")},
		{TEXT("n_america"), TEXT("area_n_america_maplogo_locked"), TEXT("North_America_logo")},
	};
	return Continents[FMath::Clamp(Chapter, 0, static_cast<int32>(std::size(Continents)) - 1)];
}

int32 UPG2PanelCareerMap::GetChapterLogo(int32 Chapter) const
{
	const TCHAR* const State = GetLogoState(GetChapterPercent(Chapter), ControllerCareer->IsChapterUnlocked(Chapter));
	return GetAssets()->GetImageId(FString::Printf(TEXT("IT_%s_maplogo_%s"), GetContinent(Chapter).Name, State));
}

void UPG2PanelCareerMap::RefreshStageIcons()
{
	for (FCareerMapStageIcon& Icon : StageIcons)
		RefreshStageIcon(Icon);
	SetChapterLogo(ChapterTitle, CurrentChapter);
}

void UPG2PanelCareerMap::RefreshStageIcon(FCareerMapStageIcon& Icon)
{
	const bool bOpen = ControllerCareer->IsStageUnlocked(Icon.Chapter, Icon.Stage);
	const int32 Percent = GetStagePercent(Icon.Chapter, Icon.Stage);
	const EMedal Medal = !bOpen ? Locked : Percent >= 100 ? Gold : Silver;
	constexpr const TCHAR* Frames[] = {TEXT("IT_carrer_stage_name_frame_locked"),
		TEXT("IT_carrer_stage_name_frame_silver"), TEXT("IT_carrer_stage_name_frame_gold")};
	Icon.Stars = GetCareer()->GetStageProgress(Icon.Chapter, Icon.Stage);
	Icon.Icon->SetImageIndex(GetAssets()->GetImageId(IconRows[static_cast<int32>(Icon.IconType)].Items[Medal]));
	Icon.NameFrame->SetImageIndex(GetAssets()->GetImageId(Frames[Medal]));
	const TArray<FEventOpponent>& Boxers = ControllerCareer->GetStageData(Icon.Chapter, Icon.Stage, 1).Opponents;
	// By that number the player is told where something opens.
	const FCareerStageSettings& Stage = ControllerCareer->GetStageInfo(Icon.Chapter, Icon.Stage);
	Icon.NameText->SetText(Icon.Portrait && !Boxers.IsEmpty()
			? Boxers[0].DisplayName
			: FString::Printf(TEXT("%d. %s"), Stage.ProgressNumber, *Stage.StageTag.Replace(TEXT("\\n"), TEXT(" "))));
	// Long names have longer frames, as small letters can't be read.
	constexpr float UsualLength = 15.0f;
	const float Stretch = FMath::Max(1.0f, static_cast<float>(Icon.NameText->GetText().Len()) / UsualLength);
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Icon.NameFrame), static_cast<UTWHUDObject*>(Icon.NameText)})
	{
		Part->SetSize(Part->Layout.Size * FVector2D(Stretch, 1.0f));
		Part->AlignToX(Icon.Icon, 0.5f, 0.5f);
	}
	// By night, somebody else waits there.
	if (Icon.Portrait && !Boxers.IsEmpty() && Icon.Chapter == CurrentChapter)
	{
		PlacePortrait(Icon);
		BoxerPortrait::Show(*Icon.Portrait, Boxers[0], UPG2CareerMenuStageOpponentTileWidget::GetPortrait(Boxers[0]));
	}
	if (Icon.Portrait)
		Icon.Portrait->SetColor(bOpen ? FLinearColor::White : PaletteMidGrey);
	Icon.NameFrame->SetColor(bOpen ? FLinearColor::White : PaletteMidGrey);
	Icon.NameText->SetTextColor(bOpen ? PaletteBlack : PaletteGrey70);
	Icon.PercentText->SetText(FString::Printf(TEXT("%d%%"), Percent));
	Icon.PercentText->SetTextColor(Medal == Gold ? PaletteGold : PaletteWhite);
	Icon.PercentText->bVisible = Icon.PercentShadow->bVisible = bOpen;
	Icon.Glow->bVisible = bOpen && Medal != Gold;
	Icon.Focus->bVisible = Icon.Chapter == SelectedChapter && Icon.Stage == SelectedStage;
}

void UPG2PanelCareerMap::RefreshWorldMap()
{
	for (int32 Chapter = 0; Chapter < Chapters.Num(); ++Chapter)
	{
		FCareerMapChapter& Parts = Chapters[Chapter];
		const bool bOpen = ControllerCareer->IsChapterUnlocked(Chapter);
		const int32 Percent = GetChapterPercent(Chapter);
		Parts.Logo->SetImageIndex(GetChapterLogo(Chapter));
		Parts.PercentText->SetText(FString::Printf(TEXT("%d%%"), Percent));
		Parts.PercentText->SetTextColor(GetMedalColor(Percent));
		Parts.PercentText->bVisible = bOpen;
		Parts.Padlock->bVisible = !bOpen;
	}
	EventButtons->Refresh();
}

void UPG2PanelCareerMap::OnProfileReplaced()
{
	if (!ControllerCareer)
		return;
	// By day or by night, and where the player was last there
	ApplyCareerTableLook();
	const FFighterCareerProgress& Progress = GetPlayerProfile()->GetCurrentFighter()->Career;
	SelectOpenStage(Progress.CurrentChapter, Progress.CurrentStage);
	AvatarMapPosition = GetStageFocusPoint(SelectedChapter, SelectedStage);
	bAvatarWalking = false;
	RefreshWorldMap();
	UpdateBottomBarBadges();
	// What is being taught may have been learnt there.
	EndPremiumStageLesson();
	StopSendingToShop();
	if (IntroTime >= 0.0f)
	{
		IntroTime = -1.0f;
		bBusy = false;
		SetZoomProgress(1.0f);
	}
	if (bCarouselOpen)
		RefreshCarousel();
	else
		ShowMenuTutorialStep();
}

int32 UPG2PanelCareerMap::GetLastUnlockedStage(int32 Chapter) const
{
	for (int32 Stage = ControllerCareer->GetStageCount(Chapter, true) - 1; Stage > 0; --Stage)
	{
		if (!ControllerCareer->GetStageInfo(Chapter, Stage).IsSideEvent()
			&& ControllerCareer->IsStageUnlocked(Chapter, Stage))
			return Stage;
	}
	return 0;
}

void UPG2PanelCareerMap::SelectStage(int32 Chapter, int32 Stage)
{
	SelectedChapter = Chapter >= 0 && Chapter < Chapters.Num() ? Chapter : 0;
	SelectedStage = Stage >= 0 && Stage < ControllerCareer->GetStageCount(SelectedChapter, true) ? Stage : 0;
	FFighterCareerProgress& Progress = GetPlayerProfile()->GetCurrentFighter()->Career;
	Progress.CurrentChapter = static_cast<int8>(SelectedChapter);
	Progress.CurrentStage = static_cast<int8>(SelectedStage);
	bStageIconsDirty = true;
}

void UPG2PanelCareerMap::SelectOpenStage(int32 Chapter, int32 Stage)
{
	// What was chosen in the one career may be closed in the other.
	while (Chapter > 0 && !ControllerCareer->IsChapterUnlocked(Chapter))
		Stage = GetLastUnlockedStage(--Chapter);
	SelectStage(Chapter, ControllerCareer->IsStageUnlocked(Chapter, Stage) ? Stage : GetLastUnlockedStage(Chapter));
}

FVector2D UPG2PanelCareerMap::GetStageFocusPoint(int32 Chapter, int32 Stage) const
{
	return ControllerCareer->GetStageInfo(Chapter, Stage).MapPosition;
}

void UPG2PanelCareerMap::OnChapterReleased(int32 Chapter)
{
	if (bZoomingIn || bZoomingOut)
		return;
	HideLesson();
	StartZoomIn(Chapter);
	if (!ControllerCareer->IsChapterUnlocked(Chapter))
		return;
	SelectStage(Chapter, GetLastUnlockedStage(Chapter));
	AvatarMapPosition = GetStageFocusPoint(SelectedChapter, SelectedStage);
	bAvatarWalking = false;
}

void UPG2PanelCareerMap::OnStageReleased(UTWHUDObject* Sender)
{
	if (bBusy || bIntroActive || IsSentToShop())
		return;
	const FCareerMapStageIcon* Pressed = StageIcons.FindByPredicate(
		[&](const FCareerMapStageIcon& Icon)
		{
			return Icon.Button == Sender && Icon.Chapter == CurrentChapter
				&& ControllerCareer->IsStageUnlocked(Icon.Chapter, Icon.Stage);
		});
	if (!Pressed)
		return;
	// Also for whoever closed the game before the trainer had led him here.
	if (GetMenuTutorialStep() < MapTutorial::Finished)
		FinishMenuTutorial();
	if (Pressed->IconType == ECareerMapIconType::SideEvent)
		FinishPremiumStageLesson();
	const bool bBoss = Pressed->IconType == ECareerMapIconType::Boss;
	const bool bChristmas = GetGameInstance()->GetOptionsController()->GetConfiguration().ChristmasTheme;
	InterfaceSound::Play(bBoss && bChristmas			   ? TEXT("CUE_SantaBossJingle")
			: bBoss										   ? TEXT("CUE_GUI_ADVANCE_SPECIAL_BOSS")
			: Pressed->IconType > ECareerMapIconType::Boss ? TEXT("CUE_GUI_ADVANCE_SPECIAL")
														   : TEXT("CUE_GUI_SubMenuReveal_type_A"));
	GoToStage(Pressed->Chapter, Pressed->Stage);
}

void UPG2PanelCareerMap::GoToStage(int32 Chapter, int32 Stage)
{
	if (!ControllerCareer->GetStageInfo(Chapter, Stage).IsSideEvent()
		|| GetPlayerProfile()->IsSideEventUnlocked(GetCareer()->GetPremiumStagePlace(Chapter)))
		return ZoomToStage(Chapter, Stage);
	OpenPremiumStage(Chapter, Stage);
}

void UPG2PanelCareerMap::OpenPremiumStage(int32 Chapter, int32 Stage)
{
	GetPlayerProfile()->SetSideEventIntroduced(Chapter, true);
	GetPlayerProfile()->Save();
	if (UPG2CareerPremiumStagePopupWidget* Popup = UPG2CareerPremiumStagePopupWidget::Open(
			*GetHUD(), Chapter, Stage, ECareerPremiumStagePopupMode::ECPSPM_BUY_ACCESS))
		Popup->OnAccessBought.BindWeakLambda(this, [this, Chapter, Stage] { ZoomToStage(Chapter, Stage); });
}

void UPG2PanelCareerMap::ZoomToStage(int32 Chapter, int32 Stage)
{
	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	if (Chapter == CurrentChapter && !bIntroActive)
	{
		constexpr float Step = 0.025f;
		const FVector2D Towards = (GetStageFocusPoint(Chapter, Stage) - MapTranslate).GetSafeNormal() * Step;
		const FTWHUDTweenRun Run{.Duration = 0.33f, .Method = InterpolationMethod_Smoothstep};
		Tweens.AddTween(this, TEXT("StageZoomScale"), &MapViewScale, MapViewScale, MapViewScale * 1.1f, Run);
		Tweens.AddTween(this, TEXT("StageZoomPos"), &MapTranslate, MapTranslate, MapTranslate + Towards, Run);
	}
	SelectStage(Chapter, Stage);
	bAvatarWalking = false;
	AvatarMapPosition = GetStageFocusPoint(Chapter, Stage);
	ControllerCareer->SetCurrentStage(Chapter, Stage);
	bBusy = true;
	FTWHUDTweenRun Fade{.Duration = 0.3f, .Method = InterpolationMethod_Smoothstep};
	Fade.OnFinished.BindUObject(this, &UPG2PanelCareerMap::OpenSelectedStage);
	Tweens.AddOrReplaceTween(this, TEXT("StageZoomFadeout"), &StageZoomFadeout, StageZoomFadeout, 1.0f, Fade);
}

void UPG2PanelCareerMap::OpenSelectedStage(UObject* Target, FName TweenName)
{
	bBusy = false;
	GetNavigation()->OpenPanel(TEXT("careerEvents"));
	// Without such a panel the player stays here.
	if (GetNavigation()->GetCurrentPanel() == this)
		StageZoomFadeout = 0.0f;
	else
		EnterTown();
}

void UPG2PanelCareerMap::EnterTown()
{
	bIntroActive = false;
	bWentToTown = true;
}

void UPG2PanelCareerMap::PlaceAvatarAfterShow(bool bAdvanceAfterWin)
{
	bAvatarWalking = bAdvanceAfterWin;
	AvatarMapPosition = GetStageFocusPoint(SelectedChapter, SelectedStage);
	if (!bAdvanceAfterWin)
		return;
	constexpr float SecondsAcrossMap = 15.0f;
	AvatarWalkFrom = AvatarMapPosition;
	ControllerCareer->AdvanceToNextStage();
	SelectStage(ControllerCareer->GetCurrentChapterIndex(), ControllerCareer->GetCurrentStageIndex());
	AvatarWalkTo = GetStageFocusPoint(SelectedChapter, SelectedStage);
	AvatarWalkDuration = SecondsAcrossMap * (AvatarWalkTo - AvatarWalkFrom).Size();
	AvatarWalkTime = 0.0f;
	if (SelectedChapter > CurrentChapter && !bIntroActive)
		GoToChapter(SelectedChapter, AvatarWalkDuration);
}

void UPG2PanelCareerMap::TickAvatar(float DeltaSeconds)
{
	if (!bAvatarWalking)
		return;
	AvatarWalkTime += DeltaSeconds;
	const float Part = AvatarWalkDuration > 0.0f ? FMath::Min(AvatarWalkTime / AvatarWalkDuration, 1.0f) : 1.0f;
	AvatarMapPosition = FMath::Lerp(AvatarWalkFrom, AvatarWalkTo, 0.5f - 0.5f * FMath::Cos(Part * PI));
	if (Part < 1.0f)
		return;
	bAvatarWalking = false;
	SelectionGlowTime = 0.0f;
}

void UPG2PanelCareerMap::TickStages()
{
	for (const FCareerMapStageIcon& Icon : StageIcons)
	{
		Icon.Glow->Scale = FVector2D(1.1f + 0.05f * FMath::Cos(PI * ZoomTime));
		Icon.Glow->Alpha = 0.95f + 0.05f * FMath::Cos(PI * ZoomTime / 2.0f);
		if (!Icon.Focus->bVisible)
			continue;
		// The ring spreads and vanishes, again and again.
		const float Part = FMath::Frac(SelectionGlowTime * 0.6f);
		Icon.Focus->Alpha = bAvatarWalking ? 0.0f : FMath::Sin(PI * Part);
		Icon.Focus->Scale = FVector2D(0.8f + 0.45f * FMath::Sin(PI / 2.0f * Part));
	}
}

void UPG2PanelCareerMap::UpdatePlayerAvatar()
{
	PlayerAvatar->SetPlayer(GetPlayerProfile());
	if (const UPG2VipManager* Vips = UPG2VipManager::Find(GetGameInstance()))
		PlayerAvatar->SetVipLevel(Vips->GetVipLevel());
}
