#include "OnlineSubsystemApple.h"

#include "AppleSignIn.h"

static const bool bRegistered =
	(IOnlineSubsystem::RegisterPlatformService(TEXT("APPLE"), &FOnlineSubsystemApple::Create), true);

TSharedPtr<IOnlineSubsystem> FOnlineSubsystemApple::Create()
{
	return IAppleSignIn::Get() ? MakeShared<FOnlineSubsystemApple>() : TSharedPtr<IOnlineSubsystem>();
}
