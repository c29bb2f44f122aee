#pragma once

#include "Core/Map.h"
#include "Core/String.h"
#include "Object/ScriptStruct.h"

class FJsonObject;
class UScriptStruct;

/** One row of a configuration table as texts by key, for the records that are built from one. It has no empty texts. */
class FPG2ConfigRow
{
public:
	TMap<FString, FString> Values;

	/** Those with a text or a number. They replace what is there. */
	void AddFields(const FJsonObject& Object);

	/** Without such a key, empty. */
	FString Get(const TCHAR* Key) const { return Values.FindRef(Key); }
	/** Leaves the text as it is when there is no such key. */
	void Read(const TCHAR* Key, FString& OutText) const
	{
		if (const FString* Text = Values.Find(Key))
			OutText = *Text;
	}

	/**
	 * Sets the properties of a USTRUCT that are named like a key; the others stay as they are. Booleans are true for
	 * "true" in any letter case and false for anything else; what isn't a number counts as 0, and one beyond 32 bits
	 * keeps its lower ones.
	 */
	template <typename RecordType>
	void ReadRecord(RecordType& OutRecord) const
	{
		ReadRecord(*RecordType::StaticStruct(), &OutRecord);
	}

private:
	void ReadRecord(const UScriptStruct& Struct, void* Record) const;
};
