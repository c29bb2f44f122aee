#include "Gym/PG2PanelTrainingMinigameSpeedBagHUD.h"

#include "Gym/PG2SpeedBagTarget.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "Training/PG2MinigameSpeedbag.h"

void UPG2PanelTrainingMinigameSpeedBagHUD::Build()
{
	Grid = UTWHUDObject::Create(this);
	Grid->SetPosition(Size * FVector2D(0.12f, 0.18f));
	Grid->SetSize(Size * FVector2D(0.76f, 0.78f));
	Super::Build();
}

void UPG2PanelTrainingMinigameSpeedBagHUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	APG2MinigameSpeedbag* Minigame = Cast<APG2MinigameSpeedbag>(GetMinigame());
	if (!Minigame)
		return;
	const TArray<FMinigameSpeedTile>& Tiles = Minigame->GetTiles();
	const FVector2D Cell = Grid->GetSize() / FVector2D(APG2MinigameSpeedbag::Columns, APG2MinigameSpeedbag::Lines);
	while (Targets.Num() < Tiles.Num())
	{
		UPG2SpeedBagTarget* Target = NewObject<UPG2SpeedBagTarget>();
		Target->Init(Grid);
		Target->Name = FName(FString::Printf(TEXT("BtnTarget%d"), Targets.Num()));
		Target->SetSize(Cell);
		Target->bAnimateOnTouch = Target->bPlayReleaseSounds = false;
		Target->OnPressed.AddWeakLambda(
			Minigame, [Minigame, Target](UTWHUDButton*) { Minigame->OnTileTap(Target->Number); });
		Targets.Add(Target);
	}
	for (int32 Index = 0; Index < Targets.Num(); ++Index)
	{
		Targets[Index]->SetActive(Tiles.IsValidIndex(Index));
		if (!Tiles.IsValidIndex(Index))
			continue;
		Targets[Index]->Number = Tiles[Index].Number;
		Targets[Index]->SetPosition(Cell * FVector2D(Tiles[Index].Column, Tiles[Index].Line));
		Targets[Index]->Show(Tiles[Index]);
	}
}
