/*
 * Applies a named set of console variables from the device profiles' configuration. Apply walks
 * down the chain of bases first and sets variables on the way back, so a profile overrides its
 * base. The variables must be registered before, because an unknown one is logged and skipped.
 */
#include "Core/Config/DeviceProfile.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Log.h"

namespace
{
FString ActiveName;

void SetVariable(const FString& Line, const FString& Profile)
{
	FString Name, Value;
	Line.Split(TEXT("="), &Name, &Value);
	if (IConsoleVariable* Variable = IConsoleManager::Get().FindConsoleVariable(FName(Name)))
		Variable->Set(Value);
	else
		PG_LOG(LogTemp, Warning, TEXT("The device profile %s sets a variable that isn't there: %s"), *Profile, *Line);
}

/** A profile may be its own base by mistake, so the chain has an end. */
bool ApplyWithBases(const FString& Name, int32 BasesLeft)
{
	const FString Section = Name + TEXT(" DeviceProfile");
	if (BasesLeft < 0 || !GConfig->DoesSectionExist(*Section, GDeviceProfilesIni))
		return false;
	FString Base;
	// The result is ignored: a missing base doesn't stop the profile itself.
	if (GConfig->GetString(*Section, TEXT("BaseProfileName"), Base, GDeviceProfilesIni))
		ApplyWithBases(Base, BasesLeft - 1);
	TArray<FString> Lines;
	GConfig->GetArray(*Section, TEXT("CVars"), Lines, GDeviceProfilesIni);
	for (const FString& Line : Lines)
		SetVariable(Line, Name);
	return true;
}
}

bool FDeviceProfile::Apply(const FString& Name)
{
	// Allows eight bases, so a profile that names itself is applied nine times and then stops. A
	// failure here has set no variable, and ActiveName keeps its former value.
	if (!ApplyWithBases(Name, 8))
		return false;
	ActiveName = Name;
	return true;
}

const FString& FDeviceProfile::GetActiveName()
{
	return ActiveName;
}
