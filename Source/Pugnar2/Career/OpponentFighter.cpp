#include "Career/OpponentFighter.h"

#include "Career/PG2CareerSettings.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
/** "16711680" is red. */
FColor ReadColor(const FString& Number)
{
	const uint32 Value = static_cast<uint32>(FCString::Atoi(*Number));
	return FColor(static_cast<uint8>(Value >> 16), static_cast<uint8>(Value >> 8), static_cast<uint8>(Value), 255);
}

/** Minds of one strength don't all box alike. Everybody keeps one of the styles that his mind can have. */
FString ChooseStyle(const FEventOpponent& Opponent, const FString& Styles)
{
	const TArray<FString> Names = PG2Utils::SplitString(Styles, TEXT(","), true, true);
	return Names.IsEmpty() ? FString() : Names[GetTypeHash(Opponent.DisplayName) % Names.Num()];
}

/** What stands last in the text of a mind counts, so a style only says what is special about it. */
void SetUpMind(
	UPG2FighterProfile& Fighter, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	const auto Read = [&](const FString& Key) { return Settings.GetString(Key, TEXT("GameplayAIProfilesConfig_New")); };
	const FOpponentMind Mind(Opponent.AIProfile);
	const FString Style = Mind.Style.IsEmpty() ? ChooseStyle(Opponent, Read(Mind.Name + TEXT("_Styles"))) : Mind.Style;
	Fighter.AIPersonality = Style.IsEmpty() ? Mind.Name : Read(Mind.Name) + TEXT("; ") + Read(Style);
	Fighter.AIPersonalityEasier = FOpponentMind(Opponent.AIProfile1).Name;
	Fighter.AIPersonalityHarder = FOpponentMind(Opponent.AIProfile2).Name;
	Fighter.AIKDUps = Opponent.Param7;
	Fighter.BoostsDescription = Opponent.Boosts;
	Fighter.AIAggroProfile = Read(Style + TEXT("_Aggro"));
	Fighter.AISpecialMoveActivation = Read(Mind.Name + TEXT("_SpecialMove"));

	// "HP(25):Block=9"
	FString Condition, Changes;
	Fighter.AILowHpActions.Empty();
	if (Read(Style + TEXT("_LowHp")).Split(TEXT(":"), &Condition, &Changes))
		Fighter.AILowHpActions = Condition + TEXT(":") + Fighter.AIPersonality + TEXT("; ") + Changes;
}

void SetUpSpecialMove(UPG2FighterProfile& Fighter, const FEventOpponent& Opponent)
{
	Fighter.Appearance.EquippedSpecialItem.Empty();
	if (Opponent.SpecialMoveId.IsEmpty() || Opponent.SpecialMoveLevel <= 0)
		return;
	if (!Fighter.HasSpecialMove(Opponent.SpecialMoveId))
		Fighter.AddSpecialMove(Opponent.SpecialMoveId);
	while (Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId) < Opponent.SpecialMoveLevel)
	{
		const int32 Before = Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId);
		Fighter.RaiseSpecialMoveLevel(Opponent.SpecialMoveId);
		if (Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId) == Before)
			break;
	}
	Fighter.EquipSpecialMove(Opponent.SpecialMoveId);
}
}

FOpponentMind::FOpponentMind(const FString& Text) : Name(Text)
{
	Text.Split(TEXT("/"), &Name, &Style);
}

void SetUpOpponentFighter(
	UPG2FighterProfile& Fighter, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	// Nothing is left of who stood there before.
	Fighter.Inventory = {};
	Fighter.SetName(FText::FromKey(TEXT("UNIQUEBOSSES"), Opponent.DisplayName, Opponent.DisplayName).ToString());
	Fighter.SetNationality(Opponent.Country);
	Fighter.Appearance = Opponent.Appearance;
	Fighter.BasicInfo.Stats.SetExperience(Opponent.Experience);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Fighter.SetStat(static_cast<EFighterStat>(Stat), Opponent.Stats[Stat]);
	SetUpMind(Fighter, Opponent, Settings);
	WearItems(Fighter, Opponent.ItemIds);
	SetUpSpecialMove(Fighter, Opponent);

	// "20-3-11" are wins, losses and knockouts.
	const TArray<FString> Record = PG2Utils::SplitString(Opponent.Param10, TEXT("-"), true, true);
	const auto Read = [&Record](int32 Index)
	{ return Record.IsValidIndex(Index) ? FCString::Atoi(*Record[Index]) : 0; };
	Fighter.SetFightRecord(Read(0), Read(2));
	Fighter.BasicInfo.Record.SetLosses(Read(1));
	Fighter.BasicInfo.Record.SetDraws(Opponent.Draws);
	Fighter.SetBasicValue(Opponent.Rating);
	Fighter.SetSpecialization(Opponent.Class);
}

void SetUpOpponentProfile(
	UPG2PlayerProfile& Profile, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	SetUpOpponentFighter(*Profile.GetCurrentFighter(), Opponent, Settings);
	const FOtherPlayer& Player = Opponent.Player;
	Profile.SetAccountId(Player.AccountId);
	Profile.SetAvatarId(Player.AvatarId);
	Profile.GetBasicInfo().SocialId = Player.SocialId;
	// 0 stands for a VIP.
	Profile.SetVipLevel(Player.bVip ? 0 : 1);
	Profile.AddVipPoints(Player.VipPoints);
}

void LookLike(UPG2FighterProfile& Fighter, const FEventOpponent& Model)
{
	Fighter.Appearance = Model.Appearance;
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	for (const FString& Text : Model.ItemIds)
	{
		if (const FCustomizable* Item = Items ? Items->FindItem(FEventOpponent::GetItemUID(Text)) : nullptr)
			Fighter.SetEquippedItem(Item->Category, Item->ItemUID);
	}
}

/** Both arms share their pictures, and only his looks tell which of them has one. */
static ECustomizableAppearanceType GetPlace(
	const FCustomizable& Item, const FFighterAppearance& Looks, const FFighterAppearance& Worn)
{
	constexpr ECustomizableAppearanceType Right = ECustomizableAppearanceType::ECAT_RightTattoo;
	constexpr ECustomizableAppearanceType Left = ECustomizableAppearanceType::ECAT_LeftTattoo;
	const bool bRightIsDone = Looks.GetItem(Right) != Item.ItemUID || Worn.GetItem(Right) == Item.ItemUID;
	return Item.Category == Right && Looks.GetItem(Left) == Item.ItemUID && bRightIsDone ? Left : Item.Category;
}

void WearItems(UPG2FighterProfile& Fighter, const TArray<FString>& ItemTexts)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	if (!Items)
		return;
	Fighter.ValidateInventory();
	const FFighterAppearance Looks = Fighter.Appearance;
	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
		Fighter.SetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot), FString());
	for (const FString& Text : ItemTexts)
	{
		const FCustomizable* Item = Items->FindItem(FEventOpponent::GetItemUID(Text));
		if (!Item)
			continue;
		Fighter.EquipItem(GetPlace(*Item, Looks, Fighter.Appearance), Item->ItemUID);
		FString Name, Colors;
		if (!Text.Split(TEXT("("), &Name, &Colors))
			continue;
		const TArray<FString> Pair = PG2Utils::SplitString(Colors.Replace(TEXT(")"), TEXT("")), TEXT("/"), true, true);
		if (Pair.Num() != 2)
			continue;
		Fighter.SetItemPrimaryColor(Item->Category, Item->ItemUID, ReadColor(Pair[0]));
		Fighter.SetItemSecondaryColor(Item->Category, Item->ItemUID, ReadColor(Pair[1]));
	}
}

TArray<FString> DescribeItems(const UPG2FighterProfile& Fighter, const FFighterAppearance& Looks)
{
	TArray<FString> Items;
	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
	{
		const auto Category = static_cast<ECustomizableAppearanceType>(Slot);
		const FString ItemUID = Looks.GetItem(Category);
		if (ItemUID.IsEmpty())
			continue;
		const UPG2FighterProfile::FItemColors Colors = Fighter.GetItemColors(Category, ItemUID);
		const auto ToNumber = [](const FColor& Color) { return Color.R << 16 | Color.G << 8 | Color.B; };
		Items.Add(FString::Printf(TEXT("%s(%d/%d)"), *ItemUID, ToNumber(Colors.Primary), ToNumber(Colors.Secondary)));
	}
	return Items;
}
