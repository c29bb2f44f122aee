#pragma once

#include "Net/RemoteCall.h"
#include "Object/Class.h"
#include "Object/Function.h"

enum class ERemoteCall : uint8
{
	Server,
	Client,
	Multicast,
	/** A Server function that nobody but the host itself may call. */
	Host
};

/** What of a class travels between machines. Both know it by its place in these lists. */
struct FNetClass
{
	struct FMember
	{
		const FProperty* Property;
		/** Runs where a new value arrives; may be none. */
		FName Notify;
	};
	struct FCall
	{
		const UFunction* Function;
		ERemoteCall Kind;
		bool bReliable;
	};

	TArray<FMember> Members;
	TArray<FCall> Calls;

	/** With what its parents have, which comes first. Stays where it is. */
	static const FNetClass& Of(UClass* Class);
	int32 FindCall(const FName& Function) const;
	/** Another one wherever a name, a type or a place in these lists is another. */
	uint32 GetChecksum() const;
};

// The header tool registers with these what is marked in the headers.

void AddReplicated(UClass& Class, const TCHAR* Member, const TCHAR* Notify = TEXT(""));
void AddRemoteCall(UClass& Class, const TCHAR* Function, ERemoteCall Kind, bool bReliable);
