#include "Segmentation/PG2ControllerRemoteMLOffers.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerRemoteML.h"
#include "Shared/PG2Constants.h"

namespace
{
constexpr int32 MostTimelines = 100;
constexpr int32 FirstOffer = 5;

FString GetFirstWord(const FString& Text)
{
	TArray<FString> Words;
	Text.ParseIntoArrayWS(Words);
	return Words.IsEmpty() ? FString() : Words[0];
}
}

void UPG2ControllerRemoteMLOffers::ReportPercent(const TCHAR* Source) const
{
	constexpr float MessageSeconds = 10.0f;
	GameInstance->PrintMessage(
		FString::Printf(TEXT("[UPG2ControllerRemoteMLOffers] IAP Probability Percent set to %i %% by %s"),
			IAPProbabilityPercent, Source),
		MessageSeconds, FLinearColor::Green);
}

UPG2PlayerProfile& UPG2ControllerRemoteMLOffers::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

bool UPG2ControllerRemoteMLOffers::IsEnabled()
{
	const UPG2ControllerRemoteML* ML = GameInstance->GetControllerRemoteML();
	// The first look reports the guess, whether offers follow it or not.
	return ML && ML->IsMLEnabled() && GetIAPProbabilityPercent() >= 0
		&& GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("MLOffersEnabled"), RemoteMLSection);
}

int32 UPG2ControllerRemoteMLOffers::GetIAPProbabilityPercent()
{
	if (!std::exchange(bIAPProbabilityKnown, true))
	{
		const float Probability =
			GameInstance->GetControllerRemoteML()->ReadFloat(TEXT("predicted_probability_iap"), -1.0f);
		IAPProbabilityPercent = static_cast<int32>(Probability * 100.0f);
		GameInstance->GetControllerAnalytics()->SetUserProperty(
			TEXT("predicted_prob_iap"), FString::FromInt(IAPProbabilityPercent));
		ReportPercent(TEXT("Firestore"));
	}
	return IAPProbabilityPercent;
}

void UPG2ControllerRemoteMLOffers::SetIAPProbabilityPercent(int32 Percent)
{
	bIAPProbabilityKnown = true;
	IAPProbabilityPercent = Percent;
	ReportPercent(TEXT("QA Engineer"));
}

bool UPG2ControllerRemoteMLOffers::ReadTimeline(const FString& Line, FTimelineEntry& OutEntry)
{
	TArray<FString> Parts;
	if (Line.ParseIntoArray(Parts, TEXT(",")) <= FirstOffer)
		return false;
	for (int32 Index = 0; Index < FirstOffer; ++Index)
	{
		if (!Parts[Index].IsNumeric())
			return false;
	}
	OutEntry.MinPercent = FCString::Atoi(*Parts[0]);
	OutEntry.MaxPercent = FCString::Atoi(*Parts[1]);
	OutEntry.StartMinute = FCString::Atof(*Parts[2]);
	OutEntry.EndMinute = FCString::Atof(*Parts[3]);
	OutEntry.CooldownMinutes = FCString::Atof(*Parts[4]);
	for (int32 Index = FirstOffer; Index < Parts.Num(); ++Index)
		OutEntry.Offers.Add(Parts[Index].TrimStartAndEnd());
	return true;
}

void UPG2ControllerRemoteMLOffers::LoadTimelines()
{
	if (std::exchange(bTimelinesLoaded, true))
		return;
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	for (uint8 Index = 0; Index < static_cast<uint8>(EOfferTrigger::Count); ++Index)
	{
		const EOfferTrigger Trigger = static_cast<EOfferTrigger>(Index);
		const FString Place = UPG2ControllerOffers::GetOfferTriggerName(Trigger);
		for (int32 Number = 1; Number <= MostTimelines; ++Number)
		{
			const FString Line =
				Settings.GetString(Place + FString::Printf(TEXT("Timeline%02d"), Number), RemoteMLSection);
			if (Line.IsEmpty())
				break;
			FTimelineEntry Entry;
			if (ReadTimeline(Line, Entry))
				Timelines.FindOrAdd(Trigger).Add(Entry);
		}
	}
}

UPG2ControllerRemoteMLOffers::FTimelineEntry* UPG2ControllerRemoteMLOffers::FindEntry(
	EOfferTrigger Trigger, double Minutes, double NextShowMinutes)
{
	TArray<FTimelineEntry>* Entries = Timelines.Find(Trigger);
	if (!Entries)
		return nullptr;
	const UPG2ControllerOffers& Offers = *GameInstance->GetControllerOffers();
	for (FTimelineEntry& Entry : *Entries)
	{
		const bool bEnded = Entry.EndMinute > 0.0f && Minutes >= Entry.EndMinute;
		if (!Entry.IsFor(GetIAPProbabilityPercent()) || bEnded)
			continue;
		// What can't be had now is out of the running until the game starts anew.
		Entry.Offers.RemoveAll(
			[&Offers](const FString& Offer) { return !Offers.IsOfferAvailable(GetFirstWord(Offer)); });
		if (!Entry.Offers.IsEmpty() && Minutes >= Entry.StartMinute && Minutes >= NextShowMinutes)
			return &Entry;
	}
	return nullptr;
}

FString UPG2ControllerRemoteMLOffers::GetTimelineOffer(EOfferTrigger Trigger)
{
	LoadTimelines();
	const FString Place = UPG2ControllerOffers::GetOfferTriggerName(Trigger);
	FKeyedRecord& Memory = GetProfile().GetNamedRecord(TEXT("Timeline"));
	const FString ShowTimeKey = Place + TEXT("ShowTime");
	const FString IndexKey = Place + TEXT("Index");
	const double Minutes = (GetProfile().GetTotalPlayTime() - GetProfile().GetTutorialCompletionTime()) / 60.0;
	const FTimelineEntry* Entry = FindEntry(Trigger, Minutes, Memory.GetInt(*ShowTimeKey) / 60.0);
	if (!Entry)
		return {};
	const int32 Index = Memory.GetInt(*IndexKey) % Entry->Offers.Num();
	Memory.SetInt(*IndexKey, Index + 1);
	Memory.SetFloat(*ShowTimeKey, static_cast<float>((Minutes + Entry->CooldownMinutes) * 60.0));
	GetProfile().Save();
	return GetFirstWord(Entry->Offers[Index]);
}

FString UPG2ControllerRemoteMLOffers::ResolveOfferParameterKey(const FString& Name)
{
	LoadTimelines();
	const int32 Percent = GetIAPProbabilityPercent();
	for (const auto& [Trigger, Entries] : Timelines)
	{
		for (const FTimelineEntry& Entry : Entries)
		{
			const FString* Offer = Entry.IsFor(Percent)
				? Entry.Offers.FindByPredicate([&Name](const FString& Each) { return GetFirstWord(Each) == Name; })
				: nullptr;
			if (Offer)
				return *Offer;
		}
	}
	return Name;
}

FString UPG2ControllerRemoteMLOffers::GetOfferParameter(const FString& Name)
{
	return GameInstance->GetControllerOnlineSettings()->GetString(ResolveOfferParameterKey(Name), RemoteMLSection);
}

bool UPG2ControllerRemoteMLOffers::HasOfferParameterVariant(const FString& Name)
{
	return !ResolveOfferParameterKey(Name).Equals(Name);
}
