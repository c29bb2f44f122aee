#include "Career/PG2PanelMenuCarrierPlayerStats.h"

#include "Career/PG2PanelSingleFighterStat.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2Customizable.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/FindRow.h"
#include "Shared/PG2Countries.h"
#include "Shared/PG2Palette.h"

namespace
{
const TCHAR* FindFlag(const FString& CountryCode)
{
	const FPG2Country* Country = FindRow(PG2Countries, &FPG2Country::Code, CountryCode);
	return Country ? Country->FlagItem : PG2Countries[0].FlagItem;
}
}

void UPG2PanelMenuCarrierPlayerStats::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, TEXT("area_tile_player1"));
	ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(this);
	BaseValues.SetNum(TrainedStatCount);
	BonusValues.SetNum(TrainedStatCount);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		FrameSingleStat.Add(UPG2PanelSingleFighterStat::Create(this, static_cast<EFighterStat>(Stat)));

	UTWHUDObject* Header = UTWHUDObject::Create(this, TEXT("area_header_bar_player1"));
	Header->ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(Header);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	NameText = MakeHeaderText(Header, TEXT("area_text_name_player1"), Assets.FontHandle52);
	LevelText = MakeHeaderText(Header, TEXT("area_text_lvl_player1"), Assets.FontHandle32);
	LevelText->SetTextColor(PaletteGold);
	RecordText = MakeHeaderText(Header, TEXT("area_text_wld_player1"), Assets.FontHandle32);
	RecordText->SetTextColor(PaletteGrey70);
	OnlineFightsLine = UPG2ControlRectangle::Create(Header, TEXT("area_onlinefights_line_player1"), PaletteGold);
	OnlineFightsLine->AnchorLeftToParentLayout();
	Avatar = UPG2ControlPlayerAvatar::Create(Header, TEXT("area_avatar_player1"));
	Avatar->AnchorLeftToParentLayout();
	Flag = UTWHUDImage::Create(Header, TEXT("area_avatar_player1"), INDEX_NONE, EHOAP_LEFT);
	Flag->SetActive(false);

	SpecializationIcon = UTWHUDImage::Create(Header, NAME_None);
	SpecializationIcon->SetSize(FVector2D(0.6f * Header->GetSize().Y));
	SpecializationIcon->AlignToParent({0.96f, 0.5f}, {1.0f, 0.5f});
	SpecializationIcon->SetActive(false);
}

UTWHUDTextBox* UPG2PanelMenuCarrierPlayerStats::MakeHeaderText(UTWHUDObject* Header, const TCHAR* Area, int32 Font)
{
	return UTWHUDTextBox::Create(
		Header, Area, FString(), {.Font = Font, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
}

void UPG2PanelMenuCarrierPlayerStats::SetFighterInfo(
	const FString& Name, int32 Wins, int32 Losses, int32 Draws, int32 Knockouts, int32 Level)
{
	NameText->SetText(Name);
	RecordText->SetText(FString::Printf(TEXT("%d - %d - %d, %dKO "), Wins, Losses, Draws, Knockouts));
	LevelText->SetText(Level > 0 ? FString::Printf(TEXT("LVL %d"), Level) : FString());
	// Without a level the record moves up to where it would be.
	RecordText->SetPositionX(LevelText->GetPosition().X + (Level > 0 ? LevelText->GetSize().X : 0.0f));
}

void UPG2PanelMenuCarrierPlayerStats::SetFighterInfo(const UPG2FighterProfile& Fighter, int32 Level)
{
	SetFighterInfo(
		Fighter.GetName(), Fighter.GetWins(), Fighter.GetLosses(), Fighter.GetDraws(), Fighter.GetKnockouts(), Level);
}

void UPG2PanelMenuCarrierPlayerStats::ShowRating(int32 Rating)
{
	RecordText->SetText(FString::Printf(TEXT("%s  %d MMR"), *RecordText->GetText(), Rating));
}

void UPG2PanelMenuCarrierPlayerStats::ShowSpecialization(EFighterSpecialization Specialization)
{
	// Each is the best in one statistic.
	const int32 Stat = static_cast<int32>(Specialization) - 1;
	SpecializationIcon->SetActive(FMath::IsWithinInclusive(Stat, 0, TrainedStatCount - 1));
	if (SpecializationIcon->bActive)
		SpecializationIcon->SetImageIndex(
			UPG2HUDAssets::Get()->GetImageId(GetStatIconName(static_cast<EFighterStat>(Stat))), false, true);
}

void UPG2PanelMenuCarrierPlayerStats::ShowAvatar(const UPG2PlayerProfile* Profile)
{
	Avatar->SetPlayer(Profile);
	Avatar->SetActive(true);
	Flag->SetActive(false);
}

void UPG2PanelMenuCarrierPlayerStats::ShowFlag(const FString& CountryCode)
{
	Flag->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(FindFlag(CountryCode)), false, true);
	Flag->SetActive(true);
	Avatar->SetActive(false);
}

void UPG2PanelMenuCarrierPlayerStats::SetStats(const UPG2FighterProfile& Fighter, bool bClothesCount)
{
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		const EFighterStat Kind = static_cast<EFighterStat>(Stat);
		const int32 Total = bClothesCount ? Fighter.GetStatWithBonus(Kind) : Fighter.GetScaledStat(Kind);
		BaseValues[Stat] = FMath::Min(Fighter.GetScaledStat(Kind), Total);
		BonusValues[Stat] = Total - BaseValues[Stat];
		FrameSingleStat[Stat]->StatTotalValueBox->SetText(FString::FromInt(Total));
	}
}

void UPG2PanelMenuCarrierPlayerStats::UpdateBars(int32 ScaleMaximum)
{
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		ScaleMaximum = FMath::Max(ScaleMaximum, GetTotal(Stat));
	const float Scale = static_cast<float>(FMath::Max(ScaleMaximum, 1));
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		FrameSingleStat[Stat]->SetBar(
			static_cast<float>(BaseValues[Stat]) / Scale, static_cast<float>(BonusValues[Stat]) / Scale);
		FrameSingleStat[Stat]->ShowBoostArrow(bShowBoostArrows);
		FrameSingleStat[Stat]->SetBarBlinking(bBaseStatsBoosted);
	}
}

void UPG2PanelMenuCarrierPlayerStats::Compare(
	UPG2PanelMenuCarrierPlayerStats& Own, UPG2PanelMenuCarrierPlayerStats& Other)
{
	const auto GetColor = [](const UPG2PanelMenuCarrierPlayerStats& Tile, int32 Difference)
	{
		if (Tile.bBaseStatsBoosted)
			return PaletteGold;
		return Difference == 0 ? PaletteWhite : Difference > 0 ? PaletteGreen : PaletteRed;
	};
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		const int32 Difference = Own.GetTotal(Stat) - Other.GetTotal(Stat);
		Own.FrameSingleStat[Stat]->StatTotalValueBox->SetTextColor(GetColor(Own, Difference));
		Other.FrameSingleStat[Stat]->StatTotalValueBox->SetTextColor(GetColor(Other, -Difference));
	}
}
