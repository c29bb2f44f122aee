#include "Bench/BenchObjects.h"
#include "Object/GarbageCollection.h"
#include "Object/StrongObjectPtr.h"

#include <benchmark/benchmark.h>

void UBenchNode::Add(int32 Number)
{
	Sum += Number;
}

static constexpr int32 HandlerCount = 100;

static void Broadcast100StdFunctions(benchmark::State& State)
{
	UBenchNode* Node = NewObject<UBenchNode>();
	std::vector<std::function<void(int32)>> Handlers;
	for (int32 Count = 0; Count < HandlerCount; ++Count)
		Handlers.push_back([Node](int32 Number) { Node->Add(Number); });
	for (auto _ : State)
		for (const auto& Handler : Handlers)
			Handler(1);
	benchmark::DoNotOptimize(Node->Sum);
}
BENCHMARK(Broadcast100StdFunctions);

static void Broadcast100Handlers(benchmark::State& State)
{
	UBenchNode* Node = NewObject<UBenchNode>();
	TMulticastDelegate<void(int32)> Event;
	for (int32 Count = 0; Count < HandlerCount; ++Count)
		Event.AddUObject(Node, &UBenchNode::Add);
	for (auto _ : State)
		Event.Broadcast(1);
	benchmark::DoNotOptimize(Node->Sum);
}
BENCHMARK(Broadcast100Handlers);

static void Broadcast100DynamicHandlers(benchmark::State& State)
{
	FBenchEvent Event;
	for (int32 Count = 0; Count < HandlerCount; ++Count)
		Event.AddDynamic(NewObject<UBenchNode>(), &UBenchNode::Add);
	for (auto _ : State)
		Event.Broadcast(1);
}
BENCHMARK(Broadcast100DynamicHandlers);

/** The objects stay, so this is the time that a frame loses. */
static void CollectOver100000LinkedObjects(benchmark::State& State)
{
	const TStrongObjectPtr<UBenchNode> First = NewObject<UBenchNode>();
	UBenchNode* Last = First.Get();
	for (int32 Count = 0; Count < 100000; ++Count)
		Last = Last->Next = NewObject<UBenchNode>();
	for (auto _ : State)
		CollectGarbage();
}
BENCHMARK(CollectOver100000LinkedObjects)->Unit(benchmark::kMillisecond);
