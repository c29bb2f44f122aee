#include "Platform/PlatformProcess.h"

#include "Core/Log.h"

#include <SDL.h>

DEFINE_LOG_CATEGORY_STATIC(LogPlatformProcess, Log, All);

void FPlatformProcess::LaunchURL(const TCHAR* Address)
{
	// Other kinds open files and programs.
	const auto IsOfKind = [Address](const TCHAR* Kind) { return FString(Address).StartsWith(Kind); };
	if (!IsOfKind(TEXT("https://")) && !IsOfKind(TEXT("http://")) && !IsOfKind(TEXT("mailto:")))
	{
		PG_LOG(LogPlatformProcess, Warning, TEXT("Not opening %s"), Address);
		return;
	}
	PG_LOG(LogPlatformProcess, Log, TEXT("Opening %s"), Address);
	if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(FString(Address).ToUtf8().c_str()) != 0)
		PG_LOG(LogPlatformProcess, Warning, TEXT("There is no browser: %s"), *FString::FromUtf8(SDL_GetError()));
}

void FPlatformProcess::CopyToClipboard(const TCHAR* Text)
{
	if (SDL_WasInit(SDL_INIT_VIDEO))
		SDL_SetClipboardText(FString(Text).ToUtf8().c_str());
}
