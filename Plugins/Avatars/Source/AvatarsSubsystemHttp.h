#pragma once

#include "Core/Http/HttpRequest.h"
#include "Object/Object.h"
#include "AvatarsSubsystemHttp.generated.h"

class UTexture2D;

/** The texture is null when there is no picture. The size is the picture's own, or the one that was asked for. */
DECLARE_DELEGATE_ThreeParams(FOnAvatarComplete, const FString& Id, int32 Size, UTexture2D* Texture);
DECLARE_MULTICAST_DELEGATE_ThreeParams(FOnAvatarReady, const FString& Id, int32 Size, UTexture2D* Texture);

/** Fetches players' pictures and keeps their files, so that each is fetched once in a size. */
UCLASS()
class UAvatarsSubsystemHttp : public UObject
{
	GENERATED_BODY()

public:
	static UAvatarsSubsystemHttp* Get();

	/**
	 * A picture that is kept already arrives before this returns. False when the same one is on its way: then only
	 * OnAvatarReady tells of it.
	 */
	bool RequestAvatar(const FString& Url, const FString& Id, int32 Size, const FOnAvatarComplete& OnComplete,
		bool bSkipCache = false, bool bForceDownload = false);
	/** Nobody hears of it any more, and it may be asked for again. */
	void ForgetRequest(const FString& Id, int32 Size);
	void ClearCache();

	/** Of every picture, after the one who asked for it. */
	FOnAvatarReady OnAvatarReady;

private:
	struct FRequest
	{
		FString Key;
		FString Id;
		int32 Size;
		FOnAvatarComplete OnComplete;
		bool bSkipCache;
		FHttpRequestPtr HttpRequest;
	};

	TMap<FString, TSharedPtr<FRequest>> PendingRequests;

	void OnDownloaded(const FRequest& Request, const FHttpResponsePtr& Response);
	void Report(const FOnAvatarComplete& OnComplete, const FString& Id, int32 Size, UTexture2D* Texture);
};
