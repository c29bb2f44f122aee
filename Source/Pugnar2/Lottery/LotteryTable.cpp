#include "Lottery/LotteryTable.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Shared/CurrencyLook.h"

namespace
{
/** Side by side from the left edge, and down to the lower one. */
void Tile(UTWHUDObject* Panel, const FName& Area, const TCHAR* Picture, float Top)
{
	// Only what is as wide as the HUD goes on to the edges of a window of another shape.
	UTWHUDImage* Ground = UTWHUDImage::Create(Panel, NAME_None, ControlAssets::FindImage(Picture));
	Ground->SetPosition({0.0f, Top});
	Ground->SetSize(Panel->GetSize() - FVector2D(0.0f, Top));
	// They overlap, so that no line shows between them.
	const FVector2D Step = UTWHUDAssets::FindLayout(Panel->LayoutsArray, Area).Size - FVector2D(1.0f, 1.0f);
	// Without a layout they would never reach the edge.
	if (Step.GetMin() < 1.0f)
		return;
	for (float Y = Top; Y < Panel->GetSize().Y; Y += Step.Y)
	{
		for (float X = 0.0f; X < Panel->GetSize().X; X += Step.X)
			UTWHUDImage::Create(Panel, Area, ControlAssets::FindImage(Picture))->SetPosition({X, Y});
	}
}
}

void LotteryTable::Make(UTWHUDObject* Panel, float LawnAlpha)
{
	const TCHAR* Grass = TEXT("IT_lottery_grass");
	Tile(Panel, TEXT("lottery_background_grass"), Grass, 0.0f);
	UTWHUDObject* Lawn = UTWHUDObject::Create(Panel, TEXT("area_grass"));
	Lawn->SetPositionX(0.0f);
	Lawn->Alpha = LawnAlpha;
	for (const auto& [Right, Lower] : {std::pair(0, 0), std::pair(1, 0), std::pair(1, 1), std::pair(0, 1)})
	{
		UTWHUDImage* Quarter = UTWHUDImage::Create(Lawn, TEXT("area_grass_quarter"), ControlAssets::FindImage(Grass));
		Quarter->ScaleWidthByHUDFactor();
		Quarter->SetPosition(Quarter->GetSize() * FVector2D(Right, Lower));
		Quarter->bFlipX = Right == 1;
		Quarter->bFlipY = Lower == 0;
	}
	const FName Wood(TEXT("area_wood_new"));
	Tile(Panel, Wood, TEXT("IT_wood_new"), UTWHUDAssets::FindLayout(Panel->LayoutsArray, Wood).Position.Y);
}

FString LotteryTable::GetPriceText(int32 Amount, const FString& Currency)
{
	const FCurrencyLook& Look = FCurrencyLook::Find(FCurrencyLook::FindInPrice(Currency, ECurrencyType::ECT_Gems));
	return FString::FromInt(Amount) + TEXT(" ") + Look.SmallTag;
}
