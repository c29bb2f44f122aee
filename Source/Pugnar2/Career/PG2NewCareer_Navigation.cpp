#include "Career/PG2NewCareer.h"

#include "Career/FightMode.h"
#include "Career/OpponentFighter.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Core/Console.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "PreFight/PG2PanelPreFightSuggestions.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "World/Engine.h"

static const FAutoConsoleCommand OpenLesson(TEXT("OpenLesson"),
	TEXT("Opens one of the career's lessons, by its place in their order, from 1."),
	[](const TArray<FString>& Arguments)
	{
		const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
		const int32 Place = Arguments.IsEmpty() ? 0 : FCString::Atoi(*Arguments[0]) - 1;
		if (Game && Game->GetControllerCareer() && UPG2NewCareer::GetTutorialOrder().IsValidIndex(Place))
			Game->GetControllerCareer()->GetNewCareerManager()->NavigateTo(UPG2NewCareer::GetTutorialOrder()[Place]);
	});

namespace
{
const TCHAR* const MapPanel = TEXT("careerMap");
const TCHAR* const FightPanel = TEXT("prefight");

struct FLesson
{
	const TCHAR* Word;
	ENewCareerNavigationTarget Target;
};

/** What an opponent may do that the player has to learn first. */
constexpr FLesson Lessons[] = {
	{TEXT("haymaker"), ENewCareerNavigationTarget::NavigationTarget_TutorialHeymakers},
	{TEXT("specialmove"), ENewCareerNavigationTarget::NavigationTarget_TutorialSpecialMoves},
	{TEXT("focus"), ENewCareerNavigationTarget::NavigationTarget_TutorialFocusPunch},
	{TEXT("dodge"), ENewCareerNavigationTarget::NavigationTarget_TutorialDodging},
	{TEXT("parry"), ENewCareerNavigationTarget::NavigationTarget_TutorialParry},
};

/** A skill reads "dodge=4". */
const FLesson* FindLesson(const FString& Skill)
{
	// It is never used.
	if (Skill.Contains(TEXT("0")))
		return nullptr;
	for (const FLesson& Lesson : Lessons)
	{
		if (Skill.Contains(Lesson.Word))
			return &Lesson;
	}
	return nullptr;
}
}

void UPG2NewCareer::NavigateTo(ENewCareerNavigationTarget Target)
{
	switch (Target)
	{
	case ENewCareerNavigationTarget::NavigationTarget_WorldMap:
		return ShowPanel(MapPanel);
	case ENewCareerNavigationTarget::NavigationTarget_Tournament:
		return EnterMode(ECareerEventType::CareerEventType_Tournament);
	case ENewCareerNavigationTarget::NavigationTarget_BoxingNights:
		return EnterMode(ECareerEventType::CareerEventType_BoxingNight);
	case ENewCareerNavigationTarget::NavigationTarget_NewCareerMenu:
		GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
		[[fallthrough]];
	case ENewCareerNavigationTarget::NavigationTarget_MainWorldMap:
		return OpenStage(INDEX_NONE, INDEX_NONE, INDEX_NONE);
	case ENewCareerNavigationTarget::NavigationTarget_TutorialMAX:
		return;
	default:
		OpenTutorialFight(Target);
	}
}

void UPG2NewCareer::OpenStage(int32 Chapter, int32 Stage, int32 Tier)
{
	UPG2ControllerCareer* Controller = GetController();
	Controller->SetCurrentStage(Chapter, Stage);
	Controller->SetCurrentTierIndex(Tier);
	Controller->ClearEventOverride();
	if (Chapter == INDEX_NONE)
		return ShowPanel(MapPanel);
	ShowFight(Controller->GetStageData(Chapter, Stage, Tier));
}

void UPG2NewCareer::OpenTutorialFight(ENewCareerNavigationTarget Target)
{
	const int32 Order = GetTutorialInfo(Target).Order;
	if (!TutorialFights.IsValidIndex(Order))
		return;
	GetController()->SetCurrentEventOverride(TutorialFights[Order]);
	ShowFight(TutorialFights[Order]);
}

void UPG2NewCareer::EnterMode(ECareerEventType Type) const
{
	const FFightMode& Mode = FFightMode::Of(Type);
	Mode.Enter(*GameInstance, Mode);
}

void UPG2NewCareer::ShowPanel(const TCHAR* MenuName) const
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (HUD && HUD->GetNavigation())
		HUD->GetNavigation()->OpenPanel(MenuName);
}

void UPG2NewCareer::ShowFight(const FCareerEventSettings& Fight) const
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD || !HUD->GetNavigation())
		return;
	if (UPG2PanelMenuCarrierFight* Panel = HUD->GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>())
		Panel->SetFightInfo(Fight);
	UPG2PanelPreFightSuggestions* Advice = HUD->GetNavigation()->FindPanel<UPG2PanelPreFightSuggestions>();
	const bool bAdvised = Advice && IsRegularStageFight() && Advice->Prepare();
	ShowPanel(bAdvised ? TEXT("prefightSuggestions") : FightPanel);
}

TArray<ENewCareerNavigationTarget> UPG2NewCareer::GetTutorialOrder()
{
	return {ENewCareerNavigationTarget::NavigationTarget_TutorialDodging,
		ENewCareerNavigationTarget::NavigationTarget_TutorialHeymakers,
		ENewCareerNavigationTarget::NavigationTarget_TutorialParry,
		ENewCareerNavigationTarget::NavigationTarget_TutorialFocusPunch,
		ENewCareerNavigationTarget::NavigationTarget_TutorialSpecialMoves};
}

int32 UPG2NewCareer::GetCompletedTutorialCount() const
{
	int32 Count = 0;
	for (const ENewCareerNavigationTarget Target : GetTutorialOrder())
		Count += IsTutorialCompleted(Target);
	return Count;
}

bool UPG2NewCareer::IsTutorialCompleted(ENewCareerNavigationTarget Target) const
{
	const FPG2NewCareerTutorialInfo* Info = TutorialInfos.Find(Target);
	return Info && GetProfile() && GetProfile()->IsTutorialFightCompleted(Info->Order);
}

static void RaiseStat(UPG2FighterProfile& Fighter, const FPG2NewCareerTutorialInfo& Lesson)
{
	// By ENewCareerTutorialRewardType.
	constexpr EFighterStat Stats[] = {
		EFighterStat::EFS_Health, EFighterStat::EFS_Stamina, EFighterStat::EFS_Strength, EFighterStat::EFS_Speed};
	const EFighterStat Stat = Stats[static_cast<int32>(Lesson.RewardType)];
	const int64 Begun = Fighter.BasicInfo.Stats.GetStatProgress(Stat);
	Fighter.SetStat(Stat, Fighter.GetStat(Stat) + Lesson.RewardAmount);
	Fighter.BasicInfo.Stats.AddStatPoints(Stat, Begun);
}

void UPG2NewCareer::MarkTutorialCompleted(ENewCareerNavigationTarget Target)
{
	const FPG2NewCareerTutorialInfo* Info = TutorialInfos.Find(Target);
	if (!Info)
		return;
	bParryJustLearnt |=
		Target == ENewCareerNavigationTarget::NavigationTarget_TutorialParry && !IsTutorialCompleted(Target);
	if (!IsTutorialCompleted(Target))
		RaiseStat(*GetProfile()->GetCurrentFighter(), *Info);
	GetProfile()->AddCompletedTutorialFight(Info->Order);
}

FPG2NewCareerTutorialInfo UPG2NewCareer::GetTutorialInfo(ENewCareerNavigationTarget Target) const
{
	FPG2NewCareerTutorialInfo Info = TutorialInfos.FindRef(Target);
	Info.bCompleted = IsTutorialCompleted(Target);
	return Info;
}

ENewCareerNavigationTarget UPG2NewCareer::GetCurrentTutorialTarget() const
{
	if (const FCareerEventSettings* Event = GetController()->GetEventOverride())
	{
		for (const auto& [Target, Info] : TutorialInfos)
		{
			if (TutorialFights.IsValidIndex(Info.Order)
				&& TutorialFights[Info.Order].TutorialNumber == Event->TutorialNumber)
				return Target;
		}
	}
	return ENewCareerNavigationTarget::NavigationTarget_TutorialMAX;
}

int32 UPG2NewCareer::GetCurrentTutorialFightIndex() const
{
	if (!IsCurrentCareerEventTutorial())
		return INDEX_NONE;
	const FPG2NewCareerTutorialInfo* Info = TutorialInfos.Find(GetCurrentTutorialTarget());
	return Info ? Info->Order : INDEX_NONE;
}

bool UPG2NewCareer::IsTutorialRequired(int32 Chapter, int32 Stage) const
{
	for (const FCareerEventSettings& Tier : GetController()->GetStageInfo(Chapter, Stage).Tiers)
	{
		for (const FEventOpponent& Opponent : Tier.Opponents)
		{
			// A name stands for a description of its own.
			const FString Profile = Opponent.AIProfile.Contains(TEXT(":")) || Opponent.AIProfile.Contains(TEXT(";"))
				? Opponent.AIProfile
				: GetSettings().GetString(
					FOpponentMind(Opponent.AIProfile).Name, TEXT("GameplayAIProfilesConfig_New"), Opponent.AIProfile);
			for (const FString& Skill : PG2Utils::SplitString(Profile, TEXT(";"), true, true))
			{
				const FLesson* Lesson = FindLesson(Skill);
				if (Lesson && !IsTutorialCompleted(Lesson->Target))
					return true;
			}
		}
	}
	return false;
}

bool UPG2NewCareer::IsRegularStageFight() const
{
	const UPG2ControllerCareer* Controller = GetController();
	return NewCampaignEnabled && !Controller->HasEventOverride() && FindChapter(Controller->GetCurrentChapterIndex())
		&& Controller->GetCurrentStageIndex() >= 0 && Controller->GetCurrentTierIndex() >= 0;
}

bool UPG2NewCareer::IsCurrentCareerEventTutorial() const
{
	const FCareerEventSettings* Event = GetController()->GetEventOverride();
	return Event && FFightMode::Of(Event->EventType).bLesson;
}
