#include "Earned.h"

#include "Profile/PG2PlayerProfile.h"
#include "Profile/PlayerProfileKeys.h"
#include "Server/PG2ServerAccount.h"

FString Earned::Read(UPG2PlayerProfile& Profile)
{
	return WriteJsonObjectText(FPlayerProfileKeys::PickEarned(*Profile.SerializeToJson()));
}

FString Earned::TellDifference(const FString& Before, const FString& After)
{
	int32 Same = 0;
	while (Same < Before.Len() && Same < After.Len() && Before[Same] == After[Same])
		++Same;
	constexpr int32 Context = 60;
	const int32 Start = FMath::Max(Same - Context, 0);
	return FString::Printf(
		TEXT("\"%s\" instead of \"%s\""), *After.Mid(Start, 2 * Context), *Before.Mid(Start, 2 * Context));
}
