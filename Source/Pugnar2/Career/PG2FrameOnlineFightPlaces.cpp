#include "Career/PG2FrameOnlineFightPlaces.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
const TCHAR* const Texts = TEXT("ONLINE FIGHTS");
}

void UPG2FrameOnlineFightPlaces::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	const int32 TitleFont = UPG2HUDAssets::Get()->FontHandle52;
	Title = UTWHUDTextBox::Create(this, TEXT("area_text_opponent_rankings"), FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	UTWHUDTextBox::Create(this, TEXT("area_text_global"), GetText(Texts, TEXT("GLOBAL_RANKING")),
		{.Font = TitleFont, .Alignment = TBA_Centered});
	RegionalTitle = UTWHUDTextBox::Create(
		this, TEXT("area_text_regional"), FString(), {.Font = TitleFont, .Alignment = TBA_Centered});
	for (const TCHAR* Board : {TEXT("global"), TEXT("regional")})
		MakeBars(Board);
	for (const TCHAR* Line :
		{TEXT("line_adjustable1"), TEXT("line_adjustable2"), TEXT("line_adjustable3"), TEXT("line_adjustable4")})
		UPG2ControlRectangle::Create(this, Line, PaletteGold.CopyWithNewOpacity(0.5f));
	for (const TCHAR* Board : {TEXT("global"), TEXT("regional")})
	{
		for (const TCHAR* Kind : {TEXT("rank"), TEXT("pts")})
			Values.Add(MakeValue(Board, Kind));
	}
}

void UPG2FrameOnlineFightPlaces::MakeBars(const TCHAR* Board)
{
	constexpr FLinearColor Middle = PaletteGold.CopyWithNewOpacity(0.18f), Edge = PaletteGold.CopyWithNewOpacity(0.0f);
	for (const bool bRight : {false, true})
	{
		const FString Area =
			FString::Printf(TEXT("area_%s_ranking_%s_bar"), Board, bRight ? TEXT("right") : TEXT("left"));
		UPG2ControlRectangle* Bar = UPG2ControlRectangle::Create(this, *Area, Middle);
		Bar->SetHorizontalGradient(bRight ? Middle : Edge, bRight ? Edge : Middle);
	}
}

UPG2FrameOnlineFightPlaces::FValue UPG2FrameOnlineFightPlaces::MakeValue(const TCHAR* Board, const TCHAR* Kind)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const auto GetArea = [Board, Kind](const TCHAR* Prefix, const TCHAR* End = TEXT(""))
	{ return FName(FString::Printf(TEXT("%s%s_%s%s"), Prefix, Board, Kind, End)); };
	return {UTWHUDTextBox::Create(this, GetArea(TEXT("area_text_")), FString(),
				{.Font = Assets.FontHandle52, .Alignment = TBA_Right | TBA_Middle}),
		UTWHUDImage::Create(
			this, GetArea(TEXT("area_"), TEXT("_arrow_up")), Assets.GetImageId(TEXT("IT_arrow_green_up"))),
		UTWHUDImage::Create(
			this, GetArea(TEXT("area_"), TEXT("_arrow_down")), Assets.GetImageId(TEXT("IT_arrow_red_down"))),
		UTWHUDTextBox::Create(this, GetArea(TEXT("area_text_"), TEXT("_up")), FString(),
			{.Font = Assets.FontHandle32, .Alignment = TBA_Left | TBA_Middle})};
}

void UPG2FrameOnlineFightPlaces::ShowValue(const FValue& Value, const FString& Text, int32 Gain)
{
	Value.Text->SetText(Text);
	Value.Up->SetActive(Gain > 0);
	Value.Down->SetActive(Gain < 0);
	Value.Change->SetActive(Gain != 0);
	Value.Change->SetText(FString::FromInt(FMath::Abs(Gain)));
	Value.Change->AlignToY(Gain > 0 ? Value.Up : Value.Down, 0.5f, 0.5f);
}

void UPG2FrameOnlineFightPlaces::ShowBoard(int32 FirstValue, const FRankingPlace& Now, const FRankingPlace& Before)
{
	const bool bRanked = Now.Position >= 0, bComparable = bRanked && Before.Position >= 0;
	ShowValue(Values[FirstValue],
		bRanked ? FString::Printf(TEXT("#%d"), Now.Position + 1) : GetText(Texts, TEXT("N_A")),
		bComparable ? Before.Position - Now.Position : 0);
	ShowValue(
		Values[FirstValue + 1], FString::Printf(TEXT("%d PTS"), Now.Score), bComparable ? Now.Score - Before.Score : 0);
}

void UPG2FrameOnlineFightPlaces::Show(
	const FString& Whose, const FOnlineFightRankingRecord& Record, const FString& RegionalName)
{
	Title->SetText(Whose);
	RegionalTitle->SetText(RegionalName);
	ShowBoard(0, Record.Global, Record.LastGlobal);
	ShowBoard(2, Record.Regional, Record.LastRegional);
	SetActive(true);
}
