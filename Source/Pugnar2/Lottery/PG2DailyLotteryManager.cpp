#include "Lottery/PG2DailyLotteryManager.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/ServerTime.h"
#include "Shared/SettingFactor.h"

namespace
{
struct FDefaultItem
{
	const TCHAR* Name;
	int32 Kind;
	/** Null when it is the name. */
	const TCHAR* TextKey = nullptr;
};

constexpr FDefaultItem DefaultTable[] = {
	{TEXT("SMALL XP"), 0},
	{TEXT("MEDIUM XP"), 0},
	{TEXT("BIG XP"), 0},
	{TEXT("INSANE XP"), 0},
	{TEXT("1 CONDITION SLOT"), 3, TEXT("1 ENERGY REFILL")},
	{TEXT("2 CONDITION SLOTS"), 3, TEXT("2 ENERGY REFILL")},
	{TEXT("FULL CONDITION RE-FILL"), 3},
	{TEXT("1X ACCES"), 4},
	{TEXT("2X ACCES"), 4},
	{TEXT("3X ACCES"), 4},
	{TEXT("SMALL S.CUR"), 1},
	{TEXT("MEDIUM S.CUR"), 1},
	{TEXT("BIG S.CUR"), 1},
	{TEXT("SMALL H.CUR"), 2},
	{TEXT("MEDIUM H.CUR"), 2},
	{TEXT("BIG H.CUR"), 2},
	{TEXT("1 DAILY CARD"), 5},
	{TEXT("2 DAILY CARDS"), 5},
	{TEXT("3 DAILY CARDS"), 5},
	{TEXT("1 RANDOM"), 7},
	{TEXT("2 RANDOM"), 7},
	{TEXT("1 PART"), 8},
	{TEXT("2 PARTS"), 8},
	{TEXT("3 PARTS"), 8},
};
/** Then come clothes: gloves, shoes and pants of each of these classes. */
constexpr const TCHAR* ClothesClasses[] = {
	TEXT("PREMIUM"), TEXT("NORMAL"), TEXT("PREMIUM"), TEXT("PREMIUM"), TEXT("PREMIUM")};
constexpr int32 PremiumClothes = 9, NormalClothes = 10, UnlimitedEnergy = 12;

constexpr int32 LastGiftDay = 6;
const TCHAR* const BrokenStreak = TEXT("BrokenLotteryStreak");

/** To a clock that was ahead, a day was missing. What it brought was the gift of the day on which this is noticed. */
void MendStreak(UPG2PlayerProfile& Profile, int64 GiftDay)
{
	FKeyedRecord& Broken = Profile.GetNamedRecord(BrokenStreak);
	const int64 Days = GiftDay - Broken.GetInt(TEXT("Day"));
	if (Days != 0 && Days != 1)
		return;
	Profile.SetLotteryTickets(Broken.GetInt(TEXT("Streak")) + static_cast<int32>(Days));
	Broken.Clear();
	Profile.Save();
}

void AddItem(TArray<FDailyLotteryItem>& Items, const FString& Name, int32 Kind, const FString& Text)
{
	FDailyLotteryItem& Item = Items.AddDefaulted_GetRef();
	Item.Id = Items.Num() - 1;
	Item.Name = Name;
	Item.Kind = Kind;
	Item.Text = Text;
}
}

ECurrencyType FDailyLotteryDeckConfig::FPrice::GetCurrencyType() const
{
	return FCurrencyLook::FindInPrice(Currency, ECurrencyType::ECT_Gems);
}

UPG2DailyLotteryManager::UPG2DailyLotteryManager()
{
	for (const FDefaultItem& Row : DefaultTable)
		AddItem(DefaultItems, Row.Name, Row.Kind, GetText(TEXT("LOTTERY"), Row.TextKey ? Row.TextKey : Row.Name));
	for (const FString Class : ClothesClasses)
	{
		for (const TCHAR* Part : {TEXT("GLOVE"), TEXT("SHOES"), TEXT("PANTS")})
		{
			const FString Name = FString(Part) + TEXT(" (") + Class + TEXT(" SETS)");
			AddItem(DefaultItems, Name, Class == TEXT("NORMAL") ? NormalClothes : PremiumClothes,
				GetText(TEXT("LOTTERY"), *Name));
		}
	}
	AddItem(
		DefaultItems, TEXT("UNLIMITED_ENERGY"), UnlimitedEnergy, GetText(TEXT("POPUPS"), TEXT("TIME_LIMITED_ENERGY")));
}

UPG2PlayerProfile* UPG2DailyLotteryManager::GetProfile() const
{
	return GameInstance.IsValid() ? GameInstance->GetPlayerProfile() : nullptr;
}

int32 UPG2DailyLotteryManager::GetRewardAmountAt(int32 Index) const
{
	return LotteryConfig.Amounts.IsValidIndex(Index) ? LotteryConfig.Amounts[Index] : 1;
}

const FDailyLotteryItem& UPG2DailyLotteryManager::GetDefaultItemAt(int32 Index) const
{
	static const FDailyLotteryItem Unknown;
	return DefaultItems.IsValidIndex(Index) ? DefaultItems[Index] : Unknown;
}

int64 UPG2DailyLotteryManager::GetLotteryDay() const
{
	const int32 DayLength = LotteryConfig.DebugSecondsInDay;
	return DayLength > 0 ? ServerTime::GetLocalNow() / DayLength : 0;
}

int32 UPG2DailyLotteryManager::ScaleGift(int32 Count) const
{
	return SettingFactor::MultiplyAndCut(
		Count, FPG2PlayerParameters(*GameInstance).GetFloat(TEXT("LotteryDailyReward"), 1.0f));
}

int32 UPG2DailyLotteryManager::GetFreeDecksForStreak(int32 Streak) const
{
	if (Streak < 0)
		return 1;
	const TArray<FString>& Days = LotteryConfig.DaysFreeDecksList;
	const int32 Day = FMath::Min(Streak, LastGiftDay);
	return Days.IsValidIndex(Day) ? ScaleGift(FCString::Atoi(*Days[Day])) : 0;
}

FDailyLotteryGift UPG2DailyLotteryManager::GetDailyGift(int32 Streak) const
{
	const TArray<FString>& Days = LotteryConfig.DailyGiftCardsList;
	const int32 Day = FMath::Min(Streak, LastGiftDay);
	TArray<FString> Words;
	if (!Days.IsValidIndex(Day) || Days[Day].ParseIntoArray(Words, TEXT(" ")) < 2)
		return {};
	return {Words[0].TrimEnd(), ScaleGift(FCString::Atoi(*Words[1]))};
}

int64 UPG2DailyLotteryManager::GetDaysSinceGift() const
{
	UPG2PlayerProfile* Profile = GetProfile();
	// Until the server's clock is known, it is still the day of the last gift.
	if (!Profile || ServerTime::GetLocalNow() < 0)
		return 0;
	const int64 Today = GetGiftDay(), Last = Profile->GetLastLocalDay(Today);
	if (Last < Profile->GetLastLocalDay())
		MendStreak(*Profile, Last);
	return Today - Last;
}

bool UPG2DailyLotteryManager::IsGiftWaiting() const
{
	return GetDaysSinceGift() >= 1;
}

int32 UPG2DailyLotteryManager::GetTodaysStreak() const
{
	const int64 Days = GetDaysSinceGift();
	const int32 Streak = GetProfile() ? GetProfile()->GetLotteryTickets() : 0;
	return Days < 1 ? Streak : Days == 1 ? Streak + 1 : 0;
}

void UPG2DailyLotteryManager::ClaimDailyGift(bool bGrant)
{
	if (!IsGiftWaiting())
		return;
	UPG2PlayerProfile* Profile = GetProfile();
	const int32 Streak = GetTodaysStreak(), Before = Profile->GetLotteryTickets();
	FKeyedRecord& Broken = Profile->GetNamedRecord(BrokenStreak);
	Broken.Clear();
	if (Streak < Before)
	{
		Broken.SetInt(TEXT("Day"), static_cast<int32>(Profile->GetLastLocalDay()));
		Broken.SetInt(TEXT("Streak"), Before);
	}
	Profile->SetLotteryTickets(Streak);
	const FDailyLotteryGift Gift = GetDailyGift(Streak);
	if (bGrant && !Gift.CardName.IsEmpty())
		GiveReward(Gift.CardName, Gift.Count, TEXT("DailyRewards"));
	Profile->SetLastLocalDay(GetGiftDay());
	OfferedDay = 0;
	Profile->Save();
}
