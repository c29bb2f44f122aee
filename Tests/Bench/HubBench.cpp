#include "Core/Files/Paths.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Menu/PG2PanelMainHub.h"
#include "Object/AssetFiles.h"
#include "Object/GarbageCollection.h"
#include "UI/Canvas/Canvas.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

#include <benchmark/benchmark.h>

/** What the menu costs in every frame, without drawing: HUD objects, widgets and their layout, controllers. */
static void MainHubAtRest(benchmark::State& State)
{
	FAssetFiles::Mount(FPaths::ProjectContentDir());
	UEngine* Engine = NewObject<UEngine>();
	Engine->GameInstanceClass = UPG2GameInstance::StaticClass();
	Engine->Start(TEXT("Menu_Back"));
	Engine->GameViewport = NewObject<UGameViewportClient>(Engine);
	Engine->GameViewport->SetViewportSize({1280.0f, 720.0f});
	static_cast<UPG2GameInstance*>(Engine->GameInstance)
		->GetMenuManager()
		->SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	FDrawList List;
	NewObject<UCanvas>()->Draw(List, {1280, 720}, [](UCanvas* Canvas) { GEngine->Draw(Canvas); });

	for (auto _ : State)
		Engine->Tick(0.016f);
	Engine->Shutdown();
	CollectGarbage();
}
BENCHMARK(MainHubAtRest)->Unit(benchmark::kMicrosecond);
