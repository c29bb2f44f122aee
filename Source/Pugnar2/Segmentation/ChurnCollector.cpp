#include "Segmentation/ChurnCollector.h"

#include "Core/Archive/Archive.h"
#include "Core/Crypto/Digest.h"
#include "Core/Json/JsonSerializer.h"
#include "Object/TypeRegistry.h"
#include "TWSaveRecord.h"

namespace
{
constexpr uint8 SaveVersion = 1;
const FString GlobalValue = TEXT("global");

/** In the order of the enumeration. */
const TCHAR* const TypeNames[] = {
	TEXT("count"), TEXT("max"), TEXT("last"), TEXT("sum"), TEXT("avg"), TEXT("unknown")};

ERMLCAggregationType FindType(const FString& Name)
{
	for (int32 Index = 0; Index < static_cast<int32>(ERMLCAggregationType::ERMLCAT_Unknown); ++Index)
	{
		if (Name.Equals(TypeNames[Index]))
			return static_cast<ERMLCAggregationType>(Index);
	}
	return ERMLCAggregationType::ERMLCAT_Unknown;
}

double GetNumber(const FPG2EventParameters& Parameters, const FString& Name)
{
	if (const float* Number = Parameters.Floats.Find(Name))
		return *Number;
	if (const int32* Number = Parameters.Integers.Find(Name))
		return *Number;
	return Parameters.Texts.FindRef(Name) == TEXT("true") ? 1.0 : 0.0;
}

struct FAggregationFile : FTWSaveRecord
{
	explicit FAggregationFile(FPG2EventAggregation& InValue) : Value(InValue) {}
	FPG2EventAggregation& Value;

	virtual void SerializeRecord(FArchive& Archive) override
	{
		Archive << Value.Count << Value.Last << Value.Max << Value.Sum;
	}
};
}

void FPG2EventAggregation::Add(double Value)
{
	++Count;
	Sum += Value;
	Last = Value;
	Max = FMath::Max(Max, Value);
}

double FPG2EventAggregation::Get(ERMLCAggregationType Type) const
{
	switch (Type)
	{
	case ERMLCAggregationType::ERMLCAT_Count:
		return Count;
	case ERMLCAggregationType::ERMLCAT_Max:
		return Max;
	case ERMLCAggregationType::ERMLCAT_Last:
		return Last;
	case ERMLCAggregationType::ERMLCAT_Sum:
		return Sum;
	case ERMLCAggregationType::ERMLCAT_Avg:
		return Count > 0 ? Sum / Count : 0.0;
	default:
		return 0.0;
	}
}

bool FChurnCollector::FRule::Accepts(const FPG2EventParameters& Parameters) const
{
	for (const FFilter& Filter : Filters)
	{
		const FString* Text = Parameters.Texts.Find(Filter.Name);
		const int32* Number = Parameters.Integers.Find(Filter.Name);
		const bool bAccepted = Filter.Accepted.ContainsByPredicate(
			[Text, Number](const FString& Value)
			{
				return (Text && Text->Equals(Value))
					|| (Number && Value.IsNumeric() && *Number == FCString::Atoi(*Value));
			});
		if (!bAccepted)
			return false;
	}
	return true;
}

bool FChurnCollector::ReadRules(const FString& Text)
{
	TSharedPtr<FJsonObject> Document;
	if (!FJsonSerializer::Deserialize(
			TJsonReaderFactory<>::Create(Text.Replace(TEXT("'"), TEXT("\""))), Document))
		return false;
	Rules.Empty();
	for (const auto& [EventName, List] : Document->Values)
	{
		TArray<FRule>& EventRules = Rules.Add(EventName, {});
		for (const TSharedPtr<FJsonValue>& Rule : List->AsArray())
			EventRules.Add(ReadRule(EventName, *Rule->AsObject()));
	}
	return true;
}

FChurnCollector::FRule FChurnCollector::ReadRule(const FString& EventName, const FJsonObject& Json)
{
	FRule Rule;
	Json.TryGetStringArrayField(TEXT("target"), Rule.Targets);
	for (const auto& [Name, Values] : Json.GetObjectField(TEXT("filter"))->Values)
	{
		FFilter& Filter = Rule.Filters.AddDefaulted_GetRef();
		Filter.Name = Name;
		for (const TSharedPtr<FJsonValue>& Value : Values->AsArray())
			Filter.Accepted.Add(Value->AsString());
	}
	for (const auto& [Name, Types] : Json.GetObjectField(TEXT("agg"))->Values)
	{
		FValue& Value = Rule.Values.AddDefaulted_GetRef();
		Value.Name = Name;
		Value.FileName = MakeFileName(EventName, Rule, Name);
		for (const TSharedPtr<FJsonValue>& Type : Types->AsArray())
			Value.Types.Add(FindType(Type->AsString()));
	}
	return Rule;
}

FString FChurnCollector::MakeFileName(const FString& EventName, const FRule& Rule, const FString& ValueName)
{
	constexpr int32 NameBytes = 5;
	TArray<FString> Parts = {EventName};
	for (const FFilter& Filter : Rule.Filters)
	{
		Parts.Add(Filter.Name);
		Parts.Append(Filter.Accepted);
	}
	Parts.Add(ValueName);
	TArray<uint8> Key;
	for (const TCHAR Char : FString::Join(Parts, TEXT("_")))
		Key.Add(Char < 128 ? static_cast<uint8>(Char) : '?');
	uint8 Digest[FSHA1::DigestSize];
	FSHA1::HashBuffer(Key.GetData(), Key.Num(), Digest);
	return TEXT("Saved/mlc_") + BytesToHexLower(Digest, NameBytes) + TEXT(".sav");
}

void FChurnCollector::Load()
{
	for (auto& [EventName, EventRules] : Rules)
	{
		for (FRule& Rule : EventRules)
		{
			for (FValue& Value : Rule.Values)
			{
				FAggregationFile File(Value.Aggregation);
				LoadRecordFile(File, Value.FileName, SaveVersion);
			}
		}
	}
}

void FChurnCollector::AddEvent(const FString& EventName, const FPG2EventParameters& Parameters)
{
	TArray<FRule>* EventRules = Rules.Find(EventName);
	if (!EventRules)
		return;
	++EventCount;
	for (FRule& Rule : *EventRules)
	{
		if (!Rule.Accepts(Parameters))
			continue;
		for (FValue& Value : Rule.Values)
		{
			if (Value.Name.Equals(GlobalValue))
				++Value.Aggregation.Count;
			else
				Value.Aggregation.Add(GetNumber(Parameters, Value.Name));
			FAggregationFile File(Value.Aggregation);
			SaveRecordFile(File, Value.FileName, false, false, SaveVersion);
		}
	}
}

void FChurnCollector::WriteFeatures(FJsonObject& Features) const
{
	const auto Add = [&Features](const FString& Name, double Value)
	{ Features.SetNumberField(Name, Features.GetNumberField(Name) + Value); };
	for (const auto& [EventName, EventRules] : Rules)
	{
		for (const FRule& Rule : EventRules)
		{
			TArray<FString> FilterValues;
			for (const FFilter& Filter : Rule.Filters)
				FilterValues.Append(Filter.Accepted);
			const FString Chosen = FString::Join(FilterValues, TEXT("_"));
			for (const FValue& Value : Rule.Values)
			{
				for (const ERMLCAggregationType Type : Value.Types)
				{
					const double Number = Value.Aggregation.Get(Type);
					for (const FString& Target : Rule.Targets)
						Add(Target, Number);
					if (Rule.Targets.IsEmpty())
						Add(FString::Join({EventName, Chosen, Value.Name, TypeNames[static_cast<int32>(Type)]},
								TEXT("_")),
							Number);
				}
			}
		}
	}
}
