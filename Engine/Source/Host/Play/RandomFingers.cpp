/*
 * Acts out a number of random deeds, one after another. Tick starts a deed with Begin, which
 * chooses it and sets FramesLeft, and then calls GoOn in each of those frames, the last of which
 * lifts the key or finger.
 */
#include "Host/Play/RandomFingers.h"

#include "World/Engine.h"
#include "World/GameViewportClient.h"

namespace
{
// The back key stands here twice and so is picked in 2 of 9 cases.
const FKey Keys[] = {EKeys::Android_Back, EKeys::Android_Back, EKeys::Enter, EKeys::BackSpace, TEXT("SpaceBar"),
	TEXT("A"), TEXT("D"), TEXT("Left"), TEXT("Right")};
}

bool FRandomFingers::Tick()
{
	if (FramesLeft > 0)
	{
		// Counted down first, so GoOn sees 0 in the last frame and ends the touch.
		--FramesLeft;
		GoOn();
		return true;
	}
	if (DeedsLeft-- <= 0)
		return false;
	Begin();
	return true;
}

void FRandomFingers::Begin()
{
	constexpr int32 DragFrames = 6, LongestRest = 12;
	UGameViewportClient& Viewport = *GEngine->GameViewport;
	const float Choice = Luck.FRand();
	Deed = Choice < 0.7f ? EDeed::Tap : Choice < 0.85f ? EDeed::Drag : Choice < 0.93f ? EDeed::Key : EDeed::Rest;
	if (Deed == EDeed::Rest)
	{
		FramesLeft = Luck.RandRange(1, LongestRest);
		return;
	}
	if (Deed == EDeed::Key)
	{
		FramesLeft = 1;
		Key = Keys[Luck.RandHelper(ARRAY_COUNT(Keys))];
		return Viewport.InputKey(Key, IE_Pressed);
	}
	FramesLeft = Deed == EDeed::Drag ? DragFrames : 1;
	Place = PickPlace();
	Step = Deed == EDeed::Drag ? (PickPlace() - Place) / static_cast<float>(FramesLeft) : FVector2D();
	Viewport.InputTouch(0, ETouchType::Began, Place);
}

void FRandomFingers::GoOn()
{
	UGameViewportClient& Viewport = *GEngine->GameViewport;
	if (Deed == EDeed::Key)
		return Viewport.InputKey(Key, IE_Released);
	if (Deed == EDeed::Rest)
		return;
	Place = Place + Step;
	Viewport.InputTouch(0, FramesLeft > 0 ? ETouchType::Moved : ETouchType::Ended, Place);
}

FVector2D FRandomFingers::PickPlace()
{
	FVector2D Size;
	GEngine->GameViewport->GetViewportSize(Size);
	// Drawn on its own because C++ doesn't fix the order in which arguments are evaluated; the
	// same seed must give the same place.
	const float Across = Luck.FRand();
	return Size * FVector2D(Across, Luck.FRand());
}
