#include "Career/CareerTableSelection.h"
#include "Controls/RewardLook.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotContentCareer.h"
#include "Menu/PG2CareerCarouselMenuSlotContentCareerNight.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2CareerCarouselMenuSlotContentCareer::SetUpContent(int32 SlotIndex)
{
	SetText(MainTextRef, TEXT("ACHIEVEMENTS"), TEXT("CAREER"));
	SetText(ProgressTextRef, TEXT("CAREER"), TEXT("PROGRESS"));
	UPG2NewCareer* Career = GetCareer();
	ShowProgress(ProgressBarRef, ProgressBarValueTextRef, Career ? Career->GetCompletionRatio(false) : 0.0f);
}

void UPG2CareerCarouselMenuSlotContentCareerNight::SetUpContent(int32 SlotIndex)
{
	SetText(MainTextRef, TEXT("CAREER"), TEXT("CAREER_NIGHT"));
	SetText(ProgressTextRef, TEXT("CAREER"), TEXT("PROGRESS"));
	SetText(HardcoreTextRef, TEXT("CAREER"), TEXT("CN_HARDCORE_MODE"));
	SetText(TileRewardCompleteTextRef, TEXT("CAREER"), TEXT("COMPLETE_AND_RECEIVE"));
	UPG2NewCareer* Career = GetCareer();
	ShowProgress(ProgressBarRef, ProgressBarValueTextRef, Career ? Career->GetCompletionRatio(true) : 0.0f);
	bUnlocked = Career && Career->IsCareerNightUnlocked();
	// Nobody shall work for what the game doesn't have yet.
	if (Career && Career->IsCareerNightEnabled())
		SetText(TextUnlockRef, TEXT("CAREER"), TEXT("CN_TILE_UNLOCK"));
	else
		SetText(TextUnlockRef, TEXT("STORE"), TEXT("COMING SOON SHORT"));
	SetCollapsed(CanvasLockRef, bUnlocked);
	for (UWidget* Part : std::initializer_list<UWidget*>{ProgressTextRef, ProgressBarValueTextRef, ProgressBarRef})
		SetCollapsed(Part, !bUnlocked);
	if (Career && IsLastChapterDone(*Career))
		SetCollapsed(RewardFrameScaleBoxRef, true);
	if (GetPG2GameInstance() && GetPG2GameInstance()->GetControllerOnlineSettings())
		ShowReward();
}

bool UPG2CareerCarouselMenuSlotContentCareerNight::IsLastChapterDone(UPG2NewCareer& Career) const
{
	constexpr int32 LastChapter = 4;
	const FCareerTableSelection Selection(Career, true);
	return Career.IsChapterCompleted(LastChapter);
}

void UPG2CareerCarouselMenuSlotContentCareerNight::ShowReward()
{
	const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings();
	const auto IsBody = [](const FString& Text) { return Text.Contains(TEXT("body")); };
	FString Reward, Body;
	for (const FString& Entry : Settings->GetStringArray(TEXT("S07_T2_B1_R"), TEXT("CareerNight5")))
	{
		if (!IsBody(Entry))
			continue;
		const bool bItem = Entry.Contains(TEXT("Item"));
		Reward = bItem ? Entry : Reward;
		Body = bItem ? *PG2Utils::SplitString(Entry, TEXT(" "), true, true).FindByPredicate(IsBody) : Entry;
	}
	// Who has the boxer already gets something else.
	const FString Effective = Reward.IsEmpty() ? Reward : ChooseReward(*GetPG2GameInstance(), Reward);
	const bool bOwned = !Effective.Equals(Reward);
	const FRewardLook Look = FRewardLook::Find(Effective);
	SetText(TileRewardBoxerTextRef, bOwned ? Look.Amount : Settings->GetGlossetText(TEXT("SKINS"), Body));
	SetCollapsed(DiamondsIcon, !bOwned);
	if (bOwned)
		SetPicture(DiamondsIcon, Look.SmallIcon);
	const FString Picture = Body.IsEmpty() ? FString() : TEXT("IT_boxer_") + Body;
	if (!Picture.IsEmpty())
		SetPicture(BoxerMainReward, Picture);
	ShowBackgroundBoxers(Picture);
}

void UPG2CareerCarouselMenuSlotContentCareerNight::ShowBackgroundBoxers(const FString& MainBoxer)
{
	const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings();
	const TCHAR* const Section = TEXT("CareerNightTile");
	const FString Substitute = Settings->GetString(TEXT("DefaultOverridedBoxer"), Section, TEXT("IT_Jax_boxer"));
	const TArray<FString> Names =
		PG2Utils::SplitString(Settings->GetString(TEXT("BgBoxers"), Section), TEXT(","), true, true);
	UPG2Image* const Images[] = {BoxerBg1, BoxerBg2, BoxerBg3, BoxerBg4};
	for (int32 Index = 0; Index < FMath::Min(Names.Num(), 4); ++Index)
		SetPicture(Images[Index], Names[Index] == MainBoxer ? Substitute : Names[Index]);
}
