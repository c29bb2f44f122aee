#include "Segmentation/PG2ControllerSegmentation.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerRemoteMLOffers.h"
#include "Shared/PG2Constants.h"
#include "Shared/PG2Utils.h"

namespace
{
template <typename T>
TArray<T> ReadNumbers(const TArray<FString>& Pieces, T (*Read)(const TCHAR*))
{
	TArray<T> Numbers;
	for (const FString& Piece : Pieces)
	{
		if (Piece.IsNumeric())
			Numbers.Add(Read(*Piece));
	}
	return Numbers;
}
}

FString UPG2ControllerSegmentation::ResolveParamWithCareerVariant(const FString& Key, const FString& Section) const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (Career && Career->GetNewCareerManager() && Career->GetNewCareerManager()->IsFirstTableFinished())
	{
		const FString Text = ResolveParam(Key + TEXT("_CN"), Section);
		if (!Text.IsEmpty())
			return Text;
	}
	return ResolveParam(Key, Section);
}

FString UPG2ControllerSegmentation::ResolveParam(const FString& Key, const FString& Section) const
{
	UPG2ControllerRemoteMLOffers* Offers = GameInstance->GetControllerRemoteMLOffers();
	if (Offers && Offers->IsEnabled())
		return Offers->GetOfferParameter(Key);
	if (!bInitialized || !bEnabled)
		return {};

	// What a player does may decide over his settings only with his leave.
	const bool bMayKnow = PG2Consent::IsDataUseAllowed(*GameInstance);
	const FString Group = TEXT("_") + GetBasketGroupName(bMayKnow ? BasketGroup : EBasketGroup::EV);
	const FString Part = TEXT("_") + GetSegmentName(bMayKnow ? Segment : EPlayerSegment::None);
	static const FString Platform = TEXT("_iOS");
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	for (const FString& Variant : {Group + Part + Platform, Group + Part, Group + Platform, Group, FString()})
	{
		const FString Text = Settings.GetString(Key + Variant, Section);
		if (!Text.IsEmpty())
			return Text;
	}
	return {};
}

FString UPG2ControllerSegmentation::GetParam(const FString& Key) const
{
	return ResolveParamWithCareerVariant(Key, SegmentationFeaturesGroup);
}

FString UPG2ControllerSegmentation::GetParamString(
	const FString& Key, const FString& Default, const FString& Section) const
{
	const FString Text = ResolveParamWithCareerVariant(Key, Section);
	return Text.IsEmpty() ? Default : Text;
}

int32 UPG2ControllerSegmentation::GetIntParameter(const FString& Key, int32 Default, const FString& Section) const
{
	const FString Text = ResolveParamWithCareerVariant(Key, Section);
	return Text.IsEmpty() ? Default : FCString::Atoi(*Text);
}

TArray<FString> UPG2ControllerSegmentation::GetParamStringArray(
	const FString& Key, const FString& Default, const FString& Section, const TCHAR* Delimiter) const
{
	return PG2Utils::SplitString(GetParamString(Key, Default, Section), Delimiter, true, true);
}

TArray<int32> UPG2ControllerSegmentation::GetParamIntArray(
	const FString& Key, const FString& Default, const FString& Section) const
{
	return ReadNumbers<int32>(GetParamStringArray(Key, Default, Section), &FCString::Atoi);
}

TArray<float> UPG2ControllerSegmentation::GetParamFloatArray(
	const FString& Key, const FString& Default, const FString& Section) const
{
	return ReadNumbers<float>(GetParamStringArray(Key, Default, Section), &FCString::Atof);
}

FString UPG2ControllerSegmentation::GetParamListElement(
	const FString& Key, int32 Index, const FString& Default, const FString& Section, const TCHAR* Delimiter) const
{
	TArray<FString> Pieces;
	const FString Text = ResolveParamWithCareerVariant(Key, Section);
	if (!Text.IsEmpty())
		Text.ParseIntoArray(Pieces, Delimiter, false);
	return Pieces.IsValidIndex(Index) ? Pieces[Index].TrimStartAndEnd() : Default;
}

int32 UPG2ControllerSegmentation::GetParamListInt(
	const FString& Key, int32 Index, int32 Default, const FString& Section, const TCHAR* Delimiter) const
{
	const FString Element = GetParamListElement(Key, Index, FString::FromInt(Default), Section, Delimiter);
	return Element.IsNumeric() ? FCString::Atoi(*Element) : Default;
}
