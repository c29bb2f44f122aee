#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "Core/Console.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "World/Engine.h"

// What developers type to get on in an event.

namespace
{
/** The first word behind the command, as a number. */
int32 GetNumber(const TArray<FString>& Arguments)
{
	return Arguments.IsEmpty() ? 0 : FCString::Atoi(*Arguments[0]);
}

template <typename T>
struct FEventCommand
{
	FEventCommand(const TCHAR* Name, const TCHAR* Help, T* (UPG2GameInstance::*Getter)() const,
		void (*Run)(T& Controller, const TArray<FString>& Arguments))
	{
		IConsoleManager::Get().RegisterConsoleCommand(
			Name,
			[Getter, Run](const TArray<FString>& Arguments)
			{
				const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
				if (T* Controller = Game ? (Game->*Getter)() : nullptr)
					Run(*Controller, Arguments);
			},
			Help);
	}
};

using FArguments = const TArray<FString>&;
using FGame = UPG2GameInstance;

const FEventCommand<UPG2ControllerLiveOps> LiveOpsCommands[] = {
	{TEXT("LiveOpsFight"), TEXT("The last fight of the live event"), &FGame::GetControllerLiveOps,
		[](UPG2ControllerLiveOps& LiveOps, FArguments) { LiveOps.StartLiveOpsFight(); }},
};

const FEventCommand<UPG2ControllerBoxingPassWidgets> BoxingPassCommands[] = {
	{TEXT("BoxingPass"), TEXT("Shows the boxing pass"), &FGame::GetControllerBoxingPassWidgets,
		[](UPG2ControllerBoxingPassWidgets& Widgets, FArguments) { Widgets.ShowMainWidget(); }},
};

const FEventCommand<UPG2ControllerRoadToGlory> RoadToGloryCommands[] = {
	{TEXT("RoadToGloryFight"), TEXT("Takes the left side and fights, at a risk from 1 to 4"),
		&FGame::GetControllerRoadToGlory,
		[](UPG2ControllerRoadToGlory& Road, FArguments Arguments)
		{
			if (!Road.IsAvailable())
				Road.SelectTeam(false);
			Road.StartFight(FMath::Clamp(GetNumber(Arguments), 1, 4));
		}},
};

const FEventCommand<UPG2ControllerBoxingNight> BoxingNightCommands[] = {
	{TEXT("BoxingNight"), TEXT("Begins a night, counted from 1"), &FGame::GetControllerBoxingNight,
		[](UPG2ControllerBoxingNight& Nights, FArguments Arguments) { Nights.StartNight(GetNumber(Arguments) - 1); }},
	{TEXT("BoxingNightTimes"), TEXT("The leaderboard of a night, counted from 1"), &FGame::GetControllerBoxingNight,
		[](UPG2ControllerBoxingNight& Nights, FArguments Arguments)
		{ Nights.ShowLeaderboard(GetNumber(Arguments) - 1); }},
	{TEXT("ShowNextBNPopup"), TEXT("The news that there is another one"), &FGame::GetControllerBoxingNight,
		[](UPG2ControllerBoxingNight& Nights, FArguments) { Nights.ShowNextNightPopup(); }},
};
}
