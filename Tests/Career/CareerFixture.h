#pragma once

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Support/PlayerFixture.h"

/** A career of two short chapters. The first has three stages and a side event, which its second stage opens. */
class FCareerFixture : public FPlayerFixture
{
protected:
	UPG2ControllerCareer* Career = nullptr;
	UPG2NewCareer* Manager = nullptr;

	void SetUp() override
	{
		FPlayerFixture::SetUp();
		SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true})"));
		SetSection(TEXT("Chapter1"), TEXT(R"({"MapPos": "0.1,0.2", "Name": "ONE",
			"S01_Config": "First,Coins 10", "S01_T1_Config": "regular", "S01_T1_B1": "PL,Adam", "S01_T1_B2": "PL,Bert",
			"S01_T2_Config": "main,2", "S01_T2_B1": "PL,Carl", "S01_T3_Config": "extra", "S01_T3_B1": "PL,Dan",
			"S02_Config": "Second", "S02_Links": "3,4", "S02_T2_B1": "PL,Emil",
			"S03_Config": "Third", "S03_T2_Config": "BossFight", "S03_T2_B1": "PL,Fred",
			"S04_Config": "Aside", "S04_T2_Config": "premium", "S04_T2_B1": "PL,Gus"})"));
		SetSection(TEXT("Chapter2"), TEXT(R"({"MapPos": "0.3", "MapZoom": 4, "S01_Config": "Fourth",
			"S01_T2_Config": "boss", "S01_T2_B1": "PL,Hugo", "S01_T2_B1_Rewards": "Coins 5"})"));
		SetSection(TEXT("Chapter3"), TEXT("{}"));
	}

	void Start()
	{
		GameInstance->InitControllers();
		Career = GameInstance->GetControllerCareer();
		Manager = Career->GetNewCareerManager();
	}

	void Win(int32 Chapter, int32 Stage) const { Manager->SetTierProgress(Chapter, Stage, 1, 1); }
};
