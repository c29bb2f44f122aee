#include "Controls/PG2ControlOnlineFightRank.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2ControlOnlineFightRank::Init(UTWHUDObject* NewParent, const FName& RatingArea, const FName& GainArea,
	const FName& LossArea, int32 Rating, int32 Other, const FString& Suffix)
{
	Super::Init(NewParent);
	RatingText = UTWHUDTextBox::Create(this, RatingArea, FString(),
		{.Font = ControlAssets::GetRatingFont(), .bWraps = true, .Alignment = TBA_Right | TBA_Middle});
	MakeChange(GainIcon, GainText, GainArea, TEXT("IT_arrow_green_up"), PaletteLime);
	MakeChange(LossIcon, LossText, LossArea, TEXT("IT_arrow_red_down"), PaletteRed);
	SetValues(Rating, Other, Suffix);
}

void UPG2ControlOnlineFightRank::MakeChange(
	UTWHUDImage*& Icon, UTWHUDTextBox*& Text, const FName& AreaName, const TCHAR* Item, const FLinearColor& Color)
{
	UTWHUDObject* Holder = UTWHUDObject::Create(this, AreaName);
	Icon = UTWHUDImage::Create(Holder, NAME_None, ControlAssets::FindImage(Item));
	Text = UTWHUDTextBox::Create(Holder, NAME_None, FString(),
		{.Font = ControlAssets::GetSecondMenuFont(), .Alignment = TBA_Left | TBA_Middle, .Color = Color});
	Text->SetPosition({Icon->GetSize().X * 1.2f, 0.0f});
	Text->SetSize({Holder->GetSize().X * 1.5f, Icon->GetSize().Y});
}

void UPG2ControlOnlineFightRank::SetValues(int32 Rating, int32 Other, const FString& Suffix, bool bSwap)
{
	RatingText->SetText(FString::FromInt(Rating) + (Suffix.Len() > 1 ? Suffix : FString()));
	const int32 Change = bSwap ? Rating - Other : Other - Rating;
	ShowChange(GainIcon, GainText, Change);
	ShowChange(LossIcon, LossText, -Change);
}

void UPG2ControlOnlineFightRank::ShowChange(UTWHUDImage* Icon, UTWHUDTextBox* Text, int32 Change)
{
	Text->SetText(FString::FromInt(Change));
	Text->SetActive(Change > 0);
	Icon->SetActive(Change > 0);
}
