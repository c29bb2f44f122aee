#include "OfferScreens/PG2BonusesFrameWidget.h"

#include "OfferScreens/PG2BonusFrameRowWidget.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2BonusesFrameWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (!BonusFrameRowWidgetClass)
		BonusFrameRowWidgetClass = UPG2BonusFrameRowWidget::StaticClass();
}

void UPG2BonusesFrameWidget::Setup(const TArray<FRowContentStruct>& Rows)
{
	if (!BonusFrameContent)
		return;
	BonusFrameContent->ClearChildren();
	for (const FRowContentStruct& Row : Rows)
		AddRow(Row);
}

void UPG2BonusesFrameWidget::AddRow(const FRowContentStruct& Row)
{
	UHorizontalBox* Box = NewObject<UHorizontalBox>(this);
	BonusFrameContent->AddChildToVerticalBox(Box)->HorizontalAlignment = HAlign_Center;
	for (const FString& Content : Row.RowContent)
	{
		UPG2BonusFrameRowWidget* Entry = CreateWidget<UPG2BonusFrameRowWidget>(this, BonusFrameRowWidgetClass);
		if (!Entry)
			return;
		Entry->SetContent(Content);
		Box->AddChildToHorizontalBox(Entry)->SetPadding(FMargin(ContentSpace * 0.5f, 0.0f));
	}
}

void UPG2BonusesFrameWidget::SetFramed(bool bFramed)
{
	for (UWidget* Wing : {LeftWingRef, RightWingRef})
		WidgetHelpers::Show(Wing, bFramed);
}
