#include "Object/TestObjects.h"

int32 UTestBoxer::Hit(int32 Damage, EPunch Punch)
{
	return Health -= Damage * (Punch == EPunch::Jab ? 1 : 2);
}

void UTestBoxer::Shout(bool bLoud, int32 Times, float Volume, const FString& Words)
{
	LastShout = FString::Printf(TEXT("%d %d %.1f %s"), bLoud ? 1 : 0, Times, Volume, *Words);
}

bool UTestBoxer::ServerHeal_Validate(int32 Amount)
{
	return Amount > 0;
}

void UTestBoxer::ServerHeal_Implementation(int32 Amount)
{
	Health += Amount;
}

FString UTestBoxer::Describe_Implementation(const FString& Prefix)
{
	return Prefix + TEXT(" from code");
}

void UTestBoxer::BeginDestroy()
{
	if (OnDestroyed)
		OnDestroyed(this);
}
