#include "Online/GhostOpponent.h"

#include "Career/OpponentFighter.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2SpecialMove.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/SettingFactor.h"
#include "Store/PG2VipManager.h"

FEventOpponent MakeGhostOpponent(const UPG2GameInstance& Game, const UPG2PlayerProfile& Profile)
{
	constexpr float Percent = 100.0f;
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	FEventOpponent Opponent;
	Opponent.SetName(GetShownName(Fighter));
	Opponent.Country = Fighter.GetNationality();
	Opponent.Appearance = Fighter.Appearance;
	Opponent.Experience = Fighter.BasicInfo.Stats.Experience;
	Opponent.ItemIds = DescribeItems(Fighter, Fighter.Appearance);
	// Who hasn't boxed yet has no style of his own.
	const bool bHasStyle = Fighter.AIPersonality != GetDefault<UPG2FighterProfile>()->AIPersonality;
	Opponent.AIProfile = bHasStyle ? Fighter.AIPersonality : FString(TEXT("Medium3"));
	Opponent.AIProfile1 = Opponent.AIProfile2 = Opponent.AIProfile3 = Opponent.AIProfile;
	Opponent.Param10 =
		FString::Printf(TEXT("%d-%d-%d"), Fighter.GetWins(), Fighter.GetLosses(), Fighter.GetKnockouts());
	Opponent.Draws = Fighter.GetDraws();
	Opponent.Rating = Fighter.GetEloRating();
	Opponent.Class = Fighter.GetSpecialization();
	Opponent.Player = {Profile.GetAccountId(), Profile.GetAvatarId(), Profile.GetBasicInfo().SocialId,
		UPG2VipManager::IsProfileVip(Profile), Profile.GetVipPoints()};
	if (const FSpecialMove* Move = Fighter.GetEquippedSpecialMove())
	{
		Opponent.SpecialMoveId = Move->SpecialMoveUID;
		Opponent.SpecialMoveLevel = Fighter.GetSpecialMoveLevel(Move->SpecialMoveUID);
	}
	const float Belt = static_cast<float>(Game.GetControllerBoxingNight()->GetBeltStatsBonusOf(Profile)) / Percent;
	for (int32 Index = 0; Index < TrainedStatCount; ++Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		Opponent.Stats[Index] =
			SettingFactor::MultiplyAndRoundUp(Fighter.GetScaledStat(Stat), Belt) + Fighter.GetStatWithBonus(Stat);
	}
	return Opponent;
}

void ReplaceTieInItems(const UPG2ControllerItems& Items, UPG2FighterProfile& Fighter)
{
	using EPlace = ECustomizableAppearanceType;
	constexpr std::pair<EPlace, const TCHAR*> Fallbacks[] = {{EPlace::ECAT_Body, TEXT("body_20")},
		{EPlace::ECAT_Gloves, TEXT("premium_set_gloves_1")}, {EPlace::ECAT_Pants, TEXT("premium_set_pants_1")},
		{EPlace::ECAT_Boots, TEXT("premium_set_shoes_1")}};
	for (const auto& [Place, Fallback] : Fallbacks)
	{
		const auto IsTieIn = [&Items, Category = Place](const FString& ItemUID)
		{
			const FCustomizable* Item = Items.FindItemInCategory(Category, ItemUID);
			return Item && (Item->TavonItem || Item->LuskoItem);
		};
		if (!IsTieIn(Fighter.Appearance.GetItem(Place)))
			continue;
		TArray<FString> Others = Items.GetItemsOfCategory(Place);
		Others.RemoveAll(IsTieIn);
		Fighter.EquipItem(Place, Others.IsEmpty() ? FString(Fallback) : Others[FMath::RandHelper(Others.Num())]);
	}
}
