/*
 * Works out progress from a fighter's stored records, books what he earns and spends, and looks
 * after his face and ghost style. Earned points wait to be spent in either mode;
 * bAlternativeExperience decides whether the level moves on earning or on spending. Progress is
 * computed anew at each call, and changes to the records are passed on through the profile's own
 * event.
 */
#include "Fighter/PG2FighterProfile.h"

#include "Core/OnScreenMessages.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"

UPG2FighterProfile::UPG2FighterProfile()
{
	// The weak binding keeps the handler from running once this object is gone. The arguments go
	// on unchanged, so one listener on the profile hears all five records.
	for (FProfileChangedEvent* Event : {&BasicInfo.OnChanged, &BasicInfo.Record.OnChanged, &BasicInfo.Stats.OnChanged,
			 &Appearance.OnChanged, &Inventory.OnChanged})
		Event->AddWeakLambda(this, [this](const FProfileChangedEventArgs& Change) { OnChanged.Broadcast(Change); });
}

// --- Experience and training

float UPG2FighterProfile::GetLevelProgress() const
{
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	const int64 Experience = BasicInfo.Stats.Experience;
	// Without range values or a span the progress is 0, which also avoids dividing by zero. 30
	// into a span of 120 gives 0.25.
	const int64 Span = Ranges ? Ranges->GetLevelSpan(Experience) : 0;
	return Span > 0 ? static_cast<float>(Ranges->GetLevelProgress(Experience)) / static_cast<float>(Span) : 0.0f;
}

namespace
{

/** Only training completes a level; its bar stops just before. */
constexpr float CappedProgress = 0.9999f;

}

float UPG2FighterProfile::GetCappedLevelProgress() const
{
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	const int64 Experience = BasicInfo.Stats.Experience;
	const int64 Span = Ranges ? Ranges->GetLevelSpan(Experience) : 0;
	if (Span <= 0 || !bAlternativeExperience)
		return 0.0f;
	// Waiting points go on top of the level's progress: 40 and 50 in a span of 100 give 0.9, while
	// 40 and 70 would give 1.1 and stop at the cap.
	const int64 Progress = Ranges->GetLevelProgress(Experience) + GetModePoints();
	return FMath::Min(static_cast<float>(Progress) / static_cast<float>(Span), CappedProgress);
}

bool UPG2FighterProfile::IsLevelCapReached() const
{
	// Min returns this very constant at the cap, so the comparison is exact. In the ordinary mode
	// progress is 0 and the answer is false.
	return GetCappedLevelProgress() >= CappedProgress;
}

namespace
{
/** What the player's fighter earns also brings him on in the events. */
void TellEvents(const UPG2FighterProfile& Fighter, int32 Experience)
{
	// Opponents, ghosts and fighters outside a game instance stop here, as does an amount that
	// isn't positive.
	const UPG2GameInstance* Game = Fighter.GetTypedOuter<UPG2GameInstance>();
	if (Experience <= 0 || !Game || !Game->GetPlayerProfile()
		|| Game->GetPlayerProfile()->GetCurrentFighter() != &Fighter)
		return;
	Deeds::Tell(Game, EDeed::ExperienceGained, Experience);
	if (Game->GetControllerBoxingPass())
		Game->GetControllerBoxingPass()->AddExperience(Experience);
}
}

void UPG2FighterProfile::AddExperience(int32 Amount)
{
	// In the alternative mode AddTrainedPoints raises the level later; doing it here as well would
	// count the same points twice.
	AddModePoints(Amount);
	if (!bAlternativeExperience)
		BasicInfo.AddExperience(Amount);
	TellEvents(*this, Amount);
}

void UPG2FighterProfile::AddTrainedPoints(int32 Points)
{
	// Counted in both modes. The waiting points aren't reduced here.
	BasicInfo.Stats.TrainedPoints += Points;
	if (bAlternativeExperience)
		BasicInfo.AddExperience(Points);
}

void UPG2FighterProfile::AddModePoints(int32 Points)
{
	// Beyond 32 bits the fighter would owe experience.
	const int64 Sum = static_cast<int64>(GetModePoints()) + Points;
	// 80 taken from 50 leaves 0, and 1,000 added to 2,147,483,000 stops at 2,147,483,647.
	SetModePoints(static_cast<int32>(FMath::Clamp<int64>(Sum, 0, MAX_int32)));
}

void UPG2FighterProfile::SetStatsPercent(float Percent)
{
	// Fractions are cut off: 87.9 is kept as 87, and 130 as 100.
	BasicInfo.Stats.StatsPercent = FMath::TruncToInt(FMath::Clamp(Percent, 0.0f, GetStatsPercentMax()));
}

int32 UPG2FighterProfile::GetTrainingSlots(EFighterStat Stat) const
{
	// Statistics from TrainingCount on have no slots: they read as 0, and SetTrainingSlots ignores
	// them.
	const int32 Index = static_cast<int32>(Stat);
	return Index < FFighterStats::TrainingCount ? BasicInfo.Stats.TrainingSlots[Index] : 0;
}

void UPG2FighterProfile::SetTrainingSlots(EFighterStat Stat, int32 Slots)
{
	const int32 Index = static_cast<int32>(Stat);
	if (Index < FFighterStats::TrainingCount)
		BasicInfo.Stats.TrainingSlots[Index] = FMath::Max(Slots, 0);
}

// --- Looks

void UPG2FighterProfile::SetMorph(uint8 morphType, uint8 newMorphValue)
{
	Appearance.SetMorph(static_cast<EMorphType>(morphType), newMorphValue);
}

void UPG2FighterProfile::ResetFightDamage()
{
	// The damage values and the morph bytes are separate, so both have to be cleared or the old
	// injuries would still show.
	LeftEyeDamage = RightEyeDamage = MouthDamage = NoseDamage = 0.0f;
	bLeftEyeBroken = bRightEyeBroken = bNoseBroken = false;
	for (const EMorphType Morph :
		{EMorphType::EMT_Morph_Eye_Damage_L, EMorphType::EMT_Morph_Eye_Damage_R, EMorphType::EMT_Morph_Nose_Damage})
		Appearance.SetMorph(Morph, 0);
}

int32 UPG2FighterProfile::GetEyesColorIndex() const
{
	// Indices run from 0 to 5; a higher stored value gives 5.
	constexpr int32 LastColor = 5;
	return FMath::Min<int32>(Appearance.EyesColor, LastColor);
}

void UPG2FighterProfile::UpdateAIGhostProfile(const FGhostStyle& Fight)
{
	const auto Show = [this](const TCHAR* Moment)
	{
		const FString Text = FString::Printf(TEXT("UpdateAIGhostProfile %s %s"), Moment, *AIPersonality);
		FOnScreenMessages::Get().Add(-1, 15.0f, FColor::Cyan, Text);
	};

	// The fight has to be added before the personality is derived, or it wouldn't count. The first
	// message still shows the old text, as AIPersonality is replaced only after it.
	GhostStyle.Add(Fight);
	Show(TEXT("BEFORE"));
	AIPersonality = GhostStyle.ToAIPersonality();
	Show(TEXT("AFTER"));
}
