/*
 * Serves players' pictures from disk or from the web and tells whoever asked. RequestAvatar first
 * tries the kept file; failing that, it starts one download for each id and size and enters it in
 * PendingRequests. OnDownloaded takes the entry out, makes a texture, keeps the bytes if allowed,
 * and both ways end in Report. That map has the only lasting hold on a request, since the HTTP
 * callback has just a weak pointer, so removing an entry is what silences it.
 */
#include "AvatarsSubsystemHttp.h"

#include "AvatarsUtils.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Http/HttpModule.h"
#include "Core/Modules/ModuleManager.h"
#include "Object/StrongObjectPtr.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
class FAvatarsModule : public IModuleInterface
{
public:
	// Made with the module and held strongly, or garbage collection would take it, as nothing else
	// here refers to it.
	const TStrongObjectPtr<UAvatarsSubsystemHttp> AvatarsHttp = NewObject<UAvatarsSubsystemHttp>();

	// The HTTP callbacks are bound weakly to this object, so downloads that end after this no
	// longer reach it.
	virtual void ShutdownModule() override { AvatarsHttp->MarkPendingKill(); }
};

FString GetCacheFolder()
{
	return FPaths::ProjectSavedDir() / TEXT("Avatars/Http");
}

/** Empty for an id that can't be the name of a file. Ids come from outside, so they mustn't lead elsewhere. */
FString GetCacheFile(const FString& Id, int32 Size)
{
	// An avatar with such an id can still be downloaded. OnDownloaded sees the empty path and
	// doesn't keep it.
	if (Id.IsEmpty() || !FPaths::MakeValidFileName(Id).Equals(Id))
		return FString();
	// "/" binds before "+", so the ending goes on the whole path: id "42" in size 128 gives
	// "Avatars/Http/128/42.jpg" under the saved folder.
	return GetCacheFolder() / FString::FromInt(Size) / Id + TEXT(".jpg");
}

FString GetKey(const FString& Id, int32 Size)
{
	// Id "42" in size 128 gives "42_128". The size has no "_" in it, so two different pairs can't
	// share a key, even if an id has one.
	return FString::Printf(TEXT("%s_%i"), *Id, Size);
}
}

IMPLEMENT_MODULE(FAvatarsModule, Avatars);

UAvatarsSubsystemHttp* UAvatarsSubsystemHttp::Get()
{
	return FModuleManager::Get().LoadModuleChecked<FAvatarsModule>(TEXT("Avatars")).AvatarsHttp.Get();
}

bool UAvatarsSubsystemHttp::RequestAvatar(const FString& Url, const FString& Id, int32 Size,
	const FOnAvatarComplete& OnComplete, bool bSkipCache, bool bForceDownload)
{
	const FString CacheFile = GetCacheFile(Id, Size);
	TArray<uint8> Kept;
	// Only bForceDownload passes over the kept file. bSkipCache has no say here: it just stops a
	// download from being written.
	if (!bForceDownload && FPaths::FileExists(CacheFile) && FFileHelper::LoadFileToArray(Kept, *CacheFile))
	{
		// A kept file that gives no texture isn't an error. The code goes on to download it, and a
		// good answer is saved to the same path.
		if (UTexture2D* Texture = CreateAvatarTexture(Kept))
		{
			Report(OnComplete, Id, Texture->GetSizeX(), Texture);
			return true;
		}
	}

	const FString Key = GetKey(Id, Size);
	// The new OnComplete is dropped here, not added to the request that is already running.
	if (PendingRequests.Contains(Key))
		return false;
	const FHttpRequestPtr HttpRequest = FHttpModule::Get().CreateRequest();
	const TSharedRef<FRequest> Request = MakeShared<FRequest>(Key, Id, Size, OnComplete, bSkipCache, HttpRequest);
	PendingRequests.Add(Key, Request);
	HttpRequest->SetURL(Url);
	// The success flag is ignored: a response counts if its bytes make a texture, so an error page
	// ends as a null one.
	HttpRequest->OnProcessRequestComplete().BindWeakLambda(this,
		[this, Weak = TWeakPtr<FRequest>(Request)](FHttpRequestPtr, FHttpResponsePtr Response, bool)
		{
			// Once forgotten, nothing holds it.
			if (const TSharedPtr<FRequest> Current = Weak.Pin())
				OnDownloaded(*Current, Response);
		});
	return HttpRequest->ProcessRequest();
}

void UAvatarsSubsystemHttp::ForgetRequest(const FString& Id, int32 Size)
{
	const FString Key = GetKey(Id, Size);
	// FindRef gives a null pointer for an unknown key, so forgetting what isn't pending does
	// nothing.
	if (const TSharedPtr<FRequest> Request = PendingRequests.FindRef(Key))
		Request->HttpRequest->CancelRequest();
	PendingRequests.Remove(Key);
}

void UAvatarsSubsystemHttp::ClearCache()
{
	// The flags mean that a missing folder is no error and that the folders of all sizes go too.
	// Downloads under way aren't touched and may write their files afterwards.
	IFileManager::Get().DeleteDirectory(*GetCacheFolder(), false, true);
}

// Request stays valid after its entry is removed, because the calling lambda holds a shared
// pointer to it.
void UAvatarsSubsystemHttp::OnDownloaded(const FRequest& Request, const FHttpResponsePtr& Response)
{
	// Whoever hears of a failure may try again at once.
	PendingRequests.Remove(Request.Key);

	UTexture2D* Texture = Response ? CreateAvatarTexture(Response->GetContent()) : nullptr;
	const FString CacheFile = GetCacheFile(Request.Id, Request.Size);
	// The bytes are kept as they came, and only once they have made a texture. The folder is named
	// after the size asked for, not the picture's, so the next request finds it.
	if (Texture && !Request.bSkipCache && !CacheFile.IsEmpty())
		FFileHelper::SaveArrayToFile(Response->GetContent(), *CacheFile);
	Report(Request.OnComplete, Request.Id, Texture ? Texture->GetSizeX() : Request.Size, Texture);
}

void UAvatarsSubsystemHttp::Report(
	const FOnAvatarComplete& OnComplete, const FString& Id, int32 Size, UTexture2D* Texture)
{
	OnComplete.ExecuteIfBound(Id, Size, Texture);
	OnAvatarReady.Broadcast(Id, Size, Texture);
}
