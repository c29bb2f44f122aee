#include "Fighter/PG2GhostStyle.h"

void FGhostStyle::Add(const FGhostStyle& Fight)
{
	constexpr float FGhostStyle::*Shares[] = {&FGhostStyle::Aggression, &FGhostStyle::Block, &FGhostStyle::Dodge,
		&FGhostStyle::Parry, &FGhostStyle::BlockedShare, &FGhostStyle::AvoidedShare, &FGhostStyle::ParriedShare,
		&FGhostStyle::ClinchTaps};
	for (float FGhostStyle::*Share : Shares)
	{
		float& Known = this->*Share;
		const float Measured = Fight.*Share;
		if (Measured >= 0.0f)
			Known = Known < 0.0f ? Measured : (Known + Measured) * 0.5f;
	}
}

namespace
{

int32 GetDefenceLevel(float Share, bool bMaster)
{
	if (bMaster && Share > 0.75f)
		return 8;
	return Share >= 0.5f ? 5 : 2;
}

int32 GetClinchLevel(float Share)
{
	return Share < 0.003f ? 2 : Share < 0.0045f ? 5 : 8;
}

}

FString FGhostStyle::ToAIPersonality() const
{
	const bool bParries = ParriedShare >= 0.5f;
	return FString::Printf(TEXT("Core=5; Aggression=%d; Block=%d; Parry=%d; Dodge=%d; Attack=5; Clinch=5; Focus=5; "
								"KDMinigame=8; Dash=5; Side=5; ClinchMinigame=%d"),
		Aggression > 0.66f ? 8 : 5, GetDefenceLevel(Block, bParries), GetDefenceLevel(Parry, bParries),
		GetDefenceLevel(Dodge, true), GetClinchLevel(ClinchTaps));
}
