#include "Marketing/LinkSigner.h"
#include "Marketing/MarketingFixture.h"
#include "Marketing/PG2ControllerDeeplinks.h"

namespace
{
class Deeplinks : public FMarketingFixture
{
protected:
	const FLinkSigner Signer;

	void SetUp() override
	{
		FMarketingFixture::SetUp();
		Open();
	}
	bool Run(const std::string& Command) const
	{
		return GameInstance->GetControllerDeeplinks()->ExecuteCommand(FString::FromUtf8(Command.c_str()), true);
	}
};
}

TEST_F(Deeplinks, FromOutsideNeedASignatureAndCountOnce)
{
	EXPECT_FALSE(Run("@5000000;setinterstitials-1231"));
	EXPECT_FALSE(Run("@5000000;setinterstitials-1231;#00000000"));
	EXPECT_FALSE(Run(Signer.Sign("setinterstitials-1231"))) << "Without a number it could be used for ever.";
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "");

	const std::string Link = Signer.Sign("@5000000;setinterstitials-1231");
	EXPECT_TRUE(Run(Link));
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "1231");
	GetProfile().SetInterstitialOverride(FString());
	EXPECT_TRUE(Run(Link));
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "");
}

TEST_F(Deeplinks, RunNothingThatWasAddedToThem)
{
	const std::string Link = Signer.Sign("@5000000;setinterstitials-10");
	const size_t Tag = Link.find('#');
	EXPECT_FALSE(Run(Link.substr(0, Tag + 1) + ";setinterstitials-77777;" + Link.substr(Tag + 1)));
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "");
	// The sign before the tag isn't part of what was signed.
	EXPECT_TRUE(Run(Link.substr(0, Tag - 1) + "5" + Link.substr(Tag)));
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "10");
}

TEST_F(Deeplinks, NameTheirRewards)
{
	struct FCase
	{
		const TCHAR* Command;
		const char* Description;
	};
	for (const FCase& Case : {FCase{TEXT("ADDCOINS-100"), "coins 100"}, {TEXT("addskin-body01"), "Item body01"},
			 {TEXT("addblockis-2"), "BlockIS 2"}, {TEXT("goto-gym"), ""}, {TEXT("addcoins"), ""}})
		EXPECT_TEXT(UPG2ControllerDeeplinks::GetRewardDescription(Case.Command), Case.Description);
}

TEST_F(Deeplinks, PromiseOnlyWhatCanBeGiven)
{
	struct FCase
	{
		const TCHAR* Command;
		const char* Reward;
	};
	for (const FCase& Case : {FCase{TEXT("addcoins-1.9"), "Coins 1"}, {TEXT("addcoins-abc"), ""},
			 {TEXT("additem-hat-2"), "Item hat"}, {TEXT("addskin-hat01"), ""}, {TEXT("addskin-Body01"), "Item Body01"}})
		EXPECT_TEXT(UPG2ControllerDeeplinks::GetRewardText(Case.Command), Case.Reward);
}

TEST_F(Deeplinks, WithAWrongPieceGiveEverythingOrNothing)
{
	UPG2ControllerDeeplinks& Links = *GameInstance->GetControllerDeeplinks();
	EXPECT_FALSE(Links.ExecuteCommand(TEXT("all;setinterstitials-1231;goto-playerprofile")));
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "");
	EXPECT_TRUE(Links.ExecuteCommand(TEXT("all;addblockis-abc;setinterstitials-1231"))) << "That one means nothing.";
	EXPECT_TEXT(GetProfile().GetInterstitialOverride(), "1231");
}
