#include "Marketing/PG2GameEventsList.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/OnScreenMessages.h"
#include "Customization/ItemOffer.h"
#include "Fight/PG2FightStatistic.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "Items/PG2SpecialMove.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Store/PG2VipManager.h"

namespace
{
using ESlot = ECustomizableAppearanceType;

FGameEventParam Param(const TCHAR* Name, const FString& Text)
{
	return {.Name = Name, .StringValue = Text};
}

FGameEventParam Param(const TCHAR* Name, int32 Number)
{
	return Param(Name, FString::FromInt(Number));
}

const FGameEventParam OneCreatedPlayer{.Name = TEXT("Number of created player"), .IntValue = 1};

/** Empty past the last. */
template <size_t Count>
FString Pick(const TCHAR* const (&Names)[Count], int32 Index)
{
	return Index >= 0 && Index < static_cast<int32>(Count) ? Names[Index] : TEXT("");
}

FString GetResultText(EFightResult Result)
{
	static const TCHAR* const Names[] = {
		TEXT("None"), TEXT("Lose"), TEXT("Win"), TEXT("Win By KD"), TEXT("Lose By KD"), TEXT("Draw")};
	const FString Text = Pick(Names, static_cast<int32>(Result));
	return Text.IsEmpty() ? TEXT("None") : Text;
}

/** The newer clothes say it in their names. */
bool IsRare(const FCustomizable& Item)
{
	return ItemOffer::GetRarity(Item) == EItemRarity::Rare || Item.ItemUID.Contains(TEXT("_rar"));
}

FString GetItemText(const UPG2FighterProfile& Fighter, ESlot Slot, bool bOnlyRare)
{
	const FCustomizable* Item = Fighter.GetEquippedItem(Slot);
	return Item && (!bOnlyRare || IsRare(*Item)) ? Item->ItemUID : TEXT("None");
}

void AddClassAndRareItems(TArray<FGameEventParam>& Params, const UPG2FighterProfile& Fighter)
{
	Params.Append({Param(TEXT("Class of player"), UPG2GameEventsList::GetClassText(Fighter.GetSpecialization())),
		Param(TEXT("Rare item gloves"), GetItemText(Fighter, ESlot::ECAT_Gloves, true)),
		Param(TEXT("Rare item trunks"), GetItemText(Fighter, ESlot::ECAT_Pants, true)),
		Param(TEXT("Rare item boots"), GetItemText(Fighter, ESlot::ECAT_Boots, true))});
}

FString GetLeagueText(const UPG2GameInstance& Game)
{
	static const TCHAR* const Names[] = {TEXT("not classfied"), TEXT("bronze league"), TEXT("silver league"),
		TEXT("gold league"), TEXT("platinum league")};
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	const UPG2LeaderboardsManager* Boards = Server ? Server->GetLeaderboardsManager() : nullptr;
	const int32 Tier = Boards ? Boards->GetPVPLeaderboard()->GetCurrentLeague().Tier : 0;
	const FString Text = Pick(Names, Tier);
	return Text.IsEmpty() ? Names[0] : Text;
}

int32 SumStats(const UPG2FighterProfile& Fighter)
{
	return Fighter.GetStrengthWithBonus() + Fighter.GetStaminaWithBonus() + Fighter.GetSpeedWithBonus()
		+ Fighter.GetHealthWithBonus();
}

FString CompareStrength(const UPG2FighterProfile* Player, const UPG2FighterProfile* Opponent)
{
	if (!Player || !Opponent)
		return TEXT("no reason");
	struct FStep
	{
		int32 Most;
		const TCHAR* Text;
	};
	static const FStep Steps[] = {{-100, TEXT("far weaker")}, {-70, TEXT("v. much weaker")}, {-40, TEXT("much weaker")},
		{-20, TEXT("little weaker")}, {-5, TEXT("v. little weaker")}, {6, TEXT("equal")},
		{19, TEXT("v. little stronger")}, {39, TEXT("little stronger")}, {69, TEXT("much stronger")},
		{99, TEXT("v. much stronger")}};
	const int32 Difference = SumStats(*Player) - SumStats(*Opponent);
	for (const FStep& Step : Steps)
	{
		if (Difference <= Step.Most)
			return Step.Text;
	}
	return TEXT("far stronger");
}
}

FString UPG2GameEventsList::GetClassText(EFighterSpecialization Class)
{
	static const TCHAR* const Names[] = {
		TEXT(""), TEXT("Powerhouse"), TEXT("Endurance"), TEXT("Whirlwind"), TEXT("Steel Skin"), TEXT("Movie Star")};
	return Pick(Names, static_cast<int32>(Class));
}

TArray<FGameEventParam> UPG2GameEventsList::DescribePlayer(const UPG2PlayerProfile& Profile)
{
	TArray<FGameEventParam> Params;
	for (const auto& [Name, Value] : Profile.GetAnalyticsUserProperties().Integers)
		Params.Add({.Name = *Name, .IntValue = Value});
	return Params;
}

void UPG2GameEventsList::Send(EGameEvent Event, const TArray<FGameEventParam>& Params) const
{
	Controller->RegisterEventOccurrence(Event, Params);
}

void UPG2GameEventsList::SendStageEvent(int32 ChapterIndex, int32 StageIndex) const
{
	Send(EGameEvent::StageStarted, {Param(TEXT("Chapter"), ChapterIndex + 1), Param(TEXT("Stage"), StageIndex + 1)});
}

void UPG2GameEventsList::SendChapterStars(int32 ChapterIndex, int32 Stars) const
{
	Send(EGameEvent::ChapterStars, {Param(TEXT("Chapter"), ChapterIndex + 1), Param(TEXT("Number of stars"), Stars)});
}

void UPG2GameEventsList::SendChapterEvent(int32 Flag, int32 ChapterIndex) const
{
	if (Flag == 0 || Flag == 1)
		Send(Flag == 0 ? EGameEvent::BossFightStarted : EGameEvent::BossFightWon,
			{Param(TEXT("Chapter"), ChapterIndex + 1)});
}

void UPG2GameEventsList::SendFightStart(const FString& TypeOfFight, const UPG2FighterProfile& Fighter) const
{
	TArray<FGameEventParam> Params = {Param(TEXT("Type of fight"), TypeOfFight)};
	AddClassAndRareItems(Params, Fighter);
	Params.Append({Param(TEXT("Item gloves"), GetItemText(Fighter, ESlot::ECAT_Gloves, false)),
		Param(TEXT("Item trunks"), GetItemText(Fighter, ESlot::ECAT_Pants, false)),
		Param(TEXT("Item boots"), GetItemText(Fighter, ESlot::ECAT_Boots, false)), OneCreatedPlayer});
	Send(EGameEvent::FightStarted, Params);
}

void UPG2GameEventsList::SendFightClassAndItems(const UPG2FighterProfile& Fighter) const
{
	TArray<FGameEventParam> Params;
	AddClassAndRareItems(Params, Fighter);
	Params.Add(OneCreatedPlayer);
	Send(EGameEvent::FightWon, Params);
}

void UPG2GameEventsList::SendFightClass(const UPG2FighterProfile& Fighter) const
{
	Send(EGameEvent::FightLost,
		{Param(TEXT("Class of player"), UPG2GameEventsList::GetClassText(Fighter.GetSpecialization()))});
}

void UPG2GameEventsList::SendFightResult(
	EFightResult Result, const FFightStatistic& S, const UPG2FighterProfile& Fighter, int32 Rounds) const
{
	const int32 HitJabs = S.LeftHeadJab + S.RightHeadJab;
	const int32 HitHooks = S.LeftHeadHook + S.RightHeadHook;
	const int32 HitUppers = S.LeftHeadUpper + S.RightHeadUpper;
	const int32 HitBodies =
		S.LeftBodyJab + S.RightBodyJab + S.LeftBodyHook + S.RightBodyHook + S.LeftBodyUpper + S.RightBodyUpper;
	const int32 MissedJabs = S.LeftHeadJabMiss + S.RightHeadJabMiss;
	const int32 MissedHooks = S.LeftHeadHookMiss + S.RightHeadHookMiss;
	const int32 MissedUppers = S.LeftHeadUpperMiss + S.RightHeadUpperMiss;
	const int32 MissedBodies = S.LeftBodyJabMiss + S.RightBodyJabMiss + S.LeftBodyHookMiss + S.RightBodyHookMiss
		+ S.LeftBodyUpperMiss + S.RightBodyUpperMiss;
	const FSpecialMove* Move = Fighter.GetEquippedSpecialMove();
	Send(EGameEvent::FightEnded,
		{Param(TEXT("Result of fight"), GetResultText(Result)), Param(TEXT("Thrown Jab"), HitJabs + MissedJabs),
			Param(TEXT("Thrown Hook"), HitHooks + MissedHooks),
			Param(TEXT("Thrown Uppercut"), HitUppers + MissedUppers),
			Param(TEXT("Thrown Body"), HitBodies + MissedBodies), Param(TEXT("Hit Jab"), HitJabs),
			Param(TEXT("Hit Hook"), HitHooks), Param(TEXT("Hit Uppercut"), HitUppers),
			Param(TEXT("Hit Body"), HitBodies), Param(TEXT("Missed Jab"), MissedJabs),
			Param(TEXT("Missed Hook"), MissedHooks), Param(TEXT("Missed Uppercut"), MissedUppers),
			Param(TEXT("Missed Body"), MissedBodies),
			Param(TEXT("Missed Jab by physics"), S.LeftHeadJabPhysicsMiss + S.RightHeadJabPhysicsMiss),
			Param(TEXT("Missed Hook by physics"), S.LeftHeadHookPhysicsMiss + S.RightHeadHookPhysicsMiss),
			Param(TEXT("Missed Uppercut by physics"), S.LeftHeadUpperPhysicsMiss + S.RightHeadUpperPhysicsMiss),
			Param(TEXT("Missed Body by physics"),
				S.LeftBodyJabPhysicsMiss + S.RightBodyJabPhysicsMiss + S.LeftBodyHookPhysicsMiss
					+ S.RightBodyHookPhysicsMiss + S.LeftBodyUpperPhysicsMiss + S.RightBodyUpperPhysicsMiss),
			Param(TEXT("Parry succeeded"), S.SuccesfulParry),
			Param(TEXT("Parry failed"), S.PerformedParry - S.SuccesfulParry),
			Param(TEXT("Dodge succeeded"), S.PerfectDodges),
			Param(TEXT("Dodge failed"), S.PerformedDodges - S.PerfectDodges),
			Param(TEXT("Super Focus used"), S.SucessfulSuperFocuses),
			Param(TEXT("Special Move Type"), Move ? Move->SpecialMoveUID : TEXT("None")),
			Param(TEXT("Number of haymakers"), S.SuccesfulHaymakers), Param(TEXT("Number of dashes"), S.DashesUsed),
			Param(TEXT("Number of sidesteps"), S.SideStepsUsed), Param(TEXT("Number of rounds"), FMath::Max(Rounds, 1)),
			Param(TEXT("Number of blocks"), S.BlockUsage),
			Param(TEXT("Duration of block"), FString::Printf(TEXT("%f"), S.BlockTime)),
			Param(TEXT("Special Moves Count"), S.UsedSpecialMoves1 + S.UsedSpecialMoves2 + S.UsedSpecialMoves3),
			Param(TEXT("Special Moves 01 Count"), S.UsedSpecialMoves1),
			Param(TEXT("Special Moves 02 Count"), S.UsedSpecialMoves2),
			Param(TEXT("Special Moves 03 Count"), S.UsedSpecialMoves3), Param(TEXT("Boost Used"), S.BoostUsed)});
}

void UPG2GameEventsList::SendLeagueEvent(EGameEvent Event, const FString& TypeOfPlayer) const
{
	TArray<FGameEventParam> Params = {Param(TEXT("Type of player"), TypeOfPlayer)};
	if (Event == EGameEvent::LeagueFight)
		Params.Add(Param(TEXT("Type of league"), GetLeagueText(*Controller->GetGameInstance())));
	Send(Event, Params);
}

void UPG2GameEventsList::SendFightCount(int32 Count) const
{
	Send(EGameEvent::WinsInRow, {Param(TEXT("Number of fights"), Count)});
}

void UPG2GameEventsList::SendFightCountAlt(int32 Count) const
{
	Send(EGameEvent::LossesInRow, {Param(TEXT("Number of fights"), Count)});
}

void UPG2GameEventsList::SendMatchmaking(
	EGameEvent Event, TArray<FGameEventParam>& Params, UPG2PlayerProfile* Opponent) const
{
	const UPG2GameInstance& Game = *Controller->GetGameInstance();
	const auto GetFighter = [](const UPG2PlayerProfile* Profile)
	{ return Profile ? Profile->GetCurrentFighter() : nullptr; };
	Params.Add(Param(TEXT("Matchmaking"),
		CompareStrength(
			GetFighter(Game.GetPlayerProfile()), GetFighter(Opponent ? Opponent : Game.GetOpponentProfile()))));
	Send(Event, Params);
}

void UPG2GameEventsList::SendCreatorEntry(bool bRandom) const
{
	Send(EGameEvent::CreatorEntered,
		{Param(TEXT("Decision"), bRandom ? TEXT("Random") : TEXT("Go to fighter creator")),
			Param(TEXT("Type of creator"), TEXT("Long version of creator"))});
}

void UPG2GameEventsList::SendCreatorRace(bool bModified, int32 RaceIndex) const
{
	static const TCHAR* const Races[] = {TEXT("Caucasian"), TEXT("Asian"), TEXT("Afroamerican"), TEXT("Latino")};
	const FString Race = Pick(Races, RaceIndex);
	Send(EGameEvent::CreatorRace,
		{Param(TEXT("Decision"), bModified ? TEXT("Modified by player") : TEXT("Random")),
			Param(TEXT("Race"), Race.IsEmpty() ? Races[0] : Race)});
}

void UPG2GameEventsList::SendCreatorClass(EFighterSpecialization Class) const
{
	const FString Text = GetClassText(Class);
	Send(EGameEvent::CreatorClass, {Param(TEXT("Class"), Text.IsEmpty() ? TEXT("Powerhouse") : Text)});
}

void UPG2GameEventsList::SendCreatorFace(bool bModified, bool bRandom, const FString& FaceElements) const
{
	const TCHAR* const Decision = bModified ? TEXT("Modified by player") : bRandom ? TEXT("Random") : TEXT("None");
	Controller->GetGameInstance()->PrintMessage(FString::Printf(TEXT("FC Params0 %s %s"), Decision, *FaceElements));
	Send(EGameEvent::CreatorFace, {Param(TEXT("Decision"), Decision), Param(TEXT("Face elements"), FaceElements)});
}

void UPG2GameEventsList::SendCreatorItems(bool bModified, const FString& Items) const
{
	Send(EGameEvent::CreatorItems,
		{Param(TEXT("Decision"), bModified ? TEXT("Modified by player") : TEXT("Random")),
			Param(TEXT("Items"), Items)});
}

void UPG2GameEventsList::SendCountry(const FString& Country) const
{
	Send(EGameEvent::CreatorCountry, {Param(TEXT("Country"), Country)});
}

void UPG2GameEventsList::SendNameDecision(bool bRandom) const
{
	Send(EGameEvent::CreatorName, {Param(TEXT("Decision"), bRandom ? TEXT("Random") : TEXT("Modified by player"))});
}

void UPG2GameEventsList::SendVipLevel() const
{
	const UPG2GameInstance& Game = *Controller->GetGameInstance();
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	const UPG2VipManager* Vips = UPG2VipManager::Find(&Game);
	if (!Career || !Vips)
		return;
	Send(EGameEvent::VipLevel,
		{Param(TEXT("Chapter"), FString::Printf(TEXT("Chapter %d"), Career->GetCurrentChapterIndex() + 1)),
			Param(TEXT("VipLevel"), Vips->GetVipLevel())});
}

void UPG2GameEventsList::SendGiftType(const FString& TypeOfGift) const
{
	Send(EGameEvent::GiftSent, {Param(TEXT("Type of gift"), TypeOfGift)});
}
