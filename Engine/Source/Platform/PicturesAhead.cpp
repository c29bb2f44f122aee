#include "Platform/PicturesAhead.h"

#include "Platform/DrawList.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"

#include <SDL_thread.h>

#include <atomic>
#include <thread>

struct FPictureReading
{
	const FString File;
	FPicture Picture;
	std::atomic<bool> bBegun = false;
	std::atomic<bool> bDone = false;

	explicit FPictureReading(const FString& InFile) : File(InFile) {}

	void Read()
	{
		if (bBegun.exchange(true))
			return;
		Picture = FDrawTexture::ReadFile(File);
		bDone = true;
		bDone.notify_all();
	}
};

namespace
{
using FReadingRef = TSharedPtr<FPictureReading>;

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

void FPicturesAhead::Read(const TArray<FTextureRef>& Textures)
{
	// The game itself needs the other cores. Most plays and tests never draw anything.
	Begin(Textures, FGraphicsCard::IsAsked() ? 2 : 0);
}

void FPicturesAhead::Begin(const TArray<FTextureRef>& Textures, int32 MostThreads)
{
	// A round is over by then, and the next one asks again.
	constexpr double SecondsToKeep = 150.0;
	TArray<FReadingRef> Readings;
	for (const FTextureRef& Texture : Textures)
	{
		if (!Texture)
			continue;
		Texture->Keep(SecondsToKeep);
		if (MostThreads > 0 && Texture->IsUnread() && !Texture->Reading)
			Readings.Add(Texture->Reading = MakeShared<FPictureReading>(Texture->GetName()));
	}
	for (int32 Thread = 0; Thread < FMath::Min(MostThreads, Readings.Num()); ++Thread)
	{
		++ThreadCount;
		std::thread(ReadAll, Readings).detach();
	}
}

bool FPicturesAhead::HasAll(const FDrawList& List)
{
	TArray<FTextureRef> Missing;
	for (const FDrawBatch& Batch : List.GetBatches())
	{
		if (Batch.Texture->IsUnread())
			Missing.Add(Batch.Texture);
	}
	const bool bHasAll = !Missing.ContainsByPredicate(
		[](const FTextureRef& Texture) { return !Texture->Reading || !Texture->Reading->bDone; });
	// Nothing is painted meanwhile, so all cores are free for it.
	Begin(Missing, FMath::Max(static_cast<int32>(std::thread::hardware_concurrency()), 1));
	return bHasAll;
}

FPicture FPicturesAhead::Take(FTextureResource& Texture)
{
	const FReadingRef Reading =
		Texture.Reading ? std::exchange(Texture.Reading, nullptr) : MakeShared<FPictureReading>(Texture.GetName());
	Reading->Read();
	Reading->bDone.wait(false);
	return MoveTemp(Reading->Picture);
}

void FPicturesAhead::Finish()
{
	while (const int32 Count = ThreadCount)
		ThreadCount.wait(Count);
}
