#pragma once

#include "Profile/PG2EconomyEvent.h"

class FJsonObject;

/** How a value of many events becomes one number. */
enum class ERMLCAggregationType : uint8
{
	ERMLCAT_Count,
	ERMLCAT_Max,
	ERMLCAT_Last,
	ERMLCAT_Sum,
	ERMLCAT_Avg,
	ERMLCAT_Unknown
};

/** All that is kept of a value. The greatest is never below 0. */
struct FPG2EventAggregation
{
	int32 Count = 0;
	double Sum = 0.0;
	double Last = 0.0;
	double Max = 0.0;

	void Add(double Value);
	double Get(ERMLCAggregationType Type) const;
};

/**
 * Sums up the events of one player, across launches, by rules from the configuration. A rule says which occurrences of
 * an event count, and what is kept of them.
 */
class FChurnCollector
{
public:
	/** False, and nothing is collected, for a text that can't be read. Its quotes are single ones. */
	bool ReadRules(const FString& Text);
	void Load();
	void AddEvent(const FString& EventName, const FPG2EventParameters& Parameters);

	/** Of this run, those that have rules. */
	int32 GetEventCount() const { return EventCount; }
	/** One number a feature. Some rules add theirs up. */
	void WriteFeatures(FJsonObject& Features) const;

private:
	struct FValue
	{
		/** "global" is the event itself. */
		FString Name;
		TArray<ERMLCAggregationType> Types;
		FPG2EventAggregation Aggregation;
		FString FileName;
	};
	struct FFilter
	{
		FString Name;
		TArray<FString> Accepted;
	};
	struct FRule
	{
		TArray<FFilter> Filters;
		TArray<FValue> Values;
		/** Features that its numbers are added to; without any, each has one of its own. */
		TArray<FString> Targets;

		bool Accepts(const FPG2EventParameters& Parameters) const;
	};

	TMap<FString, TArray<FRule>> Rules;
	int32 EventCount = 0;

	static FRule ReadRule(const FString& EventName, const FJsonObject& Json);
	static FString MakeFileName(const FString& EventName, const FRule& Rule, const FString& ValueName);
};
