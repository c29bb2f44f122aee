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
constexpr FLinearColor TileTop(0.045f, 0.065f, 0.12f, 0.92f);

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
		if (Number < 1 || Number > ControllerCareer->GetStageCount(Chapter, true))
			continue;
		const int32 Target = Number - 1;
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
	// At the icon's corner also on wide screens, where the next town's name would cover it.
	Icon.PercentShadow->AnchorLeftToParentLayout();
	Icon.PercentText->AnchorLeftToParentLayout();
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
	// The areas are where the group is until it goes to its town.
	MakeFriends(Icon);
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
	const TCHAR* const Area = GetContinent(Chapter).ButtonArea;
	FCareerMapChapter& Parts = Chapters[Chapter];
	Parts.Button = UTWHUDButton::Create(ChapterButtonsRoot, Area);
	Parts.Button->Name = *FString::Printf(TEXT("CareerWorldMapButton_%d"), Chapter);
	Parts.Button->OnReleased.AddWeakLambda(this, [this, Chapter](UTWHUDButton*) { OnChapterReleased(Chapter); });
	Parts.Logo = UTWHUDImage::Create(Parts.Button, Area);
	UTWHUDTextBox* NameText =
		UTWHUDTextBox::Create(Parts.Logo, NAME_None, ControllerCareer->GetChapterInfo(Chapter)->Name,
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	PlaceName(NameText, Parts.Logo);
	Parts.Padlock =
		UTWHUDImage::Create(Parts.Button, TEXT("area_padlock_icon"), GetAssets()->GetImageId(TEXT("IT_icon_klodka")));
	Parts.Padlock->AlignToParent({0.5f, 1.075f}, {0.5f, 0.5f});
	Parts.PercentText = UTWHUDTextBox::Create(Parts.Button, TEXT("area_text_value"), TEXT("100%"),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	Parts.PercentText->AlignToParent({0.5f, 1.05f}, {0.5f, 0.5f});
}

void UPG2PanelCareerMap::PlaceName(UTWHUDTextBox* NameText, const UTWHUDImage* Logo)
{
	constexpr float Height = 0.36f;
	NameText->SetSize(Logo->GetSize() * FVector2D(1.0f, Height));
	NameText->AlignToParent({0.5f, 0.55f}, {0.5f, 0.5f});
}

FCareerMapTitle UPG2PanelCareerMap::MakeTitle()
{
	FCareerMapTitle Title;
	Title.Shadow = UTWHUDImage::Create(this, NAME_None);
	Title.Shadow->SetColor(PaletteBlack.CopyWithNewOpacity(0.5f));
	Title.Logo = UTWHUDImage::Create(Title.Shadow, NAME_None);
	Title.NameText = UTWHUDTextBox::Create(
		Title.Logo, NAME_None, FString(), {.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	return Title;
}

void UPG2PanelCareerMap::SetChapterLogo(const FCareerMapTitle& Title, int32 Chapter) const
{
	const FVector2D ShadowOffset(4.0f * MapScale);
	Title.Shadow->ApplyLayout(LayoutsArray, GetContinent(Chapter).TitleArea);
	Title.Shadow->SetPosition(Title.Shadow->GetPosition() + ShadowOffset);
	Title.Logo->SetSize(Title.Shadow->GetSize());
	Title.Logo->SetPosition(-ShadowOffset);
	for (UTWHUDImage* Picture : {Title.Shadow, Title.Logo})
		Picture->SetImageIndex(GetChapterLogo(Chapter));
	Title.NameText->SetText(ControllerCareer->GetChapterInfo(Chapter)->Name);
	PlaceName(Title.NameText, Title.Logo);
}

void UPG2PanelCareerMap::MakeTitles()
{
	ChapterTitle = MakeTitle();
	PreviousChapterTitle = MakeTitle();
	PreviousChapterTitle.Shadow->Alpha = 0.0f;
	// Its shadow carries it.
	const auto MakeHint = [this](UTWHUDObject* On, const FLinearColor& Color)
	{
		UTWHUDTextBox* Hint = UTWHUDTextBox::Create(On, TEXT("area_text_chapter_number"),
			GetText(TEXT("CAREER"), TEXT("TO_CONTINUE_LAST_CONTINENT")),
			{.Font = GetAssets()->FontHandle72, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
		// The buttons at the edges need the rest.
		constexpr float Part = 0.74f;
		Hint->SetPositionX(Hint->GetPosition().X + 0.5f * (1.0f - Part) * Hint->GetSize().X);
		Hint->SetSize(Hint->GetSize() * FVector2D(Part, 1.0f));
		return Hint;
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
