#include "Menu/PG2ControllerNewsBar.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "Menu/ItemOfTheDay.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "Menu/PG2ControllerNewsBarWidgets.h"
#include "Menu/PG2NewsBarWidget.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "Shared/PriceText.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2StoreUtils.h"

namespace
{
const TCHAR* const Section = TEXT("NewsBar");
const TCHAR* const TypeNames[] = {TEXT("INFO"), TEXT("GIFT"), TEXT("OFFER"), TEXT("BET"), TEXT("ITEM"), TEXT("NONE")};
constexpr int32 NamedTypeCount = static_cast<int32>(ENewsBarEntryType::NONE);

/** Its parts are a flag, and what counts only if that is true. */
struct FSwitch
{
	TArray<FString> Parts;

	FSwitch(const UPG2ControllerOnlineSettings& Settings, const TCHAR* Key)
		: Parts(Settings.GetStringArray(Key, Section))
	{
	}
	bool IsOn() const { return !Parts.IsEmpty() && Parts[0] == TEXT("true"); }
	FString Get(int32 Index) const { return IsOn() && Parts.IsValidIndex(Index) ? Parts[Index] : FString(); }
};
}

ENewsBarEntryType UPG2ControllerNewsBar::ParseEntryType(const FString& Text)
{
	int32 Type = 0;
	while (Type < NamedTypeCount && Text != TypeNames[Type])
		++Type;
	return static_cast<ENewsBarEntryType>(Type);
}

FString UPG2ControllerNewsBar::EntryTypeToString(ENewsBarEntryType Type)
{
	return TypeNames[FMath::Min(static_cast<int32>(Type), NamedTypeCount)];
}

void UPG2ControllerNewsBar::ParsePrice(const FString& Text, ECurrencyType& OutCurrency, int32& OutAmount)
{
	const FPriceText Price(Text);
	const bool bCoins = Price.Word == TEXT("SC");
	if (!bCoins && Price.Word != TEXT("HC"))
		return;
	OutCurrency = bCoins ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems;
	OutAmount = Price.Amount;
}

void UPG2ControllerNewsBar::ShowNewsBar(const FString& ScreenName)
{
	LoadConfiguration();
	if (!bEnabled || !GameInstance->GetControllerNewsBarWidgets())
		return;
	GameInstance->GetControllerNewsBarWidgets()->ShowNewsBar();
	bNewsBarShown = true;
}

void UPG2ControllerNewsBar::HideNewsBar(bool bAnimated)
{
	// The animation ends here a second time, without animation.
	UPG2ControllerNewsBarWidgets* Widgets = GameInstance->GetControllerNewsBarWidgets();
	if (!bEnabled || !Widgets || !Widgets->NewsBarWidget)
		return;
	bNewsBarShown = false;
	if (bAnimated)
		Widgets->NewsBarWidget->HideAnimated();
	else
		Widgets->RemoveNewsBar();
}

bool UPG2ControllerNewsBar::IsNewsBarDimmed() const
{
	const UPG2ControllerShopInventory* Shop = GameInstance->GetControllerShopInventory();
	const UPG2ControllerProfileInfo* Pages = GameInstance->GetControllerProfileInfo();
	return (Pages && Pages->IsNewProfilePending()) || (Shop && Shop->IsWayToShopTaught())
		|| GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::MapLesson) == MapTutorial::NotStarted
		|| GameInstance->GetControllerCareerCarouselMenu()->GetTaughtMode() != ECCMST_EMPTY;
}

bool UPG2ControllerNewsBar::IsItemOfTheDayPopupAvailable() const
{
	const TArray<FString> Content =
		PG2Utils::SplitString(FItemOfTheDay::FindPopupContent(*GameInstance), TEXT(";"), false, true);
	return Content.Num() > 2 && FItemOfTheDay::Read(*GameInstance, Content[2]).IsForSale(*GameInstance);
}

void UPG2ControllerNewsBar::LoadConfiguration()
{
	Configuration = {};
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	bEnabled = Settings.GetBool(TEXT("Enabled"), Section);
	if (!bEnabled)
		return;
	StartTime = PG2Utils::ParseDateToUnixTime(Settings.GetString(TEXT("StartTime"), Section));
	EndTime = PG2Utils::ParseDateToUnixTime(Settings.GetString(TEXT("EndTime"), Section));
	BeginCampaign(*GameInstance->GetPlayerProfile());
	ReadTexts(Settings);
	bEnabled = IsNow() && IsEntryValid();
}

void UPG2ControllerNewsBar::BeginCampaign(UPG2PlayerProfile& Profile) const
{
	FNewsBarState& State = Profile.GetNewsBar();
	if (State.StartTime == StartTime)
		return;
	if (State.StartTime > 0)
		State = {};
	State.StartTime = StartTime;
	Profile.Save();
}

void UPG2ControllerNewsBar::ReadTexts(const UPG2ControllerOnlineSettings& Settings)
{
	const auto Get = [&](const TCHAR* Key) { return Settings.GetString(Key, Section); };
	const auto Translate = [&](const FString& Key)
	{ return Key.IsEmpty() ? Key : Settings.GetGlossetText(Section, Key); };

	Configuration.AlertText = Translate(Get(TEXT("AlertText")));
	Configuration.MainText = Translate(Get(TEXT("MainText")));
	Configuration.PixelsPerSecondSpeed =
		Settings.GetInt(TEXT("PixelsPerSecondSpeed"), Section, Configuration.PixelsPerSecondSpeed);
	Configuration.bXButton = Settings.GetBool(TEXT("XButton"), Section);
	const FSwitch Button(Settings, TEXT("InteractiveButton"));
	Configuration.bInteractiveButton = Button.IsOn();
	Configuration.InteractiveButtonText = Translate(Button.Get(1));
	Configuration.InteractiveButtonAction = Button.Get(2);

	Configuration.EntryType = ParseEntryType(Get(TEXT("WindowStyle")).TrimStartAndEnd());
	Configuration.WindowTitleText = Translate(Get(TEXT("WindowTitleText")));
	Configuration.WindowMainText = Translate(Get(TEXT("WindowMainText")));
	Configuration.WindowBgImage = Get(TEXT("WindowBgImage"));
	Configuration.WindowBoxerImage = Get(TEXT("WindowBoxerImage"));
	const FSwitch Discord(Settings, TEXT("DiscordButton"));
	Configuration.bDiscordButton = Discord.IsOn();
	Configuration.DiscordButtonText = Translate(Discord.Get(1));

	Configuration.Gift = Translate(Get(TEXT("Gift")));
	Configuration.Item = Get(TEXT("Item"));
	const FSwitch Claim(Settings, TEXT("ClaimButton"));
	Configuration.bClaimButton = Claim.IsOn();
	ReadClaimPrice(Translate(Claim.Get(1)));
}

void UPG2ControllerNewsBar::ReadClaimPrice(const FString& Price)
{
	const TArray<FString> Words = PG2Utils::SplitString(Price, TEXT(" "), true, true);
	if (Words.Num() != 2)
		return;
	Configuration.ClaimAmount = FCString::Atoi(*Words[0]);
	Configuration.ClaimCurrency = Words[1];
}

bool UPG2ControllerNewsBar::IsNow() const
{
	const int64 Now = ServerTime::GetNow();
	return Now < 0 || StartTime <= 0 || EndTime <= 0 || (StartTime < Now && Now < EndTime);
}

bool UPG2ControllerNewsBar::LeadsElsewhere() const
{
	return Configuration.EntryType == ENewsBarEntryType::INFO
		&& Configuration.InteractiveButtonAction.Contains(TEXT("goto-"));
}

bool UPG2ControllerNewsBar::FollowLink(bool bDryRun) const
{
	return GameInstance->GetControllerDeeplinks()->ExecuteSingleCommand(
		Configuration.InteractiveButtonAction, bDryRun, TEXT("NewsBar"));
}

bool UPG2ControllerNewsBar::IsEntryValid() const
{
	if (LeadsElsewhere())
		return FollowLink(true);
	if (Configuration.EntryType == ENewsBarEntryType::GIFT)
	{
		// Nobody pays for what is misspelt.
		const FString Gift = ChooseReward(*GameInstance, Configuration.Gift);
		return !GameInstance->GetPlayerProfile()->GetNewsBar().bGiftClaimed && PG2StoreUtils::IsKnown(Gift)
			&& PG2StoreUtils::ParseRewardType(Gift) != EPG2RewardType::Boost;
	}
	return Configuration.EntryType != ENewsBarEntryType::ITEM || IsItemValid();
}

bool UPG2ControllerNewsBar::IsItemValid() const
{
	return PG2Utils::SplitString(Configuration.Item, TEXT(","), true, true).Num() < 2
		|| FItemOfTheDay::Read(*GameInstance, Configuration.Item).IsForSale(*GameInstance);
}
