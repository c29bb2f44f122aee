#pragma once

#include "Core/Map.h"
#include "Core/Set.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

class FJsonObject;
class IRemoteConfig;

/** The sections of the game's configuration by name. Names ignore case and are taken as they are given. */
class FPG2OnlineSettingsStore
{
public:
	/** Names of remote values can't hold blanks and full stops, so underscores stand for them. */
	static FString ToStoredName(const FString& Section)
	{
		return Section.Replace(TEXT(" "), TEXT("_")).Replace(TEXT("."), TEXT("_"));
	}

	/** Null when there is no such section. */
	TSharedPtr<FJsonObject> GetSection(const FString& Name) const;
	bool HasSection(const FString& Name) const;

	void SetSection(const FString& Name, const TSharedPtr<FJsonObject>& Section);
	/** Text that isn't a JSON object makes a section without settings. */
	void SetSectionFromText(const FString& Name, const FString& Text);

	/** The target becomes the source. Both must be there. */
	void ReplaceSection(const FString& Target, const FString& Source);
	/** The source's settings go over those of the target, as texts. Both must be there. */
	void MergeSectionFields(const FString& Target, const FString& Source);

	/** Takes over the values of the service. Where it allows that, the game's own defaults fill the gaps. */
	void Refresh(const IRemoteConfig& Service);
	/** For whoever plays before the service has ever answered. */
	void FillWithDefaults();
	/** It answers, and says which of them it allows. */
	void ForgetDefaults();

	TArray<FString> GetSectionNames() const;
	/** Whatever was asked for, also in vain. */
	const TSet<FString>& GetRequestedSections() const { return RequestedSections; }

private:
	TMap<FString, TSharedPtr<FJsonObject>> Sections;
	mutable TSet<FString> RequestedSections;
	/** Sections that the service lacks. An experiment may have changed them since. */
	TSet<FString> FilledGaps;
	/** The service hasn't answered yet. */
	bool bOnlyDefaults = false;

	void FillGaps();
};
