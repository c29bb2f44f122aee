#include "Shared/PG2PlayerParameters.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PG2Utils.h"

FString FPG2PlayerParameters::GetText(const FString& Key, const FString& Default) const
{
	const UPG2ControllerSegmentation* Segmentation = Game.GetControllerSegmentation();
	if (Segmentation && (Segmentation->IsInitialized() || !Segmentation->IsEnabled()))
		return Segmentation->GetParamString(Key, Default, Section);
	// Until the player's group is known, what holds for everybody.
	const UPG2ControllerOnlineSettings* Settings = Game.GetControllerOnlineSettings();
	const FString Text = Settings ? Settings->GetString(Key, Section) : FString();
	return Text.IsEmpty() ? Default : Text;
}

int32 FPG2PlayerParameters::GetInt(const FString& Key, int32 Default) const
{
	const FString Text = GetText(Key);
	return Text.IsEmpty() ? Default : FCString::Atoi(*Text);
}

float FPG2PlayerParameters::GetFloat(const FString& Key, float Default) const
{
	const FString Text = GetText(Key);
	return Text.IsEmpty() ? Default : FCString::Atof(*Text);
}

bool FPG2PlayerParameters::GetBool(const FString& Key, bool bDefault) const
{
	const FString Text = GetText(Key);
	return Text.IsEmpty() ? bDefault : Text == TEXT("true");
}

TArray<FString> FPG2PlayerParameters::GetTexts(const FString& Key, const FString& Default, const TCHAR* Separator) const
{
	return PG2Utils::SplitString(GetText(Key, Default), Separator, true, true);
}

TArray<int32> FPG2PlayerParameters::GetInts(const FString& Key, const FString& Default) const
{
	TArray<int32> Numbers;
	for (const FString& Piece : GetTexts(Key, Default))
	{
		if (Piece.IsNumeric())
			Numbers.Add(FCString::Atoi(*Piece));
	}
	return Numbers;
}

FString FPG2PlayerParameters::GetElement(const FString& Key, int32 Index, const FString& Default) const
{
	TArray<FString> Pieces;
	const FString Text = GetText(Key);
	// A list that nobody wrote has no elements, not even an empty one.
	if (!Text.IsEmpty())
		Text.ParseIntoArray(Pieces, TEXT(","), false);
	return Pieces.IsValidIndex(Index) ? Pieces[Index].TrimStartAndEnd() : Default;
}
