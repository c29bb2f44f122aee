#pragma once

#include "Object/Object.h"
#include "Package.generated.h"

/** The outermost owner of objects. Its name is a path: "/Game/Maps/Gym", "/Script/Engine". */
UCLASS()
class UPackage : public UObject
{
	GENERATED_BODY()

public:
	/** A package stays as long as there is something in it. */
	static UPackage* FindOrCreate(const FString& PackageName);
};

/** Home of objects that have no other. */
UPackage* GetTransientPackage();
