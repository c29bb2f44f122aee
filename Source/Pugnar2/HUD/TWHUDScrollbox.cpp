#include "HUD/TWHUDScrollbox.h"

#include "Core/Clock.h"
#include "HUD/TWHUDTouch.h"

namespace
{
/** How the list nears its target: fast at first, then slower and slower. */
struct FGlide
{
	/** After a second, e^-Rate of the way is left. */
	float Rate;
	/** On its way back from beyond an end. */
	bool bStretched = false;
	/** Otherwise the last few pixels are left out. */
	bool bEndsOnTarget = true;
};
constexpr FGlide SpringBack{50.0f, true};
constexpr FGlide Coast{4.0f, false, false};
constexpr FGlide CoastToPage{4.0f};
constexpr FGlide Ease{8.0f};
}

/** A touch first waits: soon released it is a tap, held it presses the item, moved it drags the list. */
class UTWHUDScrollbox::FState : FNoncopyable
{
public:
	explicit FState(UTWHUDScrollbox& InBox) : Box(InBox) {}
	virtual ~FState() = default;

	virtual void Tick(float DeltaSeconds) {}
	virtual void OnTouchBegan(const FFocusHandle& Touch) {}
	virtual void OnTouchMoved(const FFocusHandle& Touch) {}
	virtual void OnTouchEnded(const FFocusHandle& Touch) {}
	virtual void StopScrolling();

protected:
	UTWHUDScrollbox& Box;

	template <typename T, typename... Arguments>
	void Enter(Arguments&&... Values)
	{
		Box.State = MakeShared<T>(Box, Forward<Arguments>(Values)...);
	}
	void Rest();
	/** Springs back, or glides on to the next page or as far as the speed carries it. */
	void Settle(float Offset, float Speed);
	/** How far the finger has come along the list. */
	float GetDrag(const FFocusHandle& Touch) const { return Box.GetAlong(Touch.Position - Touch.StartPosition); }
	/** The touched item, unless the finger has slid off it, or it can't be touched there any more. */
	UTWHUDObject* FindItemUnder(const FFocusHandle& Touch) const
	{
		UTWHUDObject* Item = Box.TouchedChild.Get();
		return Item && Item == Box.FindItem(Touch.Position) ? Item : nullptr;
	}
};

struct UTWHUDScrollbox::FStates
{
	/** A finger that moves further than that drags. */
	static constexpr float DragThreshold = 6.0f;
	/** A finger that rests longer than that presses what lies under it. */
	static constexpr float HoldSeconds = 0.09f;

	class FMoving;
	class FIdle;
	class FTouched;
	class FPressing;
	class FDragging;
	class FGliding;
};

/** At rest or on its way: the next touch takes over. */
class UTWHUDScrollbox::FStates::FMoving : public FState
{
public:
	using FState::FState;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
};

class UTWHUDScrollbox::FStates::FIdle : public FMoving
{
public:
	using FMoving::FMoving;
	virtual void Tick(float DeltaSeconds) override
	{
		if (Box.AutoScrollSpeed != 0.0f)
			Box.SetScrollOffset(false, Box.GetScrollOffset() - Box.AutoScrollSpeed * DeltaSeconds);
	}
	virtual void StopScrolling() override {}
};

/** The finger moves the list. */
class UTWHUDScrollbox::FStates::FDragging : public FState
{
public:
	FDragging(UTWHUDScrollbox& InBox, float InStartOffset, const FFocusHandle& Touch)
		: FState(InBox), StartOffset(InStartOffset), LastPlace(Box.GetAlong(Touch.Position)), SampleStart(LastPlace),
		  LastTime(FPlatformTime::Seconds())
	{
		Box.SetScrollOffset(true, StartOffset + GetDrag(Touch));
	}
	virtual void OnTouchMoved(const FFocusHandle& Touch) override
	{
		SampleSpeed(Touch);
		Box.SetScrollOffset(true, StartOffset + GetDrag(Touch));
	}
	virtual void OnTouchEnded(const FFocusHandle& Touch) override
	{
		SampleSpeed(Touch);
		Settle(StartOffset + GetDrag(Touch), GetFlingSpeed());
	}

private:
	static constexpr float MaxFlingSpeed = 5000.0f;

	/** Pixels a second over a while. */
	struct FSample
	{
		float Speed = 0.0f;
		float Seconds = 0.0f;
	};
	/** The newest first. */
	FSample Samples[3];
	const float StartOffset;
	float LastPlace;
	float SampleStart;
	double LastTime;

	void SampleSpeed(const FFocusHandle& Touch);
	float GetFlingSpeed() const;
};

/** The finger holds an item, unless it starts to drag after all. */
class UTWHUDScrollbox::FStates::FPressing : public FState
{
public:
	FPressing(UTWHUDScrollbox& InBox, float InStartOffset) : FState(InBox), StartOffset(InStartOffset) {}
	virtual void OnTouchMoved(const FFocusHandle& Touch) override
	{
		const bool bDrags = FMath::Abs(GetDrag(Touch)) >= DragThreshold;
		if (UTWHUDObject* Item = Box.TouchedChild.Get())
			bDrags ? Item->OnTouchCancelled(Touch) : Item->OnTouchMoved(Touch);
		if (bDrags)
			Enter<FDragging>(StartOffset, Touch);
	}
	virtual void OnTouchEnded(const FFocusHandle& Touch) override
	{
		if (UTWHUDObject* Item = FindItemUnder(Touch))
			Item->OnTouchEnded(Touch);
		else if (Box.TouchedChild.IsValid())
			Box.TouchedChild->OnTouchCancelled(Touch);
		Settle(StartOffset, 0.0f);
	}

private:
	const float StartOffset;
};

/** It isn't clear yet what the finger wants. */
class UTWHUDScrollbox::FStates::FTouched : public FState
{
public:
	FTouched(UTWHUDScrollbox& InBox, const FFocusHandle& InTouch)
		: FState(InBox), Touch(InTouch), StartOffset(Box.GetScrollOffset())
	{
	}
	virtual void Tick(float DeltaSeconds) override
	{
		Elapsed += DeltaSeconds;
		if (Elapsed < HoldSeconds)
			return;
		Box.TouchedChild = FindItemUnder(Touch);
		if (UTWHUDObject* Item = Box.TouchedChild.Get())
			Item->OnTouchBegan(Touch);
		Enter<FPressing>(StartOffset);
	}
	virtual void OnTouchMoved(const FFocusHandle& Moved) override
	{
		if (FMath::Abs(GetDrag(Moved)) >= DragThreshold)
			Enter<FDragging>(StartOffset, Moved);
	}
	virtual void OnTouchEnded(const FFocusHandle& Ended) override
	{
		if (UTWHUDObject* Item = FindItemUnder(Ended))
		{
			Item->OnTouchBegan(Ended);
			Item->OnTouchEnded(Ended);
		}
		Settle(StartOffset, 0.0f);
	}

private:
	const FFocusHandle Touch;
	const float StartOffset;
	float Elapsed = 0.0f;
};

class UTWHUDScrollbox::FStates::FGliding : public FMoving
{
public:
	FGliding(UTWHUDScrollbox& InBox, float Start, float InTarget, const FGlide& InManner)
		: FMoving(InBox), Manner(InManner), Target(InTarget), Distance(InTarget - Start)
	{
	}
	virtual void OnTouchBegan(const FFocusHandle& Touch) override
	{
		// Whoever stops the list wants nothing of what rolls by.
		if (bRolls)
			Box.TouchedChild = nullptr;
		FMoving::OnTouchBegan(Touch);
	}
	virtual void Tick(float DeltaSeconds) override
	{
		Elapsed += DeltaSeconds;
		const float Left = Distance * FMath::Exp(-Manner.Rate * Elapsed);
		if (FMath::Abs(Left) > NearEnough)
		{
			const float Before = Box.GetScrollOffset();
			Box.SetScrollOffset(Manner.bStretched, Target - Left);
			bRolls = FMath::Abs(Box.GetScrollOffset() - Before) > Box.GetViewLength() * SlowRoll * DeltaSeconds;
			return;
		}
		if (Manner.bEndsOnTarget)
			Box.SetScrollOffset(false, Target);
		Rest();
	}

private:
	static constexpr float NearEnough = 7.0f;
	/** The share of what is seen that goes by in a second while one can still aim at it. */
	static constexpr float SlowRoll = 0.25f;

	const FGlide Manner;
	const float Target;
	const float Distance;
	float Elapsed = 0.0f;
	/** Too fast for anybody to aim at something. */
	bool bRolls = false;
};

void UTWHUDScrollbox::FState::Rest()
{
	Enter<FStates::FIdle>();
}

void UTWHUDScrollbox::FState::StopScrolling()
{
	if (Box.IsStretched())
		Box.SetScrollOffset(false, Box.GetScrollOffset() - Box.DampedOverscroll);
	Rest();
}

void UTWHUDScrollbox::FState::Settle(float Offset, float Speed)
{
	using FGliding = FStates::FGliding;
	if (Box.IsStretched())
		return Enter<FGliding>(Offset, Box.Overscroll > 0.0f ? 0.0f : -Box.GetScrollRange(), SpringBack);
	const float Target = Offset + 0.25f * Speed;
	if (Box.PageSize < 1)
		return Enter<FGliding>(Offset, Target, Coast);
	Enter<FGliding>(Offset, Box.GetNearestPage(Target), CoastToPage);
}

void UTWHUDScrollbox::FStates::FMoving::OnTouchBegan(const FFocusHandle& Touch)
{
	Enter<FTouched>(Touch);
}

void UTWHUDScrollbox::FStates::FDragging::SampleSpeed(const FFocusHandle& Touch)
{
	const float Place = Box.GetAlong(Touch.Position);
	const double Now = FPlatformTime::Seconds();
	const float Seconds = static_cast<float>(Now - LastTime);
	// Several events may come in one frame: together they are one sample.
	if (Seconds > 0.01f)
	{
		Samples[2] = Samples[1];
		Samples[1] = Samples[0];
		Samples[0].Seconds = Seconds;
		SampleStart = LastPlace;
		LastTime = Now;
	}
	LastPlace = Place;
	if (Samples[0].Seconds > 0.0f)
		Samples[0].Speed = (Place - SampleStart) / Samples[0].Seconds;
}

float UTWHUDScrollbox::FStates::FDragging::GetFlingSpeed() const
{
	// Older samples count less.
	float Speed = 0.0f, Weights = 0.0f, Age = 0.0f;
	for (const FSample& Sample : Samples)
	{
		const float Weight = FMath::Exp(-Age / 0.2f);
		Speed += Weight * Sample.Speed;
		Weights += Weight;
		Age += Sample.Seconds;
	}
	return FMath::Clamp(Speed / Weights, -MaxFlingSpeed, MaxFlingSpeed);
}

void UTWHUDScrollbox::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bKeepsTouch = true;
	bTouchable = true;
	bClipTouches = true;
	bClipChildren = true;
	bWantsTick = true;
	ScrollArea = UTWHUDObject::Create(this);
	ScrollArea->SetPosition(FVector2D());
	ScrollArea->SetSize(Size);
	State = MakeShared<FStates::FIdle>(*this);
}

FVector2D UTWHUDScrollbox::WithAlong(const FVector2D& Vector, float Along) const
{
	return bHorizontal ? FVector2D(Along, Vector.Y) : FVector2D(Vector.X, Along);
}

float UTWHUDScrollbox::GetScrollFraction() const
{
	const float Range = GetScrollRange();
	return Range > 0.0f ? -GetScrollOffset() / Range : 0.0f;
}

void UTWHUDScrollbox::SetScrollFraction(float Fraction)
{
	ScrollToDistance(GetScrollRange() * Fraction);
}

void UTWHUDScrollbox::ScrollToDistance(float Distance)
{
	WheelTarget.Reset();
	Run([](FState& Running) { Running.StopScrolling(); });
	SetScrollOffset(false, -Distance);
}

void UTWHUDScrollbox::AnimateToDistance(float Distance)
{
	WheelTarget.Reset();
	Run([](FState& Running) { Running.StopScrolling(); });
	const float Target = PageSize < 1 ? -Distance : GetNearestPage(-Distance);
	State = MakeShared<FStates::FGliding>(*this, GetScrollOffset(), Target, Ease);
}

void UTWHUDScrollbox::ScrollBy(float Notches)
{
	constexpr float ShareOfView = 0.2f;
	const float Step = PageSize < 1 ? GetViewLength() * ShareOfView : static_cast<float>(PageSize);
	const float Place = -GetScrollOffset();
	float Left = WheelTarget.Get(Place) - Place;
	// The list may have begun anew on its way.
	if (IsLoopingNow())
		Left -= GetContentLength() * FMath::RoundToFloat(Left / GetContentLength());
	float Target = Place + Left + Notches * Step;
	if (!IsLoopingNow())
		Target = FMath::Clamp(Target, 0.0f, FMath::Max(GetScrollRange(), 0.0f));
	AnimateToDistance(Target);
	WheelTarget = Target;
}

void UTWHUDScrollbox::ScrollToIndex(int32 Index)
{
	AnimateToDistance(static_cast<float>(Index * PageSize));
}

int32 UTWHUDScrollbox::GetPageCount() const
{
	if (PageSize < 1)
		return 0;
	const float Pages = FMath::Max(GetScrollRange(), 0.0f) / static_cast<float>(PageSize);
	return FMath::RoundToInt(Pages) + (IsLoopingNow() ? 0 : 1);
}

float UTWHUDScrollbox::GetNearestPage(float Offset) const
{
	return FMath::RoundToFloat(Offset / static_cast<float>(PageSize)) * static_cast<float>(PageSize);
}

void UTWHUDScrollbox::Run(TFunctionRef<void(FState&)> Step)
{
	// The state may put another in its place meanwhile.
	const TSharedPtr<FState> Running = State;
	Step(*Running);
}

void UTWHUDScrollbox::Tick(float DeltaSeconds)
{
	Run([&](FState& Running) { Running.Tick(DeltaSeconds); });
}

UTWHUDObject* UTWHUDScrollbox::FindTouchTarget(const FVector2D& Point)
{
	return bTouchable && ContainsPoint(Point) ? this : nullptr;
}

UTWHUDObject* UTWHUDScrollbox::FindItem(const FVector2D& Place)
{
	UTWHUDObject* Screen = this;
	while (Screen->Parent)
		Screen = Screen->Parent;
	// A list around this one takes its touches, too.
	const UTWHUDObject* Reached = Screen->FindTouchTarget(Place - Screen->GetPosition());
	if (!IsInputEnabledInTree() || (Reached != this && !(Reached && Reached->HasDescendant(this))))
		return nullptr;
	UTWHUDObject* Item = Super::FindTouchTarget(Place - GetAbsolutePosition());
	return Item == this ? nullptr : Item;
}

void UTWHUDScrollbox::OnTouchBegan(const FFocusHandle& Touch)
{
	WheelTarget.Reset();
	TouchedChild = FindItem(Touch.Position);
	Run([&](FState& Running) { Running.OnTouchBegan(Touch); });
}

void UTWHUDScrollbox::OnTouchMoved(const FFocusHandle& Touch)
{
	if (bDragEnabled)
		Run([&](FState& Running) { Running.OnTouchMoved(Touch); });
}

void UTWHUDScrollbox::OnTouchEnded(const FFocusHandle& Touch)
{
	Run([&](FState& Running) { Running.OnTouchEnded(Touch); });
	TouchedChild = nullptr;
}

void UTWHUDScrollbox::OnTouchCancelled(const FFocusHandle& Touch)
{
	if (UTWHUDObject* Item = TouchedChild.Get())
		Item->OnTouchCancelled(Touch);
	TouchedChild = nullptr;
	Run([](FState& Running) { Running.StopScrolling(); });
	if (PageSize >= 1)
		AnimateToDistance(-GetScrollOffset());
}

void UTWHUDScrollbox::SetScrollOffset(bool bFromTouch, float Offset)
{
	const FVector2D Old = ScrollArea->GetPosition();
	ScrollArea->SetPosition(WithAlong(Old, ComputeOffset(bFromTouch, Offset)));
	if (IsLoopingNow())
		WrapItems();
	const FVector2D Moved = ScrollArea->GetPosition() - Old;
	OnScrolled.Broadcast(this, Moved.X, Moved.Y);
}

float UTWHUDScrollbox::ComputeOffset(bool bFromTouch, float Offset)
{
	const float ContentLength = GetContentLength();
	if (GetViewLength() >= ContentLength)
		return 0.0f;

	const bool bLoopingNow = IsLoopingNow();
	if (bLoopingNow)
	{
		Offset = FMath::Fmod(Offset, ContentLength);
		if (Offset > 0.0f)
			Offset -= ContentLength;
	}
	if (PageSize >= 1)
		Offset = PullToPage(Offset);
	if (!bLoopingNow)
		Offset = StretchEnds(bFromTouch, Offset);
	if (PageSize < 1)
		return Offset;

	const int32 NewPageIndex = FMath::RoundToInt(FMath::Abs(Offset) / static_cast<float>(PageSize));
	if (PageIndex != NewPageIndex)
	{
		PageIndex = NewPageIndex;
		OnPageChanged.ExecuteIfBound(this, PageIndex);
	}
	return Offset;
}

float UTWHUDScrollbox::PullToPage(float Offset) const
{
	const float Page = static_cast<float>(PageSize);
	const float Half = Page / 2.0f;
	const float PastPage = FMath::Fmod(FMath::Abs(Offset), Page);
	const float ToNearest = FMath::Min(PastPage, Page - PastPage);
	// From the middle between two pages.
	const float Away = PageMagnet >= 1.0f ? Half : Half * FMath::Pow((Half - ToNearest) / Half, 1.0f - PageMagnet);
	return Offset + PastPage - Half + (PastPage > Half ? -Away : Away);
}

float UTWHUDScrollbox::StretchEnds(bool bFromTouch, float Offset)
{
	const float End = -GetScrollRange();
	const float Inside = FMath::Clamp(Offset, End, 0.0f);
	Overscroll = bFromTouch ? Offset - Inside : 0.0f;
	DampedOverscroll = 0.0f;
	// 10 pixels show as 10, 80 as 20.
	if (bElastic && PageMagnet < 1.0f)
		DampedOverscroll = std::cbrt(0.1f * Overscroll) / 0.1f;
	return Inside + DampedOverscroll;
}

void UTWHUDScrollbox::WrapItems()
{
	const float ContentLength = GetContentLength();
	for (UTWHUDObject* Item : ScrollArea->Children)
	{
		const float Length = GetAlong(Item->GetSize());
		const float Place = GetAlong(Item->GetPosition());
		// Its end comes to lie between the start of the window and one round later.
		const float Rounds = std::ceil((Place + Length + GetScrollOffset()) / ContentLength) - 1.0f;
		if (Rounds != 0.0f)
			Item->SetPosition(WithAlong(Item->GetPosition(), Place - Rounds * ContentLength));
	}
}
