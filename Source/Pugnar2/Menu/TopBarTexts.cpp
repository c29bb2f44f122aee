#include "Menu/TopBarTexts.h"

#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

FString TopBarTexts::GetLevel(const UPG2PlayerProfile& Profile)
{
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	const FString Level = GetText(TEXT("INGAME"), TEXT("INGLEVEL")) + TEXT(" ") + FString::FromInt(Fighter->GetLevel());
	// It won't grow by itself: what he has learnt waits in the gym, where a tap leads.
	return Fighter->IsLevelCapReached() ? Level + TEXT("  ") + GetText(TEXT("TRAINING"), TEXT("LEVEL UP")) : Level;
}

FString TopBarTexts::GetCondition(UPG2PlayerProfile& Profile)
{
	return Profile.HasUnlimitedCondition()
		? FString()
		: FString::Printf(TEXT("%d/%d"), Profile.GetCondition(), Profile.GetMaxCondition());
}

FString TopBarTexts::GetUnlimitedTime(UPG2PlayerProfile& Profile)
{
	const int64 Seconds = Profile.HasUnlimitedCondition() ? Profile.GetEnergyUnlimitedSecondsLeft() : 0;
	return Seconds > 0 ? PG2Utils::FormatTimeSpan(false, false, TEXT(":"), static_cast<float>(Seconds)) : FString();
}
