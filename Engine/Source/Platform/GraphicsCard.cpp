#include "Platform/GraphicsCard.h"

#include "Core/Log.h"
#include "Platform/CanvasPainter.h"
#include "Platform/DrawTexture.h"

#include <SDL.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>
#include <malloc.h>
#include <unistd.h>

DEFINE_LOG_CATEGORY_STATIC(LogGraphics, Log, All);

namespace
{
constexpr int OldestVersion = 33;

enum class EState : uint8
{
	Unused,
	Open,
	Closed
};
EState State = EState::Unused;
EPainter Wanted = EPainter::Best;
int32 Generation = 0;
SDL_GLContext WindowContext = nullptr;

/**
 * Who draws on the processor takes and returns megabytes for every picture. If each of them went back to the system,
 * that would cost a driver as much as the picture, and the game's own painter a twentieth of it.
 */
void KeepMemory()
{
	constexpr int Most = 1 << 30;
	mallopt(M_MMAP_THRESHOLD, Most);
	mallopt(M_TRIM_THRESHOLD, Most);
	mallopt(M_TOP_PAD, 16 << 20);
}

/** Without a window. False where the driver can't do that. */
bool OpenWithoutWindow()
{
	const char* Extensions = eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS);
	if (!Extensions || !std::strstr(Extensions, "EGL_MESA_platform_surfaceless"))
		return false;
	const EGLDisplay Display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
	if (!Display || !eglInitialize(Display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_API))
		return false;
	constexpr EGLint Wishes[] = {EGL_CONTEXT_MAJOR_VERSION, OldestVersion / 10, EGL_CONTEXT_MINOR_VERSION,
		OldestVersion % 10, EGL_CONTEXT_OPENGL_PROFILE_MASK, EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
	const EGLContext Context = eglCreateContext(Display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, Wishes);
	return Context && eglMakeCurrent(Display, EGL_NO_SURFACE, EGL_NO_SURFACE, Context);
}

/** Drivers promise more than they keep, so a small picture has to show that this one can draw a canvas. */
bool CanDraw()
{
	constexpr int32 SmallestTexture = 4096;
	int32 LargestTexture = 0;
	glGetIntegerv(GL_MAX_TEXTURE_SIZE, &LargestTexture);
	if (LargestTexture < SmallestTexture)
		return false;
	const FLinearColor HalfRed(1.0f, 0.0f, 0.0f, 0.5f);
	const FDrawVertex Corners[] = {{{0, 0}, {0, 0}, HalfRed}, {{8, 0}, {1, 0}, HalfRed}, {{0, 8}, {0, 1}, HalfRed}};
	FDrawList List;
	List.Add(FTextureResource::White(), SE_BLEND_Translucent, {{}, {4, 4}}, Corners, 3);
	FDrawTexture Target({4, 4});
	FCanvasPainter::Draw(List, Target.GetTarget(), FColor::Blue);
	const FColor Seen = Target.GetTarget().Read().At(1, 1);
	return FMath::Abs(Seen.R - 128) < 8 && FMath::Abs(Seen.B - 128) < 8 && Seen.G < 8;
}

/** The new context is used from now on, if it is good for anything. */
bool Accept(bool bOpen)
{
	State = bOpen ? EState::Open : EState::Closed;
	++Generation;
	if (bOpen && CanDraw())
		return true;
	PG_LOG(LogGraphics, Warning,
		TEXT("The processor draws everything: this machine's graphics driver can't draw the game, which needs OpenGL "
			 "3.3."));
	return false;
}
}

void FGraphicsCard::Want(EPainter Painter)
{
	if (Painter == Wanted)
		return;
	Close();
	State = EState::Unused;
	Wanted = Painter;
}

bool FGraphicsCard::IsWanted()
{
	// Only to learn that there is none, a driver would take a tenth of a second and a hundred megabytes.
	constexpr const char* Devices[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
	const auto Exists = [](const char* Device) { return access(Device, F_OK) == 0; };
	return Wanted == EPainter::Card
		|| (Wanted == EPainter::Best && std::any_of(std::begin(Devices), std::end(Devices), Exists));
}

void FGraphicsCard::Open()
{
	if (State != EState::Unused)
		return;
	KeepMemory();
	if (Wanted == EPainter::Processor || !Accept(OpenWithoutWindow()))
		Close();
}

bool FGraphicsCard::OpenFor(SDL_Window* Window)
{
	// Nobody else insists on one that isn't there.
	if (Wanted == EPainter::Card)
		KeepMemory();
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, OldestVersion / 10);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, OldestVersion % 10);
	// Not every driver can tell that it gave up.
	for (const int Notice : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION})
	{
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, Notice);
		if (!WindowContext)
			WindowContext = SDL_GL_CreateContext(Window);
	}
	if (!Accept(WindowContext) || !IsWorthIt(Wanted, GetName()))
	{
		Close();
		return false;
	}
	// Waits for the screen; where that isn't possible, the game runs as fast as it can.
	SDL_GL_SetSwapInterval(1);
	return true;
}

void FGraphicsCard::Close()
{
	if (WindowContext)
		SDL_GL_DeleteContext(WindowContext);
	WindowContext = nullptr;
	State = EState::Closed;
	++Generation;
}

bool FGraphicsCard::IsAsked()
{
	return State != EState::Unused;
}

bool FGraphicsCard::IsOpen()
{
	return State == EState::Open;
}

int32 FGraphicsCard::GetGeneration()
{
	return Generation;
}

FString FGraphicsCard::GetName()
{
	return IsOpen() ? FString(reinterpret_cast<const char*>(glGetString(GL_RENDERER))) : FString();
}

bool FGraphicsCard::IsWorthIt(EPainter Wanted, const FString& Name)
{
	constexpr const TCHAR* Drivers[] = {
		TEXT("llvmpipe"), TEXT("softpipe"), TEXT("swrast"), TEXT("SwiftShader"), TEXT("Software Rasterizer")};
	const auto IsProcessor = [&Name](const TCHAR* Driver) { return Name.Contains(Driver); };
	return Wanted == EPainter::Card || std::none_of(std::begin(Drivers), std::end(Drivers), IsProcessor);
}

bool FGraphicsCard::IsLost()
{
	return IsOpen() && epoxy_has_gl_extension("GL_ARB_robustness") && glGetGraphicsResetStatusARB() != GL_NO_ERROR;
}

FGraphicsCard::FEffort& FGraphicsCard::GetEffort()
{
	static FEffort Effort;
	return Effort;
}
