#pragma once

#include "Core/String.h"

/** An experiment that goes on: those who take part get other settings than everybody else. */
struct FPG2ABTest
{
	FString Id;
	/** Keeps its players but takes no new ones. */
	bool bFrozen = false;
	bool bTargetNewUsers = false;
	/** Its settings take the place of whole sections instead of being written over them. */
	bool bReplaceConfigs = false;
	/** The likelier it is chosen. */
	float Audience = 0.0f;
	/** For each group of players how large it is, and its sections: "ShopConfig,OffersConfig/V2". */
	TArray<int32> TreatmentWeights;
	TArray<FString> Treatments;
};
