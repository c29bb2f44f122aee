#include "EventScreens/BoxingNightRegions.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Text.h"
#include "Game/PG2GameInstance.h"
#include "Shared/GameText.h"

namespace
{
constexpr FBoxingNightRegion NorthAmerica = {TEXT("ST_CONT_NORTHA"), TEXT("IT_Boxing_night_north_america"),
	TEXT("IT_Boxing_night_north_america_large"), TEXT("IT_Boxing_night_interior_northamerica_sign")};
constexpr FBoxingNightRegion SouthAmerica = {TEXT("ST_CONT_SOUTHA"), TEXT("IT_Boxing_night_south_america"),
	TEXT("IT_Boxing_night_south_america_large"), TEXT("IT_Boxing_night_interior_southamerica_sign")};
constexpr FBoxingNightRegion Europe = {TEXT("ST_CONT_EUROPE"), TEXT("IT_Boxing_night_europe"),
	TEXT("IT_Boxing_night_europe_large"), TEXT("IT_Boxing_night_interior_europe_sign")};
constexpr FBoxingNightRegion Asia = {TEXT("ST_CONT_ASIA"), TEXT("IT_Boxing_night_asia"),
	TEXT("IT_Boxing_night_asia_large"), TEXT("IT_Boxing_night_interior_asia_sign")};
constexpr FBoxingNightRegion Australia = {TEXT("ST_CONT_AUSTRAL"), TEXT("IT_Boxing_night_australia"),
	TEXT("IT_Boxing_night_australia_large"), TEXT("IT_Boxing_night_interior_australia_sign")};
constexpr FBoxingNightRegion World = {TEXT("ST_CONT_WORLD"), TEXT("IT_Boxing_night_glob"),
	TEXT("IT_Boxing_night_glob_large"), TEXT("IT_Boxing_night_interior_international_sign")};

constexpr FBoxingNightRegion NewCampaign[] = {SouthAmerica, Australia, Asia, Europe, NorthAmerica};
constexpr FBoxingNightRegion OldCampaign[] = {NorthAmerica, Europe, Asia, Australia, SouthAmerica};
}

FString FBoxingNightRegion::GetName() const
{
	return GetText(TEXT("CAREER"), NameKey);
}

bool FBoxingNightRegion::IsWorld() const
{
	return this == &World;
}

const FBoxingNightRegion& FBoxingNightRegion::Get(const UPG2GameInstance& Game, int32 Night)
{
	if (Night < 0 || Night >= static_cast<int32>(std::size(NewCampaign)))
		return World;
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	return Career && Career->IsNewCampaignEnabled() ? NewCampaign[Night] : OldCampaign[Night];
}
