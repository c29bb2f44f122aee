#include "Profile/KeyedRecord.h"

namespace
{
/** "Wins:3;" in the text of a record, which may lack its last ";". */
struct FItem
{
	int32 Begin;
	int32 Length;
};

/** There may be hundreds, so they stay where they are. */
TArray<FItem> FindItems(const FString& Text)
{
	TArray<FItem> Items;
	for (int32 Begin = 0; Begin < Text.Len();)
	{
		const int32 Found = Text.Find(TEXT(";"), ESearchCase::CaseSensitive, ESearchDir::FromStart, Begin);
		const int32 End = Found == INDEX_NONE ? Text.Len() : Found;
		if (End > Begin)
			Items.Add({Begin, End - Begin});
		Begin = End + 1;
	}
	return Items;
}

void AppendItem(FString& Text, const FString& From, const FItem& Item)
{
	Text.Append(From.View().substr(static_cast<size_t>(Item.Begin), static_cast<size_t>(Item.Length))) += ';';
}
}

FString FKeyedRecord::Get(const FString& Key, const FString& Default) const
{
	const FString Prefix = Key + TEXT(":");
	for (const FItem& Item : FindItems(Text))
	{
		if (Text.HasAt(Item.Begin, Prefix))
			return Text.Mid(Item.Begin + Prefix.Len(), Item.Length - Prefix.Len());
	}
	return Default;
}

int32 FKeyedRecord::GetInt(const FString& Key, int32 Default) const
{
	const FString Value = Get(Key);
	return Value.IsNumeric() ? FCString::Atoi(*Value) : Default;
}

float FKeyedRecord::GetFloat(const FString& Key, float Default) const
{
	const FString Value = Get(Key);
	return Value.IsNumeric() ? FCString::Atof(*Value) : Default;
}

void FKeyedRecord::Set(const FString& Key, const FString& Value)
{
	const FString Prefix = Key + TEXT(":");
	// What follows a ";" would be an item of its own.
	const int32 End = Value.Find(TEXT(";"));
	const FString NewItem = Prefix + (End == INDEX_NONE ? Value : Value.Left(End)) + TEXT(";");

	FString NewText;
	bool bFound = false;
	for (const FItem& Item : FindItems(Text))
	{
		if (Text.HasAt(Item.Begin, Prefix))
		{
			NewText += NewItem;
			bFound = true;
		}
		else
			AppendItem(NewText, Text, Item);
	}
	if (!bFound)
		NewText += NewItem;
	Text = MoveTemp(NewText);
}

void FKeyedRecord::Remove(const FString& Key)
{
	const FString Prefix = Key + TEXT(":");
	TArray<FItem> Items = FindItems(Text);
	for (int32 Index = Items.Num() - 1; Index >= 0; --Index)
	{
		if (!Text.HasAt(Items[Index].Begin, Prefix))
			continue;
		Items.RemoveAt(Index);
		break;
	}
	FString NewText;
	for (const FItem& Item : Items)
		AppendItem(NewText, Text, Item);
	Text = MoveTemp(NewText);
}
