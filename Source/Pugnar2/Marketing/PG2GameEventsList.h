#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "Marketing/GameEvents.h"
#include "Shared/PG2GameEventParam.h"
#include "PG2GameEventsList.generated.h"

class UPG2ControllerGameEvents;
class UPG2FighterProfile;
class UPG2PlayerProfile;
enum class EFightResult : uint8;
struct FFightStatistic;

/** Sends the events that have more to say than their number. Chapters and stages count from 0. */
UCLASS()
class UPG2GameEventsList : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerGameEvents* InController) { Controller = InController; }

	void SendEvent(EGameEvent Event) const { Send(Event, {}); }
	/** Empty for a fighter without a class. */
	static FString GetClassText(EFighterSpecialization Class);
	/** What the player has reached, for events that tell it with the rest. */
	static TArray<FGameEventParam> DescribePlayer(const UPG2PlayerProfile& Profile);

	// Career

	void SendStageEvent(int32 ChapterIndex, int32 StageIndex) const;
	void SendChapterStars(int32 ChapterIndex, int32 Stars) const;
	/** Against the boss of a chapter: 0 before, 1 after a win. */
	void SendChapterEvent(int32 Flag, int32 ChapterIndex) const;

	// Fights

	void SendFightStart(const FString& TypeOfFight, const UPG2FighterProfile& Fighter) const;
	void SendFightClassAndItems(const UPG2FighterProfile& Fighter) const;
	void SendFightClass(const UPG2FighterProfile& Fighter) const;
	void SendPostFightEvent() const { SendEvent(EGameEvent::FightDrawn); }
	void SendFightResult(
		EFightResult Result, const FFightStatistic& Statistic, const UPG2FighterProfile& Fighter, int32 Rounds) const;
	void SendLeagueEvent(EGameEvent Event, const FString& TypeOfPlayer) const;
	void SendFightCount(int32 Count) const;
	void SendFightCountAlt(int32 Count) const;
	/** Says how strong the player is beside the opponent, who is that of the coming fight unless given. */
	void SendMatchmaking(
		EGameEvent Event, TArray<FGameEventParam>& Params, UPG2PlayerProfile* Opponent = nullptr) const;

	// Making a fighter

	void SendCreatorEntry(bool bRandom) const;
	void SendCreatorRace(bool bModified, int32 RaceIndex) const;
	void SendCreatorClass(EFighterSpecialization Class) const;
	void SendCreatorFace(bool bModified, bool bRandom, const FString& FaceElements) const;
	void SendCreatorItems(bool bModified, const FString& Items) const;
	void SendCountry(const FString& Country) const;
	void SendNamePopupEvent() const { SendEvent(EGameEvent::CreatorReward); }
	void SendNameDecision(bool bRandom) const;

	void SendVipLevel() const;
	void SendGiftType(const FString& TypeOfGift) const;

private:
	UPROPERTY()
	UPG2ControllerGameEvents* Controller;

	void Send(EGameEvent Event, const TArray<FGameEventParam>& Params) const;
};
