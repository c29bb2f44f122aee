#include "RemoteConfig/PG2OnlineSettingsStore.h"

#include "Core/Json/JsonSerializer.h"

namespace
{
TSharedPtr<FJsonObject> ParseSection(const FString& Text)
{
	TSharedPtr<FJsonObject> Section;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Section);
	return Section ? Section : MakeShared<FJsonObject>();
}
}

TSharedPtr<FJsonObject> FPG2OnlineSettingsStore::GetSection(const FString& Name) const
{
	if (Name.IsEmpty())
		return nullptr;
	RequestedSections.Add(Name);
	return Sections.FindRef(Name);
}

bool FPG2OnlineSettingsStore::HasSection(const FString& Name) const
{
	return Sections.Contains(Name);
}

void FPG2OnlineSettingsStore::SetSectionFromText(const FString& Name, const FString& Text)
{
	SetSection(Name, ParseSection(Text));
}
