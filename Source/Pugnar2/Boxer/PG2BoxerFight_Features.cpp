#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

void APG2BoxerFight::SetupFeatureLocks()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	bNewComboSystemEnabled =
		!Settings || Settings->GetBool(TEXT("NewComboSystemEnabled"), TEXT("GameplaySettings"), true);

	PG2Utils::SetAllBitFlags(FeatureMask, true);
	PG2Utils::SetBitFlags(
		FeatureMask, FighterProfile && FighterProfile->GetEquippedSpecialMove(), PG2Features::SpecialMove);
}
