#include "Core/Log.h"
#include "Marketing/MarketingFixture.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "SingularSDK.h"

namespace
{
class Attribution : public FMarketingFixture
{
protected:
	TArray<FString> Log;

	void SetUp() override
	{
		FMarketingFixture::SetUp();
		Open();
		FLog::AddListener([](void* Lines, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
			{ static_cast<TArray<FString>*>(Lines)->Add(Line); },
			&Log);
	}
	void TearDown() override
	{
		FLog::RemoveListener(&Log);
		FMarketingFixture::TearDown();
	}
	int32 Count(const TCHAR* Words) const
	{
		int32 Found = 0;
		for (const FString& Line : Log)
			Found += Line.Contains(Words);
		return Found;
	}
};
}

TEST_F(Attribution, HearsOfTheLastLinkWhateverThePlayerAnswered)
{
	GameInstance->GetConsentState().bConsentDecided = true;
	GameInstance->GetConsentState().bConsentDataUse = false;
	for (const TCHAR* Link : {TEXT("first"), TEXT("second")})
		USingularSDKBPLibrary::OnSingularLinksResolved().Broadcast({{TEXT("deeplink"), Link}});
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEvent(TEXT("secret"));
	Game.Tick(1.0f, 0.1f);
	EXPECT_EQ(Count(TEXT("singularDeepLink")), 1);
	EXPECT_EQ(Count(TEXT("deeplink=second")), 1);
	EXPECT_EQ(Count(TEXT("secret")), 0);
}
