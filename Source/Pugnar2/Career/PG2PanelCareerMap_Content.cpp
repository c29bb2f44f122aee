#include "Career/PG2PanelCareerMap.h"

#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CloudRenderer.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2FrameCareerMapButtons.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDLine.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Game/PG2GameInstance.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr FLinearColor TileTop(0.045f, 0.065f, 0.12f, 0.92f), TileBottom(0.015f, 0.02f, 0.045f, 0.92f);

ECareerMapIconType GetIconType(const FCareerStageSettings& Settings, int32 Stage)
{
	if (Settings.IsBoss())
		return ECareerMapIconType::Boss;
	if (Settings.IsSideEvent())
		return ECareerMapIconType::SideEvent;
	return Stage % 2 == 0 ? ECareerMapIconType::Fight : ECareerMapIconType::Rival;
}
}

void UPG2PanelCareerMap::MakeMap()
{
	Sea = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Sea->SetSize(Size);
	MapRoot = UTWHUDObject::Create(this);
	for (const TCHAR* Tile : {TEXT("IT_career_map"), TEXT("IT_career_map2")})
	{
		BackgroundTiles.Add(UTWHUDImage::Create(MapRoot, NAME_None, GetAssets()->GetImageId(Tile)));
		BackgroundTiles.Last()->bReachesEdges = false;
	}
	Clouds = UPG2CloudRenderer::Create(MapRoot);
	MakeStages();
	MakePlayerAvatar();
}

void UPG2PanelCareerMap::MakePlayerAvatar()
{
	PlayerAvatar = UPG2ControlPlayerAvatar::Create(MapRoot, TEXT("area_avatar_player_new"));
	UPG2ControlRectangle* Rim = UPG2ControlRectangle::Create(PlayerAvatar, NAME_None, PaletteGold);
	Rim->SetSize(PlayerAvatar->GetSize() + FVector2D(6.0f));
	Rim->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Rim->SendToBack();
}

void UPG2PanelCareerMap::MakeStages()
{
	const int32 ChapterCount = ControllerCareer->GetChapterCount();
	for (int32 Chapter = 0; Chapter < ChapterCount; ++Chapter)
	{
		for (int32 Stage = 0; Stage < ControllerCareer->GetStageCount(Chapter, true); ++Stage)
			MakePaths(Chapter, Stage);
	}
	// The icons lie over all paths.
	for (int32 Chapter = 0; Chapter < ChapterCount; ++Chapter)
	{
		for (int32 Stage = 0; Stage < ControllerCareer->GetStageCount(Chapter, true); ++Stage)
			MakeStage(Chapter, Stage);
	}
}

void UPG2PanelCareerMap::MakePaths(int32 Chapter, int32 Stage)
{
	const FCareerStageSettings& Settings = ControllerCareer->GetStageInfo(Chapter, Stage);
	for (const int32 Number : Settings.UnlockedSideEvents)
	{
		const int32 Target = Number - 1;
		if (Target < 0 || Target >= ControllerCareer->GetStageCount(Chapter, true))
			continue;
		FCareerMapPath& Path = StagePaths.AddDefaulted_GetRef();
		Path.Line = UTWHUDLine::Create(MapRoot);
		Path.Chapter = Chapter;
		Path.Stage = Stage;
		Path.TargetStage = Target;
		Path.From = Settings.MapPosition;
		Path.To = ControllerCareer->GetStageInfo(Chapter, Target).MapPosition;
	}
}

void UPG2PanelCareerMap::MakeStage(int32 Chapter, int32 Stage)
{
	const FCareerStageSettings& Settings = ControllerCareer->GetStageInfo(Chapter, Stage);
	FCareerMapStageIcon& Icon = StageIcons.AddDefaulted_GetRef();
	Icon.Chapter = Chapter;
	Icon.Stage = Stage;
	Icon.IconType = GetIconType(Settings, Stage);
	Icon.Place = Settings.MapPosition;

	Icon.Group = UTWHUDObject::Create(MapRoot, TEXT("area_stage_icon"));
	Icon.Group->bUseRenderTransform = true;
	Icon.Shadow = UTWHUDImage::Create(Icon.Group, TEXT("map_event_shadow_event"));
	Icon.Glow = UTWHUDImage::Create(Icon.Group, TEXT("map_event_glow"));
	Icon.Focus = UTWHUDImage::Create(Icon.Group, TEXT("map_focus"));
	for (UTWHUDImage* Pulsing : {Icon.Glow, Icon.Focus})
		Pulsing->bUseRenderTransform = true;
	Icon.Icon = UTWHUDImage::Create(Icon.Group, TEXT("area_stage_icon"));
	if (Icon.IconType == ECareerMapIconType::SideEvent)
		MakePremiumBoxer(Icon);
	Icon.PercentShadow = UPG2ControlRectangle::Create(Icon.Group, TEXT("area_career_percent_shadow"), TileTop);
	Icon.PercentText = UTWHUDTextBox::Create(Icon.Group, TEXT("area_text_percent"), TEXT("0%"),
		{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered});
	Icon.NameFrame = UTWHUDImage::Create(Icon.Group, TEXT("area_stage_name_frame"));
	Icon.NameText = UTWHUDTextBox::Create(Icon.Group, TEXT("area_text_stage_name"), FString(),
		{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteWhite});
	// Long names use the frame to its edges.
	constexpr float FramePart = 0.89f;
	Icon.NameText->SetSize({FramePart * Icon.NameFrame->GetSize().X, Icon.NameText->GetSize().Y});
	Icon.NameText->SetPositionX(
		Icon.NameFrame->GetPosition().X + (1.0f - FramePart) / 2.0f * Icon.NameFrame->GetSize().X);

	Icon.Button = UTWHUDButton::Create(Icon.Group, TEXT("area_stage_icon"));
	Icon.Button->Name = *FString::Printf(TEXT("CareerContinentMapButton_%d_%d"), Chapter, Stage);
	Icon.Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton* Sender) { OnStageReleased(Sender); });
}

void UPG2PanelCareerMap::MakePremiumBoxer(FCareerMapStageIcon& Icon)
{
	const FVector2D Place = Icon.Icon->GetPosition(), IconSize = Icon.Icon->GetSize();
	const auto MakePicture = [&](const TCHAR* Item, const FVector2D& Middle, const FVector2D& PictureSize)
	{
		UTWHUDImage* Picture = UTWHUDImage::Create(Icon.Group, NAME_None);
		Picture->SetSize(IconSize * PictureSize);
		Picture->SetPosition(Place + IconSize * (Middle - PictureSize * 0.5f));
		Picture->SetImageIndex(GetAssets()->GetImageId(Item), false, true);
		return Picture;
	};
	const FCareerEventSettings& Fight = ControllerCareer->GetStageData(Icon.Chapter, Icon.Stage, 1);
	if (Fight.Opponents.IsEmpty())
		return;
	MakePicture(TEXT("IT_spotlight"), {0.04f, 0.3f}, {0.3f, 0.7f});
	MakePicture(TEXT("IT_spotlight"), {0.96f, 0.3f}, {0.3f, 0.7f})->bFlipX = true;
	Icon.Portrait = UTWHUDImage::Create(Icon.Group, NAME_None);
	PlacePortrait(Icon);
	const FString Portrait = UPG2CareerMenuStageOpponentTileWidget::GetPortrait(Fight.Opponents[0]);
	Icon.Portrait->SetImageIndex(GetAssets()->GetImageId(Portrait), false, true);
	MakePicture(TEXT("IT_icon_filmstrip"), {-0.16f, 0.93f}, {0.22f, 0.28f});
	MakePicture(TEXT("IT_icon_filmstrip"), {1.16f, 0.93f}, {0.22f, 0.28f})->bFlipX = true;
}

void UPG2PanelCareerMap::PlacePortrait(const FCareerMapStageIcon& Icon)
{
	const FVector2D Middle(0.5f, 0.38f), Part(1.0f, 0.9f);
	Icon.Portrait->SetSize(Icon.Icon->GetSize() * Part);
	Icon.Portrait->SetPosition(Icon.Icon->GetPosition() + Icon.Icon->GetSize() * (Middle - Part * 0.5f));
}

void UPG2PanelCareerMap::MakeChapters()
{
	ChapterButtonsRoot = UTWHUDObject::Create(this);
	ChapterButtonsRoot->SetSize(Size);
	const int32 Count = ControllerCareer->GetChapterCount();
	Chapters.SetNum(Count);
	for (int32 Chapter = 0; Chapter + 1 < Count; ++Chapter)
		Chapters[Chapter].Link = UTWHUDLine::Create(ChapterButtonsRoot);
	for (int32 Chapter = 0; Chapter < Count; ++Chapter)
		MakeChapter(Chapter);
}

void UPG2PanelCareerMap::MakeChapter(int32 Chapter)
{
	const float Unit = Owner->UIScale;
	const FVector2D CardSize = FVector2D(400.0f, 262.0f) * Unit;
	FCareerMapChapter& Parts = Chapters[Chapter];
	Parts.Button = UTWHUDButton::Create(ChapterButtonsRoot);
	Parts.Button->Name = *FString::Printf(TEXT("CareerWorldMapButton_%d"), Chapter);
	Parts.Button->SetSize(CardSize);
	Parts.Button->OnReleased.AddWeakLambda(this, [this, Chapter](UTWHUDButton*) { OnChapterReleased(Chapter); });

	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(Parts.Button, NAME_None, TileTop);
	Face->SetVerticalGradient(TileTop, TileBottom);
	Face->SetSize(CardSize);
	Parts.Edge = UPG2ControlRectangle::Create(Parts.Button, NAME_None, PaletteGold);
	Parts.Edge->SetSize({CardSize.X, FMath::Max(6.0f * Unit, 2.0f)});

	Parts.Logo = UTWHUDImage::Create(Parts.Button, NAME_None);
	Parts.Logo->SetPosition(CardSize * FVector2D(0.06f, 0.09f));
	Parts.Logo->SetSize(CardSize * FVector2D(0.88f, 0.52f));
	Parts.Padlock = UTWHUDImage::Create(Parts.Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_klodka")));
	Parts.Padlock->AlignToParent({0.5f, 0.35f}, {0.5f, 0.5f});

	const FString Name = ControllerCareer->GetChapterInfo(Chapter)->Name;
	Parts.NameText = MakeText(Parts.Button, CardSize * FVector2D(0.04f, 0.62f), CardSize * FVector2D(0.92f, 0.18f),
		GetAssets()->FontHandle40, TBA_Centered, PaletteWhite);
	Parts.NameText->SetText(Name);
	Parts.PercentText = MakeText(Parts.Button, CardSize * FVector2D(0.04f, 0.79f), CardSize * FVector2D(0.92f, 0.18f),
		GetAssets()->FontHandle40, TBA_Centered, PaletteGold);
}

UTWHUDTextBox* UPG2PanelCareerMap::MakeText(UTWHUDObject* Parent, const FVector2D& Place, const FVector2D& TextSize,
	int32 Font, int32 Alignment, const FLinearColor& Color) const
{
	UTWHUDTextBox* Text =
		UTWHUDTextBox::Create(Parent, NAME_None, FString(), {.Font = Font, .Alignment = Alignment, .Color = Color});
	Text->SetSize(TextSize);
	Text->SetPosition(Place);
	return Text;
}

void UPG2PanelCareerMap::MakeHeader()
{
	const float Unit = Owner->UIScale;
	ChapterHeader = UTWHUDObject::Create(this);
	ChapterHeader->SetPosition(FVector2D(40.0f, 170.0f) * Unit);
	const FVector2D HeaderSize = FVector2D(720.0f, 150.0f) * Unit;
	ChapterHeader->SetSize(HeaderSize);
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(ChapterHeader, NAME_None, TileTop);
	Face->SetHorizontalGradient(TileTop, TileTop.CopyWithNewOpacity(0.0f));
	Face->SetSize(HeaderSize);
	UPG2ControlRectangle::Create(ChapterHeader, NAME_None, PaletteGold)
		->SetSize({FMath::Max(8.0f * Unit, 2.0f), HeaderSize.Y});

	ChapterLogo = UTWHUDImage::Create(ChapterHeader, NAME_None);
	ChapterNameText = MakeText(ChapterHeader, FVector2D(230.0f, 14.0f) * Unit, FVector2D(480.0f, 76.0f) * Unit,
		GetAssets()->FontHandle72, TBA_Left | TBA_Middle, PaletteWhite);
	ChapterProgressText = MakeText(ChapterHeader, FVector2D(230.0f, 90.0f) * Unit, FVector2D(480.0f, 46.0f) * Unit,
		GetAssets()->FontHandle40, TBA_Left | TBA_Middle, PaletteGold);
	// Its shadow carries it.
	const auto MakeHint = [this](UTWHUDObject* On, const FLinearColor& Color)
	{
		return UTWHUDTextBox::Create(On, TEXT("area_text_chapter_number"),
			GetText(TEXT("CAREER"), TEXT("TO_CONTINUE_LAST_CONTINENT")),
			{.Font = GetAssets()->FontHandle72, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
	};
	ChapterHintText = MakeHint(this, PaletteBlack.CopyWithNewOpacity(0.5f));
	const FVector2D ShadowOffset = FVector2D(4.0f * MapScale);
	MakeHint(ChapterHintText, PaletteWhite)->SetPosition(-ShadowOffset);
	ChapterHintText->SetPosition(ChapterHintText->GetPosition() + ShadowOffset);
	ChapterHintText->Alpha = 0.0f;
}

void UPG2PanelCareerMap::MakeMiniHub()
{
	MiniHub = UTWHUDObject::Create(this);
	MiniHub->SetSize(Size);
	EventButtons = UPG2FrameCareerMapButtons::Create(MiniHub);
	EventButtons->OnCareerSwitched.BindUObject(this, &UPG2PanelCareerMap::SwitchToOtherCareer);
}

void UPG2PanelCareerMap::MakeTutorial()
{
	IntroTextFrame = UTWHUDButton::Create(this);
	IntroTextFrame->Name = TEXT("MapIntroFlight");
	IntroTextFrame->SetSize(Size);
	IntroTextFrame->SetActive(false);
	IntroTextFrame->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { IntroTime < 0.0f ? OnTutorialTextTapped() : EndIntro(); });
	TutorialText = UPG2ControlTutorialText::Create(this);
	TutorialText->Ground = 1.0f;
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	TutorialText->TapToSkip->Name = TEXT("MapIntroTextButton");
	TutorialText->TapToSkip->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnTutorialTextTapped(); });
}
