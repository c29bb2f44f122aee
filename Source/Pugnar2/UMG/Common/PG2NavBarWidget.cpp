#include "UMG/Common/PG2NavBarWidget.h"

#include "MenuHUD/PG2HUD.h"
#include "Shared/PG2Palette.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2NavBarWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const auto Find = [this](const TCHAR* Kind)
	{ return GetWidgetFromName(FName(FString(Kind) + FString::FromInt(Buttons.Num()))); };
	while (UPG2Button* Button = Cast<UPG2Button>(Find(TEXT("Button"))))
	{
		Texts.Add(Cast<UPG2TextBlock>(Find(TEXT("Text"))));
		Buttons.Add(Button);
	}
}

void UPG2NavBarWidget::BindButtonEvents(const TArray<TDynamicDelegate<void()>>& Delegates)
{
	for (int32 Index = 0; Index < FMath::Min(Delegates.Num(), Buttons.Num()); ++Index)
	{
		Buttons[Index]->OnReleased.Clear();
		Buttons[Index]->OnReleased.Add(Delegates[Index]);
	}
	if (GetHUD() && !Buttons.IsEmpty())
		GetHUD()->PushOpenWidget(Buttons[0]);
}

void UPG2NavBarWidget::Unregister()
{
	if (GetHUD() && !Buttons.IsEmpty())
		GetHUD()->RemoveOpenWidget(Buttons[0]);
}

void UPG2NavBarWidget::BeginDestroy()
{
	for (UPG2Button* Button : Buttons)
		Button->OnReleased.Clear();
	Unregister();
	Super::BeginDestroy();
}

void UPG2NavBarWidget::SetNavBarStrings(const TArray<FString>& BannerStrings)
{
	for (int32 Index = 0; Index < Buttons.Num(); ++Index)
	{
		const bool bUsed = BannerStrings.IsValidIndex(Index) && !BannerStrings[Index].IsEmpty();
		Buttons[Index]->SetVisibility(bUsed ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
		if (bUsed && Texts[Index])
			Texts[Index]->SetString(BannerStrings[Index]);
	}
}
