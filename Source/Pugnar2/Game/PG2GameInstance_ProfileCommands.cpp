#include "Game/PG2GameInstance.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "Store/ItemTrade.h"

namespace
{
/** The fights of each mode; what they don't account for was won elsewhere. */
void SplitRecord(FKeyedRecord& Counters, const TCHAR* Kind, uint32 Total)
{
	int64 Rest = Total;
	for (const TCHAR* Mode : {TEXT("CA "), TEXT("CN "), TEXT("BN "), TEXT("TO ")})
		Rest -= Counters.GetInt(FString(Mode) + Kind);
	// Less than nothing when the modes had more: the sum is what the player sees.
	Counters.SetInt(Kind, static_cast<int32>(FMath::Clamp<int64>(Rest, MIN_int32, MAX_int32)));
}
}

void UPG2GameInstance::ResetPlayerProfile()
{
	ProfilesManager->ResetProfile(true, true);
}

void UPG2GameInstance::ReloadPlayerProfile()
{
	ProfilesManager->ReloadProfile();
}

void UPG2GameInstance::SetBoxerName(const FString& NewBoxerName)
{
	GetPlayerProfile()->GetCurrentFighter()->SetName(NewBoxerName);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::EquipSkin(const FString& SkinName)
{
	GetPlayerProfile()->GetCurrentFighter()->EquipItem(ECustomizableAppearanceType::ECAT_Body, SkinName);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugBuyItem(const FString& ItemUID)
{
	const FCustomizable* Item = ControllerItems ? ControllerItems->FindItem(ItemUID) : nullptr;
	if (Item)
		ItemTrade::BuyFor(Item->GetPriceAtLevel(0), GetPlayerPurse(*this), {Item});
}

void UPG2GameInstance::DebugEquipItem(const FString& ItemUID)
{
	const FCustomizable* Item = ControllerItems ? ControllerItems->FindItem(ItemUID) : nullptr;
	UPG2FighterProfile* Fighter = GetPlayerProfile()->GetCurrentFighter();
	if (!Item || !Fighter->HasItem(Item->Category, ItemUID))
		return;
	Fighter->EquipItem(Item->Category, Item->ItemUID);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddXP(int32 Amount)
{
	GetPlayerProfile()->GetCurrentFighter()->AddExperience(Amount);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugSetFightsRecord(uint32 InWins, uint32 InKOs)
{
	const auto Limit = [](uint32 Count) { return static_cast<int32>(FMath::Min<uint32>(Count, MAX_int32)); };
	GetPlayerProfile()->GetCurrentFighter()->SetFightRecord(Limit(InWins), Limit(InKOs));
	SplitRecord(GetPlayerProfile()->GetFightStatsData(), TEXT("W"), InWins);
	SplitRecord(GetPlayerProfile()->GetFightStatsData(), TEXT("K"), InKOs);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddFreeRefill(bool bFull, int32 Amount)
{
	if (Amount < 1)
		return;
	GetPlayerPurse(*this).AddCurrency(
		Amount, bFull ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems, true, TEXT("Debug"));
}

void UPG2GameInstance::OpenCareerStage(int32 Chapter, int32 Stage, int32 Tier)
{
	if (ControllerCareer)
		ControllerCareer->GetNewCareerManager()->OpenStage(Chapter, Stage, Tier);
}

void UPG2GameInstance::DebugSpendEnergy(int32 Amount)
{
	GetPlayerProfile()->RefillCondition(-FMath::Max(Amount, 0));
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddUnlimitedEnergyTime(bool bInMinutes, int32 Time)
{
	GetPlayerProfile()->AddEnergyUnlimitedTime(Time, true, bInMinutes);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddLastLotteryTime(int64 InTime)
{
	GetPlayerProfile()->AddLastLocalDay(InTime);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugSetLastLotteryTime(int64 InTime)
{
	GetPlayerProfile()->SetLastLocalDay(InTime);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugOffsetOfferTimeLimit(const FString& Offer, int32 TimeOffsetInSeconds)
{
	GetPlayerProfile()->AddOfferDuration(Offer, TimeOffsetInSeconds);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugResetMailingList()
{
	GetPlayerProfile()->GetMailingList() = {};
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugResetShopItemUpgradeHand()
{
	GetPlayerProfile()->GetMenuMarks().ShopTutorialClicks = 0;
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddBoxingPassExp(int32 InExp)
{
	GetPlayerProfile()->GetBoxingPass().Points += InExp;
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugSetBoxingPassPremiumState(bool bInState)
{
	GetPlayerProfile()->GetBoxingPass().bPremium = bInState;
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugClearRTGData()
{
	GetPlayerProfile()->GetRoadToGloryData().Clear();
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DebugAddRTGTokens(int32 InTokens)
{
	GetPlayerProfile()->AddRoadToGloryTokens(InTokens - GetPlayerProfile()->GetRoadToGloryTokens());
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::ABTest(const FString& TestId, const FString& Treatment)
{
	if (TestId.IsEmpty() || !Treatment.IsNumeric())
		return;
	GetPlayerProfile()->SetABTest(TestId, FCString::Atoi(*Treatment));
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::ABTestReset()
{
	GetPlayerProfile()->SetABTest(FString(), 0);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::ResetBoxingNight()
{
	GetPlayerProfile()->ClearBoxingNightLists();
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::ResetBNUnlockedPopup()
{
	GetPlayerProfile()->SetBoxingNightUnlockedPopupShown(false);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::OnlineFightReset()
{
	GetPlayerProfile()->GetOnlineFightData().Clear();
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::DifficultyReset()
{
	GetPlayerProfile()->GetGameDifficultyData().Clear();
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::LockTavroContent()
{
	GetPlayerProfile()->SetTieInContentLocked(true);
	GetPlayerProfile()->Save();
}

void UPG2GameInstance::UnlockTavroContent()
{
	GetPlayerProfile()->SetTieInContentLocked(false);
	GetPlayerProfile()->Save();
}
