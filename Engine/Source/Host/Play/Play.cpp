/*
 * Reads steps from a text and plays them frame by frame. The constructor turns lines into Steps,
 * with loops already written out; Tick then runs the verb of the step at Next, at most one a call,
 * until its result is no longer Waiting. Verbs share Time, which starts at 0 for each step,
 * Complaint, which they fill before they fail, and Touch, the finger that is down. Pictures and
 * window sizes are only noted, for the caller to collect with the Take methods.
 */
#include "Host/Play/Play.h"

#include "Core/Clock.h"
#include "Host/KeyNames.h"
#include "Host/Play/ScreenNames.h"
#include "Host/Play/ValuePath.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

#include <cstdio>
#include <fstream>
#include <thread>

namespace
{
/** How long somebody looks for a thing that isn't there. */
constexpr float Patience = 10.0f;
/** How long a finger or key stays down. */
constexpr float PressTime = 0.1f;

/** Pixels, or a share of a length that begins somewhere: "50%". */
TOptional<float> ReadLength(const FString& Word, float Start, float Length)
{
	// With a start of 100 and a length of 800, "50%" is 500, but a plain "50" stays 50: pixels
	// ignore the start.
	const bool bShare = Word.EndsWith(TEXT("%"));
	const FString Number = bShare ? Word.LeftChop(1) : Word;
	if (!Number.IsNumeric())
		return {};
	return bShare ? Start + FCString::Atof(*Number) * Length / 100.0f : FCString::Atof(*Number);
}

/** What the HUD fills of the window. */
FNamedThing GetScreen()
{
	FNamedThing Window;
	GEngine->GameViewport->GetViewportSize(Window.Size);
	return FScreenNames::Find(TEXT("WholeHUD")).Get(Window);
}
}

// The number is the least count of words behind the verb. ReadLine checks it, so a verb may use
// that many without asking.
const FPlay::FVerb FPlay::Verbs[] = {
	{TEXT("wait"), 1, TEXT("wait [no] NAME [within SECONDS], wait VALUE is TEXT, wait log TEXT"), &FPlay::Wait},
	{TEXT("expect"), 1, TEXT("expect [no] NAME, expect VALUE is [not] TEXT, expect log TEXT"), &FPlay::Expect},
	{TEXT("tap"), 1, TEXT("tap NAME, tap X Y"), &FPlay::Tap},
	{TEXT("try"), 1, TEXT("try NAME"), &FPlay::Try},
	{TEXT("drag"), 3, TEXT("drag NAME to NAME, drag X Y to X Y, drag NAME by X Y"), &FPlay::Drag},
	{TEXT("type"), 1, TEXT("type TEXT"), &FPlay::Type},
	{TEXT("press"), 1, TEXT("press KEY"), &FPlay::Press},
	{TEXT("hold"), 1, TEXT("hold KEY"), &FPlay::Hold},
	{TEXT("release"), 1, TEXT("release KEY"), &FPlay::Release},
	{TEXT("leave"), 0, TEXT("leave"), &FPlay::Leave},
	{TEXT("return"), 0, TEXT("return"), &FPlay::Return},
	{TEXT("resize"), 2, TEXT("resize WIDTH HEIGHT"), &FPlay::Resize},
	{TEXT("fiddle"), 1, TEXT("fiddle COUNT"), &FPlay::Fiddle},
	{TEXT("console"), 1, TEXT("console LINE"), &FPlay::Console},
	{TEXT("clock"), 1, TEXT("clock \"YEAR-MONTH-DAY HOUR:MINUTE\""), &FPlay::Clock},
	{TEXT("pause"), 1, TEXT("pause SECONDS"), &FPlay::Pause},
	{TEXT("picture"), 1, TEXT("picture NAME"), &FPlay::Picture},
	{TEXT("quit"), 0, TEXT("quit"), &FPlay::Quit},
};

FPlay::FPlay(const FString& InFile, bool bInCompany) : File(InFile), bInCompany(bInCompany)
{
	const auto Listen = [](void* Context, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
	{
		FPlay& Play = *static_cast<FPlay*>(Context);
		std::lock_guard Guard(Play.LogLock);
		Play.LogLines.Add(Line);
	};
	FLog::AddListener(Listen, this);

	std::ifstream Input(File.ToUtf8());
	if (!Input)
		Report(0, TEXT("this play can't be read."));
	std::string Text;
	while (std::getline(Input, Text))
		ReadLine(++LineCount, FString::FromUtf8(Text));
	if (!Loops.IsEmpty())
		Report(0, TEXT("what is repeated has no end."));
	// Half a play would mislead.
	if (Failed > 0)
		Steps.Empty();
}

FPlay::~FPlay()
{
	// The listener holds a pointer to this play and must be gone before LogLines and LogLock are.
	FLog::RemoveListener(this);
}

void FPlay::Add(const TArray<FString>& Lines)
{
	// Line numbers go on from the last line read. Unlike in the constructor, good lines stay when
	// another is bad.
	for (const FString& Line : Lines)
		ReadLine(++LineCount, Line);
}

void FPlay::ReadLine(int32 Line, const FString& Text)
{
	TArray<FString> Words = Split(Text);
	if (Words.IsEmpty() || ReadLoop(Line, Words))
		return;
	for (const FVerb& Verb : Verbs)
	{
		if (Words[0] != Verb.Name)
			continue;
		Words.RemoveAt(0);
		if (Words.Num() < Verb.LeastWords)
			return Report(Line, FString::Printf(TEXT("something is missing: %s."), Verb.Usage));
		Steps.Add({Line, &Verb, MoveTemp(Words)});
		return;
	}
	Report(Line, FString::Printf(TEXT("\"%s\" is no step that a play knows."), *Words[0]));
}

bool FPlay::ReadLoop(int32 Line, const TArray<FString>& Words)
{
	if (Words[0] == TEXT("repeat"))
	{
		const int32 Times = Words.Num() > 1 ? FCString::Atoi(*Words[1]) : 0;
		if (Times < 1)
			Report(Line, TEXT("something is missing: repeat TIMES."));
		// Added even after a complaint, so that the matching end doesn't cause a second one.
		Loops.Add({Steps.Num(), Times});
		return true;
	}
	if (Words[0] != TEXT("end"))
		return false;
	if (Loops.IsEmpty())
	{
		Report(Line, TEXT("nothing is repeated here."));
		return true;
	}
	// The innermost loop is the last one added. Its first round is already in Steps, so 3 times 2
	// steps append the body twice and make 6. The body is a copy because Append may move the
	// steps, and since inner loops are already written out, nested counts multiply.
	const FLoop Loop = Loops.Pop();
	const TArray<FStep> Body(Steps.GetData() + Loop.First, Steps.Num() - Loop.First);
	for (int32 Time = 1; Time < Loop.Times; ++Time)
		Steps.Append(Body);
	return true;
}

TArray<FString> FPlay::Split(const FString& Text)
{
	// The line: type "Iron Will" # a name, gives two words, "type" and "Iron Will".
	TArray<FString> Words;
	bool bQuoted = false, bInside = false;
	for (const TCHAR Char : Text)
	{
		if (Char == '"')
		{
			bQuoted = !bQuoted;
			// A word begins with the quote itself, so "" is an empty word rather than none.
			if (bQuoted)
				Words.Add(FString());
			bInside = bQuoted;
			continue;
		}
		if (!bQuoted && Char == '#')
			break;
		if (!bQuoted && FChar::IsWhitespace(Char))
		{
			bInside = false;
			continue;
		}
		if (!bInside)
			Words.Add(FString());
		bInside = true;
		Words.Last() += Char;
	}
	return Words;
}

void FPlay::Report(int32 Line, const FString& Sentence)
{
	++Failed;
	const FString Place = Line > 0 ? FString::Printf(TEXT("%s:%d"), *File, Line) : File;
	std::fprintf(stderr, "%s: %s\n", Place.ToUtf8().c_str(), Sentence.ToUtf8().c_str());
}

void FPlay::Tick(float DeltaSeconds)
{
	if (IsOver())
		return;
	const FStep& Step = Steps[Next];
	Complaint.Empty();
	const EResult Result = (this->*Step.Verb->Run)(Step);
	// Added after the verb has run, so a step's first call finds Time at 0; Press puts its key
	// down by that.
	Time += DeltaSeconds;
	if (Result == EResult::Waiting)
		return;

	Time = 0.0f;
	++Next;
	if (Result == EResult::Done)
	{
		++Passed;
		return;
	}
	Report(Step.Line, Complaint);
	// After Failed the next step has its turn; Stuck gives up all that are left.
	if (Result == EResult::Stuck)
		Next = Steps.Num();
}

void FPlay::EndEarly()
{
	// Who presses everything may find the way out, too.
	if (!IsOver() && !RandomFingers)
		Report(Steps[Next].Line, TEXT("the game has ended before."));
}

FString FPlay::TakePictureName()
{
	return MoveTemp(PictureName);
}

TOptional<FIntPoint> FPlay::TakeWindowSize()
{
	return std::exchange(WindowSize, {});
}

void FPlay::ReportLostPicture(const FString& Name)
{
	Report(0, FString::Printf(TEXT("there is no picture \"%s\"."), *Name));
}

FPlay::EResult FPlay::Wait(const FStep& Step)
{
	TArray<FString> Condition = Step.Words;
	float Seconds = Patience;
	// For "no Loading within 30" Within is 2: the limit is thirty seconds, and "no Loading" is
	// left as the condition. At least one word stays in front.
	if (const int32 Within = Condition.Num() - 2; Within > 0 && Condition[Within] == TEXT("within"))
	{
		Seconds = FCString::Atof(*Condition.Last());
		Condition.SetNum(Within);
	}
	return WaitFor(IsTrue(Condition), Seconds);
}

FPlay::EResult FPlay::WaitFor(bool bArrived, float Seconds)
{
	if (bArrived)
		return EResult::Done;
	// Ten seconds of the game can be over before a server has turned round, so the later it gets, the more of our time
	// he has: some twenty seconds in the end.
	constexpr float LastSeconds = 5.0f;
	// With 10 seconds it gets late at 5: at 7 a frame sleeps 64 milliseconds, at 10 it is 400.
	// Waits of less than 5 seconds are late from the start.
	const float Late = Time - (Seconds - LastSeconds);
	if (bInCompany && Late > 0.0f)
		std::this_thread::sleep_for(std::chrono::milliseconds(static_cast<int32>(16.0f * Late * Late)));
	if (Time < Seconds)
		return EResult::Waiting;
	// Goes behind what IsTrue or FindPoint has already complained.
	Complaint += FString::Printf(TEXT(" (waited %s seconds)"), *FString::SanitizeFloat(Seconds));
	return EResult::Stuck;
}

FPlay::EResult FPlay::Expect(const FStep& Step)
{
	return IsTrue(Step.Words) ? EResult::Done : EResult::Failed;
}

bool FPlay::IsTrue(const TArray<FString>& Condition)
{
	const FString& Name = Condition[0];
	// Asked first, so a thing called "no" or "log" can still be found by its name alone.
	if (Condition.Num() == 1)
	{
		Complaint = FString::Printf(TEXT("%s can't be seen."), *Name);
		return FScreenNames::Find(Name).IsSet();
	}
	if (Name == TEXT("no") && Condition.Num() == 2)
	{
		Complaint = FString::Printf(TEXT("%s can be seen."), *Condition[1]);
		return !FScreenNames::Find(Condition[1]).IsSet();
	}
	// Only one word is searched for, so a text with spaces needs its quotes.
	if (Name == TEXT("log"))
	{
		Complaint = FString::Printf(TEXT("the log has no line with \"%s\"."), *Condition[1]);
		return IsLogged(Condition[1]);
	}
	if (Condition.Num() < 3 || Condition[1] != TEXT("is"))
	{
		Complaint = FString::Printf(TEXT("behind \"%s\" comes \"is\" and a value."), *Name);
		return false;
	}

	const TOptional<FString> Value = FValuePath::Read(Name);
	// "X is not" compares with the word "not"; only a fourth word makes it a negation. A value
	// that doesn't exist fails either way.
	const bool bNot = Condition.Num() > 3 && Condition[2] == TEXT("not");
	Complaint = Value ? FString::Printf(TEXT("%s is \"%s\"."), *Name, **Value)
					  : FString::Printf(TEXT("there is no %s."), *Name);
	return Value && Value->Equals(Condition.Last()) != bNot;
}

bool FPlay::IsLogged(const FString& Text) const
{
	std::lock_guard Guard(LogLock);
	// Lines are never removed, so what was logged before this step counts as well.
	return LogLines.ContainsByPredicate([&Text](const FString& Line) { return Line.Contains(Text); });
}

TOptional<FVector2D> FPlay::FindPoint(const TArray<FString>& Words, int32& Index, bool bWay)
{
	// Two lengths are tried before a name: in "Map to 100 200" the words "Map" and "to" are no
	// numbers, so Map is looked up and Index moves by 1, not 2.
	if (Words.IsValidIndex(Index + 1))
	{
		const FNamedThing Screen = GetScreen();
		const FVector2D Start = bWay ? FVector2D() : Screen.Position;
		const TOptional<float> X = ReadLength(Words[Index], Start.X, Screen.Size.X);
		const TOptional<float> Y = ReadLength(Words[Index + 1], Start.Y, Screen.Size.Y);
		if (X && Y)
		{
			Index += 2;
			return FVector2D(*X, *Y);
		}
	}
	const FString Name = Words.IsValidIndex(Index) ? Words[Index++] : FString();
	const TOptional<FNamedThing> Thing = FScreenNames::Find(Name);
	if (Thing && !Thing->bCovered)
		return Thing->GetCentre();
	Complaint = Name + (Thing ? TEXT(" is covered by something else.") : TEXT(" can't be seen."));
	return {};
}

FPlay::EResult FPlay::Tap(const FStep& Step)
{
	// The finger stays on the place found at first, even if the thing moves or vanishes.
	if (!Touch)
	{
		int32 Index = 0;
		const TOptional<FVector2D> Point = FindPoint(Step.Words, Index);
		if (!Point)
			return WaitFor(false, Patience);
		BeginTouch({*Point, *Point, PressTime});
	}
	const EResult Result = MoveTouch();
	Complaint = TEXT("nothing there can be tapped.");
	// Whether the touch was taken is asked only once the finger is up.
	return Result == EResult::Waiting || GEngine->GameViewport->WasTouchTaken() ? Result : EResult::Failed;
}

FPlay::EResult FPlay::Try(const FStep& Step)
{
	// A touch that has begun must go on though the button may be gone by now; otherwise the finger
	// would stay down.
	return Touch || FScreenNames::Find(Step.Words[0]) ? Tap(Step) : EResult::Done;
}

FPlay::EResult FPlay::Drag(const FStep& Step)
{
	constexpr float DragTime = 0.5f;
	if (!Touch)
	{
		int32 Index = 0;
		const TOptional<FVector2D> From = FindPoint(Step.Words, Index);
		const bool bBy = Step.Words.IsValidIndex(Index) && Step.Words[Index] == TEXT("by");
		// Adds 1 to step over "by" or "to".
		Index += bBy || (Step.Words.IsValidIndex(Index) && Step.Words[Index] == TEXT("to"));
		const TOptional<FVector2D> To = From ? FindPoint(Step.Words, Index, bBy) : From;
		if (!To)
			return WaitFor(false, Patience);
		// "by -10% 0" from (400, 300) on a HUD 800 wide ends at (320, 300).
		BeginTouch({*From, bBy ? *From + *To : *To, DragTime});
	}
	return MoveTouch();
}

void FPlay::BeginTouch(const FTouch& NewTouch)
{
	Touch = NewTouch;
	// The place may have been waited for.
	Time = 0.0f;
	GEngine->GameViewport->InputTouch(0, ETouchType::Began, Touch->From);
}

FPlay::EResult FPlay::MoveTouch()
{
	// A drag is halfway after 0.25 of its 0.5 seconds; the cap keeps a long last frame from going
	// past the end.
	const FVector2D Place = FMath::Lerp(Touch->From, Touch->To, FMath::Min(Time / Touch->Seconds, 1.0f));
	if (Place != Touch->From)
		GEngine->GameViewport->InputTouch(0, ETouchType::Moved, Place);
	if (Time < Touch->Seconds)
		return EResult::Waiting;
	GEngine->GameViewport->InputTouch(0, ETouchType::Ended, Place);
	// Without this the next tap or drag would take the finger for one already down.
	Touch.Reset();
	return EResult::Done;
}

FPlay::EResult FPlay::Type(const FStep& Step)
{
	GEngine->GameViewport->InputText(FString::Join(Step.Words, TEXT(" ")));
	return EResult::Done;
}

FPlay::EResult FPlay::Press(const FStep& Step)
{
	const FKey Key = FindKey(Step.Words[0]);
	if (Time == 0.0f)
		GEngine->GameViewport->InputKey(Key, IE_Pressed);
	if (Time < PressTime)
		return EResult::Waiting;
	GEngine->GameViewport->InputKey(Key, IE_Released);
	return EResult::Done;
}

FPlay::EResult FPlay::Hold(const FStep& Step)
{
	GEngine->GameViewport->InputKey(FindKey(Step.Words[0]), IE_Pressed);
	return EResult::Done;
}

FPlay::EResult FPlay::Release(const FStep& Step)
{
	GEngine->GameViewport->InputKey(FindKey(Step.Words[0]), IE_Released);
	return EResult::Done;
}

FPlay::EResult FPlay::Leave(const FStep& Step)
{
	Focus.Set(false, false);
	return EResult::Done;
}

FPlay::EResult FPlay::Return(const FStep& Step)
{
	Focus.Set(true, true);
	return EResult::Done;
}

FPlay::EResult FPlay::Resize(const FStep& Step)
{
	WindowSize = FIntPoint(FCString::Atoi(*Step.Words[0]), FCString::Atoi(*Step.Words[1]));
	Complaint = TEXT("a window has a width and a height.");
	// Atoi makes 0 of a word that is no number, so that fails here, too.
	return FMath::Min(WindowSize->X, WindowSize->Y) > 0 ? EResult::Done : EResult::Failed;
}

FPlay::EResult FPlay::Fiddle(const FStep& Step)
{
	if (!RandomFingers)
		RandomFingers = FRandomFingers(FCString::Atoi(*Step.Words[0]));
	if (RandomFingers->Tick())
		return EResult::Waiting;
	// EndEarly forgives an early end only while this is set.
	RandomFingers.Reset();
	return EResult::Done;
}

FPlay::EResult FPlay::Console(const FStep& Step)
{
	const FString Line = FString::Join(Step.Words, TEXT(" "));
	Complaint = FString::Printf(TEXT("nobody knows the command \"%s\"."), *Line);
	return GEngine->Exec(GEngine->GetWorld(), *Line) ? EResult::Done : EResult::Failed;
}

FPlay::EResult FPlay::Clock(const FStep& Step)
{
	FDateTime Date;
	// Joined again, so the date works without quotes, too.
	const FString Text = FString::Join(Step.Words, TEXT(" "));
	Complaint = FString::Printf(TEXT("\"%s\" is no date like \"2026-02-01 20:00\"."), *Text);
	if (!FDateTime::ParseIso8601(*Text, Date))
		return EResult::Failed;
	FClock::SetUtc(Date);
	return EResult::Done;
}

FPlay::EResult FPlay::Pause(const FStep& Step)
{
	return Time < FCString::Atof(*Step.Words[0]) ? EResult::Waiting : EResult::Done;
}

FPlay::EResult FPlay::Picture(const FStep& Step)
{
	PictureName = Step.Words[0];
	return EResult::Done;
}

FPlay::EResult FPlay::Quit(const FStep& Step)
{
	// Tick adds 1 to this afterwards, so Next ends up beyond the steps; IsOver allows for that
	// with >=.
	Next = Steps.Num();
	return EResult::Done;
}
