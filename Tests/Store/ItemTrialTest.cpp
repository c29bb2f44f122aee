#include "Core/Clock.h"
#include "Store/ItemTrial.h"
#include "Store/ShopFixture.h"

namespace
{
using EPlace = ECustomizableAppearanceType;

class ItemTrialTest : public FShopFixture
{
protected:
	const FCustomizable* Gloves = nullptr;

	void Begin(int32 Fights)
	{
		Open();
		Gloves = Items->FindItem(TEXT("rare_gloves_1"));
		ItemTrial::Start(*GetFighter(), *Gloves, Fights);
	}
	FString GetWorn() const { return GetFighter()->GetEquippedItemUID(EPlace::ECAT_Gloves); }
};
}

TEST_F(ItemTrialTest, GivesTheOldThingBackAfterSoManyFightsAndComesOnlyOnce)
{
	Begin(2);
	EXPECT_EQ(GetWorn(), TEXT("rare_gloves_1"));
	EXPECT_EQ(GetFighter()->GetItemBonusWith(EFighterStat::EFS_Strength, nullptr), Gloves->StrBonus[0]);
	ItemTrial::CountFight(*GetFighter());
	EXPECT_EQ(ItemTrial::GetFightsLeft(*GetFighter(), *Gloves), 1);
	EXPECT_EQ(GetWorn(), TEXT("rare_gloves_1"));
	ItemTrial::CountFight(*GetFighter());
	EXPECT_EQ(GetWorn(), TEXT("normal_gloves_5"));
	EXPECT_FALSE(ItemTrial::CanStart(*GetFighter(), *Gloves));
	ItemTrial::Start(*GetFighter(), *Gloves, 2);
	EXPECT_EQ(GetWorn(), TEXT("normal_gloves_5"));
}

TEST_F(ItemTrialTest, WhatWasSoldMeanwhileDoesntComeBack)
{
	Open();
	GetFighter()->EquipItem(EPlace::ECAT_Gloves, TEXT("glo_com01_01"));
	Begin(1);
	GetFighter()->RemoveInventoryItem(EPlace::ECAT_Gloves, TEXT("glo_com01_01"));
	ItemTrial::CountFight(*GetFighter());
	EXPECT_EQ(GetWorn(), TEXT("normal_gloves_5"));
}

TEST_F(ItemTrialTest, LeavesWhatWasBoughtOrPutOnMeanwhile)
{
	Begin(1);
	GetFighter()->AddInventoryItem(EPlace::ECAT_Gloves, TEXT("rare_gloves_1"));
	ItemTrial::CountFight(*GetFighter());
	EXPECT_EQ(GetWorn(), TEXT("rare_gloves_1"));

	ItemTrial::Start(*GetFighter(), *Items->FindItem(TEXT("rare_gloves_2")), 1);
	GetFighter()->EquipItem(EPlace::ECAT_Gloves, TEXT("normal_gloves_2"));
	ItemTrial::CountFight(*GetFighter());
	EXPECT_EQ(GetWorn(), TEXT("normal_gloves_2"));
}

TEST_F(ItemTrialTest, GoesOnAfterSomethingElseWasWorn)
{
	Begin(3);
	ItemTrial::CountFight(*GetFighter());
	GetFighter()->EquipItem(EPlace::ECAT_Gloves, TEXT("normal_gloves_2"));
	ItemTrial::Start(*GetFighter(), *Gloves, 3);
	EXPECT_EQ(GetWorn(), TEXT("rare_gloves_1"));
	EXPECT_EQ(ItemTrial::GetFightsLeft(*GetFighter(), *Gloves), 2);
	EXPECT_FALSE(ItemTrial::CanStart(*GetFighter(), *Gloves));
}
