#include "EventScreens/PG2ControlTournamentRewards.h"

#include "Controls/PG2ControlRectangle.h"
#include "Events/EventRewards.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"

namespace
{
constexpr int32 BestTier = 3;

FLinearColor GetSectorColor(int32 Tier, bool bHighlighted)
{
	constexpr float Opacity = 0.9f;
	if (Tier == 1)
		return bHighlighted ? FLinearColor(0.1255f, 0.1294f, 0.149f, Opacity)
							: FLinearColor(0.1059f, 0.1098f, 0.1294f, Opacity);
	if (Tier == BestTier)
		return bHighlighted ? FLinearColor(0.4745f, 0.3882f, 0.1961f, Opacity)
							: FLinearColor(0.3882f, 0.3137f, 0.1567f, Opacity);
	return bHighlighted ? FLinearColor(0.2f, 0.2157f, 0.2588f, Opacity)
						: FLinearColor(0.1765f, 0.1922f, 0.2353f, Opacity);
}
}

void UPG2ControlTournamentRewards::Init(UTWHUDObject* NewParent, int32 NewTier)
{
	static const TCHAR* const SectorAreas[] = {TEXT("area_rewards_main_sector0"), TEXT("area_rewards_main_sector1"),
		TEXT("area_rewards_main_sector2"), TEXT("area_rewards_main_sector3")};
	Tier = NewTier;
	Super::Init(NewParent, TEXT("area_rewards_main_frame"));
	SetColor(FLinearColor::Transparent);
	ScaleWidthByHUDFactor();
	for (const TCHAR* Area : SectorAreas)
		Sectors.Add_GetRef(UPG2ControlRectangle::Create(this, Area, PaletteBlack))->ScaleWidthByHUDFactor();
	const int32 Font = UPG2HUDAssets::Get()->FontHandle52;
	HeadText = UTWHUDTextBox::Create(this, TEXT("area_text_name_of_rewards"), FString(),
		{.Font = Font, .Alignment = TBA_Centered, .Color = Tier == BestTier ? PaletteGold : PaletteWhite});
	for (int32 Number = 1; Number <= LineCount; ++Number)
		Lines.Add(FPG2TournamentRewardLine::Make(
			this, TEXT("area_text_value_of_coins"), Number, Font, TBA_Right | TBA_Middle));
	SetHighlighted(false);
	// The areas are those of the first column.
	SetPositionX(FMath::RoundToFloat(Position.X + Size.X * static_cast<float>(Tier)));
	CloseGaps();
}

void UPG2ControlTournamentRewards::CloseGaps()
{
	const float Width = FMath::CeilToFloat(Size.X);
	for (int32 Index = 0; Index < Sectors.Num(); ++Index)
	{
		const float Top = Sectors[Index]->GetPosition().Y;
		const float Bottom = Sectors.IsValidIndex(Index + 1) ? Sectors[Index + 1]->GetPosition().Y : Size.Y;
		Sectors[Index]->SetPositionX(0.0f);
		Sectors[Index]->SetSize({Width, Bottom - Top});
	}
}

void UPG2ControlTournamentRewards::SetRewards(const FString& Rewards)
{
	const TArray<FString> Parts = PG2Utils::SplitString(Rewards, TEXT(";"), true, true);
	for (int32 Index = 0; Index < Lines.Num(); ++Index)
	{
		if (Parts.IsValidIndex(Index))
			Lines[Index].SetReward(Parts[Index]);
		else
			Lines[Index].SetVisible(false);
		if (Tier == BestTier)
			continue;
		Lines[Index].LaurelLeft->SetActive(false);
		Lines[Index].LaurelRight->SetActive(false);
	}
}

void UPG2ControlTournamentRewards::SetPlaceRange(int32 From, int32 To)
{
	HeadText->SetText(
		FString::Printf(TEXT("%d-%d "), From, To) + GetText(TEXT("LEADERBOARDS"), TEXT("REWARDS")) + TEXT(":"));
}

void UPG2ControlTournamentRewards::SetHighlighted(bool bHighlighted)
{
	for (UPG2ControlRectangle* Sector : Sectors)
		Sector->SetVerticalGradient(GetSectorColor(Tier, bHighlighted), GetSectorColor(Tier, !bHighlighted));
}
