#pragma once

#include "Core/Log.h"
#include "Core/Optional.h"
#include "Core/Vector.h"
#include "Host/ApplicationFocus.h"
#include "Host/Play/RandomFingers.h"

#include <mutex>

/**
 * Plays the game from a text file, one step a line, as a person would. It presses, types and looks; what it wants to
 * see it waits for.
 *
 *	wait ButtonStart                      until it can be seen, ten seconds at most
 *	wait no Loading within 30
 *	tap ButtonStart                       or a point: tap 640 480, or of the HUD: tap 50% 50%
 *	drag Map to 100 200                   or from where it is: drag Map by -10% 0
 *	type "Iron Will"
 *	press Escape
 *	hold SpaceBar                         until release SpaceBar
 *	leave                                 another program covers the game, until
 *	return
 *	resize 800 600                        the window, as if its corner were dragged
 *	fiddle 500                            as many taps, drags and keys as a small child would do
 *	console "GiveCash 500"
 *	clock "2026-02-01 20:00"
 *	pause 0.5
 *	picture Start                         Start.png, in the folder for pictures
 *	expect ButtonStart
 *	expect GameInstance.Profile.Cash is 500
 *	expect log "fight begins"
 *	try Close                             taps it if it is there, and doesn't wait for it
 *	repeat 3                              all lines from here to its end
 *	tap Next
 *	end
 *	quit
 *
 * Times are seconds of the game. "#" begins a comment.
 */
class FPlay : FNoncopyable
{
public:
	/** Bad lines are reported at once, all together. */
	explicit FPlay(const FString& InFile, bool bInCompany = false);
	~FPlay();

	/** Before every frame of the game. */
	void Tick(float DeltaSeconds);
	/** Behind those that it has. */
	void Add(const TArray<FString>& Lines);
	bool IsOver() const { return Next >= Steps.Num(); }
	/** The game ends by itself. */
	void EndEarly();
	int32 GetPassed() const { return Passed; }
	int32 GetFailed() const { return Failed; }

	/** The picture that shall be taken of this frame; empty for none. */
	FString TakePictureName();
	/** The size that the window shall have from now on; empty when it stays. */
	TOptional<FIntPoint> TakeWindowSize();
	/** It couldn't be taken. */
	void ReportLostPicture(const FString& Name);

private:
	enum class EResult : uint8
	{
		Done,
		/** Comes again in the next frame. */
		Waiting,
		Failed,
		/** Failed, and what follows can't go well either. */
		Stuck
	};

	struct FStep;
	struct FVerb
	{
		const TCHAR* Name;
		int32 LeastWords;
		const TCHAR* Usage;
		EResult (FPlay::*Run)(const FStep& Step);
	};
	struct FStep
	{
		int32 Line;
		const FVerb* Verb;
		/** What stood in quotes is one word. */
		TArray<FString> Words;
	};
	static const FVerb Verbs[];

	/** Its first step, and how often it is played. */
	struct FLoop
	{
		int32 First;
		int32 Times;
	};

	const FString File;
	const bool bInCompany;
	int32 LineCount = 0;
	TArray<FStep> Steps;
	int32 Next = 0;
	int32 Passed = 0;
	int32 Failed = 0;
	/** Seconds since the current step began. */
	float Time = 0.0f;
	FString Complaint;
	FString PictureName;
	TOptional<FIntPoint> WindowSize;
	/** Other threads write to the log, too. */
	mutable std::mutex LogLock;
	TArray<FString> LogLines;

	/** A finger on its way over the screen. */
	struct FTouch
	{
		FVector2D From;
		FVector2D To;
		float Seconds;
	};
	TOptional<FTouch> Touch;
	TOptional<FRandomFingers> RandomFingers;
	FApplicationFocus Focus;

	/** That haven't ended yet. */
	TArray<FLoop> Loops;

	void ReadLine(int32 Line, const FString& Text);
	/** False for any other line. */
	bool ReadLoop(int32 Line, const TArray<FString>& Words);
	static TArray<FString> Split(const FString& Text);
	void Report(int32 Line, const FString& Sentence);

	EResult Wait(const FStep& Step);
	EResult Expect(const FStep& Step);
	EResult Tap(const FStep& Step);
	EResult Try(const FStep& Step);
	EResult Drag(const FStep& Step);
	EResult Type(const FStep& Step);
	EResult Press(const FStep& Step);
	EResult Hold(const FStep& Step);
	EResult Release(const FStep& Step);
	EResult Leave(const FStep& Step);
	EResult Return(const FStep& Step);
	EResult Resize(const FStep& Step);
	EResult Fiddle(const FStep& Step);
	EResult Console(const FStep& Step);
	EResult Clock(const FStep& Step);
	EResult Pause(const FStep& Step);
	EResult Picture(const FStep& Step);
	EResult Quit(const FStep& Step);

	/** Whether it is so now. If not, the complaint says what is the case instead. */
	bool IsTrue(const TArray<FString>& Condition);
	bool IsLogged(const FString& Text) const;
	/** A name on the screen, or two lengths: from the corner, or of a way. Moves the index behind them. */
	TOptional<FVector2D> FindPoint(const TArray<FString>& Words, int32& Index, bool bWay = false);
	void BeginTouch(const FTouch& NewTouch);
	EResult MoveTouch();
	EResult WaitFor(bool bArrived, float Seconds);
};
