#include "CoreMinimal.h"

#include <benchmark/benchmark.h>

#include <unordered_map>

/** Keys as the game has them: names of pictures, texts and settings. */
static TArray<FString> MakeKeys()
{
	TArray<FString> Keys;
	for (int32 Index = 0; Index < 10000; ++Index)
		Keys.Add(FString::Printf(TEXT("IT_career_frame_%d_button"), Index));
	return Keys;
}

static void MapLookUp(benchmark::State& State)
{
	const TArray<FString> Keys = MakeKeys();
	TMap<FString, int32> Map;
	for (int32 Index = 0; Index < Keys.Num(); ++Index)
		Map.Add(Keys[Index], Index);
	for (auto _ : State)
	{
		for (const FString& Key : Keys)
			benchmark::DoNotOptimize(Map.Find(Key));
	}
	State.SetItemsProcessed(State.iterations() * Keys.Num());
}
BENCHMARK(MapLookUp);

/** What the one above is measured by; this one minds the case of letters. */
static void MapLookUpInStandardLibrary(benchmark::State& State)
{
	const TArray<FString> Keys = MakeKeys();
	std::vector<std::wstring> PlainKeys;
	std::unordered_map<std::wstring, int32> Map;
	for (int32 Index = 0; Index < Keys.Num(); ++Index)
		Map.emplace(PlainKeys.emplace_back(*Keys[Index]), Index);
	for (auto _ : State)
	{
		for (const std::wstring& Key : PlainKeys)
			benchmark::DoNotOptimize(Map.find(Key));
	}
	State.SetItemsProcessed(State.iterations() * Keys.Num());
}
BENCHMARK(MapLookUpInStandardLibrary);
