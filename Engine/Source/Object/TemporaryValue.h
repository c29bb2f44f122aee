#pragma once

#include "Object/Property.h"

/** A value of a type that is only known while running. */
class FTemporaryValue : FNoncopyable
{
public:
	explicit FTemporaryValue(const FProperty& InProperty)
		: Property(InProperty), Memory(::operator new(static_cast<size_t>(InProperty.GetSize())))
	{
		Property.ConstructValue(Memory);
	}
	~FTemporaryValue()
	{
		Property.DestructValue(Memory);
		::operator delete(Memory);
	}
	void* Get() const { return Memory; }

private:
	const FProperty& Property;
	void* Memory;
};
