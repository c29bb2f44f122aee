#include "Core/Files/Paths.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Object/AssetFiles.h"
#include "Object/GarbageCollection.h"
#include "UI/Canvas/Canvas.h"

#include <benchmark/benchmark.h>

namespace
{
/** Has all atlases and one font, like that of the menus. */
ATWHUD* MakeHUD()
{
	static const bool bMounted = (FAssetFiles::Mount(FPaths::ProjectContentDir()), true);
	benchmark::DoNotOptimize(bMounted);
	ATWHUD* HUD = NewObject<ATWHUD>();
	HUD->AddToRoot();
	HUD->PostInitializeComponents();
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(HUD);
	HUD->Images = Assets;
	Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), FString(), false, false);
	Assets->AddFont(Assets->FontHandle40, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);
	return HUD;
}

UTWHUDObject* ShowCareerMap(ATWHUD* HUD)
{
	UTWHUDObject* Screen = UTWHUDObject::Create(HUD->RootObject);
	UPG2HUDAssets::Get()->FillLayoutPanelCareerMap(Screen->LayoutsArray);
	for (const FLayoutData& Area : Screen->LayoutsArray)
	{
		if (Area.Type == LT_Text)
			UTWHUDTextBox::Create(Screen, Area.Name, TEXT("Los Angeles"), {.Font = UPG2HUDAssets::Get()->FontHandle40});
		else
			UTWHUDImage::Create(Screen, Area.Name, Area.ImageId != 0 ? INDEX_NONE : 1);
	}
	return Screen;
}
}

static void FillAllLayouts(benchmark::State& State)
{
	ATWHUD* HUD = MakeHUD();
	const auto Fill = [Assets = UPG2HUDAssets::Get()](
						  void (UPG2HUDAssetsGenerated::*Layout)(TArray<FLayoutData>&) const)
	{
		TArray<FLayoutData> Areas;
		(Assets->*Layout)(Areas);
		benchmark::DoNotOptimize(Areas.GetData());
	};
#define FILL_LAYOUT(Name) Fill(&UPG2HUDAssets::Name);
	for (auto _ : State)
	{
		HUD_LAYOUTS(FILL_LAYOUT)
	}
	HUD->RemoveFromRoot();
}
BENCHMARK(FillAllLayouts)->Unit(benchmark::kMicrosecond);

/** The largest screen there is: 218 pictures and texts. */
static void OpenCareerMap(benchmark::State& State)
{
	ATWHUD* HUD = MakeHUD();
	for (auto _ : State)
	{
		ShowCareerMap(HUD)->Destroy();
		State.PauseTiming();
		CollectGarbage();
		State.ResumeTiming();
	}
	HUD->RemoveFromRoot();
}
BENCHMARK(OpenCareerMap)->Unit(benchmark::kMicrosecond);

static void DrawCareerMap(benchmark::State& State)
{
	ATWHUD* HUD = MakeHUD();
	ShowCareerMap(HUD);
	UCanvas* Canvas = NewObject<UCanvas>();
	Canvas->AddToRoot();
	FDrawList List;
	for (auto _ : State)
	{
		List.Reset();
		Canvas->Draw(List, {2048, 1536}, [HUD](UCanvas* Target) { HUD->PostRender(Target); });
	}
	Canvas->RemoveFromRoot();
	HUD->RemoveFromRoot();
}
BENCHMARK(DrawCareerMap)->Unit(benchmark::kMicrosecond);

static void ThousandTweens(benchmark::State& State)
{
	ATWHUD* HUD = MakeHUD();
	for (int32 Index = 0; Index < 1000; ++Index)
	{
		UTWHUDObject* Object = UTWHUDObject::Create(HUD->RootObject);
		HUD->TweenManager->AddTween(Object, TEXT("Move"), &Object->Position, {0, 0}, {100, 100},
			{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	}
	for (auto _ : State)
		HUD->TweenManager->Tick(0.016f);
	HUD->RemoveFromRoot();
}
BENCHMARK(ThousandTweens)->Unit(benchmark::kMicrosecond);

/** What a screen of 500 objects costs in every frame, without drawing. Ten of them move. */
static void ScreenAtRest(benchmark::State& State)
{
	ATWHUD* HUD = MakeHUD();
	for (int32 Panel = 0; Panel < 10; ++Panel)
	{
		UTWHUDObject* Parent = UTWHUDObject::Create(HUD->RootObject);
		for (int32 Index = 0; Index < 49; ++Index)
			UTWHUDImage::Create(Parent, NAME_None, 1);
		HUD->TweenManager->AddTween(Parent, TEXT("Move"), &Parent->Position, {0, 0}, {100, 100},
			{.Duration = 1.0f, .LoopMode = TweenLoopMode_Bounce});
	}
	for (auto _ : State)
		HUD->Tick(0.016f);
	HUD->RemoveFromRoot();
}
BENCHMARK(ScreenAtRest)->Unit(benchmark::kMicrosecond);
