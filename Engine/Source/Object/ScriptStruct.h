/*
 * Adds to UStruct the operations by which a struct's values are handled without knowing their C++
 * type.
 */
#pragma once

#include "Object/Struct.h"
#include "ScriptStruct.generated.h"

struct FStructRegistration;

/** A reflected struct. */
UCLASS()
class UScriptStruct : public UStruct
{
	GENERATED_BODY()

public:
	const FValueOperations& GetOperations() const { return *Operations; }

private:
	friend struct FStructRegistration;

	const FValueOperations* Operations = nullptr;
};
