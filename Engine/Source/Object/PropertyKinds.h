/*
 * Gives each kind of reflected value a child of FProperty that works on untyped memory, so callers
 * can read, write, compare and collect it without knowing its C++ type. Conversion to and from
 * text and JSON is written once per kind in classes that aren't templates; the templates derived
 * from them only supply typed access to numbers and to the entries of containers. Containers hold
 * properties for their elements and call them for each one, so kinds can nest. The layout of an
 * element's references is worked out when first needed and then kept.
 */
#pragma once

#include "Core/Function.h"
#include "Object/Enum.h"
#include "Object/Property.h"
#include "Object/ScriptStruct.h"

class UClass;
class UEnum;
class UObject;
class UScriptStruct;

/* A bool or a single bit. All access goes through the mask, so that other bits in the same byte
   keep their values. */
class FBoolProperty : public FProperty
{
public:
	using FProperty::FProperty;

	/** For a bit field: the bit that stands for it in its byte. */
	void SetMask(uint8 NewMask) { Mask = NewMask; }
	/* With the mask 0xFF of a plain bool, any byte but 0 is true. */
	bool GetPropertyValue(const void* Value) const { return (*static_cast<const uint8*>(Value) & Mask) != 0; }
	void SetPropertyValue(void* Value, bool bNewValue) const;

	/* Copying the whole byte would also overwrite the neighbouring bits of a bit field, so only
	   the one value is carried over. */
	virtual void CopyValue(void* Target, const void* Source) const override
	{
		SetPropertyValue(Target, GetPropertyValue(Source));
	}
	/* Compares the values and not the bytes, whose other bits may differ. */
	virtual bool Identical(const void* A, const void* B) const override
	{
		return GetPropertyValue(A) == GetPropertyValue(B);
	}
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;

private:
	uint8 Mask = 0xFF;
};

/* Numbers of different widths behind two common types, int64 and double. ImportText, ImportJson
   and ExportText ask IsInteger and then use only the matching pair of accessors. */
class FNumericProperty : public FProperty
{
public:
	using FProperty::FProperty;

	virtual bool IsInteger() const = 0;
	bool IsFloatingPoint() const { return !IsInteger(); }
	virtual int64 GetSignedIntPropertyValue(const void* Value) const = 0;
	virtual void SetIntPropertyValue(void* Value, int64 NewValue) const = 0;
	virtual double GetFloatingPointPropertyValue(const void* Value) const = 0;
	virtual void SetFloatingPointPropertyValue(void* Value, double NewValue) const = 0;

	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const override;
	virtual FString ExportText(const void* Value) const override;
};

/* The accessors only cast to and from T. Setting an int64 keeps just the bits that fit an integer
   T: 300 in a uint8 becomes 44. */
template <typename T>
class TNumericProperty final : public FNumericProperty
{
public:
	using FNumericProperty::FNumericProperty;

	virtual bool IsInteger() const override { return std::is_integral_v<T>; }
	/* A uint64 of 2^63 or more comes out negative, and a floating-point value loses its fraction. */
	virtual int64 GetSignedIntPropertyValue(const void* Value) const override
	{
		return static_cast<int64>(*static_cast<const T*>(Value));
	}
	virtual void SetIntPropertyValue(void* Value, int64 NewValue) const override
	{
		*static_cast<T*>(Value) = static_cast<T>(NewValue);
	}
	/* For 64-bit integers this is exact only up to 2^53; larger ones may be rounded. */
	virtual double GetFloatingPointPropertyValue(const void* Value) const override
	{
		return static_cast<double>(*static_cast<const T*>(Value));
	}
	virtual void SetFloatingPointPropertyValue(void* Value, double NewValue) const override
	{
		*static_cast<T*>(Value) = static_cast<T>(NewValue);
	}
};

/* Takes the text as it is. It needs quotes inside a list, because a comma in it would otherwise
   end the piece: a,b would be read as two. */
class FStrProperty : public FProperty
{
public:
	using FProperty::FProperty;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool NeedsQuotes() const override { return true; }
};

class FNameProperty : public FProperty
{
public:
	using FProperty::FProperty;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool NeedsQuotes() const override { return true; }
};

class FTextProperty : public FProperty
{
public:
	using FProperty::FProperty;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool NeedsQuotes() const override { return true; }
};

/** Written as the entry's name. A number is understood, too. */
class FEnumProperty : public FProperty
{
public:
	using FProperty::FProperty;

	/** Null for an enum that isn't a UENUM: its values are plain numbers. */
	UEnum* GetEnum() const;
	int64 GetIntValue(const void* Value) const;
	void SetIntValue(void* Value, int64 NewValue) const;

	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
};

/** A property that has to do with a class, which may only be declared where the property is. */
class FObjectPropertyBase : public FProperty
{
public:
	/* Takes a tag and not the class itself, which needn't be known yet when the property is made;
	   GetPropertyClass looks it up only when asked. */
	FObjectPropertyBase(const FTypeTag* InType, const FValueOperations* InOperations, const FTypeTag* InClassType)
		: FProperty(InType, InOperations), ClassType(InClassType)
	{
	}

	UClass* GetPropertyClass() const;

private:
	const FTypeTag* ClassType;
};

/* A plain pointer that the collector must know. Its offset goes straight into the layout, so the
   property itself needn't be asked at collection. */
class FObjectProperty : public FObjectPropertyBase
{
public:
	using FObjectPropertyBase::FObjectPropertyBase;

	UObject* GetObjectPropertyValue(const void* Value) const { return *static_cast<UObject* const*>(Value); }
	/** An object of a wrong class becomes null. */
	void SetObjectPropertyValue(void* Value, UObject* Object) const;

	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const override;
	virtual void AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const override
	{
		Layout.Pointers.Add(ValueOffset);
	}
};

/* Adds nothing to the reference layout, so it doesn't keep its object. It can be exported but not
   imported: ImportText is still that of FProperty, which refuses every text. */
class FWeakObjectProperty : public FObjectPropertyBase
{
public:
	using FObjectPropertyBase::FObjectPropertyBase;
	virtual FString ExportText(const void* Value) const override;
};

/** A UClass* or TSubclassOf. Classes live for ever, so the collector needn't see them. */
class FClassProperty : public FObjectPropertyBase
{
public:
	using FObjectPropertyBase::FObjectPropertyBase;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
};

/** TSoftObjectPtr and TSoftClassPtr. */
class FSoftObjectProperty : public FObjectPropertyBase
{
public:
	using FObjectPropertyBase::FObjectPropertyBase;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool NeedsQuotes() const override { return true; }
};

/** FSoftObjectPath and FSoftClassPath. */
class FSoftPathProperty : public FProperty
{
public:
	using FProperty::FProperty;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual bool NeedsQuotes() const override { return true; }
};

/* Its value isn't a plain pointer, so it lists itself as a part and hands over the object in
   CollectReferences. Like a weak pointer, it has an export but no import. */
class FInterfaceProperty : public FProperty
{
public:
	using FProperty::FProperty;
	virtual FString ExportText(const void* Value) const override;
	virtual void AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const override
	{
		Layout.Parts.Add({this, ValueOffset});
	}
	virtual void CollectReferences(void* Value, FReferenceCollector& Collector) const override;
};

/** Written as (X=1,Y=2). Members that aren't named keep their values. */
class FStructProperty : public FProperty
{
public:
	using FProperty::FProperty;

	/* Found by the type's tag. The methods here use the result without a null check, so the type
	   has to be a reflected struct. */
	UScriptStruct* GetStruct() const;

	virtual bool Identical(const void* A, const void* B) const override;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual void AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const override;
};

/** A native or dynamic event. It refers to its listeners weakly. */
class FDelegateProperty : public FProperty
{
public:
	using FProperty::FProperty;
};

/** What all containers have in common: values that lie somewhere else, each with the same layout. */
class FContainerProperty : public FProperty
{
public:
	using FProperty::FProperty;

	virtual int32 Num(const void* Container) const = 0;
	virtual void Empty(void* Container) const = 0;

	virtual void AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const override;

protected:
	/** Made at the first collection: a struct may hold a list of its own kind. */
	struct FInner
	{
		/* Null for the value of a set, whose layout then stays empty. */
		FProperty* Property;
		/* Mutable because collecting is const and the first collection fills it in. */
		mutable FReferenceLayout Layout;
		mutable bool bHasLayout = false;

		const FReferenceLayout& GetLayout() const;
	};
};

/** Written as (1,2,3). */
class FArrayProperty : public FContainerProperty
{
public:
	FArrayProperty(const FTypeTag* InType, const FValueOperations* InOperations, FProperty* InInner)
		: FContainerProperty(InType, InOperations), Inner{InInner}
	{
	}

	FProperty* GetInner() const { return Inner.Property; }
	/* A request, not a promise: a fixed array keeps its length, so the importers ask Num
	   afterwards. */
	virtual void SetNum(void* Array, int32 Count) const = 0;
	virtual void* GetElement(void* Array, int32 Index) const = 0;
	/* The cast only saves a second virtual method; the result is const again. */
	const void* GetElement(const void* Array, int32 Index) const { return GetElement(const_cast<void*>(Array), Index); }

	virtual void Empty(void* Array) const override { SetNum(Array, 0); }
	virtual bool Identical(const void* A, const void* B) const override;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual void CollectReferences(void* Value, FReferenceCollector& Collector) const override;

private:
	FInner Inner;
};

/** A set, or with a second inner property a map. Written as (a,b) and ((a,1),(b,2)). */
class FMapProperty : public FContainerProperty
{
public:
	/* InValue decides between the two: null makes it a set, and import, export and comparison then
	   leave out the value. */
	FMapProperty(const FTypeTag* InType, const FValueOperations* InOperations, FProperty* InKey, FProperty* InValue)
		: FContainerProperty(InType, InOperations), Key{InKey}, Value{InValue}
	{
	}

	FProperty* GetKeyProperty() const { return Key.Property; }
	/** Null for a set. */
	FProperty* GetValueProperty() const { return Value.Property; }

	using FVisitor = TFunctionRef<bool(const void* Key, void* Value)>;
	/** Entries for which the visitor answers false are removed. */
	virtual void ForEach(void* Map, const FVisitor& Visitor) const = 0;
	/** The value of that key, which is added when it is new. For a set, the element. */
	virtual void* FindOrAdd(void* Map, const void* Key) const = 0;
	/* Null when the key isn't there. For a set it is the element itself, so null still means
	   absent. */
	virtual void* Find(const void* Map, const void* Key) const = 0;

	virtual bool Identical(const void* A, const void* B) const override;
	virtual bool ImportText(const FString& Text, void* Value) const override;
	virtual bool ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const override;
	virtual FString ExportText(const void* Value) const override;
	virtual void CollectReferences(void* Value, FReferenceCollector& Collector) const override;

private:
	FInner Key;
	FInner Value;
};

template <typename T>
class TArrayProperty final : public FArrayProperty
{
public:
	using FArrayProperty::FArrayProperty;
	virtual int32 Num(const void* Array) const override { return static_cast<const T*>(Array)->Num(); }
	virtual void SetNum(void* Array, int32 Count) const override { static_cast<T*>(Array)->SetNum(Count); }
	virtual void* GetElement(void* Array, int32 Index) const override { return &(*static_cast<T*>(Array))[Index]; }
};

/** A plain array such as `int32 Scores[3]`, whose length stays. */
template <typename T>
class TFixedArrayProperty final : public FArrayProperty
{
public:
	using FArrayProperty::FArrayProperty;
	/* The number in the type, 3 for int32[3]; nothing is read from the memory. */
	virtual int32 Num(const void* Array) const override { return std::extent_v<T>; }
	virtual void SetNum(void* Array, int32 Count) const override {}
	virtual void* GetElement(void* Array, int32 Index) const override { return &(*static_cast<T*>(Array))[Index]; }
};

/* T is the map type and KeyType that of its keys; an untyped key passed in must point to a
   KeyType. */
template <typename T, typename KeyType>
class TMapProperty final : public FMapProperty
{
public:
	using FMapProperty::FMapProperty;

	virtual int32 Num(const void* Map) const override { return static_cast<const T*>(Map)->Num(); }
	virtual void Empty(void* Map) const override { static_cast<T*>(Map)->Empty(); }

	virtual void ForEach(void* Map, const FVisitor& Visitor) const override
	{
		/* Removal goes through the iterator, so the walk can continue after the entry is gone. */
		for (auto It = static_cast<T*>(Map)->CreateIterator(); It; ++It)
			if (!Visitor(&It->Key, &It->Value))
				It.RemoveCurrent();
	}
	virtual void* FindOrAdd(void* Map, const void* Key) const override
	{
		return &static_cast<T*>(Map)->FindOrAdd(*static_cast<const KeyType*>(Key));
	}
	virtual void* Find(const void* Map, const void* Key) const override
	{
		/* The common signature hands out void*, so constness is cast away; Identical only reads
		   through the result. */
		return const_cast<void*>(
			static_cast<const void*>(static_cast<const T*>(Map)->Find(*static_cast<const KeyType*>(Key))));
	}
};

/* A set seen as a map without values: the visitor gets null for the value, and FindOrAdd and Find
   answer with the element. */
template <typename T, typename KeyType>
class TSetProperty final : public FMapProperty
{
public:
	using FMapProperty::FMapProperty;

	virtual int32 Num(const void* Set) const override { return static_cast<const T*>(Set)->Num(); }
	virtual void Empty(void* Set) const override { static_cast<T*>(Set)->Empty(); }

	virtual void ForEach(void* Set, const FVisitor& Visitor) const override
	{
		for (auto It = static_cast<T*>(Set)->CreateIterator(); It; ++It)
			if (!Visitor(&*It, nullptr))
				It.RemoveCurrent();
	}
	virtual void* FindOrAdd(void* Set, const void* Key) const override
	{
		/* An equal element that is there already doesn't become two. Find then gives the address
		   of the one in the set, not of the key passed in. */
		static_cast<T*>(Set)->Add(*static_cast<const KeyType*>(Key));
		return Find(Set, Key);
	}
	virtual void* Find(const void* Set, const void* Key) const override
	{
		return const_cast<void*>(
			static_cast<const void*>(static_cast<const T*>(Set)->Find(*static_cast<const KeyType*>(Key))));
	}
};
