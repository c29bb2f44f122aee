#include "Object/GarbageCollection.h"
#include "UI/Widgets/CanvasPanelSlot.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/WidgetDesigns.h"
#include "UI/Widgets/WidgetScreen.h"

#include <benchmark/benchmark.h>

/** As much as the main hub shows: 60 tiles, each a user widget of 9 parts. */
static TArray<UUserWidget*> ShowHub()
{
	FWidgetDesigns::Get().Add(UUserWidget::StaticClass(),
		FWidgetDesign::Parse(TEXT(R"(
Overlay
	Image
	VerticalBox
		TextBlock Title Text="Career"
		HorizontalBox
			Image
			TextBlock Text="12 / 40"
			ProgressBar [Size=Fill]
	Button
)"),
			TEXT("Tile")));
	TArray<UUserWidget*> Tiles;
	for (int32 Index = 0; Index < 60; ++Index)
	{
		UUserWidget* Tile = Tiles.Add_GetRef(CreateWidget(GetTransientPackage(), UUserWidget::StaticClass()));
		Tile->AddToViewport();
		static_cast<UCanvasPanelSlot*>(Tile->Slot)
			->SetLayout({FMargin(Index % 10 * 190.0f, Index / 10 * 110.0f, 180.0f, 100.0f), {}, {}});
	}
	return Tiles;
}

/** What widgets cost in every frame, without drawing. */
static void HubAtRest(benchmark::State& State)
{
	ShowHub();
	for (auto _ : State)
		FWidgetScreen::Get().Tick(0.016f);
	FWidgetScreen::Get().RemoveAll();
}
BENCHMARK(HubAtRest)->Unit(benchmark::kMicrosecond);

/** The same while a counter runs, which changes a text with every frame. */
static void HubWithACounter(benchmark::State& State)
{
	UTextBlock* Title = Cast<UTextBlock>(ShowHub()[30]->GetWidgetFromName(TEXT("Title")));
	int32 Number = 0;
	for (auto _ : State)
	{
		Title->SetText(FText::AsNumber(++Number));
		FWidgetScreen::Get().Tick(0.016f);
	}
	FWidgetScreen::Get().RemoveAll();
}
BENCHMARK(HubWithACounter)->Unit(benchmark::kMicrosecond);

/** Making such a screen, showing it once and taking it away. */
static void HubOpenedAndClosed(benchmark::State& State)
{
	for (auto _ : State)
	{
		ShowHub();
		FWidgetScreen::Get().Tick(0.016f);
		FWidgetScreen::Get().RemoveAll();
		CollectGarbage();
	}
}
BENCHMARK(HubOpenedAndClosed)->Unit(benchmark::kMicrosecond);
