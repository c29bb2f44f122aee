#pragma once

#include "Core/String.h"

class AActor;
class FArchive;
class FProperty;

/** Actors travel as numbers. */
class INetActors
{
public:
	/** 0 for one that the other machine doesn't know. */
	virtual uint16 GetNumber(AActor& Actor) = 0;
	virtual AActor* FindActor(uint16 Number) const = 0;
	/** A guest has no assets to offer to the host. */
	virtual bool AcceptsAssets() const = 0;

protected:
	~INetActors() = default;
};

/** Writes a value, or reads and checks one. False for what no honest machine sends. */
bool SerializeNetValue(FArchive& Archive, const FProperty& Property, void* Value, INetActors& Actors);

/** Its type, down to the members and entries that it has. */
FString DescribeNetValue(const FProperty& Property);
