/*
 * Converts values of the reflected kinds to text and back, compares them, and tells the garbage
 * collector which objects they refer to. Exports of structs and containers nest through
 * ExportInner, which quotes texts; the imports take such a list apart with SplitList and hand the
 * pieces to the ImportText of the member or element. These composite imports work on a temporary
 * value and copy it over only when the whole text fits. For collection, AddReferences gathers
 * fixed offsets ahead of time, while containers list themselves and visit their entries in
 * CollectReferences.
 */
#include "Object/PropertyKinds.h"

#include "Core/Text.h"
#include "Object/AssetLoading.h"
#include "Object/Cast.h"
#include "Object/Enum.h"
#include "Object/ReferenceCollector.h"
#include "Object/ScriptInterface.h"
#include "Object/ScriptStruct.h"
#include "Object/TemporaryValue.h"
#include "Object/TypeRegistry.h"
#include "Object/WeakObjectPtr.h"

namespace
{

FString Quote(const FString& Text)
{
	// Backslashes are doubled before the quotes get theirs; the other way round, the backslashes
	// put before quotes would be doubled as well. The text a"b becomes "a\"b".
	return TEXT("\"") + Text.Replace(TEXT("\\"), TEXT("\\\\")).Replace(TEXT("\""), TEXT("\\\"")) + TEXT("\"");
}

FString ExportInner(const FProperty& Property, const void* Value)
{
	const FString Text = Property.ExportText(Value);
	return Property.NeedsQuotes() ? Quote(Text) : Text;
}

/** The pieces of "(a,b,(c,d))", without the quotes of those that are texts. False when there are no brackets. */
bool SplitList(const FString& Text, TArray<FString>& Pieces)
{
	const FString List = Text.TrimStartAndEnd();
	if (!List.StartsWith(TEXT("(")) || !List.EndsWith(TEXT(")")))
		return false;

	FString Piece;
	int32 Depth = 0;
	bool bQuoted = false;
	// Starts after the opening bracket and ends before the closing one. (a,b,(c,d)) gives a, b and
	// (c,d), the last with its brackets, so that the inner property can split it again.
	for (int32 Index = 1; Index < List.Len() - 1; ++Index)
	{
		const TCHAR Char = List[Index];
		const bool bEscape = bQuoted && Char == '\\';
		// At the top level the backslash is dropped and the character after it taken as it is, be
		// it a quote or another backslash.
		if (bEscape && Depth == 0)
			++Index;
		else if (Char == '"')
			bQuoted = !bQuoted;
		// Brackets and commas within quotes are plain text and neither nest nor split.
		if (!bQuoted)
			Depth += (Char == '(') - (Char == ')');
		if (Char == ',' && Depth == 0 && !bQuoted)
		{
			Pieces.Add(Piece);
			Piece.Empty();
		}
		else if (Char != '"' || bEscape || Depth > 0)
			Piece += List[Index];
	}
	// Empty brackets make no piece, whereas (a,) makes two, the second of them empty.
	if (!Piece.IsEmpty() || !Pieces.IsEmpty())
		Pieces.Add(Piece);
	return true;
}

}

void FBoolProperty::SetPropertyValue(void* Value, bool bNewValue) const
{
	uint8& Byte = *static_cast<uint8*>(Value);
	// A plain bool must hold exactly 1, whatever its mask says.
	const uint8 Bit = Mask == 0xFF ? 1 : Mask;
	// Only the bits of the mask change. With mask 4, setting true turns 3 into 7 and setting false
	// turns 7 into 3.
	Byte = static_cast<uint8>(bNewValue ? (Byte & ~Mask) | Bit : Byte & ~Mask);
}

bool FBoolProperty::ImportText(const FString& Text, void* Value) const
{
	// No text is refused; whatever ToBool doesn't take for true becomes false.
	SetPropertyValue(Value, Text.ToBool());
	return true;
}

FString FBoolProperty::ExportText(const void* Value) const
{
	return GetPropertyValue(Value) ? TEXT("True") : TEXT("False");
}

bool FNumericProperty::ImportText(const FString& Text, void* Value) const
{
	const FString Number = Text.TrimStartAndEnd();
	// Fractions may have an exponent, so only their beginning can be judged by its looks.
	if (!(IsInteger() ? Number : Number.Left(2)).IsNumeric())
		return false;
	if (IsInteger())
		SetIntPropertyValue(Value, FCString::Atoi64(*Number));
	else
		SetFloatingPointPropertyValue(Value, FCString::Atod(*Number));
	return true;
}

FString FNumericProperty::ExportText(const void* Value) const
{
	return IsInteger() ? FString::FromInt(GetSignedIntPropertyValue(Value))
					   : FString::SanitizeFloat(GetFloatingPointPropertyValue(Value));
}

bool FStrProperty::ImportText(const FString& Text, void* Value) const
{
	*static_cast<FString*>(Value) = Text;
	return true;
}

FString FStrProperty::ExportText(const void* Value) const
{
	return *static_cast<const FString*>(Value);
}

bool FNameProperty::ImportText(const FString& Text, void* Value) const
{
	*static_cast<FName*>(Value) = FName(Text);
	return true;
}

FString FNameProperty::ExportText(const void* Value) const
{
	return static_cast<const FName*>(Value)->ToString();
}

bool FTextProperty::ImportText(const FString& Text, void* Value) const
{
	*static_cast<FText*>(Value) = FText::FromString(Text);
	return true;
}

FString FTextProperty::ExportText(const void* Value) const
{
	return static_cast<const FText*>(Value)->ToString();
}

UEnum* FEnumProperty::GetEnum() const
{
	return Cast<UEnum>(FindReflectedType(GetType()));
}

int64 FEnumProperty::GetIntValue(const void* Value) const
{
	int64 Result = 0;
	// Copies as many bytes as the enum has into the low end of a zeroed int64, which supposes
	// little-endian memory. A single byte of 255 stays 255, while four bytes of 255 become -1.
	std::memcpy(&Result, Value, static_cast<size_t>(GetSize()));
	// Only whole ints are ever negative, as INDEX_NONE is.
	return GetSize() == sizeof(int32) ? static_cast<int32>(Result) : Result;
}

void FEnumProperty::SetIntValue(void* Value, int64 NewValue) const
{
	std::memcpy(Value, &NewValue, static_cast<size_t>(GetSize()));
}

bool FEnumProperty::ImportText(const FString& Text, void* Value) const
{
	const UEnum* Enum = GetEnum();
	// Without a UEnum there are no names, so only a number gets through.
	const int32 Index = Enum ? Enum->GetIndexByName(Text) : INDEX_NONE;
	if (Index == INDEX_NONE && !Text.IsNumeric())
		return false;
	SetIntValue(Value, Index == INDEX_NONE ? FCString::Atoi64(*Text) : Enum->GetValueByIndex(Index));
	return true;
}

FString FEnumProperty::ExportText(const void* Value) const
{
	const UEnum* Enum = GetEnum();
	const FString Name = Enum ? Enum->GetNameStringByValue(GetIntValue(Value)) : FString();
	return Name.IsEmpty() ? FString::FromInt(GetIntValue(Value)) : Name;
}

UClass* FObjectPropertyBase::GetPropertyClass() const
{
	return Cast<UClass>(FindReflectedType(ClassType));
}

void FObjectProperty::SetObjectPropertyValue(void* Value, UObject* Object) const
{
	*static_cast<UObject**>(Value) = Object && Object->IsA(GetPropertyClass()) ? Object : nullptr;
}

static FString PathOf(const UObject* Object)
{
	return Object ? Object->GetPathName() : FString(TEXT("None"));
}

static bool IsNoObject(const FString& Text)
{
	return Text.IsEmpty() || Text == TEXT("None");
}

bool FObjectProperty::ImportText(const FString& Text, void* Value) const
{
	// Empty text and None mean null and succeed, whereas a path that loads nothing or an object of
	// another class fails before the value is touched.
	UObject* Object = IsNoObject(Text) ? nullptr : LoadAsset(Text);
	if (!IsNoObject(Text) && (!Object || !Object->IsA(GetPropertyClass())))
		return false;
	SetObjectPropertyValue(Value, Object);
	return true;
}

FString FObjectProperty::ExportText(const void* Value) const
{
	return PathOf(GetObjectPropertyValue(Value));
}

FString FWeakObjectProperty::ExportText(const void* Value) const
{
	return PathOf(static_cast<const FWeakObjectPtr*>(Value)->Get());
}

bool FClassProperty::ImportText(const FString& Text, void* Value) const
{
	UClass* Class = IsNoObject(Text) ? nullptr : StaticLoadClass(GetPropertyClass(), nullptr, *Text);
	if (!Class && !IsNoObject(Text))
		return false;
	*static_cast<UClass**>(Value) = Class;
	return true;
}

FString FClassProperty::ExportText(const void* Value) const
{
	return PathOf(*static_cast<UClass* const*>(Value));
}

// Stores the path without calling LoadAsset, so a text is never refused for naming nothing.
bool FSoftObjectProperty::ImportText(const FString& Text, void* Value) const
{
	*static_cast<FSoftObjectPtr*>(Value) = FSoftObjectPtr(FSoftObjectPath(Text));
	return true;
}

FString FSoftObjectProperty::ExportText(const void* Value) const
{
	return static_cast<const FSoftObjectPtr*>(Value)->ToString();
}

bool FSoftPathProperty::ImportText(const FString& Text, void* Value) const
{
	static_cast<FSoftObjectPath*>(Value)->SetPath(Text);
	return true;
}

FString FSoftPathProperty::ExportText(const void* Value) const
{
	return static_cast<const FSoftObjectPath*>(Value)->ToString();
}

FString FInterfaceProperty::ExportText(const void* Value) const
{
	return PathOf(static_cast<const FScriptInterface*>(Value)->GetObject());
}

void FInterfaceProperty::CollectReferences(void* Value, FReferenceCollector& Collector) const
{
	Collector.AddReferencedObject(static_cast<FScriptInterface*>(Value)->Object);
}

UScriptStruct* FStructProperty::GetStruct() const
{
	return Cast<UScriptStruct>(FindReflectedType(GetType()));
}

bool FStructProperty::Identical(const void* A, const void* B) const
{
	// Goes member by member, since each property knows how to compare its own kind; a struct
	// without properties equals any other of its type.
	for (const FProperty* Member : GetStruct()->GetProperties())
		if (!Member->Identical(Member->ContainerPtrToValuePtr(A), Member->ContainerPtrToValuePtr(B)))
			return false;
	return true;
}

bool FStructProperty::ImportText(const FString& Text, void* Value) const
{
	TArray<FString> Pieces;
	if (!SplitList(Text, Pieces))
		return false;
	FTemporaryValue Read(*this);
	CopyValue(Read.Get(), Value);
	for (const FString& Piece : Pieces)
	{
		FString Name, MemberText;
		// Each piece must be Name=Text; one without "=" or with an unknown name fails the whole
		// import. From (Pos=(X=1,Y=2)) comes the piece Pos=(X=1,Y=2), and Split leaves (X=1,Y=2)
		// for the inner struct.
		const bool bNamed = Piece.Split(TEXT("="), &Name, &MemberText);
		const FProperty* Member = bNamed ? GetStruct()->FindPropertyByName(FName(Name.TrimStartAndEnd())) : nullptr;
		if (!Member || !Member->ImportText(MemberText, Member->ContainerPtrToValuePtr(Read.Get())))
			return false;
	}
	CopyValue(Value, Read.Get());
	return true;
}

FString FStructProperty::ExportText(const void* Value) const
{
	TArray<FString> Members;
	for (const FProperty* Member : GetStruct()->GetProperties())
		Members.Add(Member->GetName() + TEXT("=") + ExportInner(*Member, Member->ContainerPtrToValuePtr(Value)));
	return TEXT("(") + FString::Join(Members, TEXT(",")) + TEXT(")");
}

void FStructProperty::AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const
{
	const FReferenceLayout& Inner = GetStruct()->GetReferenceLayout();
	// Moves the struct's own offsets to where the struct lies: a pointer at 8 in a struct at 32 is
	// listed at 40. It is then found without going through the struct again.
	for (const int32 Offset : Inner.Pointers)
		Layout.Pointers.Add(ValueOffset + Offset);
	for (const FReferenceLayout::FPart& Part : Inner.Parts)
		Layout.Parts.Add({Part.Property, ValueOffset + Part.Offset});
}

void FContainerProperty::AddReferences(FReferenceLayout& Layout, int32 ValueOffset) const
{
	// The elements are reached through the container, so it lists itself as a part. It doesn't ask
	// the inner property for a layout here, or a struct with a list of its own kind would need its
	// own layout to make it.
	Layout.Parts.Add({this, ValueOffset});
}

const FReferenceLayout& FContainerProperty::FInner::GetLayout() const
{
	if (!bHasLayout)
	{
		// Set before asking, so a call that comes back here returns instead of starting over.
		bHasLayout = true;
		if (Property)
			Property->AddReferences(Layout, 0);
	}
	return Layout;
}

bool FArrayProperty::Identical(const void* A, const void* B) const
{
	if (Num(A) != Num(B))
		return false;
	for (int32 Index = 0; Index < Num(A); ++Index)
		if (!GetInner()->Identical(GetElement(A, Index), GetElement(B, Index)))
			return false;
	return true;
}

bool FArrayProperty::ImportText(const FString& Text, void* Value) const
{
	TArray<FString> Pieces;
	if (!SplitList(Text, Pieces))
		return false;
	FTemporaryValue Read(*this);
	SetNum(Read.Get(), Pieces.Num());
	// A fixed array keeps its length: extra pieces are passed over, and elements without a piece
	// come from the new temporary rather than the old value.
	for (int32 Index = 0; Index < std::min(Num(Read.Get()), Pieces.Num()); ++Index)
		if (!GetInner()->ImportText(Pieces[Index], GetElement(Read.Get(), Index)))
			return false;
	CopyValue(Value, Read.Get());
	return true;
}

FString FArrayProperty::ExportText(const void* Value) const
{
	TArray<FString> Elements;
	for (int32 Index = 0; Index < Num(Value); ++Index)
		Elements.Add(ExportInner(*GetInner(), GetElement(Value, Index)));
	return TEXT("(") + FString::Join(Elements, TEXT(",")) + TEXT(")");
}

void FArrayProperty::CollectReferences(void* Value, FReferenceCollector& Collector) const
{
	const FReferenceLayout& Layout = Inner.GetLayout();
	// Saves the walk for elements without references, such as a list of ints.
	if (Layout.IsEmpty())
		return;
	for (int32 Index = 0; Index < Num(Value); ++Index)
		Layout.Collect(GetElement(Value, Index), Collector);
}

bool FMapProperty::Identical(const void* A, const void* B) const
{
	if (Num(A) != Num(B))
		return false;
	bool bIdentical = true;
	ForEach(const_cast<void*>(A),
		[&](const void* EntryKey, void* EntryValue)
		{
			// The sizes are equal and keys are unique, so finding every key of A in B is enough.
			// For a set only that counts.
			const void* Other = Find(B, EntryKey);
			bIdentical = bIdentical && Other && (!Value.Property || Value.Property->Identical(EntryValue, Other));
			// A false answer would remove the entry from A.
			return true;
		});
	return bIdentical;
}

bool FMapProperty::ImportText(const FString& Text, void* Target) const
{
	TArray<FString> Pieces;
	if (!SplitList(Text, Pieces))
		return false;
	FTemporaryValue Read(*this);
	for (const FString& Piece : Pieces)
	{
		TArray<FString> Pair;
		// A map's piece must be a pair such as (a,1); a set's piece is the key itself.
		if (Value.Property && (!SplitList(Piece, Pair) || Pair.Num() != 2))
			return false;
		FTemporaryValue EntryKey(*Key.Property);
		if (!Key.Property->ImportText(Value.Property ? Pair[0] : Piece, EntryKey.Get()))
			return false;
		void* Entry = FindOrAdd(Read.Get(), EntryKey.Get());
		if (Value.Property && !Value.Property->ImportText(Pair[1], Entry))
			return false;
	}
	CopyValue(Target, Read.Get());
	return true;
}

FString FMapProperty::ExportText(const void* Map) const
{
	TArray<FString> Entries;
	ForEach(const_cast<void*>(Map),
		[&](const void* EntryKey, void* EntryValue)
		{
			const FString KeyText = ExportInner(*Key.Property, EntryKey);
			Entries.Add(Value.Property
					? TEXT("(") + KeyText + TEXT(",") + ExportInner(*Value.Property, EntryValue) + TEXT(")")
					: KeyText);
			return true;
		});
	return TEXT("(") + FString::Join(Entries, TEXT(",")) + TEXT(")");
}

void FMapProperty::CollectReferences(void* Map, FReferenceCollector& Collector) const
{
	const FReferenceLayout& KeyLayout = Key.GetLayout();
	const FReferenceLayout& ValueLayout = Value.GetLayout();
	if (KeyLayout.IsEmpty() && ValueLayout.IsEmpty())
		return;

	ForEach(Map,
		[&](const void* EntryKey, void* EntryValue)
		{
			// A key can't be cleared in place, for the entry would no longer be found. So it goes with its object.
			for (const int32 Offset : KeyLayout.Pointers)
			{
				UObject* const Object =
					*reinterpret_cast<UObject* const*>(static_cast<const uint8*>(EntryKey) + Offset);
				// The collector gets a copy, and a change in it means that the object is going.
				// The answer false then makes ForEach remove the entry, without its value being
				// collected.
				UObject* Kept = Object;
				Collector.AddReferencedObject(Kept);
				if (Kept != Object)
					return false;
			}
			if (EntryValue)
				ValueLayout.Collect(EntryValue, Collector);
			return true;
		});
}
