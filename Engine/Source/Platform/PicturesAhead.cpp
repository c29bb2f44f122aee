#include "Platform/PicturesAhead.h"

#include "Core/Clock.h"
#include "Core/Forever.h"
#include "Core/Map.h"
#include "Platform/DrawList.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"

#include <SDL_thread.h>

#include <atomic>
#include <future>
#include <thread>

namespace
{
struct FReading
{
	FString File;
	double AskedTime = 0.0;
	std::atomic<bool> bBegun = false;
	std::atomic<bool> bDone = false;
	std::promise<FPicture> Picture;

	void Read()
	{
		if (bBegun.exchange(true))
			return;
		Picture.set_value(FDrawTexture::ReadFile(File));
		bDone = true;
	}
};
using FReadingRef = TSharedPtr<FReading>;

TMap<FString, FReadingRef>& GetReadings()
{
	static auto& Readings = MakeForever<TMap<FString, FReadingRef>>();
	return Readings;
}

std::atomic<int32> ThreadCount = 0;

void ReadAll(const TArray<FReadingRef>& Readings)
{
	for (const FReadingRef& Reading : Readings)
		Reading->Read();
	// Where a picture couldn't be read, the library has kept the reason for this thread.
	SDL_TLSCleanup();
	--ThreadCount;
	ThreadCount.notify_all();
}
}

void FPicturesAhead::Read(const TArray<FString>& Files, int32 MostThreads)
{
	TArray<FReadingRef> Readings;
	for (const FString& File : Files)
	{
		FReadingRef& Reading = GetReadings().FindOrAdd(File);
		if (!Reading)
		{
			Reading = MakeShared<FReading>();
			Reading->File = File;
			Readings.Add(Reading);
		}
		Reading->AskedTime = FClock::GetSeconds();
	}
	for (int32 Thread = 0; Thread < FMath::Min(MostThreads, Readings.Num()); ++Thread)
	{
		++ThreadCount;
		std::thread(ReadAll, Readings).detach();
	}
}

void FPicturesAhead::Finish()
{
	while (const int32 Count = ThreadCount)
		ThreadCount.wait(Count);
}

void FPicturesAhead::Read(const TArray<FTextureRef>& Textures)
{
	TArray<FString> Files;
	for (const FTextureRef& Texture : Textures)
	{
		if (Texture && Texture->IsUnread())
			Files.Add(Texture->GetName());
		else if (Texture)
			Texture->Keep();
	}
	// Most plays and tests never draw anything.
	if (FGraphicsCard::IsAsked())
		Read(Files);
}

bool FPicturesAhead::HasAll(const FDrawList& List)
{
	TArray<FString> Missing;
	bool bHasAll = true;
	for (const FDrawBatch& Batch : List.GetBatches())
	{
		if (!Batch.Texture->IsUnread())
			continue;
		const FReadingRef Reading = GetReadings().FindRef(Batch.Texture->GetName());
		bHasAll = bHasAll && Reading && Reading->bDone;
		Missing.Add(Batch.Texture->GetName());
	}
	// Nothing is painted meanwhile, so all cores are free for it.
	Read(Missing, FMath::Max(static_cast<int32>(std::thread::hardware_concurrency()), 1));
	return bHasAll;
}

FPicture FPicturesAhead::Take(const FString& File)
{
	const FReadingRef Reading = GetReadings().FindRef(File);
	if (!Reading)
		return {};
	GetReadings().Remove(File);
	return Reading->bBegun.exchange(true) ? Reading->Picture.get_future().get() : FPicture();
}

void FPicturesAhead::ForgetUnseen()
{
	// A round is over by then, and the next one asks again.
	constexpr double SecondsToKeep = 180.0;
	const double Now = FClock::GetSeconds();
	TMap<FString, FReadingRef>& Readings = GetReadings();
	const auto Old = std::find_if(Readings.begin(), Readings.end(),
		[Now](const auto& Entry) { return Now - Entry.Value->AskedTime > SecondsToKeep; });
	// The next one goes with the next frame.
	if (Old != Readings.end())
		Readings.Remove(FString(Old->Key));
}
