#include "Lottery/LotteryTable.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "Shared/CurrencyLook.h"
#include "Shared/PG2Palette.h"

void LotteryTable::Make(UTWHUDObject* Panel)
{
	constexpr FLinearColor Middle(0.035f, 0.075f, 0.16f), Edge(0.008f, 0.014f, 0.035f);
	const FVector2D Size = Panel->GetSize();
	const float UIScale = Panel->Owner->UIScale;
	const auto MakePart = [&](float Top, float Bottom, const FLinearColor& From, const FLinearColor& To)
	{
		UPG2ControlRectangle* Part = UPG2ControlRectangle::Create(Panel, NAME_None, From);
		Part->SetPosition({0.0f, Top});
		Part->SetSize({Size.X, Bottom - Top});
		Part->SetVerticalGradient(From, To);
	};
	const float Rail = Size.Y - 170.0f * UIScale;
	MakePart(0.0f, Rail * 0.5f, Edge, Middle);
	MakePart(Rail * 0.5f, Rail, Middle, Edge);
	constexpr FLinearColor RailTop(0.05f, 0.055f, 0.07f), RailBottom(0.012f, 0.013f, 0.018f);
	MakePart(Rail, Size.Y, RailTop, RailBottom);
	MakePart(Rail, Rail + FMath::Max(5.0f * UIScale, 2.0f), PaletteGold, PaletteBrown);
}

FString LotteryTable::GetPriceText(int32 Amount, const FString& Currency)
{
	const FCurrencyLook& Look = FCurrencyLook::Find(FCurrencyLook::FindInPrice(Currency, ECurrencyType::ECT_Gems));
	return FString::FromInt(Amount) + TEXT(" ") + Look.SmallTag;
}
