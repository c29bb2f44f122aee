#include "Store/PG2ControllerShopInventory.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Json/JsonObject.h"
#include "Core/Json/JsonSerializer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"
#include "World/World.h"

namespace
{
const TCHAR* const ShopSection = TEXT("ShopInventoryConfig");
const TCHAR* const SetSection = TEXT("ShopItemSet");

/** By stat band. */
const TCHAR* const BandCodes[] = {TEXT("com1"), TEXT("com2"), TEXT("com3"), TEXT("unc1"), TEXT("unc2"), TEXT("unc3"),
	TEXT("rar1"), TEXT("rar2"), TEXT("rar3"), TEXT("leg1"), TEXT("leg2"), TEXT("leg3")};

uint8 ReadBand(const FString& Code)
{
	for (int32 Band = 0; Band < GetArrayCount(BandCodes); ++Band)
	{
		if (Code.Equals(BandCodes[Band]))
			return static_cast<uint8>(Band);
	}
	return 0;
}
}

void UPG2ControllerShopInventory::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	// Who left in the middle of a step begins it again.
	if (GetStoreTutorialStep() == ESITS_07_Equip)
		SetStoreTutorialStep(ESITS_06_Try);
	if (GetStoreTutorialStep() == ESITS_04_Buy)
		SetStoreTutorialStep(ESITS_03_Occasion);
}

void UPG2ControllerShopInventory::BeginDestroy()
{
	if (WidgetTimer.IsValid() && GameInstance.IsValid() && GameInstance->GetWorld())
		GameInstance->GetWorld()->GetTimerManager().ClearTimer(WidgetTimer);
	Super::BeginDestroy();
}

UPG2PlayerProfile* UPG2ControllerShopInventory::GetProfile() const
{
	return GameInstance.IsValid() ? GameInstance->GetPlayerProfile() : nullptr;
}

UPG2FighterProfile* UPG2ControllerShopInventory::GetFighter() const
{
	const UPG2PlayerProfile* Profile = GetProfile();
	return Profile ? Profile->GetCurrentFighter() : nullptr;
}

UPG2PlayerProfileManager* UPG2ControllerShopInventory::GetPurse()
{
	return &GetPlayerPurse(*GameInstance);
}

int64 UPG2ControllerShopInventory::GetNow() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	return Store ? Store->GetServerTimestamp() : -1;
}

int64 UPG2ControllerShopInventory::GetLikelyNow() const
{
	int64 Now = GetNow();
	const UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	if (Now < 0 && Server)
		Server->GetTimestamp(Now);
	return Now;
}

int32 UPG2ControllerShopInventory::GetChapter() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	return Career ? Career->GetCompletedChapterCount() : 0;
}

// --- Configuration

void UPG2ControllerShopInventory::ReadConfig(const UPG2ControllerOnlineSettings&)
{
	// The first time, it needs controllers that aren't there yet.
	if (bConfigurationRead)
		ReadConfiguration();
}

void UPG2ControllerShopInventory::ReadConfiguration()
{
	const FPG2PlayerParameters Parameters(*GameInstance, ShopSection);
	bFeatureEnabled = GameInstance->IsShopInventoryEnabled();
	const FShopInventoryConfig Old = std::exchange(Config, {});
	ReadShelfSettings(Parameters);
	ReadSetSettings();
	ReadLessonSettings(Parameters);
	// Other settings, or another group of players, don't make the lost fights begin anew.
	if (Config.ReminderShop != Old.ReminderShop)
	{
		ReminderShopFirst = Config.ReminderShop.IsEmpty() ? -1 : Config.ReminderShop[0];
		ReminderShopCounter = 0;
	}
	bConfigurationRead = true;
	LoadProfileState();
	CheckRefreshPricesReset();
	if (UPG2ControllerItems* Items = GameInstance->GetControllerItems())
		Items->FillMissingPrices();
}

void UPG2ControllerShopInventory::ReadShelfSettings(const FPG2PlayerParameters& Parameters)
{
	Config.RefreshItemsTimeMinutes = Parameters.GetInt(TEXT("RefreshItemsTimeMinutes"), 700);
	Config.RefreshItemsPrices =
		Parameters.GetTexts(TEXT("RefreshItemsPrices"), TEXT("200 SC, 500 SC, 1000 SC, 2 HC, 5 HC, 10 HC"));
	Config.ShowOnlyNew = Parameters.GetBool(TEXT("ShowOnlyNew"), false);
	Config.AppearanceRarity = Parameters.GetBool(TEXT("AppearanceRarity"), false);
	Config.ShowCareerItem = Parameters.GetBool(TEXT("ShowCareerItem"), false);
	Config.ShowLotteryItem = Parameters.GetBool(TEXT("ShowLotteryItem"), true);
	Config.BuyMax = Parameters.GetInt(TEXT("BuyMax"), 6);
	Config.SellHcSc = Parameters.GetInt(TEXT("SellHcSc"), 200);
	Config.SellDiv = Parameters.GetInt(TEXT("SellDiv"), 4);
	Config.PromotionPercentageOnScreen = Parameters.GetInt(TEXT("PromotionPercentageOnScreen"), 3);
	Config.PromotionPercentage = Parameters.GetInts(TEXT("PromotionPercentage"), TEXT("15,30,50"));
	Config.PromotionPercentageProbability = Parameters.GetInts(TEXT("PromotionPercentageProbability"), TEXT("61,31,8"));
	Config.ItemsRarityCategoryRange = Parameters.GetInts(TEXT("ItemsRarityCategoryRange"));
	Config.ItemsCountData = Parameters.GetInts(TEXT("ItemsCountData"), TEXT("0,100,1000"));

	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	for (int32 Chapter = 1; Career && Chapter <= Career->GetChapterCount() + 1; ++Chapter)
		Config.ItemsProbabilityChapter.Add(
			Parameters.GetInts(TEXT("ItemsProbabilityChapter") + FString::FromInt(Chapter)));
	for (const FString& Code :
		Parameters.GetTexts(TEXT("ItemsMaxRarityOnChapter"), TEXT("com3,unc1,unc2,unc3,rar1,rar2")))
		Config.ItemsMaxRarityOnChapter.Add(ReadBand(Code));
}

void UPG2ControllerShopInventory::ReadSetSettings()
{
	const FPG2PlayerParameters Sets(*GameInstance, SetSection);
	Config.ItemSetEnabled = Sets.GetBool(TEXT("Enabled"), false);
	Config.RandomItemSetShuffleAndDetection = Sets.GetBool(TEXT("RandomItemSetShuffleAndDetection"), true);
	Config.GenerateSetChance = Sets.GetInt(TEXT("GenerateSetChance"), 100);
	Config.ShopSetDiscount = Sets.GetInts(TEXT("ShopSetDiscount"), TEXT("45,33"));
	Config.UniqueSetChance =
		FPG2PlayerParameters(*GameInstance, TEXT("ShopUniqueSetChance")).GetInt(TEXT("GenerateSetChance"), 0);
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const int32 Chapter = Career ? Career->GetCurrentChapterIndex() + 1 : 1;
	// The settings spell it so.
	Config.ShopSetRarityProbability = Sets.GetInts(
		TEXT("ShopSetRarityProbalityChapter") + FString::FromInt(Chapter), TEXT("10,25,35,20,7,3,0,0,0,0,0,0"));
}

void UPG2ControllerShopInventory::ReadLessonSettings(const FPG2PlayerParameters& Parameters)
{
	Config.TutorialEnabled = Parameters.GetBool(TEXT("TutorialEnabled"), false);
	Config.TutorialStepLegendaryFightLostEnabled =
		Parameters.GetBool(TEXT("TutorialStepLegendaryFightLostEnabled"), false);
	Config.TutorialItemsUIDs = Parameters.GetTexts(TEXT("TutorialItemsUIDs"),
		TEXT("glo_unc02_03,pan_unc02_03,sho_com02_01,pan_com01_03,sho_com05_04,glo_com04_04"));
	Config.TutorialItemsPromotion = Parameters.GetInts(TEXT("TutorialItemsPromotion"), TEXT("50,30,0,0,15,0"));
	Config.TutorialRewardAmount = Parameters.GetInt(TEXT("TutorialRewardAmount"), 10);
	Config.ReminderShopEnabled = Parameters.GetBool(TEXT("ReminderShopEnabled"), false);
	if (!Config.ReminderShopEnabled)
		return;
	Config.ReminderShopBossBattleEnabled = Parameters.GetBool(TEXT("ReminderShopBossBattleEnabled"), false);
	Config.ReminderShop = Parameters.GetInts(TEXT("ReminderShop"), TEXT("-1,-1"));
}

// --- State

void UPG2ControllerShopInventory::LoadProfileState()
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile)
		return;
	const FKeyedRecord& Record = Profile->GetShopInventoryData();
	const FString Refresh = Record.Get(TEXT("RINT"));
	if (!Refresh.IsEmpty())
		NextRefreshTime = FCString::Atoi64(*Refresh);
	RefreshPriceIndex = Record.GetInt(TEXT("RIPCI"));
	RefreshPriceResetTime = FCString::Atoi64(*Record.Get(TEXT("RIPRT")));
	Record.Get(TEXT("ISNR")).ParseIntoArray(NoLongerOfferedItems, TEXT(","));

	const int32 Sections = Record.GetInt(TEXT("ITBel"), -1);
	if (Sections < 0)
		return;
	Shelves.Empty();
	for (int32 Section = 0; Section < FMath::Min(Sections, SectionCount); ++Section)
	{
		FShelf& Shelf = Shelves.AddDefaulted_GetRef();
		const FString Number = FString::FromInt(Section);
		const int32 Items = FMath::Min(Record.GetInt(TEXT("ITBn") + Number), 100);
		for (int32 Index = 0; Index < Items; ++Index)
		{
			Shelf.ItemUIDs.Add(Record.Get(TEXT("ITBU") + Number + FString::FromInt(Index)));
			Shelf.Promotions.Add(Record.GetInt(TEXT("ITBP") + Number + FString::FromInt(Index)));
		}
	}
}

void UPG2ControllerShopInventory::OnProfileReplaced()
{
	if (!bConfigurationRead)
		return;
	NextRefreshTime = 0;
	LoadProfileState();
	OnShopRefreshed.Broadcast();
}

void UPG2ControllerShopInventory::SaveProfileState()
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile)
		return;
	FKeyedRecord& Record = Profile->GetShopInventoryData();
	Record.Set(TEXT("RINT"), FString::FromInt(NextRefreshTime));
	Record.SetInt(TEXT("ITBel"), Shelves.Num());
	for (int32 Section = 0; Section < Shelves.Num(); ++Section)
	{
		const FShelf& Shelf = Shelves[Section];
		const FString Number = FString::FromInt(Section);
		Record.SetInt(TEXT("ITBn") + Number, Shelf.ItemUIDs.Num());
		Record.SetInt(TEXT("ITBPn") + Number, Shelf.Promotions.Num());
		for (int32 Index = 0; Index < Shelf.ItemUIDs.Num(); ++Index)
			Record.Set(TEXT("ITBU") + Number + FString::FromInt(Index), Shelf.ItemUIDs[Index]);
		for (int32 Index = 0; Index < Shelf.Promotions.Num(); ++Index)
			Record.SetInt(TEXT("ITBP") + Number + FString::FromInt(Index), Shelf.Promotions[Index]);
	}
	FString Excluded;
	for (const FString& ItemUID : NoLongerOfferedItems)
		Excluded += ItemUID + TEXT(",");
	Record.Set(TEXT("ISNR"), Excluded);
	Profile->Save();
}

FString UPG2ControllerShopInventory::SaveState() const
{
	const TSharedPtr<FJsonObject> State = MakeShared<FJsonObject>();
	State->SetNumberField(TEXT("RINT"), NextRefreshTime);
	State->SetNumberField(TEXT("ITBn"), Shelves.Num());
	for (int32 Section = 0; Section < Shelves.Num(); ++Section)
	{
		const TSharedPtr<FJsonObject> Items = MakeShared<FJsonObject>(), Promotions = MakeShared<FJsonObject>();
		for (int32 Index = 0; Index < Shelves[Section].ItemUIDs.Num(); ++Index)
			Items->SetStringField(FString::FromInt(Index), Shelves[Section].ItemUIDs[Index]);
		for (int32 Index = 0; Index < Shelves[Section].Promotions.Num(); ++Index)
			Promotions->SetNumberField(FString::FromInt(Index), Shelves[Section].Promotions[Index]);
		State->SetObjectField(TEXT("ITBU") + FString::FromInt(Section), Items);
		State->SetObjectField(TEXT("ITBP") + FString::FromInt(Section), Promotions);
	}
	FString Text;
	FJsonSerializer::Serialize(State, TJsonWriterFactory<>::Create(&Text));
	return Text;
}

void UPG2ControllerShopInventory::LoadState(const FString& Text)
{
	TSharedPtr<FJsonObject> State;
	if (!FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), State) || !State)
		return;
	if (State->HasField(TEXT("RINT")))
		NextRefreshTime = State->GetInt64Field(TEXT("RINT"));
	if (!State->HasField(TEXT("ITBn")))
		return;
	Shelves.Empty();
	for (int32 Section = 0; Section < FMath::Min(State->GetIntegerField(TEXT("ITBn")), SectionCount); ++Section)
	{
		FShelf& Shelf = Shelves.AddDefaulted_GetRef();
		const TSharedPtr<FJsonObject>* Members = nullptr;
		if (State->TryGetObjectField(TEXT("ITBU") + FString::FromInt(Section), Members))
		{
			for (const auto& [Key, Value] : (*Members)->Values)
				Shelf.ItemUIDs.Add(Value->AsString());
		}
		if (State->TryGetObjectField(TEXT("ITBP") + FString::FromInt(Section), Members))
		{
			for (const auto& [Key, Value] : (*Members)->Values)
				Shelf.Promotions.Add(static_cast<int32>(Value->AsNumber()));
		}
	}
}
