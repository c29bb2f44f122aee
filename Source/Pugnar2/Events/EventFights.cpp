#include "Events/EventFights.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "PreFight/PG2PanelPreFightSuggestions.h"

FEventOpponent EventFights::MakeOpponent(
	const FString& Name, const UPG2GameInstance& Game, TFunctionRef<FString(EOpponentEntry Element)> ReadElement)
{
	constexpr int32 DefaultStat = 25;
	const auto ReadText = [&ReadElement](EOpponentEntry Element, const TCHAR* Default)
	{
		const FString Text = ReadElement(Element);
		return Text.IsEmpty() ? FString(Default) : Text;
	};
	const auto ReadNumber = [&ReadElement](EOpponentEntry Element, int32 Default)
	{
		const FString Text = ReadElement(Element);
		return Text.IsNumeric() ? FCString::Atoi(*Text) : Default;
	};

	FEventOpponent Opponent;
	Opponent.SetName(Name);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Opponent.Stats[Stat] = ReadNumber(static_cast<EOpponentEntry>(Stat), DefaultStat);
	Opponent.AIProfile = ReadText(EOpponentEntry::AIProfile, TEXT("Easy1_NFW"));
	Opponent.AIProfile1 = Opponent.AIProfile2 = Opponent.AIProfile3 = Opponent.AIProfile;
	Opponent.Param7 = ReadText(EOpponentEntry::Param7, TEXT("1"));
	Opponent.Param10 = ReadText(EOpponentEntry::Record, TEXT(""));
	const FString SpecialMove = ReadText(EOpponentEntry::SpecialMove, TEXT(""));
	if (Game.GetControllerItems() && Game.GetControllerItems()->FindSpecialMove(SpecialMove))
	{
		Opponent.SpecialMoveId = SpecialMove;
		Opponent.SpecialMoveLevel = ReadNumber(EOpponentEntry::SpecialMoveLevel, 1);
	}
	return Opponent;
}

bool EventFights::Open(const UPG2GameInstance& Game, const FCareerEventSettings& Fight, bool bMayAdvise)
{
	const APG2HUD* HUD = Game.GetMenuHUD();
	UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	UPG2PanelMenuCarrierFight* Panel = Navigation ? Navigation->FindPanel<UPG2PanelMenuCarrierFight>() : nullptr;
	if (!Panel || !Game.GetControllerCareer())
		return false;
	Game.GetControllerCareer()->SetCurrentEventOverride(Fight);
	Panel->SetFightInfo(Fight);
	if (Navigation->GetCurrentPanel() == Panel)
	{
		// Another fight was being prepared.
		Panel->OnHide();
		Panel->OnShow();
	}
	UPG2PanelPreFightSuggestions* Advice = bMayAdvise ? Navigation->FindPanel<UPG2PanelPreFightSuggestions>() : nullptr;
	if (Advice && Advice->Prepare())
		Navigation->ShowPanel(Advice);
	else
		Navigation->ShowPanel(Panel);
	return true;
}

bool EventFights::IsChosen(const UPG2GameInstance& Game, ECareerEventType Type)
{
	return FFightMode::Chosen(Game).Type == Type;
}
