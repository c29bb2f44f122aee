#include "Profile/KeyedRecord.h"

namespace
{
TArray<FString> SplitItems(const FString& Text)
{
	TArray<FString> Items;
	Text.ParseIntoArray(Items, TEXT(";"));
	return Items;
}

FString JoinItems(const TArray<FString>& Items)
{
	FString Text;
	for (const FString& Item : Items)
		Text += Item + TEXT(";");
	return Text;
}
}

FString FKeyedRecord::Get(const FString& Key, const FString& Default) const
{
	const FString Prefix = Key + TEXT(":");
	for (const FString& Item : SplitItems(Text))
	{
		if (Item.StartsWith(Prefix))
			return Item.RightChop(Prefix.Len());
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
	const FString NewItem = Prefix + (End == INDEX_NONE ? Value : Value.Left(End));

	TArray<FString> Items = SplitItems(Text);
	bool bFound = false;
	for (FString& Item : Items)
	{
		if (!Item.StartsWith(Prefix))
			continue;
		Item = NewItem;
		bFound = true;
	}
	if (!bFound)
		Items.Add(NewItem);
	Text = JoinItems(Items);
}

void FKeyedRecord::Remove(const FString& Key)
{
	const FString Prefix = Key + TEXT(":");
	TArray<FString> Items = SplitItems(Text);
	for (int32 Index = Items.Num() - 1; Index >= 0; --Index)
	{
		if (!Items[Index].StartsWith(Prefix))
			continue;
		Items.RemoveAt(Index);
		break;
	}
	Text = JoinItems(Items);
}
