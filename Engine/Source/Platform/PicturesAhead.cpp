#include "Platform/PicturesAhead.h"

#include "Core/Forever.h"
#include "Core/Map.h"
#include "Platform/DrawTexture.h"

#include <atomic>
#include <future>
#include <thread>

namespace
{
struct FReading
{
	FString File;
	std::atomic<bool> bBegun = false;
	std::promise<FPicture> Picture;
};
using FReadingRef = TSharedPtr<FReading>;

TMap<FString, FReadingRef>& GetReadings()
{
	static auto& Readings = MakeForever<TMap<FString, FReadingRef>>();
	return Readings;
}

void ReadAll(const TArray<FReadingRef>& Readings)
{
	for (const FReadingRef& Reading : Readings)
	{
		if (!Reading->bBegun.exchange(true))
			Reading->Picture.set_value(FDrawTexture::ReadFile(Reading->File));
	}
}
}

void FPicturesAhead::Read(const TArray<FString>& Files)
{
	TArray<FReadingRef> Readings;
	for (const FString& File : Files)
	{
		const FReadingRef Reading = MakeShared<FReading>();
		Reading->File = File;
		Readings.Add(Reading);
		GetReadings().Add(File, Reading);
	}
	// The game itself needs the other cores.
	constexpr int32 ThreadCount = 2;
	for (int32 Thread = 0; Thread < ThreadCount; ++Thread)
		std::thread(ReadAll, Readings).detach();
}

FPicture FPicturesAhead::Take(const FString& File)
{
	const FReadingRef Reading = GetReadings().FindRef(File);
	if (!Reading)
		return {};
	GetReadings().Remove(File);
	return Reading->bBegun.exchange(true) ? Reading->Picture.get_future().get() : FPicture();
}
