#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Game/PG2Consent.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "MultiMobileAds.h"
#include "Support/GameFixture.h"
#include "TWTrackingPermission.h"

TEST(Consent, FindsWholeVendorsThatHaveConsent)
{
	const struct
	{
		const TCHAR* List;
		const TCHAR* Vendor;
		bool bGranted;
	} Cases[] = {
		{TEXT("2~1046.2878~dv.9"), TEXT("1046"), true},
		{TEXT("2~1046.2878~dv.9"), TEXT("2878"), true},
		{TEXT("2~1046.2878~dv.9"), TEXT("9"), false},
		{TEXT("2~21046~dv."), TEXT("1046"), false},
		{TEXT("2~7~dv."), TEXT("2"), false},
		{TEXT("1~1046"), TEXT("1046"), true},
		{TEXT(""), TEXT("1046"), false},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(PG2Consent::IsVendorInList(Case.List, Case.Vendor), Case.bGranted)
			<< FString(Case.List).ToUtf8() << " " << FString(Case.Vendor).ToUtf8();
}

/** A game that has loaded everything, in a level without a HUD. */
class ConsentFlow : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	void Launch()
	{
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		GameInstance->GetControllerGameLaunch()->StartSequence();
		GameInstance->GetControllerGameLaunch()->LoadingSequenceFinished();
		Game.Tick(3.0f, 0.1f);
	}
	~ConsentFlow() override
	{
		Game.Stop();
		SetVariable(TEXT("ads.ConsentForm"), 0);
		SetVariable(TEXT("tracking.Status"), -1);
		IConsoleManager::Get().ProcessUserConsoleInput(TEXT("config.Set"));
	}
	static void SetVariable(const TCHAR* Name, int32 Value)
	{
		IConsoleManager::Get().FindConsoleVariable(Name)->Set(Value);
	}
	bool IsFinished() const { return GameInstance->GetControllerGameLaunch()->IsLaunchFinished(); }
};

TEST_F(ConsentFlow, TakesWhatTheFormSaysAndKeepsIt)
{
	const struct
	{
		int32 FormEnd;
		bool bDecided;
		bool bMayUseData;
	} Cases[] = {{1, true, true}, {2, true, false}, {3, false, false}};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(Case.FormEnd);
		std::filesystem::remove((FPaths::ProjectSavedDir() + TEXT("Game/") + FPG2ConsentState::FileName).ToUtf8());
		SetVariable(TEXT("ads.ConsentForm"), Case.FormEnd);
		IConsoleManager::Get().ProcessUserConsoleInput(TEXT("config.Set GDPR ShowFromGUMP true"));
		Launch();
		EXPECT_TRUE(IsFinished());
		EXPECT_EQ(GameInstance->GetConsentState().bConsentDecided, Case.bDecided);
		EXPECT_EQ(UMultiMobileAds::Get()->HasConsent(), Case.bMayUseData);

		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>(TEXT("Quiet"));
		EXPECT_EQ(GameInstance->GetConsentState().bConsentDecided, Case.bDecided);
		Game.Stop();
	}
}

TEST_F(ConsentFlow, AsksForTrackingOnceTheSystemCan)
{
	SetVariable(TEXT("tracking.Status"), 0);
	Launch();
	EXPECT_TRUE(IsFinished());
	EXPECT_EQ(FTWTrackingPermission::GetStatus(), ETrackingStatus::Denied);

	SetVariable(TEXT("tracking.Status"), 0);
	const std::pair<int32, bool> Stages[] = {{0, true}, {3, true}, {4, false}, {5, true}};
	for (const auto& [Stage, bAsks] : Stages)
		EXPECT_EQ(PG2Consent::ShouldShowIdfaDialog(*GameInstance, Stage), bAsks) << Stage;
}
