#include "Core/Http/HttpModule.h"

#include "Core/Http/HttpThread.h"

FHttpModule::FHttpModule() = default;

FHttpModule::~FHttpModule() = default;

FHttpModule& FHttpModule::Get()
{
	static FHttpModule Module;
	return Module;
}

void FHttpModule::Shutdown()
{
	Thread.Reset();
}

FHttpThread& FHttpModule::GetThread()
{
	if (!Thread)
		Thread = MakeUnique<FHttpThread>();
	return *Thread;
}
