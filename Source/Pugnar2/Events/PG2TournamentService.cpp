#include "Events/PG2TournamentService.h"

static IPG2TournamentService* RegisteredService = nullptr;

IPG2TournamentService* IPG2TournamentService::Get()
{
	return RegisteredService;
}

void IPG2TournamentService::Set(IPG2TournamentService* Service)
{
	RegisteredService = Service;
}
