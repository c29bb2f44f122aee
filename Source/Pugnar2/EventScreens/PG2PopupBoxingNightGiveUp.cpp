#include "EventScreens/PG2PopupBoxingNightGiveUp.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("PAUSE"), Key);
}
}

void UPG2PopupBoxingNightGiveUp::Init(UTWHUDObject* NewParent, TFunction<void()> OnSurrender)
{
	Super::Init(NewParent, true);
	Surrender = MoveTemp(OnSurrender);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	MakeText(TEXT("area_text_retry_last_fight"), GetText(TEXT("PAUSE")), Assets.FontHandle72, PaletteWhite);
	MakeText(
		TEXT("area_text_under_graphic3"), GetText(TEXT("SURRENDER THE FIGHT?")), Assets.FontHandle52, PaletteWhite);
	MakeButton(
		TEXT("area_btn_back"), TEXT("BtnNightNo"), GetText(TEXT("PAUSE NO")), PaletteGrey24, [this] { Answer(false); });
	MakeButton(TEXT("area_btn_prize"), TEXT("BtnNightYes"), GetText(TEXT("YES")), PaletteRed, [this] { Answer(true); });
}

void UPG2PopupBoxingNightGiveUp::Answer(bool bYes)
{
	const UPG2ControllerBoxingNight& Night = *GetBoxingNight();
	const UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("currentStage"), Night.GetCurrentNightIndex() + 1);
	Parameters.Integers.Add(TEXT("currentFight"), Night.GetCurrentFightIndex() + 1);
	Parameters.Integers.Add(TEXT("round"), Fight ? Fight->GetCurrentRound() + 1 : 1);
	Parameters.Texts.Add(TEXT("decision"), bYes ? TEXT("yes") : TEXT("no"));
	Night.OnReport.Broadcast(TEXT("popup_giveUpBoxingNight"), Parameters);
	Dismiss();
	if (bYes)
		Surrender();
}
