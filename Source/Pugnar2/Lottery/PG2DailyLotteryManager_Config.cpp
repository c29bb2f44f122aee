#include "Lottery/PG2DailyLotteryManager.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Object/AssetLoading.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PriceText.h"

using FPrice = FDailyLotteryDeckConfig::FPrice;

/** Reads the prizes, decks and cards, whose keys count up: "Rewards_0000", "GOLD0000_0000". */
class FDailyLotteryReader
{
public:
	FDailyLotteryReader(UPG2DailyLotteryManager& InManager, const UPG2GameInstance& InGame)
		: Manager(InManager), Game(InGame), Settings(*InGame.GetControllerOnlineSettings()),
		  RewardsSection(ChooseSection(InGame, TEXT("LotteryRewards"))),
		  DecksSection(ChooseSection(InGame, TEXT("LotteryDecks")))
	{
	}

	/** Games with the new shop may have sections of their own. */
	static FString ChooseSection(const UPG2GameInstance& Game, const FString& Section)
	{
		const FString Newer = Section + TEXT("V2");
		const bool bNewer =
			Game.IsShopInventoryEnabled() && Game.GetControllerOnlineSettings()->HasConfigSection(Newer);
		return bNewer ? Newer : Section;
	}

	void Read()
	{
		FString Text;
		for (int32 Index = 0; Find(TEXT("Rewards_") + Number(Index), RewardsSection, Text); ++Index)
			ReadRewards(Text);
		for (int32 Index = 0; Find(TEXT("Pack_") + Number(Index), RewardsSection, Text); ++Index)
			ReadPack(TEXT("Pack_") + Number(Index), Text);
		Manager.DeckNames = Settings.GetStringArray(TEXT("_DECK_TYPES"), DecksSection, FString(), TEXT(";"));
		for (const FString& Deck : Manager.DeckNames)
			ReadDeck(Deck);
		if (Game.GetControllerItems())
			OfferTheRest(*Game.GetControllerItems());
	}

private:
	UPG2DailyLotteryManager& Manager;
	const UPG2GameInstance& Game;
	const UPG2ControllerOnlineSettings& Settings;
	const FString RewardsSection;
	const FString DecksSection;
	/** Those that are on a card. */
	mutable TArray<FString> OfferedItems;

	/** What is on no card isn't only to be won there. */
	void OfferTheRest(UPG2ControllerItems& Items) const
	{
		for (TArray<FCustomizable>* List :
			{&Items.Hairs, &Items.Beards, &Items.Moustaches, &Items.Gloves, &Items.Pants, &Items.Boots,
				&Items.ChestTattoos, &Items.BackTattoos, &Items.ArmTattoos, &Items.Bodies, &Items.Cloaks})
		{
			for (FCustomizable& Item : *List)
				Item.OnlyAvailableInLottery = Item.OnlyAvailableInLottery && OfferedItems.Contains(Item.ItemUID);
		}
	}

	void NoteItems(const FDailyLotteryReward& Reward) const
	{
		if (const auto* Item = dynamic_cast<const FDailyLotteryRewardItem*>(&Reward))
			OfferedItems.AddUnique(Item->ItemUID);
		else if (const auto* Pack = dynamic_cast<const FDailyLotteryRewardPack*>(&Reward))
		{
			for (const FDailyLotteryRewardPack::FMember& Member : Pack->Members)
				NoteItems(*Member.Reward);
		}
	}

	static FString Number(int32 Index) { return FString::Printf(TEXT("%04d"), Index); }

	bool Find(const FString& Key, const FString& Section, FString& OutText) const
	{
		OutText = Settings.GetString(Key, Section);
		return !OutText.IsEmpty();
	}

	TSharedPtr<FJsonObject> FindObject(const FString& Key, const FString& Section) const
	{
		TSharedPtr<FJsonValue> Value;
		UPG2ControllerOnlineSettings::ParseJsonText(Settings.GetString(Key, Section), Value, false);
		return Value ? Value->AsObject() : nullptr;
	}

	static TSharedPtr<FDailyLotteryReward> MakeReward(const FJsonObject& Row)
	{
		using EKind = EDailyLotteryRewardKind;
		static const TMap<FString, EKind> Kinds = {{TEXT("PACK"), EKind::Pack}, {TEXT("ITEM"), EKind::Item},
			{TEXT("CARDS"), EKind::Cards}, {TEXT("XP"), EKind::XP}, {TEXT("COINS"), EKind::Coins},
			{TEXT("DIAMONDS"), EKind::Diamonds}, {TEXT("CONDITION"), EKind::Condition},
			{TEXT("MINIGAME"), EKind::Minigame}, {TEXT("BOOST"), EKind::Boost},
			{TEXT("SPECIAL_MOVE"), EKind::SpecialMove}, {TEXT("ENERGY"), EKind::Energy}};
		TSharedPtr<FDailyLotteryReward> Reward;
		const EKind Kind = Kinds.FindRef(Row.GetStringField(TEXT("Type")));
		if (Kind == EKind::Item)
		{
			auto Item = MakeShared<FDailyLotteryRewardItem>();
			Item->ItemUID = Row.GetStringField(TEXT("IUID"));
			Reward = Item;
		}
		else if (Kind == EKind::SpecialMove)
		{
			auto Move = MakeShared<FDailyLotteryRewardSpecialMove>();
			Move->SpecialMoveUID = Row.GetStringField(TEXT("SMUID"));
			Reward = Move;
		}
		else if (Kind == EKind::Cards)
		{
			auto Cards = MakeShared<FDailyLotteryRewardCards>();
			const FString Card = Row.GetStringField(TEXT("Deck"));
			Cards->CardName = UPG2DailyLotteryManager::GetDeckName(Card)
				+ FString::FromInt(UPG2DailyLotteryManager::GetCardIndex(Card));
			Reward = Cards;
		}
		else
			Reward = MakeShared<FDailyLotteryReward>();
		Reward->Kind = Kind;
		Reward->Value = Row.GetIntegerField(TEXT("Val"));
		Reward->Weight = static_cast<float>(Row.GetNumberField(TEXT("P")));
		return Reward;
	}

	void ReadRewards(const FString& Text)
	{
		TSharedPtr<FJsonValue> Document;
		UPG2ControllerOnlineSettings::ParseJsonText(Text, Document, false);
		if (!Document || !Document->AsObject())
			return;
		for (const TSharedPtr<FJsonValue>& Row : Document->AsObject()->GetArrayField(TEXT("A")))
		{
			if (!Row->AsObject())
				continue;
			const TSharedPtr<FDailyLotteryReward> Reward = MakeReward(*Row->AsObject());
			Reward->Setup(&Game);
			Manager.RewardDefinitions.Add(Row->AsObject()->GetStringField(TEXT("Id")), Reward);
		}
	}

	void ReadPack(const FString& Key, const FString& Text)
	{
		constexpr float MostWeight = 1000000.0f;
		TArray<FString> Parts;
		if (Text.ParseIntoArray(Parts, TEXT(";")) == 0)
			return;
		auto Pack = MakeShared<FDailyLotteryRewardPack>();
		Pack->Kind = EDailyLotteryRewardKind::Pack;
		Pack->Weight = FMath::Clamp(FCString::Atof(*Parts[0]), 0.0f, MostWeight);
		for (int32 Index = 1; Index < Parts.Num(); ++Index)
		{
			// Only what was read before is found, so that no pack can hold itself.
			if (const TSharedPtr<FDailyLotteryReward> Member = Manager.FindReward(Parts[Index]))
				Pack->Members.Add({true, Member});
		}
		Pack->Setup(&Game);
		Manager.RewardDefinitions.Add(Key, Pack);
	}

	void ReadDeck(const FString& Deck)
	{
		FDailyLotteryDeckConfig Config;
		ReadLook(Deck, Config);
		ReadPrices(Deck, Config);
		if (const TSharedPtr<FJsonObject> Document = FindObject(Deck + TEXT("_Config"), DecksSection))
		{
			Document->TryGetNumberField(TEXT("V"), Config.V);
			Config.bEnabled = !Document->HasField(TEXT("V")) || Config.V >= 0;
			if (Document->TryGetNumberField(TEXT("PickCount"), Config.PickCount))
				Config.PickCount = FMath::Max(Config.PickCount, 1);
		}
		Config.Aliases = Settings.GetStringArray(Deck + TEXT("_Aliases"), DecksSection, FString(), TEXT(";"));
		for (const FString& Alias : Config.Aliases)
			Manager.AliasToDeck.Add(Alias, Deck);
		Manager.DeckConfigs.Add(Deck, Config);

		TArray<FDailyLotteryCard>& Cards = Manager.DeckCards.Add(Deck, {});
		while (ReadCard(Deck + Number(Cards.Num()) + TEXT("_"), Cards))
		{
		}
	}

	void ReadLook(const FString& Deck, FDailyLotteryDeckConfig& Config) const
	{
		Config.Texture = Settings.GetString(Deck + TEXT("_Texture"), DecksSection);
		Config.LogoScale = Settings.GetFloat(Deck + TEXT("_LogoScale"), DecksSection, Config.LogoScale);
		const TArray<int32> Color = Settings.GetIntArray(Deck + TEXT("_DeckColor"), DecksSection);
		if (Color.Num() >= 3)
			Config.DeckColor = FLinearColor(static_cast<float>(Color[0]) / 255.0f,
				static_cast<float>(Color[1]) / 255.0f, static_cast<float>(Color[2]) / 255.0f);
		const TArray<float> Align = Settings.GetFloatArray(Deck + TEXT("_LogoAlign"), DecksSection);
		if (Align.Num() >= 2)
			Config.LogoAlign = {Align[0], Align[1]};
	}

	void ReadPrices(const FString& Deck, FDailyLotteryDeckConfig& Config) const
	{
		const FString Key = TEXT("Lottery") + Deck + TEXT("Config");
		const FPG2PlayerParameters Parameters(Game);
		const auto ReadPrice = [&](int32 Index, FPrice& Price)
		{ return UPG2DailyLotteryManager::ParsePrice(Parameters.GetElement(Key, Index), Price); };
		ReadPrice(0, Config.FirstSinglePrice);
		if (!ReadPrice(1, Config.SinglePrice))
			Config.SinglePrice = Config.FirstSinglePrice;
		if (FPrice Price; ReadPrice(2, Price) && Price.Amount >= 1)
			Config.DeckPrice = Price;
		if (const FString Count = Parameters.GetElement(Key, 3); Count.IsNumeric())
			Config.DeckPurchaseCount = FCString::Atoi(*Count);
		ReadPrice(4, Config.ThirdPrice);
	}

	/** False when there is no such card. */
	bool ReadCard(const FString& KeyStart, TArray<FDailyLotteryCard>& Cards) const
	{
		FString Line;
		if (!Find(KeyStart + Number(0), DecksSection, Line))
			return false;
		FDailyLotteryCard& Card = Cards.AddDefaulted_GetRef();
		for (int32 Index = 0; Find(KeyStart + Number(Index), DecksSection, Line); ++Index)
			ReadOptions(Line, Card);
		return true;
	}

	void ReadOptions(const FString& Line, FDailyLotteryCard& Card) const
	{
		constexpr int32 PartsPerOption = 4;
		TArray<FString> Parts;
		if (Line.ParseIntoArray(Parts, TEXT(";")) % PartsPerOption != 0)
			return;
		for (int32 Index = 0; Index < Parts.Num(); Index += PartsPerOption)
		{
			const TSharedPtr<FDailyLotteryReward> Reward = Manager.FindReward(Parts[Index]);
			if (!Reward)
				continue;
			NoteItems(*Reward);
			Card.Add({true, Parts[Index], Reward, FCString::Atoi(*Parts[Index + 2]) == 1,
				FCString::Atoi(*Parts[Index + 3]) == 1, FCString::Atof(*Parts[Index + 1])});
		}
	}
};

void UPG2DailyLotteryManager::ReadLotteryConfig(UPG2GameInstance* InGameInstance)
{
	GameInstance = InGameInstance;
	LotteryConfig = FDailyLotterySyncData::ReadFromSection(*InGameInstance->GetControllerOnlineSettings(),
		FDailyLotteryReader::ChooseSection(*InGameInstance, TEXT("Lottery")));
	for (FDailyLotteryItem& Item : DefaultItems)
	{
		Item.Amount = LotteryConfig.Amounts[Item.Id];
		Item.ProbabilityBronze = LotteryConfig.ProbabilityBronze[Item.Id];
		Item.ProbabilitySilver = LotteryConfig.ProbabilitySilver[Item.Id];
		Item.ProbabilityGold = LotteryConfig.ProbabilityGold[Item.Id];
	}
}

static TWeakObjectPtr<UPG2DailyLotteryManager> Instance;

UPG2DailyLotteryManager* UPG2DailyLotteryManager::Get()
{
	return Instance.Get();
}

void UPG2DailyLotteryManager::Init(UPG2GameInstance* InGameInstance)
{
	Instance = this;
	GameInstance = InGameInstance;
	FDailyLotteryReader(*this, *InGameInstance).Read();
	ConvertAliasCards();
	InGameInstance->OnPlayerProfileReplaced.AddWeakLambda(this,
		[this]
		{
			OnProfileChanged(true, true);
			ConvertAliasCards();
			OnCardsChanged.Broadcast();
		});
}

void UPG2DailyLotteryManager::ConvertAliasCards()
{
	for (const FString& Deck : DeckNames)
	{
		// They were given where there was no lottery.
		if (const int32 Count = GetProfile() ? GetProfile()->GetOwnedItemCount(Deck) : 0; Count > 0)
		{
			GetProfile()->SetOwnedItemCount(Deck, 0);
			GiveReward(Deck, Count, TEXT("LotteryConvert"));
		}
		for (const FString& Alias : DeckConfigs[Deck].Aliases)
		{
			const int32 Count = GetCardCount(Alias);
			if (Count <= 0)
				continue;
			GiveReward(GetCurrentCardName(Deck), Count, TEXT("LotteryConvert"));
			GetProfile()->RemoveOwnedItemsOfKind(Alias);
			// Such an alias means one card.
			if (GetDeckName(Alias) != Alias)
				GetProfile()->SetOwnedItemCount(Alias, 0);
		}
	}
}

bool UPG2DailyLotteryManager::ParsePrice(const FString& Text, FPrice& OutPrice)
{
	static const TMap<FString, FString> Currencies = {
		{TEXT("RV"), TEXT("AD")}, {TEXT("SC"), TEXT("COINS")}, {TEXT("HC"), TEXT("DIAMONDS")}};
	const FPriceText Price(Text);
	if (Price.Word.IsEmpty())
		return false;
	const FString* Currency = Currencies.Find(Price.Word);
	OutPrice = {Price.Amount, Currency ? *Currency : Price.Word};
	return true;
}

void UPG2DailyLotteryManager::OnProfileChanged(bool Succeeded, bool DidChange)
{
	if (!Succeeded || !DidChange)
		return;
	for (auto& [Deck, Cards] : DeckCards)
	{
		for (FDailyLotteryCard& Card : Cards)
		{
			for (FDailyLotterySingleCard& Option : Card)
				Option.Available = true;
		}
	}
	for (const auto& [Id, Reward] : RewardDefinitions)
	{
		if (Reward->Kind != EDailyLotteryRewardKind::Pack)
			continue;
		if (auto* Pack = dynamic_cast<FDailyLotteryRewardPack*>(Reward.Get()))
		{
			for (FDailyLotteryRewardPack::FMember& Member : Pack->Members)
				Member.Available = true;
		}
	}
}
