#include "Profile/PG2PlayerProfile.h"

UPG2PlayerProfile::UPG2PlayerProfile() {}

UPG2FighterProfile* UPG2PlayerProfile::GetFighterBySlot(int32 Slot) const
{
	return Slot >= 0 && Slot < FighterSlotCount ? Fighters[Slot] : nullptr;
}

int32 UPG2PlayerProfile::GetServerValue(int32 Index) const
{
	return Index >= 0 && Index < FPlayerProfileData::ServerValueCount ? Data.ServerValues[Index] : -1;
}

void UPG2PlayerProfile::SetServerValue(int32 Index, int32 Value)
{
	if (Index >= 0 && Index < FPlayerProfileData::ServerValueCount)
		Data.ServerValues[Index] = Value;
}

bool UPG2PlayerProfile::Save(bool bUpload, bool bSkipSync)
{
	return false;
}
