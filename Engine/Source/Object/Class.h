#pragma once

#include "Core/SharedPointer.h"
#include "Object/Struct.h"
#include "Class.generated.h"

class FJsonObject;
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
	/** The bytes of one object, without what it holds elsewhere. */
	size_t GetStructureSize() const { return Size; }

	/** An object of this class that nobody changed. Null for a class with functions that only its children have. */
	UObject* GetDefaultObject();
	template <typename T>
	T* GetDefaultObject()
	{
		return static_cast<T*>(GetDefaultObject());
	}

	/** What a content file says about this class, or null for a class of C++. */
	const TSharedPtr<FJsonObject>& GetContent() const { return Content; }

	bool ImplementsInterface(const UClass* Interface) const;
	/** The interface's part of an object of this class. */
	void* GetInterfaceAddress(UObject* Object, const UClass* Interface) const;

	UFunction* FindFunctionByName(const FName& FunctionName) const;

	void AddInterface(UClass* Interface, size_t Offset);
	void AddFunction(UFunction* Function);

private:
	friend struct FClassRegistration;
	friend class FObjectFactory;
	friend class FClassDefaults;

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
	TSharedPtr<FJsonObject> Content;
	/** Properties whose defaults come from files, and not from the constructor. */
	TArray<const FProperty*> FileDefaults;
};
