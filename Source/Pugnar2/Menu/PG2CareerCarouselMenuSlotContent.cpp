#include "Menu/PG2CareerCarouselMenuSlotContent.h"

#include "Career/PG2ControllerCareer.h"
#include "Game/PG2GameInstance.h"
#include "Shared/GameText.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

FString UPG2CareerCarouselMenuSlotContent::FormatPercent(float Fraction)
{
	return FString::Printf(TEXT("%d%%"), FMath::FloorToInt(Fraction * 100.0f + 0.5f));
}

UPG2NewCareer* UPG2CareerCarouselMenuSlotContent::GetCareer() const
{
	const UPG2GameInstance* GameInstance = GetPG2GameInstance();
	const UPG2ControllerCareer* Controller = GameInstance ? GameInstance->GetControllerCareer() : nullptr;
	return Controller ? Controller->GetNewCareerManager() : nullptr;
}

void UPG2CareerCarouselMenuSlotContent::SetText(UPG2TextBlock* Block, const FString& Text)
{
	if (Block)
		Block->SetString(Text);
}

void UPG2CareerCarouselMenuSlotContent::SetText(UPG2TextBlock* Block, const TCHAR* Table, const TCHAR* Key)
{
	SetText(Block, GetText(Table, Key));
}

void UPG2CareerCarouselMenuSlotContent::SetPicture(UPG2Image* Image, const FString& AtlasItem)
{
	if (Image)
		Image->ShowAtlasItem(AtlasItem);
}

void UPG2CareerCarouselMenuSlotContent::ShowProgress(UProgressBar* Bar, UPG2TextBlock* Value, float Fraction)
{
	if (Bar)
		Bar->SetPercent(Fraction);
	SetText(Value, FormatPercent(Fraction));
}

void UPG2CareerCarouselMenuSlotContent::SetCollapsed(UWidget* Widget, bool bCollapsed)
{
	if (Widget)
		Widget->SetVisibility(bCollapsed ? ESlateVisibility::Collapsed : ESlateVisibility::HitTestInvisible);
}
