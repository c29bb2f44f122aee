#include "Career/PG2FrameCenterBackground.h"

#include "Career/FightMode.h"
#include "Career/PG2CareerSettings.h"
#include "Career/PG2FrameFriendFights.h"
#include "Career/PG2FrameOnlineFightPlaces.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlOnlineFightRank.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/RewardLook.h"
#include "EventScreens/PG2ControlTournamentPlayerPlaceBox.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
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
	MakeGround();
	MakeOnlineFrame();
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	TitleText = MakeText(TEXT("area_text_reward_category_off"), Assets.FontHandle72);
	TitleText->SetTextColor(PaletteGold);
	SubtitleText = MakeText(TEXT("area_text_boxing_night_on"), Assets.FontHandle40);
	BiographyTitle = MakeText(TEXT("area_text_biography"), Assets.FontHandle52);
	BiographyTitle->SetText(GetText(TEXT("BIOGRAPHY")));
	StoryText = MakeText(TEXT("area_text_story_description"), Assets.FontHandle40, true);
	for (const TCHAR* Area : {TEXT("area_icon_leaves_3"), TEXT("area_icon_leaves_4")})
	{
		UTWHUDImage* Laurel = UTWHUDImage::Create(this, Area, Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold")));
		Laurel->bFlipX = Laurels.IsEmpty();
		Laurels.Add(Laurel);
	}
	for (int32 Index = 0; Index < MostRewards; ++Index)
	{
		RewardIcons.Add(UTWHUDImage::Create(this, TEXT("area_icon_prize_on")));
		RewardTexts.Add(MakeText(TEXT("area_text_reward_name_on"), Assets.FontHandle40, true));
	}
	for (int32 Index = 0; Index < MostSlots; ++Index)
	{
		constexpr int32 FirstBoss = 4;
		const bool bBoss = Index >= FirstBoss;
		UTWHUDImage* Slot = UTWHUDImage::Create(this, bBoss ? TEXT("area_boss_slot") : TEXT("area_opponent_slot_1"));
		const FVector2D Area = Slot->GetSize();
		Slot->SetSize(FVector2D(0.8f * Area.Y));
		Slot->SetPositionY(Slot->GetPosition().Y + 0.1f * Area.Y);
		Slots.Add(Slot);
	}
	SearchCircle = UPG2ControlLoadingIndicator::Create(this, TEXT("area_loading_circle"));
	SearchText = MakeText(TEXT("area_text_searching_opponent"), Assets.FontHandle52);
	SearchText->SetText(GetText(TEXT("SEARCHING_OPPONENT")));
	SearchTimeText = MakeText(TEXT("area_text_estimated_time"), Assets.FontHandle40);
	FriendFights = UPG2FrameFriendFights::Create(this);
	OnlinePlaces = UPG2FrameOnlineFightPlaces::Create(this);
	TournamentLogo = UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon_boxer"));
	TournamentPlace = UPG2ControlTournamentPlayerPlaceBox::Create(this, true);
	LeagueText = MakeText(TEXT("area_league_category"), Assets.FontHandle72);
	LeagueText->SetTextColor(PaletteGold);
	LeagueBelt = UTWHUDImage::Create(this, TEXT("area_icon_belt"));
	GroupText = MakeText(TEXT("area_text_group_of_division"), Assets.FontHandle52);
	LeagueBar = UPG2ControlFillBar::Create(this, TEXT("area_division_progress_bar"), true);
	MakeRank();
	HideModeParts();
}

void UPG2FrameCenterBackground::MakeGround()
{
	UTWHUDImage* Left = UTWHUDImage::Create(this, TEXT("career_event_background_1"));
	UTWHUDImage* Right = UTWHUDImage::Create(this, TEXT("career_event_background_2"));
	for (UTWHUDImage* Half : {Left, Right})
		Half->ScaleWidthByHUDFactor();
	// They meet at a whole pixel. Otherwise the ring shines through between them.
	Right->SetAbsolutePosition(FMath::RoundToFloat(Right->GetAbsolutePosition().X), Right->GetAbsolutePosition().Y);
	Left->SetSize({Right->GetPosition().X - Left->GetPosition().X, Left->GetSize().Y});
}

void UPG2FrameCenterBackground::MakeOnlineFrame()
{
	constexpr FLinearColor Inside = PaletteGold.CopyWithNewOpacity(0.12f), Clear = PaletteGold.CopyWithNewOpacity(0.0f);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	OnlineFrame = UTWHUDObject::Create(this);
	UPG2ControlRectangle* Glow =
		UPG2ControlRectangle::Create(OnlineFrame, TEXT("area_onlinefights_tile_glow"), PaletteGold);
	Glow->ScaleWidthByHUDFactor();
	Glow->SetVerticalGradient(Inside, Clear);
	UPG2ControlRectangle* Stroke =
		UPG2ControlRectangle::Create(OnlineFrame, TEXT("area_onlinefights_tile_stroke"), PaletteGold);
	// On the ground's own frame, or there would be two.
	const UTWHUDObject *First = Children[0], *Last = Children[1];
	Stroke->SetPosition(First->GetPosition());
	Stroke->SetSize(Last->GetPosition() + Last->GetSize() - First->GetPosition());
	Stroke->OutlineThickness = FMath::Max(6.0f * Owner->UIScale, 2.0f);
	UTWHUDImage* Ground = UTWHUDImage::Create(OnlineFrame, TEXT("prefight_condition_bg"));
	const UTWHUDImage* Icon = UTWHUDImage::Create(Ground, TEXT("Top_bar_lifeline_icon"));
	OnlineCost = UTWHUDTextBox::Create(Ground, TEXT("area_text_condition_points"), FString(),
		{.Font = Assets.FontHandle72, .Alignment = TBA_Right | TBA_Middle});
	OnlineCost->AlignToX(Icon, 0.0f, 1.1f);
}

void UPG2FrameCenterBackground::ShowOnlineFrame(bool bShown, int32 Cost)
{
	OnlineFrame->SetActive(bShown);
	OnlineCost->Parent->SetActive(Cost > 0);
	OnlineCost->SetText(FString::FromInt(Cost));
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

void UPG2FrameCenterBackground::HideModeParts()
{
	TArray<UTWHUDObject*> Parts = GetLeagueParts();
	Parts.Append({BiographyTitle, FriendFights, SearchCircle, SearchText, SearchTimeText, OnlinePlaces, TournamentLogo,
		TournamentPlace});
	for (UTWHUDObject* Part : Parts)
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

void UPG2FrameCenterBackground::SetCareerEvent(const FString& Title, const FCareerEventSettings& Event, int32 Opponent,
	const TArray<FString>& Rewards, bool bCompleted)
{
	HideModeParts();
	SetStoryTitle(Title);
	const bool bOffline = Owner->GetGameInstance<UPG2GameInstance>()->IsOfflineMode();
	// There, luck chooses one of them each time.
	const int32 Count = bOffline ? 1 : Event.Opponents.Num();
	ShowSlots(Count > 1 ? Count : 0);
	SetSelectedSlot(Opponent);
	SubtitleText->SetText(bCompleted ? GetText(TEXT("COMPLETED_POST"))
			: Count > 1 ? GetText(TEXT("DEFEAT_N_OPPONENTS")).Replace(TEXT("<X>"), *FString::FromInt(Count))
						: FString());

	// Some have a story that is worth telling.
	const FFightMode& Mode = FFightMode::Of(Event.EventType);
	const FString Name = Event.Opponents.IsValidIndex(Opponent) ? Event.Opponents[Opponent].Name : FString();
	const FString Story = FText::FromKey(TEXT("BIOGRAPHIES"), Name, FString()).ToString();
	StoryText->SetText(bOffline ? ::GetText(TEXT("ERRORMESSAGES"), TEXT("YOU CAN ONLY PLAY QUICK FIGHT"))
			: Count > 1			? FString()
								: Story);
	StoryText->ApplyLayout(GetLayoutOwner()->LayoutsArray, StoryText->Layout.Name);
	const bool bBiography = Mode.bBoss && !StoryText->GetText().IsEmpty();
	BiographyTitle->SetActive(bBiography);
	SubtitleText->SetActive(!bBiography || bCompleted);
	// The biography has its place; nothing is left to win there.
	SubtitleText->SetPositionY(
		bBiography ? GetRewardTop(*RewardTexts[0]) : SubtitleText->GetLayoutRelativePosition(SubtitleText->Layout).Y);
	ShowRewards(Rewards);
}

void UPG2FrameCenterBackground::SetTutorialFight(int32 Number)
{
	const UPG2ControllerFlexTutorials* Scripts = UPG2ControllerFlexTutorials::Get();
	if (const FFlexTutorial* Scripted = Scripts ? Scripts->FindTutorial(Number) : nullptr)
		return SetNotice(GetText(TEXT("TUTORIAL")), Scripted->DisplayName, Scripted->DisplayDescription);
	struct FLesson
	{
		const TCHAR* NameKey;
		int32 TextNumber;
	};
	// Named as the cards have them that lead to the lessons. The sixth and the seventh teach the same.
	constexpr FLesson Lessons[] = {{TEXT("BASIC_TUTORIAL_2"), 1}, {TEXT("ADVANCED_TUTORIAL_3"), 2},
		{TEXT("EXPERT_TUTORIAL_1"), 3}, {TEXT("BASIC_TUTORIAL_1"), 9}, {TEXT("ADVANCED_TUTORIAL_2"), 5},
		{TEXT("EXPERT_TUTORIAL_2"), 6}, {TEXT("EXPERT_TUTORIAL_3"), 6}, {TEXT("ADVANCED_TUTORIAL_1"), 8}};
	if (Number < 1 || Number > GetArrayCount(Lessons))
		return SetNotice(GetText(TEXT("TUTORIAL")), FString(), FString());
	const FLesson& Lesson = Lessons[Number - 1];
	const FString TextKey = FString::Printf(TEXT("BOXERS_PRESENTATION_TUTORIAL_%d"), Lesson.TextNumber);
	SetNotice(
		GetText(TEXT("TUTORIAL")), ::GetText(TEXT("TUTORIAL"), Lesson.NameKey), ::GetText(TEXT("TUTORIAL"), TextKey));
}

void UPG2FrameCenterBackground::SetNotice(const FString& Title, const FString& Subtitle, const FString& Text)
{
	HideModeParts();
	SetStoryTitle(Title);
	SubtitleText->SetActive(true);
	SubtitleText->SetPositionY(SubtitleText->GetLayoutRelativePosition(SubtitleText->Layout).Y);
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
	SetNotice(FString(), FString(), FString());
	LeagueText->SetText(GetCareerMedal(League.Tier));
	LeagueBelt->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(League.GetBadge()), false, true);
	GroupText->SetText(
		bTop ? FString() : GetText(TEXT("CAREER_GROUP")).Replace(TEXT("<X>"), *FString::FromInt(League.Division)));
	const int32 Needed = League.GetNextThreshold() - League.MinPoints;
	LeagueBar->SetFillValue(0,
		bTop || Needed <= 0 ? UPG2ControlFillBar::Full
							: static_cast<float>(Points - League.MinPoints) / static_cast<float>(Needed));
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
	return {LeagueText, LeagueBelt, GroupText, LeagueBar, Rank};
}

void UPG2FrameCenterBackground::SetSearch(int32 Seconds)
{
	SetNotice(FString(), FString(), FString());
	SearchCircle->SetActive(true);
	SearchText->SetActive(true);
	SearchTimeText->SetActive(Seconds >= 0);
	SearchTimeText->SetText(GetText(TEXT("ESTIMATED_TIME")).Replace(TEXT("<X>"), *FString::FromInt(Seconds)));
}

void UPG2FrameCenterBackground::SetFriendsBeaten(const UPG2ControllerFriends& Friends)
{
	SetNotice(FString(), FString(), FString());
	FriendFights->Show(Friends);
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
	SetNotice(FString(), FString(), FString());
	OnlinePlaces->Show(Title, Record, RegionalName);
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
	// Many are smaller, and stand closer together.
	const float UsualStep = 100.0f * Owner->UIScale;
	const float Step = FMath::Min(UsualStep, 0.94f * Size.X / static_cast<float>(FMath::Max(SlotsInUse, 1)));
	SlotScale = Step / UsualStep;
	for (int32 Index = 0; Index < MostSlots; ++Index)
	{
		Slots[Index]->SetActive(Index < SlotsInUse);
		const float Margin = (Step - Slots[Index]->GetSize().X) / 2.0f;
		Slots[Index]->SetPositionX(GetRowStart(Size.X, SlotsInUse, Step) + Margin + Step * static_cast<float>(Index));
	}
}

float UPG2FrameCenterBackground::GetRewardTop(const UTWHUDObject& Part) const
{
	const bool bStory = SlotsInUse == 0 && !StoryText->GetText().IsEmpty();
	return Part.GetLayoutRelativePosition(Part.Layout).Y + (bStory ? 0.21f * Size.Y : 0.0f);
}

void UPG2FrameCenterBackground::SetSelectedSlot(int32 Index)
{
	constexpr float SelectedScale = 1.33f;
	constexpr FLinearColor Waiting(1.0f, 1.0f, 1.0f, 0.35f);
	SelectedSlot = Index;
	for (int32 Slot = 0; Slot < SlotsInUse; ++Slot)
	{
		const bool bBeaten = Slot < SelectedSlot, bSelected = Slot == SelectedSlot, bLast = Slot == SlotsInUse - 1;
		Slots[Slot]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(
			bBeaten ? TEXT("IT_carrer_boxer_gold_icon") : TEXT("IT_carrer_boxer_silver_icon")));
		Slots[Slot]->SetColor(bBeaten ? FLinearColor::White
				: bLast				  ? PaletteRed
				: bSelected			  ? FLinearColor::White
									  : Waiting);
		Slots[Slot]->SetImageScale(SlotScale * (bSelected ? SelectedScale : 1.0f));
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
		RewardTexts[Index]->SetPosition({Start, GetRewardTop(*RewardTexts[Index])});
		RewardTexts[Index]->SetSize({Step, RewardTexts[Index]->GetSize().Y});
		// A single one has all the room between the laurels, which a belt needs.
		const FVector2D IconSize = RewardIcons[Index]->Layout.Size * FVector2D(Count == 1 ? 1.8f : 1.0f, 1.0f);
		RewardIcons[Index]->SetSize(IconSize);
		RewardIcons[Index]->SetPosition({Start + (Step - IconSize.X) / 2.0f, GetRewardTop(*RewardIcons[Index])});
		ShowReward(Index, Rewards[Index]);
	}
	for (UTWHUDImage* Laurel : Laurels)
	{
		Laurel->SetActive(Count == 1);
		Laurel->SetPositionY(GetRewardTop(*Laurel));
	}
}

void UPG2FrameCenterBackground::ShowReward(int32 Index, const FString& Reward)
{
	const FRewardLook Look = FRewardLook::Find(Reward);
	RewardTexts[Index]->SetText(Look.GetCaption());
	RewardIcons[Index]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(Look.SmallIcon), false, true);
}
