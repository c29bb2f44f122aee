#include "MultiMobileAds.h"
#include "Object/GarbageCollection.h"

#include "Core/Console.h"
#include "Core/Modules/ModuleManager.h"
#include "MultiMobileAds/AdsListener.h"
#include "Support/Test.h"
#include "World/Ticker.h"

TEST(MultiMobileAds, ReportsInTheNextFrame)
{
	EXPECT_FALSE(UMultiMobileAds::Get());
	FModuleManager::Get().StartModules();
	UMultiMobileAds* Ads = UMultiMobileAds::Get();
	ASSERT_TRUE(Ads);
	UAdsListener* Listener = NewObject<UAdsListener>();
	Ads->RewardedVideoAdOpenedDelegate.AddDynamic(Listener, &UAdsListener::OnOpened);
	Ads->RewardedVideoAdRewardedDelegate.AddDynamic(Listener, &UAdsListener::OnRewarded);
	Ads->RewardedVideoAdClosedDelegate.AddDynamic(Listener, &UAdsListener::OnClosed);
	Ads->RewardedVideoAdShowFailedDelegate.AddDynamic(Listener, &UAdsListener::OnFailed);
	Ads->Init();

	IConsoleVariable* Available = IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Available"));
	for (const int32 Value : {0, 1})
	{
		Available->Set(Value);
		EXPECT_EQ(Ads->HasRewardedVideo(), Value != 0);
		Ads->ShowRewardedVideo(TEXT("Energy"));
		Listener->Events += TEXT("shown ");
		FTicker::GetCoreTicker().Tick(0.1f);
	}
	EXPECT_TEXT(Listener->Events, TEXT("shown failed shown opened Energy 1 closed "));

	// The game may end while an advert is shown.
	Ads->ShowRewardedVideo(TEXT("Energy"));
	Available->Set(0);
	FModuleManager::Get().ShutdownModules();
	CollectGarbage();
	FTicker::GetCoreTicker().Tick(0.1f);
	EXPECT_FALSE(UMultiMobileAds::Get());
}
