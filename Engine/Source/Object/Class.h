#pragma once

#include "Object/Struct.h"
#include "Class.generated.h"

class UFunction;
struct FClassRegistration;

/** A class of objects, as a value: it can be asked, compared, and used to make an object. Lives as long as the program.
 */
UCLASS()
class UClass : public UStruct
{
	GENERATED_BODY()

public:
	UClass* GetSuperClass() const { return static_cast<UClass*>(GetSuperStruct()); }
	bool HasAnyClassFlags(EClassFlags Wanted) const { return (ClassFlags & Wanted) != 0; }
	/** The configuration file that holds the values of its Config properties: "Game". */
	FName GetConfigName() const { return ConfigName; }

	/** An object of this class that nobody changed. Null for a class with functions that only its children have. */
	UObject* GetDefaultObject();
	template <typename T>
	T* GetDefaultObject()
	{
		return static_cast<T*>(GetDefaultObject());
	}

	bool ImplementsInterface(const UClass* Interface) const;
	/** The interface's part of an object of this class. */
	void* GetInterfaceAddress(UObject* Object, const UClass* Interface) const;

	UFunction* FindFunctionByName(const FName& FunctionName) const;

	void AddInterface(UClass* Interface, size_t Offset);
	void AddFunction(UFunction* Function);

private:
	friend struct FClassRegistration;
	friend class FObjectFactory;

	struct FInterface
	{
		UClass* Class;
		size_t Offset;
	};

	EClassFlags ClassFlags = CLASS_None;
	FName ConfigName;
	void (*Constructor)(void* Memory) = nullptr;
	size_t Size = 0;
	UObject* DefaultObject = nullptr;
	TArray<FInterface> Interfaces;
	TMap<FName, UFunction*> Functions;
};
