#include "RemoteConfig/PG2OnlineSettingsStore.h"

#include "Core/Files/Paths.h"
#include "Core/Json/JsonSerializer.h"
#include "RemoteConfig.h"
#include "RemoteConfig/DefaultConfig.h"
#include "Shared/PG2Utils.h"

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

void FPG2OnlineSettingsStore::SetSection(const FString& Name, const TSharedPtr<FJsonObject>& Section)
{
	FilledGaps.Remove(Name);
	Sections.Add(Name, Section);
}

void FPG2OnlineSettingsStore::SetSectionFromText(const FString& Name, const FString& Text)
{
	SetSection(Name, ParseSection(Text));
}

void FPG2OnlineSettingsStore::ReplaceSection(const FString& Target, const FString& Source)
{
	if (HasSection(Target) && HasSection(Source))
		Sections.Add(Target, Sections.FindRef(Source));
}

void FPG2OnlineSettingsStore::MergeSectionFields(const FString& Target, const FString& Source)
{
	if (!HasSection(Target) || !HasSection(Source))
		return;
	for (const auto& [Key, Value] : Sections.FindRef(Source)->Values)
		Sections.FindRef(Target)->SetStringField(Key, Value->AsString());
}

void FPG2OnlineSettingsStore::FillWithDefaults()
{
	if (!Sections.IsEmpty())
		return;
	Sections = LoadDefaultConfig(FPaths::ProjectContentDir() + TEXT("Defaults"));
	bOnlyDefaults = true;
}

void FPG2OnlineSettingsStore::ForgetDefaults()
{
	if (std::exchange(bOnlyDefaults, false))
		Sections.Empty();
}

void FPG2OnlineSettingsStore::Refresh(const IRemoteConfig& Service)
{
	for (const FString& Name : Service.GetKeys())
	{
		// Settings that can't be read don't take the place of good ones.
		TSharedPtr<FJsonObject> Section;
		const FString Text = Service.GetString(Name);
		if (!HasSection(Name) || FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Section))
			SetSectionFromText(Name, Text);
	}
	FillGaps();
}

void FPG2OnlineSettingsStore::FillGaps()
{
	const TSharedPtr<FJsonObject> LocalConfig = GetSection(TEXT("LocalConfig"));
	if (!LocalConfig || LocalConfig->GetStringField(TEXT("Enabled")) != TEXT("true"))
		return;

	const TArray<FString> Removed =
		PG2Utils::SplitString(LocalConfig->GetStringField(TEXT("Remove")), TEXT(";"), true, false);
	for (const auto& [Name, Section] : LoadDefaultConfig(FPaths::ProjectContentDir() + TEXT("Defaults")))
	{
		if ((HasSection(Name) && !FilledGaps.Contains(Name)) || Removed.Contains(Name))
			continue;
		FilledGaps.Add(Name);
		Sections.Add(Name, Section);
	}
}

TArray<FString> FPG2OnlineSettingsStore::GetSectionNames() const
{
	TArray<FString> Names;
	Sections.GetKeys(Names);
	return Names;
}
