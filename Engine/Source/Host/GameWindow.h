#pragma once

#include "Core/Input.h"
#include "Host/ApplicationFocus.h"
#include "Platform/Renderer.h"

class UGameViewportClient;
struct SDL_Window;
union SDL_Event;

/** The game's window: fingers, mouse and keys come in, pictures go out. */
class FGameWindow : FNoncopyable
{
public:
	/** Null, and a line that says what else can be done, on a machine without a display. */
	static TUniquePtr<FGameWindow> Open(const FIntPoint& Size);
	~FGameWindow();
	/** For whoever started the game without a terminal and would wonder where it is. Waits until it is closed. */
	static void ShowMessage(const FString& Sentence);

	FRenderer& GetRenderer() { return Renderer; }
	/** Brings what happened since the last frame to the game. False once the player has closed the window. */
	bool PassEvents(UGameViewportClient& Viewport);
	/** Waits for the screen, or a moment while nobody can see the window. */
	void Show();

private:
	static constexpr int32 MaxFingers = 10;

	struct FFinger
	{
		int64 Id;
		bool bDown = false;
	};

	SDL_Window* Window;
	FRenderer Renderer;
	/** The place in this list is the number by which the game knows a finger. The mouse is always the first. */
	FFinger Fingers[MaxFingers];
	FApplicationFocus Focus;
	/** A new window waits a moment for its focus. */
	bool bHadFocus = false;

	explicit FGameWindow(SDL_Window* InWindow);
	void Measure();
	void FitOnScreen();
	void PassEvent(const SDL_Event& Event, UGameViewportClient& Viewport);
	FVector2D ToPixels(int32 X, int32 Y) const;
	void PassMouse(ETouchType::Type Type, int32 X, int32 Y, UGameViewportClient& Viewport);
	void PassFinger(const SDL_Event& Event, UGameViewportClient& Viewport);
	void CancelFingers(UGameViewportClient& Viewport);
	void UpdateFocus();
};
