#pragma once

class UTWHUDObject;

/** The picture behind all that is about tournaments, below the line along the tile's edge. */
void AddTournamentGround(UTWHUDObject& Tile);
