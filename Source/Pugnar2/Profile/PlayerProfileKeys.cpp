#include "Profile/PlayerProfileKeys.h"

#include "Career/PG2CareerTypes.h"
#include "Core/Json/JsonObject.h"
#include "Profile/PlayerProfileCodec.h"

namespace
{
using FData = FPlayerProfileData;

struct FProfileKey
{
	const TCHAR* Key;
	void (*Write)(const FData& Data, FJsonObject& Saved, const TCHAR* Key);
	void (*Read)(FData& Data, const FJsonObject& Saved, const TCHAR* Key);
	bool bEarned = false;
};

/** The player would miss it. What changes by itself, as condition and seasons do, is none of that. */
constexpr FProfileKey Earned(FProfileKey Row)
{
	Row.bEarned = true;
	return Row;
}

/** Follows members and indices: `At<&FData::BoxingPass, &FBoxingPassState::Points>(Data)`. */
template <auto Step, auto... Rest>
constexpr auto& At(auto& Owner)
{
	if constexpr (std::is_integral_v<decltype(Step)>)
		return Owner[Step];
	else if constexpr (sizeof...(Rest) == 0)
		return Owner.*Step;
	else
		return At<Rest...>(Owner.*Step);
}

template <auto... Path>
void WriteMember(const FData& Data, FJsonObject& Saved, const TCHAR* Key)
{
	Saved.SetField(Key, FPlayerProfileCodec::Write(At<Path...>(Data)));
}

template <auto... Path>
void ReadMember(FData& Data, const FJsonObject& Saved, const TCHAR* Key)
{
	FPlayerProfileCodec::ReadField(Saved, Key, At<Path...>(Data));
}

template <auto... Path>
constexpr FProfileKey Member(const TCHAR* Key)
{
	return {Key, WriteMember<Path...>, ReadMember<Path...>};
}

/** Without its key, the member goes back to what a new player has. */
template <auto... Path>
constexpr FProfileKey MemberOrNew(const TCHAR* Key)
{
	return {Key, WriteMember<Path...>,
		[](FData& Data, const FJsonObject& Saved, const TCHAR* ThisKey)
		{
			static const FData NewPlayer;
			At<Path...>(Data) = At<Path...>(NewPlayer);
			ReadMember<Path...>(Data, Saved, ThisKey);
		}};
}

/** One text for each level; some may be empty. */
template <auto... Path>
constexpr FProfileKey ByLevel(const TCHAR* Key)
{
	return {Key, WriteMember<Path...>,
		[](FData& Data, const FJsonObject& Saved, const TCHAR* ThisKey)
		{
			if (Saved.HasField(ThisKey))
				At<Path...>(Data) = ProfileText::ParsePlaces(Saved.GetStringField(ThisKey));
		}};
}

/** Nothing here reads it any more, but another version of the game may, on another device of the player's. */
template <typename T>
constexpr FProfileKey Kept(const TCHAR* Key)
{
	return {Key,
		[](const FData& Data, FJsonObject& Saved, const TCHAR* ThisKey) {
			Saved.SetField(
				ThisKey, FPlayerProfileCodec::Write(static_cast<T>(Data.KeptValues.FindRef(FString(ThisKey)))));
		},
		[](FData& Data, const FJsonObject& Saved, const TCHAR* ThisKey)
		{
			T Value = {};
			FPlayerProfileCodec::ReadField(Saved, ThisKey, Value);
			Data.KeptValues.Add(ThisKey, Value);
		}};
}

/** Any number counts as 1, except 0. */
template <auto Path>
constexpr FProfileKey OneOrZero(const TCHAR* Key)
{
	return {Key, WriteMember<Path>,
		[](FData& Data, const FJsonObject& Saved, const TCHAR* ThisKey)
		{
			if (Saved.HasField(ThisKey))
				Data.*Path = Saved.GetIntegerField(ThisKey) != 0;
		}};
}

void WriteFighterPlace(const FData&, FJsonObject& Saved, const TCHAR* Key)
{
	Saved.SetObjectField(Key, MakeShared<FJsonObject>());
}

void WriteVersion(const FData&, FJsonObject& Saved, const TCHAR* Key)
{
	Saved.SetNumberField(Key, FPlayerProfileKeys::Version);
}

void WriteOwnedItems(const FData& Data, FJsonObject& Saved, const TCHAR* Key)
{
	if (!Data.OwnedItemCounts.IsEmpty())
		Saved.SetStringField(Key, ProfileText::JoinCounts(Data.OwnedItemCounts));
}

/** The key is left out when there are none, so without it there are none. */
void ReadOwnedItems(FData& Data, const FJsonObject& Saved, const TCHAR* Key)
{
	Data.OwnedItemCounts = ProfileText::ParseCounts(Saved.GetStringField(Key));
}

/** Older files know the flags, but not whether they count. */
void ReadRateUsFlags(FData& Data, const FJsonObject& Saved, const TCHAR* Key)
{
	if (!Saved.HasField(Key))
		return;
	ReadMember<&FData::MenuMarks, &FMenuMarks::RateUsFlags>(Data, Saved, Key);
	Data.MenuMarks.bRateUsFlagsKnown = true;
}

void WriteNightsMark(const FData&, FJsonObject& Saved, const TCHAR* Key)
{
	Saved.SetNumberField(Key, 1);
}

/** In older files one price has opened a chapter's premium stage by day and by night. */
void OpenPaidNights(FData& Data, const FJsonObject& Saved, const TCHAR* Key)
{
	if (Saved.HasField(Key))
		return;
	TArray<uint8>& Unlocked = Data.SideEventsUnlocked;
	const TArray<uint8> Days(Unlocked.GetData(), FMath::Min(Unlocked.Num(), FirstPremiumStageOfNight));
	if (!Days.Contains(1))
		return;
	Unlocked.SetNumZeroed(FMath::Max(Unlocked.Num(), FirstPremiumStageOfNight + Days.Num()));
	for (int32 Chapter = 0; Chapter < Days.Num(); ++Chapter)
		Unlocked[FirstPremiumStageOfNight + Chapter] |= Days[Chapter];
}

using FPass = FBoxingPassState;
using FStore = FStoreRecords;
using FBonus = FSubscriptionBonus;
using FSegments = FSegmentationState;

// In the order in which they are written. Reading keeps to it too: "r" must come before "NRPL", "TSS" before "TSSC",
// and "CPSU" before "CPSUN".
constexpr FProfileKey Keys[] = {
	{TEXT("v"), WriteVersion, nullptr},
	Member<&FData::BasicInfo>(TEXT("b")),
	Member<&FData::ServerValues>(TEXT("t")),
	Member<&FData::Email>(TEXT("E")),
	Earned(Member<&FData::Coins>(TEXT("g"))),
	Earned(Member<&FData::Gems>(TEXT("d"))),
	Member<&FData::CoinsAddedTotal>(TEXT("tce")),
	Member<&FData::GemsAddedTotal>(TEXT("tde")),
	Kept<bool>(TEXT("acas")),
	MemberOrNew<&FData::Condition>(TEXT("s0")),
	Earned(Member<&FData::Friends, &FFriendsState::GiftsText>(TEXT("pg"))),
	MemberOrNew<&FData::MaxCondition>(TEXT("s1")),
	Earned(Member<&FData::StandUpTickets>(TEXT("sut"))),
	Earned(Member<&FData::BoxerContracts>(TEXT("bc"))),
	Earned(Member<&FData::RoadToGloryTokens>(TEXT("rtgt"))),
	Earned(Member<&FData::DiscountTokens>(TEXT("dt"))),
	Earned(Member<&FData::StarChampionshipTokens>(TEXT("st"))),
	Earned(MemberOrNew<&FData::FreeRefills>(TEXT("s9"))),
	Earned(MemberOrNew<&FData::FreeFullRefills>(TEXT("x9"))),
	OneOrZero<&FData::VipLevel>(TEXT("vi")),
	OneOrZero<&FData::VipFrameIndex>(TEXT("vpr")),
	Earned(Member<&FData::VipPoints>(TEXT("vp"))),
	Kept<int32>(TEXT("c1")),
	Kept<int32>(TEXT("c2")),
	Kept<int32>(TEXT("c3")),
	Member<&FData::LotteryTickets>(TEXT("s8")),
	Member<&FData::TrainingTutorialsDone, 0>(TEXT("s2")),
	Member<&FData::TrainingTutorialsDone, 1>(TEXT("s3")),
	Member<&FData::TrainingTutorialsDone, 2>(TEXT("s4")),
	Member<&FData::TrainingTutorialsDone, 3>(TEXT("s5")),
	Member<&FData::TrainingTutorialsDone, 4>(TEXT("s6")),
	Member<&FData::MenuMarks, &FMenuMarks::SecondLoadingHintShown>(TEXT("s7")),
	Kept<int32>(TEXT("is")),
	Member<&FData::Options>(TEXT("O")),
	Earned(Member<&FData::Progress>(TEXT("TM"))),
	Member<&FData::TrainingDay>(TEXT("MDR")),
	Member<&FData::AccountCreationDate>(TEXT("pct")),
	Member<&FData::LastServerSyncTime>(TEXT("x")),
	Member<&FData::AccountId>(TEXT("c")),
	Member<&FData::SessionCount>(TEXT("se")),
	Kept<int8>(TEXT("gc")),
	Kept<int64>(TEXT("gt")),
	Kept<int32>(TEXT("crm")),
	Member<&FData::MenuMarks, &FMenuMarks::FighterCreatorVisits>(TEXT("uc")),
	Earned(Member<&FData::HeavyBag, &FMinigameRecord::Best>(TEXT("hbs"))),
	Earned(Member<&FData::HeavyBag, &FMinigameRecord::TimesBeaten>(TEXT("hbsb"))),
	Earned(Member<&FData::SpeedBag, &FMinigameRecord::Best>(TEXT("sbs"))),
	Earned(Member<&FData::SpeedBag, &FMinigameRecord::TimesBeaten>(TEXT("sbsb"))),
	Earned(Member<&FData::JumpingRope, &FMinigameRecord::Best>(TEXT("jrs"))),
	Earned(Member<&FData::JumpingRope, &FMinigameRecord::TimesBeaten>(TEXT("jrsb"))),
	Kept<int32>(TEXT("sfs")),
	Kept<int32>(TEXT("hfs")),
	Earned(Member<&FData::bAdsRemoved>(TEXT("di"))),
	Kept<bool>(TEXT("ffs")),
	Member<&FData::bHasJoinedTournament>(TEXT("hjt")),
	Kept<bool>(TEXT("wlii")),
	Member<&FData::Friends, &FFriendsState::bFacebookRewardGiven>(TEXT("ffsr")),
	Member<&FData::bUtcOffsetCached>(TEXT("tzs")),
	Member<&FData::UtcOffsetSeconds>(TEXT("tzd")),
	Member<&FData::LastLocalDay>(TEXT("lot")),
	Kept<int64>(TEXT("ltsrr")),

	Member<&FData::TournamentResult, &FTournamentResult::RewardEnd>(TEXT("TRD")),
	Earned(Member<&FData::TournamentResult, &FTournamentResult::RewardStart>(TEXT("TRS"))),
	Member<&FData::TournamentResult, &FTournamentResult::ResourceId>(TEXT("TRR")),
	Member<&FData::TournamentResult, &FTournamentResult::RewardKind>(TEXT("TSR")),
	// Once, description and score shared these two keys with times of play, which were what remained in the file.
	Member<&FData::DailyTime>(TEXT("TSD")),
	Member<&FData::TournamentResult, &FTournamentResult::Name>(TEXT("TSN")),
	Member<&FData::SessionTime>(TEXT("TSS")),
	{TEXT("TSS"), nullptr, ReadMember<&FData::TournamentResult, &FTournamentResult::Score>},
	Member<&FData::TournamentResult, &FTournamentResult::Score>(TEXT("TSSC")),
	Member<&FData::TournamentResult, &FTournamentResult::Description>(TEXT("TSDD")),
	Member<&FData::TournamentResult, &FTournamentResult::Place>(TEXT("TSBP")),

	Member<&FData::BoxingPass, &FPass::DefaultFreeReward>(TEXT("BPARF")),
	Member<&FData::BoxingPass, &FPass::DefaultPremiumReward>(TEXT("BPARP")),
	Member<&FData::BoxingPass, &FPass::bInitialised>(TEXT("WBPI")),
	Earned(Member<&FData::bMicroSubscriptionBought>(TEXT("BPM"))),
	Earned(Member<&FData::BoxingPass, &FPass::bPremium>(TEXT("RBPBR"))),
	Member<&FData::BoxingPass, &FPass::bEnabled>(TEXT("BPA")),
	Member<&FData::BoxingPass, &FPass::bUseDefaultRewards>(TEXT("BPARE")),
	Member<&FData::BoxingPass, &FPass::Points>(TEXT("BOXPASSPOINT")),
	Member<&FData::BoxingPass, &FPass::PointsBeforeReset>(TEXT("BPPBR")),
	Member<&FData::BoxingPass, &FPass::LevelCount>(TEXT("BPL")),
	Member<&FData::BoxingPass, &FPass::PointsPerLevel>(TEXT("BPPNPL")),
	Member<&FData::BoxingPass, &FPass::SeasonEnd>(TEXT("BPFD")),
	Member<&FData::BoxingPass, &FPass::LastSyncTime>(TEXT("BSFD")),
	Kept<int32>(TEXT("BPVAC")),
	Kept<int32>(TEXT("BPPRC")),
	Kept<int32>(TEXT("BPFRC")),
	Member<&FData::BoxingPass, &FPass::ClaimedRewards>(TEXT("BPCR")),
	ByLevel<&FData::BoxingPass, &FPass::PremiumRewards>(TEXT("BPDPR")),
	ByLevel<&FData::BoxingPass, &FPass::FreeRewards>(TEXT("BPDFR")),
	Member<&FData::BoxingPass, &FPass::LevelPoints>(TEXT("BPEPL")),

	Member<&FData::WinStreak>(TEXT("BBV")),
	Member<&FData::LostWinStreak>(TEXT("BBVPD")),
	Member<&FData::WinStreakChangeTime>(TEXT("LFTS")),
	Member<&FData::bWinStreakLossPending>(TEXT("WSLS")),
	Member<&FData::bWinStreakProtectionOffered>(TEXT("WSLRS")),

	Earned({TEXT("CDC"), WriteOwnedItems, ReadOwnedItems}),
	MemberOrNew<&FData::LotteryDrawState>(TEXT("SLS")),
	Member<&FData::NamedCounters>(TEXT("LBWA")),
	Member<&FData::NamedFlags>(TEXT("LBDS")),
	Member<&FData::SlotRefillVideos, &FRefillVideos::Watched>(TEXT("SRWA")),
	Member<&FData::SlotRefillVideos, &FRefillVideos::TimesSet>(TEXT("SRWAT")),
	Member<&FData::FullRefillVideos, &FRefillVideos::Watched>(TEXT("FRWA")),
	Member<&FData::FullRefillVideos, &FRefillVideos::TimesSet>(TEXT("FRWAT")),
	Member<&FData::LiveOpsProgress>(TEXT("PEIL")),
	Member<&FData::LiveOpsProgressTime>(TEXT("PEILGD")),
	Member<&FData::CurrentFighterSlot>(TEXT("S")),
	{TEXT("r"), WriteMember<&FData::MenuMarks, &FMenuMarks::RateUsFlags>, ReadRateUsFlags},
	Member<&FData::MenuMarks, &FMenuMarks::bRateUsFlagsKnown>(TEXT("NRPL")),

	Member<&FData::Store, &FStore::Subscriptions>(TEXT("SbiOS")),
	Member<&FData::Store, &FStore::ClaimDays>(TEXT("SbCDiOS_PT")),
	Member<&FData::Store, &FStore::ClaimCounts>(TEXT("SbDSiOS_PT")),
	Member<&FData::Store, &FStore::BoughtPeriods>(TEXT("SbLBiOS_PT")),
	Member<&FData::Store, &FStore::RenewalTimes>(TEXT("SbRUTiOS_PT")),
	Member<&FData::Store, &FStore::Prices>(TEXT("SbLPiOS_PT")),
	Member<&FData::Store, &FStore::PurchaseTexts>(TEXT("SbLPCiOS_PT")),
	Member<&FData::Store, &FStore::Statuses>(TEXT("SbLPPSiOS_PT")),
	Member<&FData::OtherStore, &FStore::Subscriptions>(TEXT("SbAnd")),
	Member<&FData::OtherStore, &FStore::ClaimDays>(TEXT("SbCDAnd_PT")),
	Member<&FData::OtherStore, &FStore::ClaimCounts>(TEXT("SbDSAnd_PT")),
	Member<&FData::OtherStore, &FStore::BoughtPeriods>(TEXT("SbLBAnd_PT")),
	Member<&FData::OtherStore, &FStore::RenewalTimes>(TEXT("SbRUTAnd_PT")),
	Member<&FData::OtherStore, &FStore::Prices>(TEXT("SbLPAnd_PT")),
	Member<&FData::OtherStore, &FStore::PurchaseTexts>(TEXT("SbLPCAnd_PT")),
	Member<&FData::OtherStore, &FStore::Statuses>(TEXT("SbLPPSAnd_PT")),

	{FPlayerProfileKeys::Fighters[0], WriteFighterPlace, nullptr},
	{FPlayerProfileKeys::Fighters[1], WriteFighterPlace, nullptr},
	{FPlayerProfileKeys::Fighters[2], WriteFighterPlace, nullptr},
	{FPlayerProfileKeys::Fighters[3], WriteFighterPlace, nullptr},

	Member<&FData::MenuTime>(TEXT("TSM")),
	Member<&FData::TotalGameTime>(TEXT("TSG")),
	Member<&FData::DailyTimeStart>(TEXT("DTSTD")),
	Member<&FData::TutorialCompletionTime>(TEXT("MTFT")),
	Member<&FData::Segmentation, &FSegments::SessionNumber>(TEXT("SESN")),
	Member<&FData::Segmentation, &FSegments::IAPScore>(TEXT("SEIAP")),
	Member<&FData::Segmentation, &FSegments::RVScore>(TEXT("SERV")),
	Member<&FData::Segmentation, &FSegments::BasketGroupName>(TEXT("SESE")),
	Member<&FData::Segmentation, &FSegments::SegmentName>(TEXT("SESS")),
	Member<&FData::Segmentation, &FSegments::EvaluationTime>(TEXT("SEET")),
	Member<&FData::Segmentation, &FSegments::IAPTime>(TEXT("SEIT")),
	Member<&FData::Segmentation, &FSegments::IAPPassiveTime>(TEXT("SEIPPT")),
	Member<&FData::Segmentation, &FSegments::RVTime>(TEXT("SERT")),
	Member<&FData::Segmentation, &FSegments::RVPassiveTime>(TEXT("SERPPT")),
	Member<&FData::Segmentation, &FSegments::IAPCount>(TEXT("SEIC")),
	Earned(Member<&FData::PopupsBlockedUntil>(TEXT("BOPTS"))),
	Earned(Member<&FData::InterstitialsBlockedUntil>(TEXT("BISTS"))),
	Member<&FData::AppleUserId>(TEXT("apidn")),
	Member<&FData::ABTestId>(TEXT("ABID")),
	Member<&FData::ABTestTreatment>(TEXT("ABT")),

	MemberOrNew<&FData::NamedRecords>(TEXT("OFD")),
	MemberOrNew<&FData::OfferCounters>(TEXT("OFC")),
	MemberOrNew<&FData::OfferDurations>(TEXT("OTL")),
	Member<&FData::OfferPurchases>(TEXT("OCD")),
	Member<&FData::LiveOpsData>(TEXT("LODA")),
	Member<&FData::RoadToGloryData>(TEXT("RTGD")),
	Member<&FData::OnlineFightData>(TEXT("OFDA")),
	Member<&FData::FightStatsData>(TEXT("FSDA")),
	Member<&FData::GameDifficultyData>(TEXT("GDDA")),
	Member<&FData::FriendsData>(TEXT("FRDA")),
	Member<&FData::ShopInventoryData>(TEXT("SIDA")),
	Member<&FData::MenuMarks, &FMenuMarks::ShopTutorialClicks>(TEXT("STHISC")),
	Member<&FData::MicropaymentsData>(TEXT("MAAD")),
	Member<&FData::DoubleOfferText>(TEXT("DOID")),
	Member<&FData::DoubleOfferExpiry>(TEXT("DOTS")),
	Member<&FData::bDoubleOfferDiscountRaised>(TEXT("DONO")),
	Member<&FData::StoreDiscountType>(TEXT("SDDT")),
	Earned(Member<&FData::PurchasedProducts>(TEXT("SPPL"))),
	Member<&FData::MenuMarks, &FMenuMarks::bDiscordVisited>(TEXT("DJBC")),
	Member<&FData::LastAfterFightInterstitialTime>(TEXT("AFIST")),
	Member<&FData::LastInterstitialTime>(TEXT("IST")),
	Member<&FData::InterstitialOverride>(TEXT("UISS")),

	Member<&FData::SubscriptionBonus, &FBonus::Granted>(TEXT("SSBCons")),
	Member<&FData::SubscriptionBonus, &FBonus::bHardCurrency, 0>(TEXT("SSBWHC")),
	Member<&FData::SubscriptionBonus, &FBonus::bHardCurrency, 1>(TEXT("SSBMHC")),
	Member<&FData::SubscriptionBonus, &FBonus::bHardCurrency, 2>(TEXT("SSBYHC")),
	Member<&FData::SubscriptionBonus, &FBonus::Amount, 0>(TEXT("SSBWAM")),
	Member<&FData::SubscriptionBonus, &FBonus::Amount, 1>(TEXT("SSBMAM")),
	Member<&FData::SubscriptionBonus, &FBonus::Amount, 2>(TEXT("SSBYAM")),
	Member<&FData::SubscriptionBonus, &FBonus::WindowStart>(TEXT("SSBTIM")),
	Member<&FData::SubscriptionBonus, &FBonus::Minutes, 0>(TEXT("SSBWMIN")),
	Member<&FData::SubscriptionBonus, &FBonus::Minutes, 1>(TEXT("SSBMMIN")),
	Member<&FData::SubscriptionBonus, &FBonus::Minutes, 2>(TEXT("SSBYMIN")),

	Member<&FData::bAlternativeExperience>(TEXT("ALTXP")),
	Member<&FData::bDoubleOfferNotice>(TEXT("WDOPS")),
	Member<&FData::BaseStatsBoostStage>(TEXT("BSOBAFS")),
	Member<&FData::BaseStatsBoostBoughtStage>(TEXT("BSOBS")),
	Member<&FData::BaseStatsBoostMultiplier>(TEXT("BSOBA")),
	Member<&FData::BoostVideoCount>(TEXT("BSOWA")),
	Member<&FData::BoostVideoDayStamp>(TEXT("BSOWAT")),
	Member<&FData::UpdateRewardSC>(TEXT("URSC")),
	Member<&FData::UpdateRewardHC>(TEXT("URHC")),
	Member<&FData::UpdateRewardTargetVersion>(TEXT("URTV")),
	Member<&FData::LastPurchaseCurrencyCode>(TEXT("LCC")),
	Member<&FData::ChurnAction>(TEXT("MLCDL")),
	Member<&FData::ChurnActionCount>(TEXT("MLCAIGP")),
	Member<&FData::MLModelVersion>(TEXT("MLCMV")),
	Member<&FData::ChurnRewardParams>(TEXT("MLPRP")),

	Earned(Member<&FData::EnergyUnlimitedEndTime>(TEXT("EUETS"))),
	Member<&FData::EnergyUnlimitedStartTime>(TEXT("EUSTS")),
	Member<&FData::EnergyUnlimitedDuration>(TEXT("EUTA")),
	Member<&FData::bNewEnergySystem>(TEXT("NES")),
	Member<&FData::bWinsStatisticRepaired>(TEXT("OWSF")),
	Member<&FData::bNewEnergySystemUsed>(TEXT("WNESO")),
	Member<&FData::NewsBar, &FNewsBarState::StartTime>(TEXT("NBST")),
	Member<&FData::NewsBar, &FNewsBarState::VideoCount>(TEXT("NBRV")),
	Member<&FData::NewsBar, &FNewsBarState::bGiftClaimed>(TEXT("NBRC")),
	Member<&FData::MailingList, &FMailingListState::PopupsShown>(TEXT("PFPS")),
	Member<&FData::MailingList, &FMailingListState::PopupSession>(TEXT("SNFP")),
	Member<&FData::MailingList, &FMailingListState::Address>(TEXT("PE")),
	Member<&FData::AvatarId>(TEXT("APA")),
	Earned(MemberOrNew<&FData::StageTierProgress>(TEXT("CS"))),
	Earned(MemberOrNew<&FData::CareerNightTierProgress>(TEXT("CNS"))),
	Member<&FData::ControlScheme>(TEXT("CTS")),
	Member<&FData::bNewCampaign>(TEXT("NCE")),
	Member<&FData::MailingList, &FMailingListState::bSignUpSent>(TEXT("WES")),
	Member<&FData::bTieInContentLocked>(TEXT("TCAES")),
	Kept<int64>(TEXT("ESTS")),
	Earned(Member<&FData::CompletedTutorialFights>(TEXT("FCT"))),
	Member<&FData::ExcludedOffers>(TEXT("UOBV")),
	{TEXT("TLOF"), WriteMember<&FData::FinishedOffers>, nullptr}, // With the next start they may begin anew.
	Earned(Member<&FData::OwnedAvatars>(TEXT("OPA"))),
	Member<&FData::ProductsToRestore>(TEXT("TUID")),
	Member<&FData::BoxingNightResults>(TEXT("BNFW")),
	Member<&FData::BoxingNightIds>(TEXT("BNFS")),
	Member<&FData::BoxingNightProgress>(TEXT("BNTS")),
	Member<&FData::BoxingNightCounters>(TEXT("BNBTS")),
	Member<&FData::bBoxingNightUnlockedPopupShown>(TEXT("WBNUPS")),
	Member<&FData::SideEventsUnlocked>(TEXT("CPSU")),
	{TEXT("CPSUN"), WriteNightsMark, OpenPaidNights},
	Member<&FData::SideEventsIntroduced>(TEXT("CPSPS")),
	Member<&FData::LastDeeplinkId>(TEXT("MUDID")),
	Member<&FData::MenuMarks, &FMenuMarks::bArenasIntroductionShown>(TEXT("AIPS")),
	Member<&FData::bCompareAccountDate>(TEXT("HPRP")),
	Member<&FData::bAccountDateDone, 1>(TEXT("SRCOF")),
	Member<&FData::bAccountDateDone, 0>(TEXT("SRCT")),
	Member<&FData::bAccountDateDone, 2>(TEXT("SRCSC")),
	Member<&FData::bLiveOpsActive>(TEXT("FLOS")),
	Member<&FData::bLiveOpsUnlockShown>(TEXT("WLOU")),
	Member<&FData::bRangeModeApplied>(TEXT("SLNXP")),
	Member<&FData::ChampionshipTexts, 0>(TEXT("SCD1")),
	Member<&FData::ChampionshipTexts, 1>(TEXT("SCD2")),
	Member<&FData::ChampionshipTexts, 2>(TEXT("SCD3")),
	Member<&FData::ChampionshipTextCrcs, 0>(TEXT("SCDH1")),
	Member<&FData::ChampionshipTextCrcs, 1>(TEXT("SCDH2")),
	Member<&FData::ChampionshipTextCrcs, 2>(TEXT("SCDH3")),
};
}

void FPlayerProfileKeys::Write(const FPlayerProfileData& Data, FJsonObject& Saved)
{
	for (const FProfileKey& Key : Keys)
	{
		if (Key.Write)
			Key.Write(Data, Saved, Key.Key);
	}
}

void FPlayerProfileKeys::Read(FPlayerProfileData& Data, const FJsonObject& Saved)
{
	for (const FProfileKey& Key : Keys)
	{
		if (Key.Read)
			Key.Read(Data, Saved, Key.Key);
	}
}

TSharedPtr<FJsonObject> FPlayerProfileKeys::PickEarned(const FJsonObject& Saved)
{
	const TSharedPtr<FJsonObject> Earned = MakeShared<FJsonObject>();
	for (const FProfileKey& Key : Keys)
	{
		if (Key.bEarned && Saved.HasField(Key.Key))
			Earned->SetField(Key.Key, Saved.TryGetField(Key.Key));
	}
	return Earned;
}

bool FPlayerProfileKeys::IsSound(const FJsonObject& Saved)
{
	// Numbers and truth values stand for each other in files of all times.
	const auto GetKind = [](const FJsonValue& Value)
	{ return Value.GetType() == EJson::Boolean ? EJson::Number : Value.GetType(); };

	FJsonObject NewPlayer;
	Write(FPlayerProfileData(), NewPlayer);
	for (const auto& [Key, Expected] : NewPlayer.Values)
	{
		const TSharedPtr<FJsonValue> Found = Saved.TryGetField(Key);
		if (Found && GetKind(*Found) != GetKind(*Expected))
			return false;
	}
	return true;
}

bool FPlayerProfileKeys::IsComplete(const FJsonObject& Saved)
{
	const auto HasNumber = [&Saved](const TCHAR* Key)
	{
		int64 Number;
		return Saved.TryGetNumberField(Key, Number);
	};
	const TSharedPtr<FJsonObject> Fighter = Saved.GetObjectField(Fighters[0])->GetObjectField(TEXT("F"));
	return HasNumber(TEXT("g")) && HasNumber(TEXT("d")) && HasNumber(TEXT("x"))
		&& Fighter->HasTypedField<EJson::Object>(TEXT("b"));
}
