#pragma once

#include "Core/Input.h"
#include "Host/ApplicationFocus.h"
#include "Platform/ScreenPainter.h"

#include <chrono>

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

	FScreenPainter& GetPainter() { return Painter; }
	/** Brings what happened since the last frame to the game. False once the player has closed the window. */
	bool PassEvents(UGameViewportClient& Viewport);
	/** Waits for the screen, or a longer moment while nobody can see the window. Without a new picture the last one
	 * stays. */
	void Show(bool bNew);
	bool IsHidden() const;
	void Resize(const FIntPoint& Size);

private:
	static constexpr int32 MaxFingers = 10;

	struct FFinger
	{
		int64 Id;
		bool bDown = false;
	};

	SDL_Window* Window;
	FScreenPainter Painter;
	/** Without a card, what can't be painted on the window's page itself. */
	FPicture Sketch;
	/** The place in this list is the number by which the game knows a finger. The first is the mouse's own. */
	FFinger Fingers[MaxFingers];
	FApplicationFocus Focus;
	/** A new window waits a moment for its focus. */
	bool bHadFocus = false;
	bool bMaximizedBefore = false;
	/** When the last picture came on the screen. */
	std::chrono::steady_clock::time_point LastShown;

	explicit FGameWindow(SDL_Window* InWindow);
	void Measure();
	void CopySketch();
	void FitOnScreen();
	void SetIcon();
	void PassEvent(const SDL_Event& Event, UGameViewportClient& Viewport);
	FVector2D ToPixels(int32 X, int32 Y) const;
	void PassKey(const SDL_Event& Event, UGameViewportClient& Viewport);
	/** Keys that belong to the window or to the clipboard. False for one that the game may have. */
	bool PassShortcut(const SDL_Event& Event, UGameViewportClient& Viewport);
	void ToggleFullScreen();
	void WaitForScreen();
	void PassMouse(ETouchType::Type Type, int32 X, int32 Y, UGameViewportClient& Viewport);
	void PassFinger(const SDL_Event& Event, UGameViewportClient& Viewport);
	void CancelFingers(UGameViewportClient& Viewport);
	void UpdateFocus();
};
