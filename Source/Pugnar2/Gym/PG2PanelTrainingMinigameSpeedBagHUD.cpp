/*
 * Lays the speed bag's tiles out on a grid of touchable targets and passes taps back to the
 * minigame. Tick matches targets with tiles by index and copies number, place and looks anew each
 * time, so the minigame's array stays the only source of truth. Targets are made on demand and
 * reused, never removed.
 */
#include "Gym/PG2PanelTrainingMinigameSpeedBagHUD.h"

#include "Controls/PG2ControlShadowText.h"
#include "Gym/PG2SpeedBagTarget.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameSpeedbag.h"

void UPG2PanelTrainingMinigameSpeedBagHUD::Build()
{
	GetAssets()->AppendLayoutPanelTrainingMinigameSpeedBagHUD(LayoutsArray);
	// The usual space is as wide as the targets', which want a finger's size.
	const UTWHUDObject* Space = UTWHUDObject::Create(this, TEXT("area_active_space"));
	Grid = UTWHUDObject::Create(this);
	// The grid starts where the layout's space does and ends at 90 percent of the screen's height:
	// on 1080 with a start at 200 it is 772 high and ends at 972.
	Grid->SetSize({Size.X * 0.76f, Size.Y * 0.9f - Space->GetPosition().Y});
	Grid->SetPositionY(Space->GetPosition().Y);
	Grid->AlignToX(this, 0.5f, 0.5f);
	InfoText = UPG2ControlShadowText::Create(
		this, TEXT("area_text_info"), GetText(TEXT("TRAINING"), TEXT("SPEED_BAG_INFO")), GetAssets()->FontHandle52);
	InfoText->AlignToX(this, 0.5f, 0.5f);
	InfoText->SetPositionY(Grid->GetPosition().Y + Grid->GetSize().Y);
	Super::Build();
}

void UPG2PanelTrainingMinigameSpeedBagHUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	APG2MinigameSpeedbag* Minigame = Cast<APG2MinigameSpeedbag>(GetMinigame());
	if (!Minigame)
		return;
	InfoText->SetActive(Minigame->IsMinigameStarted() && !IsTaught());
	const TArray<FMinigameSpeedTile>& Tiles = Minigame->GetTiles();
	const FVector2D Cell = Grid->GetSize() / FVector2D(APG2MinigameSpeedbag::Columns, APG2MinigameSpeedbag::Lines);
	while (Targets.Num() < Tiles.Num())
	{
		UPG2SpeedBagTarget* Target = Make<UPG2SpeedBagTarget>(Grid);
		Target->Name = FName(FString::Printf(TEXT("BtnTarget%d"), Targets.Num()));
		Target->SetSize(Cell);
		Target->bAnimateOnTouch = Target->bPlayReleaseSounds = false;
		Target->bSharesTouch = true;
		// The number is read at the moment of the tap, because the same target may stand for
		// another tile by then. A number captured here would go stale.
		Target->OnPressed.AddWeakLambda(
			Minigame, [Minigame, Target](UTWHUDButton*) { Minigame->OnTileTap(Target->Number); });
		Targets.Add(Target);
	}
	for (int32 Index = 0; Index < Targets.Num(); ++Index)
	{
		// When there are fewer tiles than before, the surplus targets are switched off and wait
		// for later ones.
		Targets[Index]->SetActive(Tiles.IsValidIndex(Index));
		if (!Tiles.IsValidIndex(Index))
			continue;
		Targets[Index]->Number = Tiles[Index].Number;
		Targets[Index]->SetPosition(Cell * FVector2D(Tiles[Index].Column, Tiles[Index].Line));
		Targets[Index]->Show(Tiles[Index]);
	}
}
