#include "Object/AssetLoading.h"
#include "Profile/PlayerProfileKeys.h"

#include "Core/Json/JsonObject.h"
#include "Profile/ProfileText.h"

namespace
{
using FArray = FJsonValue::FArray;

/** Null when a level of the path is missing. */
TSharedPtr<FJsonObject> FindObject(const FJsonObject& Root, std::initializer_list<const TCHAR*> Path)
{
	TSharedPtr<FJsonObject> Found;
	for (const TCHAR* Name : Path)
	{
		const TSharedPtr<FJsonObject>* Next = nullptr;
		if (!(Found ? *Found : Root).TryGetObjectField(Name, Next))
			return nullptr;
		Found = *Next;
	}
	return Found;
}

/** The first sets of plain clothes were replaced by one. */
FString ReplaceFirstClothes(const FString& Item)
{
	static constexpr const TCHAR* Replaced[][2] = {
		{TEXT("normal_gloves_2"), TEXT("normal_gloves_5")},
		{TEXT("normal_gloves_3"), TEXT("normal_gloves_5")},
		{TEXT("normal_gloves_4"), TEXT("normal_gloves_5")},
		{TEXT("normal_pants_2"), TEXT("normal_pants_5")},
		{TEXT("normal_pants_3"), TEXT("normal_pants_5")},
		{TEXT("normal_pants_4"), TEXT("normal_pants_5")},
		{TEXT("normal_shoes_2"), TEXT("normal_shoes_5")},
		{TEXT("normal_shoes_3"), TEXT("normal_shoes_5")},
		{TEXT("normal_shoes_4"), TEXT("normal_shoes_5")},
		{TEXT("PlainItem41"), TEXT("hair_16")},
	};
	for (const auto& [From, To] : Replaced)
	{
		if (Item.Equals(From))
			return To;
	}
	return Item;
}

void ReplaceEquippedClothes(FJsonObject& Saved)
{
	const TSharedPtr<FJsonObject> Appearance = FindObject(Saved, {TEXT("F1"), TEXT("F"), TEXT("a")});
	const FArray* Items = nullptr;
	if (!Appearance || !Appearance->TryGetArrayField(TEXT("S"), Items))
		return;

	FArray Replaced;
	for (const TSharedPtr<FJsonValue>& Item : *Items)
		Replaced.Add(MakeShared<FJsonValueString>(ReplaceFirstClothes(Item->AsString())));
	Appearance->SetArrayField(TEXT("S"), Replaced);
}

/** Points were kept as a list of gains; now there is only their sum, and experience is never below 0. */
void MigrateSaveV3Lists(FJsonObject& Saved)
{
	const TSharedPtr<FJsonObject> Stats = FindObject(Saved, {TEXT("F1"), TEXT("F"), TEXT("b"), TEXT("S")});
	if (!Stats)
		return;

	for (const auto& [Name, Value] : Stats->Values)
	{
		const FArray* Gains = nullptr;
		if (!Value->TryGetArray(Gains))
			continue;
		double Sum = 0.0;
		for (const TSharedPtr<FJsonValue>& Gain : *Gains)
			Sum += Gain->AsNumber();
		Stats->SetNumberField(Name, FJsonNumber(Sum).Get<int64>());
	}
	for (const TCHAR* Name : {TEXT("L"), TEXT("S")})
	{
		int64 Points = 0;
		if (Stats->TryGetNumberField(Name, Points) && Points < 0)
			Stats->SetNumberField(Name, 0);
	}
}

/** The steps of the tutorials were one text, "4.0.2", before the shop and the profile screen had any. */
void SplitTutorialText(FJsonObject& Saved)
{
	const FString Text = Saved.GetStringField(TEXT("t"));
	if (!Text.Contains(TEXT(".")))
		return;

	TArray<FString> Steps;
	Text.ParseIntoArray(Steps, TEXT("."), false);
	const TSharedPtr<FJsonObject> Values = MakeShared<FJsonObject>();
	for (int32 Index = 0; Index < Steps.Num(); ++Index)
		Values->SetNumberField(FString::Printf(TEXT("P%d"), Index), FCString::Atoi(*Steps[Index]));
	for (const TCHAR* Later : {TEXT("P43"), TEXT("P44"), TEXT("P45")})
		Values->SetNumberField(Later, -1);
	Saved.SetObjectField(TEXT("t"), Values);
}

/** The steps were a list of "index*step"; all that follows step 3 of the menu tutorial became one, "done". */
void ReadTutorialList(FJsonObject& Saved)
{
	const FArray* Steps = nullptr;
	if (!Saved.TryGetArrayField(TEXT("t"), Steps))
		return;

	const TSharedPtr<FJsonObject> Values = MakeShared<FJsonObject>();
	for (const TSharedPtr<FJsonValue>& Entry : *Steps)
	{
		FString Index, Step;
		if (Entry->AsString().Split(TEXT("*"), &Index, &Step))
			Values->SetNumberField(TEXT("P") + Index, FCString::Atoi(*Step));
	}
	if (Values->GetIntegerField(TEXT("P4")) > 3)
		Values->SetNumberField(TEXT("P4"), 4);
	Saved.SetObjectField(TEXT("t"), Values);
}

/** The finished tutorial fights moved from the fighter to the player. */
void MoveTutorialFights(FJsonObject& Saved)
{
	const TSharedPtr<FJsonObject> Fighter = FindObject(Saved, {TEXT("F1"), TEXT("F")});
	const FArray* Fights = nullptr;
	if (!Fighter || !Fighter->TryGetArrayField(TEXT("FCT"), Fights))
		return;

	TArray<int32> Numbers = ProfileText::ParseInts(Saved.GetStringField(TEXT("FCT")));
	for (const TSharedPtr<FJsonValue>& Fight : *Fights)
		Numbers.AddUnique(Fight->AsNumber<int32>());
	Saved.SetStringField(TEXT("FCT"), ProfileText::JoinInts(Numbers));
	Fighter->RemoveField(TEXT("FCT"));
}
}

void FPlayerProfileKeys::Upgrade(FJsonObject& Saved)
{
	using FStep = void (*)(FJsonObject&);
	static constexpr FStep FromVersion[Version] = {
		nullptr, // 0 and 1 are the same.
		ReplaceEquippedClothes,
		nullptr,
		MigrateSaveV3Lists,
		nullptr,
		SplitTutorialText,
		ReadTutorialList,
		MoveTutorialFights,
	};

	const int32 SavedVersion = Saved.GetIntegerField(TEXT("v"));
	if (SavedVersion < 0 || SavedVersion >= Version)
		return;
	for (int32 Step = SavedVersion; Step < Version; ++Step)
	{
		if (FromVersion[Step])
			FromVersion[Step](Saved);
	}
	Saved.SetNumberField(TEXT("v"), Version);
}
