#pragma once

#include "Object/StrongObjectPtr.h"
#include "Object/WeakObjectPtr.h"
#include "Platform/DrawList.h"
#include "Host/HostOptions.h"

class FFolderLock;
class FGameWindow;
class FPlay;
class FScreenPainter;
class UCanvas;
class UWorld;

/** Runs the game: in a window as fast as the screen, without one as fast as the machine. */
class FGameHost : FNoncopyable
{
public:
	explicit FGameHost(const FHostOptions& InOptions);
	~FGameHost();

	/** Until the game or its play is over. Returns the exit status: 0 when nothing failed. */
	int32 Run();

private:
	const FHostOptions Options;
	/** Time passes in equal steps, so that a play goes the same way every time. */
	const float FixedStep;
	/** Two games would overwrite each other's progress. */
	TUniquePtr<FFolderLock> SavedLock;
	TUniquePtr<FGameWindow> Window;
	TUniquePtr<FScreenPainter> PicturePainter;
	TUniquePtr<FPlay> Play;
	TStrongObjectPtr<UCanvas> Canvas;
	FDrawList DrawList;
	double LastFrame = 0.0;
	TWeakObjectPtr<const UWorld> LastLevel;
	int32 FramesOfLevel = 0;
	bool bCardWasReplaced = false;

	bool Prepare();
	bool LockSaved();
	void RunFrames();
	float PassTime();
	void Resize(const FIntPoint& Size);
	/** Asked once a frame. */
	bool IsLevelNew();
	void Draw();
	void SavePicture(const FString& Name);
	/**
	 * After the driver gave up, the game goes on in a new window; after the second time without the card. False where
	 * there can't be one.
	 */
	bool ReplaceCard();
	FScreenPainter& GetPainter() const;
};
