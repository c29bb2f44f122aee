#include "Core/Json/JsonSerializer.h"
#include "Object/GarbageCollection.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"

#include <benchmark/benchmark.h>

namespace
{
/** A profile of about 1 MB: years of play in every list. */
const std::string& GetText()
{
	static const std::string Text = []
	{
		UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
		for (int32 Index = 0; Index < 12000; ++Index)
		{
			const FString Name = FString::Printf(TEXT("offer_of_the_day_%d"), Index);
			Profile->StartOffer(Name);
			Profile->StartOfferTimer(Name, 12);
			Profile->SetStageTierProgress(Index % 9, Index / 9, 1, Index);
		}
		for (int32 Index = 0; Index < 300; ++Index)
			Profile->GetFightStatsData().SetInt(FString::Printf(TEXT("Record%d"), Index), Index);
		return WriteJsonObjectText(Profile->SerializeToJson()).ToUtf8();
	}();
	return Text;
}

void LoadProfile(benchmark::State& State)
{
	for (auto _ : State)
	{
		TSharedPtr<FJsonObject> Saved;
		FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(GetText()), Saved);
		benchmark::DoNotOptimize(UPG2PlayerProfile::CreateFromData(Saved));

		State.PauseTiming();
		Saved.Reset();
		CollectGarbage();
		State.ResumeTiming();
	}
	State.SetLabel(std::to_string(GetText().size()) + " bytes");
}

void SaveProfile(benchmark::State& State)
{
	UPG2PlayerProfile* Profile = UPG2PlayerProfile::CreateFromData(ParseJsonObjectText(FString::FromUtf8(GetText())));
	for (auto _ : State)
	{
		FJsonWriter Writer(nullptr, false);
		Writer.WriteValue(Profile->SerializeToJson());
		benchmark::DoNotOptimize(Writer.GetUtf8());
	}
}

// With a warm heap, as JsonBench says.
BENCHMARK(LoadProfile)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveProfile)->Unit(benchmark::kMillisecond);
}
