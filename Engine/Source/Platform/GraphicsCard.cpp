#include "Platform/GraphicsCard.h"

#include "Core/Log.h"

#include <SDL.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>
#include <malloc.h>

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
SDL_GLContext WindowContext = nullptr;

/**
 * A driver that draws on the processor takes and returns megabytes for every picture. If each of them went back to the
 * system, that would cost as much as the picture.
 */
void KeepMemory()
{
	constexpr int Most = 1 << 30;
	mallopt(M_MMAP_THRESHOLD, Most);
	mallopt(M_TRIM_THRESHOLD, Most);
	mallopt(M_TOP_PAD, 16 << 20);
}

/** Without a window. Null where the driver can't do that. */
EGLContext OpenWithoutWindow()
{
	const char* Extensions = eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS);
	if (!Extensions || !std::strstr(Extensions, "EGL_MESA_platform_surfaceless"))
		return nullptr;
	const EGLDisplay Display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
	if (!Display || !eglInitialize(Display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_API))
		return nullptr;
	constexpr EGLint Wishes[] = {EGL_CONTEXT_MAJOR_VERSION, OldestVersion / 10, EGL_CONTEXT_MINOR_VERSION,
		OldestVersion % 10, EGL_CONTEXT_OPENGL_PROFILE_MASK, EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
	const EGLContext Context = eglCreateContext(Display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, Wishes);
	return Context && eglMakeCurrent(Display, EGL_NO_SURFACE, EGL_NO_SURFACE, Context) ? Context : nullptr;
}
}

bool FGraphicsCard::Open()
{
	if (State != EState::Unused)
		return State == EState::Open;
	KeepMemory();
	const bool bOpen = OpenWithoutWindow() != nullptr;
	State = bOpen ? EState::Open : EState::Closed;
	if (!bOpen)
		PG_LOG(LogGraphics, Error,
			TEXT("No pictures can be drawn: the graphics driver offers no OpenGL 3.3 without a window. ./play installs "
				 "Mesa's, which does."));
	return bOpen;
}

FString FGraphicsCard::OpenFor(SDL_Window* Window)
{
	KeepMemory();
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, OldestVersion / 10);
	SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, OldestVersion % 10);
	// Not every driver can tell that it gave up.
	for (const int Notice : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION})
	{
		SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, Notice);
		if (Window && !WindowContext)
			WindowContext = SDL_GL_CreateContext(Window);
	}
	State = WindowContext ? EState::Open : EState::Closed;
	if (!WindowContext)
		return FString::Printf(TEXT("The game needs OpenGL 3.3, which this graphics driver doesn't offer (%s). A newer "
									"driver helps, or none: LIBGL_ALWAYS_SOFTWARE=1 ./play"),
			*FString(SDL_GetError()));
	// Waits for the screen; where that isn't possible, the game runs as fast as it can.
	SDL_GL_SetSwapInterval(1);
	return FString();
}

void FGraphicsCard::Close()
{
	if (WindowContext)
		SDL_GL_DeleteContext(WindowContext);
	WindowContext = nullptr;
	State = EState::Closed;
}

bool FGraphicsCard::IsOpen()
{
	return State == EState::Open;
}

FString FGraphicsCard::GetName()
{
	return IsOpen() ? FString(reinterpret_cast<const char*>(glGetString(GL_RENDERER))) : FString();
}

bool FGraphicsCard::IsMissingForWindow()
{
	if (!WindowContext)
		return false;
	const FString Name = GetName();
	return Name.Contains(TEXT("llvmpipe")) || Name.Contains(TEXT("softpipe")) || Name.Contains(TEXT("swrast"));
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
