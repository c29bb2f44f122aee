#include "Host/GameWindow.h"

#include "Core/Files/Paths.h"
#include "Host/KeyNames.h"
#include "Platform/GraphicsCard.h"
#include "Platform/Picture.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/GameViewportClient.h"

#include <SDL.h>

#include <cstdio>
#include <dlfcn.h>
#include <thread>

/** A driver that doesn't fit the card makes the X server complain, which ends any program that doesn't listen. */
static void SurviveComplaints()
{
	using FHandler = int (*)(void* Display, void* Complaint);
	void* Library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
	void* SetHandler = Library ? dlsym(Library, "XSetErrorHandler") : nullptr;
	if (SetHandler)
		reinterpret_cast<FHandler (*)(FHandler)>(SetHandler)([](void*, void*) { return 0; });
}

static SDL_Window* MakeWindow(const FIntPoint& Size, uint32 Kind)
{
	SDL_Rect Screen{0, 0, Size.X, Size.Y};
	SDL_GetDisplayUsableBounds(0, &Screen);
	return SDL_CreateWindow("Pugnar2", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, FMath::Min(Size.X, Screen.w),
		FMath::Min(Size.Y, Screen.h), Kind | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

TUniquePtr<FGameWindow> FGameWindow::Open(const FIntPoint& Size)
{
	// A finger is a finger and the mouse the mouse; SDL would report each as the other, too.
	SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
	SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
	// Without a display SDL would open a window that nobody can see.
	if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0)
	{
		std::fprintf(stderr,
			"There is no display to open a window on. Without one the game can play by itself: "
			"./play --headless --play FILE\n");
		return {};
	}
	SurviveComplaints();
	// What the processor painted goes straight to the screen, where there is a way.
	if (std::strcmp(SDL_GetCurrentVideoDriver(), "x11") == 0)
		SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
	// Nobody shall see it before it is known to stay.
	SDL_Window* Window = FGraphicsCard::IsWanted() ? MakeWindow(Size, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN) : nullptr;
	if (Window && !FGraphicsCard::OpenFor(Window))
	{
		SDL_DestroyWindow(Window);
		Window = nullptr;
	}
	if (!Window)
	{
		FGraphicsCard::Close();
		Window = MakeWindow(Size, SDL_WINDOW_HIDDEN);
	}
	if (!Window)
	{
		std::fprintf(stderr, "No window can be opened: %s\n", SDL_GetError());
		return {};
	}
	SDL_ShowWindow(Window);
	return TUniquePtr<FGameWindow>(new FGameWindow(Window));
}

FGameWindow::FGameWindow(SDL_Window* InWindow) : Window(InWindow)
{
	SetIcon();
	Measure();
}

FGameWindow::~FGameWindow()
{
	FGraphicsCard::Close();
	SDL_DestroyWindow(Window);
	SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void FGameWindow::ShowMessage(const FString& Sentence)
{
	SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Pugnar2", Sentence.ToUtf8().c_str(), nullptr);
}

/** How wide the frame is, nobody knows before the window is there. */
void FGameWindow::FitOnScreen()
{
	SDL_Rect Screen;
	int32 Top, Left, Bottom, Right;
	if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(Window), &Screen) != 0
		|| SDL_GetWindowBordersSize(Window, &Top, &Left, &Bottom, &Right) != 0)
		return;
	FIntPoint Size;
	SDL_GetWindowSize(Window, &Size.X, &Size.Y);
	const FIntPoint Room(Screen.w - Left - Right, Screen.h - Top - Bottom);
	if (Size.X <= Room.X && Size.Y <= Room.Y)
		return;
	Size = {FMath::Min(Size.X, Room.X), FMath::Min(Size.Y, Room.Y)};
	SDL_SetWindowSize(Window, Size.X, Size.Y);
	SDL_SetWindowPosition(Window, Screen.x + Left + (Room.X - Size.X) / 2, Screen.y + Top + (Room.Y - Size.Y) / 2);
}

void FGameWindow::Measure()
{
	FDrawTarget Screen;
	SDL_GL_GetDrawableSize(Window, &Screen.Size.X, &Screen.Size.Y);
	if (!FGraphicsCard::IsOpen())
	{
		// It belongs to the window, and changes with its size.
		const SDL_Surface* Page = SDL_GetWindowSurface(Window);
		const bool bFits = Page && Page->format->format == SDL_PIXELFORMAT_RGB888 && Page->pitch == Page->w * 4;
		if (Page)
			Screen.Size = {Page->w, Page->h};
		if (bFits || !(Sketch.Size == Screen.Size))
			Sketch = bFits ? FPicture() : FPicture(Screen.Size);
		Screen.Pixels = bFits ? static_cast<FColor*>(Page->pixels) : Sketch.Pixels.GetData();
	}
	Painter.SetScreen(Screen);
}

/** Screens with few colours have other pixels than the game. */
void FGameWindow::CopySketch()
{
	SDL_Surface* Page = Sketch.IsEmpty() ? nullptr : SDL_GetWindowSurface(Window);
	if (Page && Sketch.Size == FIntPoint(Page->w, Page->h))
		SDL_ConvertPixels(Page->w, Page->h, SDL_PIXELFORMAT_RGB888, Sketch.Pixels.GetData(), Page->w * 4,
			Page->format->format, Page->pixels, Page->pitch);
}

bool FGameWindow::PassEvents(UGameViewportClient& Viewport)
{
	bool bOpen = true;
	SDL_Event Event;
	while (SDL_PollEvent(&Event))
	{
		bOpen = bOpen && Event.type != SDL_QUIT;
		PassEvent(Event, Viewport);
	}
	Measure();
	UpdateFocus();
	const FIntPoint Size = Painter.GetSize();
	Viewport.SetViewportSize(FVector2D(Size.X, Size.Y));
	return bOpen;
}

void FGameWindow::Show(bool bNew)
{
	constexpr uint32 HiddenFrameMilliseconds = 100;
	if (IsHidden())
		return SDL_Delay(HiddenFrameMilliseconds);
	if (bNew && FGraphicsCard::IsOpen())
	{
		SDL_GL_SwapWindow(Window);
	}
	else if (bNew)
	{
		CopySketch();
		SDL_UpdateWindowSurface(Window);
	}
	WaitForScreen();
}

/** Not every driver does it, and pictures that nobody sees would keep the whole machine busy. */
void FGameWindow::WaitForScreen()
{
	constexpr int UsualRate = 60;
	// Whoever works in another program wants the machine for that.
	constexpr int UnfocusedRate = 20;
	// Those that do it aren't quite on time; they shall never wait for the next picture, too.
	constexpr double Slack = 0.9;
	SDL_DisplayMode Mode{};
	SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Window), &Mode);
	const int Rate = Mode.refresh_rate > 0 ? Mode.refresh_rate : UsualRate;
	const std::chrono::duration<double> Frame(Slack / (Focus.IsFocused() ? Rate : UnfocusedRate));
	std::this_thread::sleep_until(LastShown + Frame);
	LastShown = std::chrono::steady_clock::now();
}

bool FGameWindow::IsHidden() const
{
	return SDL_GetWindowFlags(Window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

void FGameWindow::Resize(const FIntPoint& Size)
{
	SDL_SetWindowSize(Window, Size.X, Size.Y);
}

void FGameWindow::SetIcon()
{
	FPicture Icon = FPicture::Load(FPaths::ProjectContentDir() + TEXT("GUI/Icon.png"));
	SDL_Surface* Surface = SDL_CreateRGBSurfaceWithFormatFrom(Icon.Pixels.GetData(), Icon.Size.X, Icon.Size.Y, 32,
		Icon.Size.X * static_cast<int>(sizeof(FColor)), SDL_PIXELFORMAT_BGRA32);
	SDL_SetWindowIcon(Window, Surface);
	SDL_FreeSurface(Surface);
}

void FGameWindow::PassEvent(const SDL_Event& Event, UGameViewportClient& Viewport)
{
	switch (Event.type)
	{
	case SDL_MOUSEBUTTONDOWN:
	case SDL_MOUSEBUTTONUP:
		if (Event.button.button == SDL_BUTTON_LEFT)
			PassMouse(Event.type == SDL_MOUSEBUTTONDOWN ? ETouchType::Began : ETouchType::Ended, Event.button.x,
				Event.button.y, Viewport);
		return;
	case SDL_MOUSEMOTION:
		SDL_ShowCursor(SDL_ENABLE);
		if (Event.motion.state & SDL_BUTTON_LMASK)
			PassMouse(ETouchType::Moved, Event.motion.x, Event.motion.y, Viewport);
		else
			FWidgetScreen::Get().MovePointer(0, ToPixels(Event.motion.x, Event.motion.y));
		return;
	case SDL_MOUSEWHEEL:
	{
		FIntPoint Mouse;
		SDL_GetMouseState(&Mouse.X, &Mouse.Y);
		Viewport.InputWheel(ToPixels(Mouse.X, Mouse.Y), Event.wheel.preciseY);
		return;
	}
	case SDL_FINGERDOWN:
		// It would jump to each finger and stay there.
		SDL_ShowCursor(SDL_DISABLE);
		return PassFinger(Event, Viewport);
	case SDL_FINGERMOTION:
	case SDL_FINGERUP:
		return PassFinger(Event, Viewport);
	case SDL_KEYDOWN:
	case SDL_KEYUP:
		return PassKey(Event, Viewport);
	case SDL_TEXTINPUT:
		return Viewport.InputText(FString::FromUtf8(Event.text.text));
	case SDL_WINDOWEVENT:
		if (Event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
			CancelFingers(Viewport);
		// Whatever has happened to it may have cost the window its picture.
		Painter.Forget();
		return;
	}
}

void FGameWindow::PassKey(const SDL_Event& Event, UGameViewportClient& Viewport)
{
	// By its place: the punches lie side by side on every keyboard, whatever is written on the keys.
	const FString Name = SDL_GetScancodeName(Event.key.keysym.scancode);
	if (Name.IsEmpty() || (Event.type == SDL_KEYDOWN && PassShortcut(Event, Viewport)))
		return;
	const EInputEvent Pressed = Event.key.repeat ? IE_Repeat : IE_Pressed;
	Viewport.InputKey(FindKey(Name), Event.type == SDL_KEYUP ? IE_Released : Pressed);
}

bool FGameWindow::PassShortcut(const SDL_Event& Event, UGameViewportClient& Viewport)
{
	const SDL_Keysym& Key = Event.key.keysym;
	if (Key.sym == SDLK_F11 || (Key.sym == SDLK_RETURN && (Key.mod & KMOD_ALT)))
	{
		if (!Event.key.repeat)
			ToggleFullScreen();
		return true;
	}
	if (!(Key.mod & KMOD_CTRL))
		return false;
	if (Key.sym == SDLK_v)
	{
		char* const Copied = SDL_GetClipboardText();
		if (Copied && *Copied)
			Viewport.InputText(FString::FromUtf8(Copied));
		SDL_free(Copied);
	}
	if (Key.sym == SDLK_a)
		Viewport.InputKey(TEXT("SelectAll"), IE_Pressed);
	return Key.sym == SDLK_v || Key.sym == SDLK_a;
}

void FGameWindow::ToggleFullScreen()
{
	const uint32 Flags = SDL_GetWindowFlags(Window);
	if (!(Flags & SDL_WINDOW_FULLSCREEN))
	{
		bMaximizedBefore = Flags & SDL_WINDOW_MAXIMIZED;
		SDL_SetWindowFullscreen(Window, SDL_WINDOW_FULLSCREEN_DESKTOP);
		return;
	}
	// By itself it would come back as small as it was before all that.
	SDL_SetWindowFullscreen(Window, 0);
	if (bMaximizedBefore)
		SDL_MaximizeWindow(Window);
}

FVector2D FGameWindow::ToPixels(int32 X, int32 Y) const
{
	// On a dense screen a window has more pixels than units.
	FIntPoint Units{1, 1};
	SDL_GetWindowSize(Window, &Units.X, &Units.Y);
	const FIntPoint Pixels = Painter.GetSize();
	return FVector2D(X, Y) * FVector2D(Pixels.X, Pixels.Y) / FVector2D(Units.X, Units.Y);
}

void FGameWindow::PassMouse(ETouchType::Type Type, int32 X, int32 Y, UGameViewportClient& Viewport)
{
	Fingers[0].bDown = Type != ETouchType::Ended;
	Viewport.InputTouch(0, Type, ToPixels(X, Y));
}

void FGameWindow::PassFinger(const SDL_Event& Event, UGameViewportClient& Viewport)
{
	const SDL_TouchFingerEvent& Touch = Event.tfinger;
	const bool bBegan = Event.type == SDL_FINGERDOWN;
	for (int32 Index = 1; Index < MaxFingers; ++Index)
	{
		FFinger& Finger = Fingers[Index];
		if (bBegan ? Finger.bDown : !Finger.bDown || Finger.Id != Touch.fingerId)
			continue;
		Finger = {Touch.fingerId, Event.type != SDL_FINGERUP};
		const ETouchType::Type Type = bBegan ? ETouchType::Began : Finger.bDown ? ETouchType::Moved : ETouchType::Ended;
		const FIntPoint Pixels = Painter.GetSize();
		return Viewport.InputTouch(
			Index, Type, FVector2D(Touch.x, Touch.y) * FVector2D(Pixels.X, Pixels.Y), Touch.pressure);
	}
}

void FGameWindow::UpdateFocus()
{
	const uint32 Flags = SDL_GetWindowFlags(Window);
	if (!bHadFocus && (Flags & SDL_WINDOW_INPUT_FOCUS))
	{
		bHadFocus = true;
		FitOnScreen();
	}
	if (bHadFocus)
		Focus.Set(!(Flags & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)), (Flags & SDL_WINDOW_INPUT_FOCUS) != 0);
}

void FGameWindow::CancelFingers(UGameViewportClient& Viewport)
{
	// A finger that ends far away from everything presses nothing.
	const FVector2D Nowhere(-1e6f, -1e6f);
	for (int32 Index = 0; Index < MaxFingers; ++Index)
	{
		if (!Fingers[Index].bDown)
			continue;
		Fingers[Index].bDown = false;
		Viewport.InputTouch(Index, ETouchType::Moved, Nowhere);
		Viewport.InputTouch(Index, ETouchType::Ended, Nowhere);
	}
}
