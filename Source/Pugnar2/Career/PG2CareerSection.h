#pragma once

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

/** A section of the configuration that takes what it lacks from another one, if it has another. */
class FCareerSection
{
public:
	FCareerSection(const UPG2ControllerOnlineSettings& InSettings, FString InName)
		: Name(MoveTemp(InName)), Settings(InSettings)
	{
	}
	/** A chapter, counted from 1: "CareerNight2", which may lack what "Chapter2" has. */
	FCareerSection(const UPG2ControllerOnlineSettings& InSettings, const FString& Prefix,
		const FString& InFallbackPrefix, int32 Number)
		: Name(Prefix + FString::FromInt(Number)), FallbackPrefix(InFallbackPrefix), Settings(InSettings)
	{
		if (!FallbackPrefix.IsEmpty())
			Fallback = FallbackPrefix + FString::FromInt(Number);
	}

	const FString Name;
	const FString FallbackPrefix;

	/** Leaves out the other section, as all that begins with Own. An empty text counts as none. */
	bool HasOwn(const FString& Key) const { return !GetOwn(Key).IsEmpty(); }
	FString GetOwn(const FString& Key, const FString& Default = {}) const
	{
		const FString Value = Settings.GetString(Key, Name);
		return Value.IsEmpty() ? Default : Value;
	}
	FString GetOwnPiece(const FString& Key, int32 Index, const FString& Default = {}) const
	{
		return Settings.GetStringFromList(Key, Name, Index, Default);
	}
	int32 GetOwnNumber(const FString& Key, int32 Index, int32 Default) const
	{
		return Settings.GetIntFromList(Key, Name, Index, Default);
	}
	/** The first pieces of a list. */
	TArray<FString> GetOwnPieces(const FString& Key, int32 Most) const
	{
		TArray<FString> Pieces = Settings.GetStringArray(Key, Name);
		Pieces.SetNum(FMath::Min(Pieces.Num(), Most));
		return Pieces;
	}
	/** Some keys have a short form, which counts, and a long one. */
	FString ChooseKey(const FString& Short, const TCHAR* LongEnd) const
	{
		return HasOwn(Short) ? Short : Short + LongEnd;
	}

	FString Get(const FString& Key, const FString& Default = {}) const
	{
		return GetOwn(Key, Fallback.IsEmpty() ? Default : Settings.GetString(Key, Fallback, Default));
	}
	FString GetPiece(const FString& Key, int32 Index, const FString& Default = {}) const
	{
		const FString Own = GetOwnPiece(Key, Index);
		if (!Own.IsEmpty() || Fallback.IsEmpty())
			return Own.IsEmpty() ? Default : Own;
		return Settings.GetStringFromList(Key, Fallback, Index, Default);
	}
	int32 GetNumber(const FString& Key, int32 Index, int32 Default) const
	{
		return GetOwnNumber(
			Key, Index, Fallback.IsEmpty() ? Default : Settings.GetIntFromList(Key, Fallback, Index, Default));
	}
	float GetFloat(const FString& Key, int32 Index, float Default) const
	{
		const FString Piece = GetPiece(Key, Index);
		return Piece.IsNumeric() ? FCString::Atof(*Piece) : Default;
	}

private:
	const UPG2ControllerOnlineSettings& Settings;
	FString Fallback;
};
