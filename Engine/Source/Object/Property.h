#pragma once

#include "Core/Map.h"
#include "Core/Name.h"
#include "Object/ObjectMacros.h"

class FJsonValue;
class FReferenceCollector;
class FProperty;

/** Where the objects are that a piece of memory refers to, so that the garbage collector needn't ask every property. */
struct FReferenceLayout
{
	struct FPart
	{
		const FProperty* Property;
		int32 Offset;
	};

	/** Offsets of plain pointers. */
	TArray<int32> Pointers;
	/** Containers and the like, which know best themselves. */
	TArray<FPart> Parts;

	bool IsEmpty() const { return Pointers.IsEmpty() && Parts.IsEmpty(); }
	void Collect(void* Memory, FReferenceCollector& Collector) const;
};

/** What can be done with a value without knowing its type. */
struct FValueOperations
{
	int32 Size;
	void (*Construct)(void* Memory);
	void (*Destruct)(void* Value);
	void (*Copy)(void* Target, const void* Source);
	/** Null when only the properties inside can tell. */
	bool (*IsEqual)(const void* A, const void* B);
};

/**
 * A member of a class or struct, or a parameter of a function. Each kind of value has its own child class; this one
 * serves for those that can only be copied. "Value" is the member itself, "Container" the object or struct it is in.
 */
class FProperty
{
public:
	FProperty(const FTypeTag* InType, const FValueOperations* InOperations) : Type(InType), Operations(InOperations) {}
	FProperty(const FProperty&) = delete;
	virtual ~FProperty() = default;

	FName GetFName() const { return Name; }
	FString GetName() const { return Name.ToString(); }
	int32 GetOffset() const { return Offset; }
	int32 GetSize() const { return Operations->Size; }
	bool HasAnyPropertyFlags(EPropertyFlags Wanted) const { return (Flags & Wanted) != 0; }

	bool HasMetaData(const FName& Key) const { return MetaData.Contains(Key); }
	FString GetMetaData(const FName& Key) const { return MetaData.FindRef(Key); }

	template <typename T>
	bool IsOfType() const
	{
		return Type == &TypeTag<T>;
	}
	const FTypeTag* GetType() const { return Type; }

	template <typename T = void>
	T* ContainerPtrToValuePtr(void* Container) const
	{
		return reinterpret_cast<T*>(static_cast<uint8*>(Container) + Offset);
	}
	template <typename T = void>
	const T* ContainerPtrToValuePtr(const void* Container) const
	{
		return reinterpret_cast<const T*>(static_cast<const uint8*>(Container) + Offset);
	}

	void ConstructValue(void* Memory) const { Operations->Construct(Memory); }
	void DestructValue(void* Value) const { Operations->Destruct(Value); }
	virtual void CopyValue(void* Target, const void* Source) const { Operations->Copy(Target, Source); }
	virtual bool Identical(const void* A, const void* B) const
	{
		return Operations->IsEqual && Operations->IsEqual(A, B);
	}

	/** False, and an untouched value, when the text doesn't fit. */
	virtual bool ImportText(const FString& Text, void* Value) const { return false; }
	virtual FString ExportText(const void* Value) const { return FString(); }
	/** As ImportText. What doesn't fit is named in the problem, with its place inside the value. */
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const;
	/** Inside a list or a struct, texts stand in quotes. */
	virtual bool NeedsQuotes() const { return false; }

	virtual void AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const {}
	virtual void CollectReferences(void* Value, FReferenceCollector& Collector) const {}

private:
	friend class UStruct;
	friend class UFunction;

	FName Name;
	const FTypeTag* Type;
	const FValueOperations* Operations;
	int32 Offset = 0;
	EPropertyFlags Flags = CPF_None;
	TMap<FName, FString> MetaData;
};

template <typename T>
T* CastField(FProperty* Property)
{
	return dynamic_cast<T*>(Property);
}

template <typename T>
const T* CastField(const FProperty* Property)
{
	return dynamic_cast<const T*>(Property);
}
