#include "Controls/TournamentGround.h"

#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"

void AddTournamentGround(UTWHUDObject& Tile)
{
	UTWHUDImage* Ground =
		UTWHUDImage::Create(&Tile, NAME_None, UPG2HUDAssets::Get()->GetImageId(TEXT("IT_Tournaments_BG")));
	Ground->SetSize(Tile.GetSize());
	Ground->SetParentAt(&Tile, 1);
}
