#pragma once

#include "Core/Json/JsonObject.h"
#include "Core/Set.h"

/** The sections of the game's configuration by name. Names ignore case and are taken as they are given. */
class FPG2OnlineSettingsStore
{
public:
	/** Null when there is no such section. */
	TSharedPtr<FJsonObject> GetSection(const FString& Name) const;
	bool HasSection(const FString& Name) const;

	void SetSection(const FString& Name, const TSharedPtr<FJsonObject>& Section) { Sections.Add(Name, Section); }
	/** Text that isn't a JSON object makes a section without settings. */
	void SetSectionFromText(const FString& Name, const FString& Text);

	/** Whatever was asked for, also in vain. */
	const TSet<FString>& GetRequestedSections() const { return RequestedSections; }

private:
	TMap<FString, TSharedPtr<FJsonObject>> Sections;
	mutable TSet<FString> RequestedSections;
};
