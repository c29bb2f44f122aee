#include "Core/Json/JsonSerializer.h"
#include "CoreMinimal.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace
{
/** 10 MB that look like what the server sends: many small objects with short names. */
const std::string& GetText()
{
	static const std::string Text = []
	{
		std::string Result = "{\"Ghosts\":[";
		for (int32 Index = 0; Result.size() < 10'000'000; ++Index)
		{
			Result += FString::Printf(
				TEXT("%s{\"AccountId\":%d,\"Name\":\"Boxer number %d\",\"Rating\":%.3f,\"Online\":true,"
					 "\"Items\":[\"gloves_red_%d\",\"shoes_%d\"],\"Stats\":{\"Strength\":%d,\"Speed\":%d}}"),
				Index ? TEXT(",") : TEXT(""), Index, Index, Index * 0.37, Index % 50, Index % 20, Index % 99,
				Index % 77)
						  .ToUtf8();
		}
		return Result + "]}";
	}();
	return Text;
}

/**
 * Once beforehand, so that the system hands out the memory before the time counts; the game has its memory, too, and
 * asks for it in the same way.
 */
template <typename Work>
void MeasureWarm(benchmark::State& State, const Work& Run)
{
	mallopt(M_TRIM_THRESHOLD, MAX_int32);
	mallopt(M_MXFAST, 0);
	Run();
	for (auto _ : State)
		Run();
}

void ParseJsonPlain(benchmark::State& State)
{
	const std::string& Text = GetText();
	MeasureWarm(State,
		[&Text]
		{
			rapidjson::Document Document;
			Document.Parse(Text.c_str());
			benchmark::DoNotOptimize(Document);
		});
}

void ParseJsonOurs(benchmark::State& State)
{
	const std::string& Text = GetText();
	MeasureWarm(State,
		[&Text]
		{
			TSharedPtr<FJsonObject> Object;
			FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(Text), Object);
			benchmark::DoNotOptimize(Object);
		});
}

void WriteJsonPlain(benchmark::State& State)
{
	rapidjson::Document Document;
	Document.Parse(GetText().c_str());
	for (auto _ : State)
	{
		rapidjson::StringBuffer Buffer;
		rapidjson::Writer<rapidjson::StringBuffer> Writer(Buffer);
		Document.Accept(Writer);
		benchmark::DoNotOptimize(Buffer.GetString());
	}
}

void WriteJsonOurs(benchmark::State& State)
{
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(GetText()), Object);
	for (auto _ : State)
	{
		const auto Writer = TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(nullptr);
		FJsonSerializer::Serialize(Object, Writer);
		benchmark::DoNotOptimize(Writer->GetUtf8());
	}
}

BENCHMARK(ParseJsonPlain)->Unit(benchmark::kMillisecond);
BENCHMARK(ParseJsonOurs)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteJsonPlain)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteJsonOurs)->Unit(benchmark::kMillisecond);
}
