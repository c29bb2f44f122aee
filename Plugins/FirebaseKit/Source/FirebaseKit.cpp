#include "FirebaseKit.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "TWIOSPlatformMisc.h"

#include <exception>

DEFINE_LOG_CATEGORY_STATIC(LogFirebaseKit, Log, All);
IMPLEMENT_MODULE(FFirebaseKitCore, FirebaseKit);

namespace
{
constexpr int32 MaxLines = 1000;
}

FFirebaseKitCore& FFirebaseKitCore::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FFirebaseKitCore>(TEXT("FirebaseKit"));
}

void FFirebaseKitCore::StartupModule()
{
	GConfig->GetBool(
		TEXT("/Script/FirebaseKit.FirebaseKitSettings"), TEXT("bInitializeFirebase"), bInitialized, GEngineIni);
}

void FFirebaseKitCore::Log(const FString& Message)
{
	if (!bInitialized)
		return;
	PG_LOG(LogFirebaseKit, Log, TEXT("%s"), *Message);
	if (Lines.Num() == MaxLines)
		Lines.RemoveAt(0);
	Lines.Add(Message);
}

void FFirebaseKitCore::SetCustomKey(const FString& Key, const FString& Value)
{
	if (bInitialized)
		Keys.Add(Key, Value);
}

void FFirebaseKitCore::ForceCrash()
{
	std::terminate();
}

void FFirebaseKitCore::DebugTokens() const
{
	PG_LOG(LogFirebaseKit, Log, TEXT("UFirebaseKitCore::DebugTokens"));
	PG_LOG(LogFirebaseKit, Log, TEXT("FIREBASEKIT Installation ID: %s"), *FTWIOSPlatformMisc::GetDeviceUdid());
}
