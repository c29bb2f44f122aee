#include "Net/NetActors.h"

#include "Net/RemoteCall.h"

bool ANetPawn::ServerAsk_Validate(int32 Number, const FString& Words)
{
	return !FRemoteCalls::IsFromAfar() || Number >= 0;
}

void ANetPawn::ServerAsk_Implementation(int32 Number, const FString& Words)
{
	Journal.Add(FString::Printf(TEXT("ask %d %s"), Number, *Words));
}

void ANetPawn::ServerRule_Implementation()
{
	Journal.Add(TEXT("rule"));
}

void ANetPawn::ClientHear_Implementation(ANetPawn* From, float Loudness)
{
	Journal.Add(FString::Printf(TEXT("hear %d %.1f"), From ? From->Points : -1, Loudness));
}

void ANetPawn::MultiShout_Implementation(int32 Number)
{
	Journal.Add(FString::Printf(TEXT("shout %d"), Number));
}

void ANetPawn::MultiWhisper_Implementation()
{
	Journal.Add(TEXT("whisper"));
}
