#include "Shared/PG2RewardedVideo.h"

#include "MultiMobileAds.h"

bool UPG2RewardedVideo::IsAvailable()
{
	const UMultiMobileAds* Ads = UMultiMobileAds::Get();
	return Ads && Ads->HasRewardedVideo();
}

void UPG2RewardedVideo::Show(const TCHAR* Placement, const FPG2OnVideoWatched& OnDone)
{
	UMultiMobileAds* Ads = UMultiMobileAds::Get();
	if (!Ads)
	{
		OnDone.ExecuteIfBound(false);
		return;
	}
	UPG2RewardedVideo* Video = NewObject<UPG2RewardedVideo>();
	Video->OnWatched = OnDone;
	// Nobody else holds it until the answer is there.
	Video->AddToRoot();
	Ads->RewardedVideoAdRewardedDelegate.AddUniqueDynamic(Video, &UPG2RewardedVideo::OnRewarded);
	Ads->RewardedVideoAdShowFailedDelegate.AddUniqueDynamic(Video, &UPG2RewardedVideo::OnFailed);
	Ads->ShowRewardedVideo(Placement);
}

void UPG2RewardedVideo::Finish(bool bWatched)
{
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
	{
		Ads->RewardedVideoAdRewardedDelegate.RemoveDynamic(this, &UPG2RewardedVideo::OnRewarded);
		Ads->RewardedVideoAdShowFailedDelegate.RemoveDynamic(this, &UPG2RewardedVideo::OnFailed);
	}
	RemoveFromRoot();
	OnWatched.ExecuteIfBound(bWatched);
}
