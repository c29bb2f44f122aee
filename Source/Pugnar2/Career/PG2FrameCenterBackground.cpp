#include "Career/PG2FrameCenterBackground.h"

#include "Career/FightMode.h"
#include "Career/PG2CareerSettings.h"
#include "Career/PG2FrameOnlineFightPlaces.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlOnlineFightRank.h"
#include "Controls/RewardLook.h"
#include "EventScreens/PG2ControlTournamentPlayerPlaceBox.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2ControllerFlexTutorials.h"

namespace
{
const TCHAR* const Texts = TEXT("CAREER");

FString GetText(const FString& Key)
{
	return ::GetText(Texts, Key);
}

/** Where the parts of a row of boxes begin when it stands in the middle. */
float GetRowStart(float Width, int32 Count, float Step)
{
	return (Width - static_cast<float>(Count) * Step) / 2.0f;
}
}

void UPG2FrameCenterBackground::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, TEXT("area_fight"));
	ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(this);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	TitleText = MakeText(TEXT("area_text_reward_category_off"), Assets.FontHandle72);
	TitleText->SetTextColor(PaletteGold);
	SubtitleText = MakeText(TEXT("area_text_boxing_night_on"), Assets.FontHandle40);
	SubtitleText->SetPositionY(SubtitleText->GetPosition().Y + 0.02f * Size.Y);
	StoryText = MakeText(TEXT("area_text_biography_description"), Assets.FontHandle40, true);
	for (const TCHAR* Area : {TEXT("area_icon_leaves_3"), TEXT("area_icon_leaves_4")})
	{
		UTWHUDImage* Laurel = UTWHUDImage::Create(this, Area, Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold")));
		Laurel->bFlipX = Laurels.IsEmpty();
		Laurels.Add(Laurel);
	}
	for (int32 Index = 0; Index < MostRewards; ++Index)
	{
		RewardIcons.Add(UTWHUDImage::Create(this, TEXT("area_icon_prize_on")));
		RewardTexts.Add(MakeText(TEXT("area_text_reward_on"), Assets.FontHandle40, true));
	}
	for (int32 Index = 0; Index < MostSlots; ++Index)
	{
		UTWHUDImage* Slot = UTWHUDImage::Create(this, TEXT("area_opponent_slot_1"));
		Slot->SetSize(FVector2D(Slot->GetSize().Y, Slot->GetSize().Y));
		Slots.Add(Slot);
	}
	SearchCircle = UPG2ControlLoadingIndicator::Create(this, TEXT("area_loading_circle"));
	OnlinePlaces = UPG2FrameOnlineFightPlaces::Create(this);
	TournamentLogo = UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon_boxer"));
	TournamentPlace = UPG2ControlTournamentPlayerPlaceBox::Create(this, true);
	LeagueBelt = UTWHUDImage::Create(this, TEXT("area_icon_belt"));
	GroupText = MakeText(TEXT("area_text_group_of_division"), Assets.FontHandle52);
	LeagueBar = UPG2ControlFillBar::Create(this, TEXT("area_division_progress_bar"), true);
	MakeRank();
	HideOnlineParts();
}

void UPG2FrameCenterBackground::MakeRank()
{
	const TCHAR* const Rating = TEXT("Rating");
	const TCHAR* const Change = TEXT("Change");
	const FLayoutData Points = UTWHUDAssets::FindLayout(Parent->LayoutsArray, TEXT("area_text_ammount_of_points"));
	const FVector2D Corner(GetAbsolutePosition().X, Points.Position.Y);
	UTWHUDObject* Holder = UTWHUDObject::Create(this);
	for (const auto& [Name, From, To] : {std::tuple(Rating, 0.0f, 0.56f), std::tuple(Change, 0.62f, 1.0f)})
	{
		FLayoutData& Area = Holder->LayoutsArray.AddDefaulted_GetRef();
		Area.Name = Name;
		Area.Position = Corner + FVector2D(Size.X * From, 0.0f);
		Area.Size = {Size.X * (To - From), Points.Size.Y};
	}
	Rank = UPG2ControlOnlineFightRank::Create(Holder, Rating, Change, Change, 0, 0, FString());
}

void UPG2FrameCenterBackground::HideOnlineParts()
{
	SearchCircle->SetActive(false);
	OnlinePlaces->SetActive(false);
	TournamentLogo->SetActive(false);
	TournamentPlace->SetActive(false);
	for (UTWHUDObject* Part : GetLeagueParts())
		Part->SetActive(false);
}

UTWHUDTextBox* UPG2FrameCenterBackground::MakeText(const TCHAR* Area, int32 Font, bool bWordWrap)
{
	return UTWHUDTextBox::Create(this, Area, FString(), {.Font = Font, .bWraps = bWordWrap, .Alignment = TBA_Centered});
}

void UPG2FrameCenterBackground::SetStoryTitle(const FString& Title)
{
	TitleText->SetText(Title);
}

void UPG2FrameCenterBackground::SetSubtitle(const FString& Subtitle)
{
	SubtitleText->SetText(Subtitle);
}

void UPG2FrameCenterBackground::SetCareerEvent(const FString& Title, const FCareerEventSettings& Event, int32 Opponent,
	const TArray<FString>& Rewards, bool bCompleted)
{
	HideOnlineParts();
	SetStoryTitle(Title);
	const int32 Count = Event.Opponents.Num();
	ShowSlots(Count > 1 ? Count : 0);
	SetSelectedSlot(Opponent);
	SubtitleText->SetText(bCompleted ? GetText(TEXT("COMPLETED_POST"))
			: Count > 1 ? GetText(TEXT("DEFEAT_N_OPPONENTS")).Replace(TEXT("<X>"), *FString::FromInt(Count))
						: GetText(TEXT("ONE_FIGHT")));

	// Some have a story that is worth telling.
	const FString Name = Event.Opponents.IsValidIndex(Opponent) ? Event.Opponents[Opponent].Name : FString();
	const FString Story = FText::FromKey(TEXT("BIOGRAPHIES"), Name, FString()).ToString();
	StoryText->SetText(Count > 1			 ? FString()
			: Story.IsEmpty() && !bCompleted ? GetText(FFightMode::Of(Event.EventType).StakeKey)
											 : Story);
	const float Top = 0.76f * Size.Y;
	StoryText->SetPositionY(Top);
	StoryText->SetSize({StoryText->GetSize().X, 0.22f * Size.Y});
	ShowRewards(Rewards);
}

void UPG2FrameCenterBackground::SetTutorialFight(int32 Number)
{
	const UPG2ControllerFlexTutorials* Scripts = UPG2ControllerFlexTutorials::Get();
	if (const FFlexTutorial* Scripted = Scripts ? Scripts->FindTutorial(Number) : nullptr)
		return SetNotice(GetText(TEXT("TUTORIAL")), Scripted->DisplayName, Scripted->DisplayDescription);
	const FString Key = FString::Printf(TEXT("BOXERS_PRESENTATION_TUTORIAL_%d"), Number);
	// As the cards have them that lead to the lessons.
	constexpr const TCHAR* Lessons[] = {TEXT("BASIC_TUTORIAL_2"), TEXT("ADVANCED_TUTORIAL_3"),
		TEXT("EXPERT_TUTORIAL_1"), TEXT("BASIC_TUTORIAL_1"), TEXT("ADVANCED_TUTORIAL_2"), TEXT("EXPERT_TUTORIAL_2"),
		TEXT("EXPERT_TUTORIAL_3"), TEXT("ADVANCED_TUTORIAL_1")};
	const bool bNamed = Number >= 1 && Number <= GetArrayCount(Lessons);
	SetNotice(
		GetText(TEXT("TUTORIAL")), bNamed ? GetText(Lessons[Number - 1]) : FString(), GetText(TEXT("TUTORIAL"), Key));
}

void UPG2FrameCenterBackground::SetNotice(const FString& Title, const FString& Subtitle, const FString& Text)
{
	HideOnlineParts();
	SetStoryTitle(Title);
	SubtitleText->SetText(Subtitle);
	ShowSlots(0);
	ShowRewards({});
	StoryText->SetText(Text);
	StoryText->SetPositionY(0.4f * Size.Y);
	StoryText->SetSize({StoryText->GetSize().X, 0.5f * Size.Y});
}

void UPG2FrameCenterBackground::SetLeague(const FPVPLeague& League, int32 Points, int32 PointsBefore)
{
	constexpr uint8 TopTier = 4;
	const bool bTop = League.Tier >= TopTier;
	SetNotice(GetCareerMedal(League.Tier), FString(), FString());
	LeagueBelt->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(League.GetBadge()), false, true);
	GroupText->SetText(
		bTop ? FString() : GetText(TEXT("CAREER_GROUP")).Replace(TEXT("<X>"), *FString::FromInt(League.Division)));
	const int32 Needed = League.GetNextThreshold() - League.MinPoints;
	// A whole number would be an empty bar of the next level.
	LeagueBar->SetFillValue(
		0, bTop || Needed <= 0 ? 0.9999f : static_cast<float>(Points - League.MinPoints) / static_cast<float>(Needed));
	Rank->SetValues(Points, PointsBefore, TEXT(" ") + GetText(TEXT("CAREER_POINTS")), true);
	// Alone, it stands in the middle.
	if (Points == PointsBefore)
	{
		Rank->RatingText->SetSize({Size.X, Rank->RatingText->GetSize().Y});
		Rank->RatingText->SetAlignment(TBA_Centered);
	}
	for (UTWHUDObject* Part : GetLeagueParts())
		Part->SetActive(true);
}

TArray<UTWHUDObject*> UPG2FrameCenterBackground::GetLeagueParts() const
{
	return {LeagueBelt, GroupText, LeagueBar, Rank};
}

void UPG2FrameCenterBackground::SetSearch(const FString& Title, const FString& Text)
{
	SetNotice(Title, FString(), Text);
	// Below the circle
	StoryText->SetPositionY(0.7f * Size.Y);
	StoryText->SetSize({StoryText->GetSize().X, 0.2f * Size.Y});
	SearchCircle->SetActive(true);
}

void UPG2FrameCenterBackground::SetTournament(
	const FString& Logo, int32 Place, int32 Points, const UPG2PlayerProfile* Player)
{
	SetNotice(FString(), FString(), FString());
	TournamentLogo->SetActive(true);
	TournamentLogo->ShowPicture(Logo);
	TournamentPlace->SetActive(true);
	TournamentPlace->SetPlaceAndPoints(Place, Points);
	TournamentPlace->SetAvatar(Player);
}

void UPG2FrameCenterBackground::SetOnlineFightsTile(
	const FString& Title, const FOnlineFightRankingRecord& Record, const FString& RegionalName)
{
	SetNotice(Title, FString(), FString());
	OnlinePlaces->Show(Record, RegionalName);
}

FString UPG2FrameCenterBackground::GetCareerMedal(int32 Level)
{
	static const TCHAR* const Medals[] = {
		TEXT("CAREER_BRONZE"), TEXT("CAREER_SILVER"), TEXT("CAREER_GOLD"), TEXT("CAREER_PLATINUM")};
	return Level >= 1 && Level <= 4 ? GetText(Medals[Level - 1]) : FString(TEXT("Error"));
}

void UPG2FrameCenterBackground::ShowSlots(int32 Count)
{
	SlotsInUse = FMath::Min(Count, MostSlots);
	const float Step = 130.0f * Owner->UIScale;
	for (int32 Index = 0; Index < MostSlots; ++Index)
	{
		Slots[Index]->SetActive(Index < SlotsInUse);
		const float Margin = (Step - Slots[Index]->GetSize().X) / 2.0f;
		Slots[Index]->SetPositionX(GetRowStart(Size.X, SlotsInUse, Step) + Margin + Step * static_cast<float>(Index));
	}
}

void UPG2FrameCenterBackground::SetSelectedSlot(int32 Index)
{
	constexpr float SelectedScale = 1.33f;
	constexpr FLinearColor Waiting(1.0f, 1.0f, 1.0f, 0.35f);
	SelectedSlot = Index;
	for (int32 Slot = 0; Slot < SlotsInUse; ++Slot)
	{
		const bool bBeaten = Slot < SelectedSlot, bSelected = Slot == SelectedSlot;
		Slots[Slot]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(
			bBeaten ? TEXT("IT_carrer_boxer_gold_icon") : TEXT("IT_carrer_boxer_silver_icon")));
		Slots[Slot]->SetColor(bBeaten || bSelected ? FLinearColor::White : Waiting);
		Slots[Slot]->SetImageScale(bSelected ? SelectedScale : 1.0f);
	}
}

void UPG2FrameCenterBackground::ShowRewards(const TArray<FString>& Rewards)
{
	const int32 Count = FMath::Min(Rewards.Num(), MostRewards);
	const float Step = Size.X * (Count > 1 ? 0.94f / static_cast<float>(Count) : 0.55f);
	for (int32 Index = 0; Index < MostRewards; ++Index)
	{
		RewardIcons[Index]->SetActive(Index < Count);
		RewardTexts[Index]->SetActive(Index < Count);
		if (Index >= Count)
			continue;
		const float Start = GetRowStart(Size.X, Count, Step) + Step * static_cast<float>(Index);
		RewardTexts[Index]->SetPosition({Start, 0.625f * Size.Y});
		RewardTexts[Index]->SetSize({Step, 0.115f * Size.Y});
		const FVector2D IconSize(0.2f * Size.X, 0.15f * Size.Y);
		RewardIcons[Index]->SetSize(IconSize);
		RewardIcons[Index]->SetPosition({Start + (Step - IconSize.X) / 2.0f, 0.46f * Size.Y});
		ShowReward(Index, Rewards[Index]);
	}
	for (UTWHUDImage* Laurel : Laurels)
		Laurel->SetActive(Count == 1);
}

void UPG2FrameCenterBackground::ShowReward(int32 Index, const FString& Reward)
{
	const FRewardLook Look = FRewardLook::Find(Reward, nullptr);
	RewardTexts[Index]->SetText(Look.GetCaption());
	RewardIcons[Index]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(Look.SmallIcon), false, true);
}
