#pragma once

#include "Object/Object.h"
#include "Object/Property.h"
#include "Struct.generated.h"

/** Something with properties: a class or a struct. */
UCLASS(Abstract)
class UStruct : public UObject
{
	GENERATED_BODY()

public:
	UStruct* GetSuperStruct() const { return SuperStruct; }
	bool IsChildOf(const UStruct* Other) const
	{
		const UStruct* Struct = this;
		while (Struct && Struct != Other)
			Struct = Struct->SuperStruct;
		return Struct != nullptr;
	}

	/** Those of the parents come first. */
	const TArray<FProperty*>& GetProperties() const { return Properties; }
	FProperty* FindPropertyByName(const FName& PropertyName) const;

	const FReferenceLayout& GetReferenceLayout() const;

	struct FMetaData
	{
		const TCHAR* Key;
		const TCHAR* Value;
	};
	void AddProperty(FProperty* Property, const TCHAR* PropertyName, size_t Offset, EPropertyFlags Flags,
		std::initializer_list<FMetaData> MetaData);

protected:
	void SetSuperStruct(UStruct* Super);

private:
	friend struct FStructRegistration;

	UStruct* SuperStruct = nullptr;
	TArray<FProperty*> Properties;
	/** How many of the properties are the parents'. */
	int32 FirstOwnProperty = 0;
	mutable FReferenceLayout ReferenceLayout;
	mutable bool bHasReferenceLayout = false;

	template <typename T>
	friend class TFieldIterator;
};

namespace EFieldIteratorFlags
{
enum SuperClassFlags
{
	ExcludeSuper,
	IncludeSuper
};
}

/** Walks the properties of one kind: `for (TFieldIterator<FObjectProperty> It(Class); It; ++It)`. */
template <typename T>
class TFieldIterator
{
public:
	explicit TFieldIterator(
		const UStruct* InStruct, EFieldIteratorFlags::SuperClassFlags Super = EFieldIteratorFlags::IncludeSuper)
		: Properties(InStruct->Properties),
		  Index(Super == EFieldIteratorFlags::IncludeSuper ? 0 : InStruct->FirstOwnProperty)
	{
		SkipOthers();
	}

	explicit operator bool() const { return Current != nullptr; }
	T* operator*() const { return Current; }
	T* operator->() const { return Current; }
	TFieldIterator& operator++()
	{
		++Index;
		SkipOthers();
		return *this;
	}

private:
	const TArray<FProperty*>& Properties;
	int32 Index;
	T* Current = nullptr;

	void SkipOthers()
	{
		for (Current = nullptr; Index < Properties.Num(); ++Index)
		{
			Current = CastField<T>(Properties[Index]);
			if (Current)
				return;
		}
	}
};
