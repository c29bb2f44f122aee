#include "Online/PG2PopupOnlineFightsCongratulationsWidget.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "Core/Optional.h"
#include "Events/Deeds.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Online/PG2ControllerOnlineFightWidgets.h"
#include "Popups/PG2PopupController.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2PopupOnlineFightsCongratulationsWidget::Open(UPG2GameInstance& Game, UClass* WidgetClass)
{
	// The rankings behind it may open anew.
	if (Game.GetMenuHUD()->GetPopupController()->IsPopupOfClassShown(WidgetClass))
		return;
	const TOptional<FOnlineFightBoards::FResult> Result = Game.GetControllerOnlineFight()->GetUnclaimedResult();
	auto* Popup = Result ? Make<UPG2PopupOnlineFightsCongratulationsWidget>(Game.GetMenuHUD(), WidgetClass) : nullptr;
	if (!Popup)
		return;
	Popup->Setup(*Result);
	Popup->Present();
}

void UPG2PopupOnlineFightsCongratulationsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("ONLINE FIGHTS");
	SetText(CongratulationsTextRef, GetText(Texts, TEXT("CONGRATULATIONS")));
	SetText(FirstLinePartATextRef, GetText(Texts, TEXT("YOU_WERE_RANKED")));
	SetText(FirstLinePartBTextRef, GetText(Texts, TEXT("IN_THE_ONLINE_FIGHTS")));
	SetText(ThirdLineTextRef, GetText(Texts, TEXT("AND_RECEIVED_REWARD")));
	OnRelease(CloseButtonRef, &UPG2PopupOnlineFightsCongratulationsWidget::ClaimButtonReleased);
	if (!ClaimButtonRef)
		return;
	ClaimButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")));
	OnRelease(ClaimButtonRef, &UPG2PopupOnlineFightsCongratulationsWidget::ClaimButtonReleased);
}

void UPG2PopupOnlineFightsCongratulationsWidget::Setup(const FOnlineFightBoards::FResult& Result)
{
	static const TCHAR* const Maps[] = {TEXT("IT_career_map_sa"), TEXT("IT_career_map_au"), TEXT("IT_career_map_as"),
		nullptr, TEXT("IT_career_map_na"), TEXT("IT_career_map_ic")};
	RankingResult = Result;
	const UPG2ControllerOnlineFight& Controller = *GetPG2GameInstance()->GetControllerOnlineFight();
	const bool bGlobal = Result.Board == EOnlineFightBoard::Global;
	const int32 Region = FMath::Clamp(Result.BoardIndex, 0, static_cast<int32>(std::size(Maps)) - 1);
	SetText(RankingTypeTextRef,
		bGlobal ? GetText(TEXT("ONLINE FIGHTS"), TEXT("GLOBAL_RANKING"))
				: Controller.GetRankingName(Result.BoardIndex));
	SetText(PlaceNumberTextRef, FString::FromInt(Result.Position + 1));
	// Two pictures make up this map.
	constexpr int32 Europe = 3;
	const bool bDouble = !bGlobal && Region == Europe;
	Show(SingleBackgroundImageRef, !bDouble);
	Show(DoubleBackgroundRef, bDouble);
	Show(GlobalBoxersRef, bGlobal);
	Show(RegionalBoxersRef, !bGlobal);
	if (SingleBackgroundImageRef && !bDouble)
		SingleBackgroundImageRef->ShowAtlasItem(bGlobal ? TEXT("IT_onlinefights_globe_bg") : Maps[Region]);

	const FString Reward = ChooseReward(
		*GetPG2GameInstance(), Controller.GetRankingReward(Result.Board, Result.BoardIndex, Result.Position));
	Show(ControlRewardWidgetRef, !Reward.IsEmpty());
	Show(ThirdLineTextRef, !Reward.IsEmpty());
	if (ControlRewardWidgetRef)
		ControlRewardWidgetRef->SetupRewardFromString(Reward);
	// Nobody is congratulated on the last place.
	if (Reward.IsEmpty())
	{
		SetText(CongratulationsTextRef, GetText(TEXT("ONLINE FIGHTS"), TEXT("RANKING")));
		ClaimButtonRef->SetButtonText(GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")));
	}
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));

	UPG2ControllerLiveOps* LiveOps = GetPG2GameInstance()->GetControllerLiveOps();
	if (!bGlobal && LiveOps && Result.Position < LiveOps->GetTaskParamInt(ELiveOpsTaskKind::AchieveXPlaceInRegional))
		Deeds::Tell(GetPG2GameInstance(), EDeed::RegionalPlaceReached);
}

void UPG2PopupOnlineFightsCongratulationsWidget::ClaimButtonReleased()
{
	Dismiss();
	GetPG2GameInstance()->GetControllerOnlineFight()->ClaimRankingReward(RankingResult);
	GetPG2GameInstance()->GetControllerOnlineFightWidgets()->ShowClaimPopup();
}

void UPG2PopupOnlineFightsCongratulationsWidget::OnProfileReplaced()
{
	const TOptional<FOnlineFightBoards::FResult> Unclaimed =
		GetPG2GameInstance()->GetControllerOnlineFight()->GetBoards().GetResult(RankingResult.Board);
	// Claimed on another device, so that the next one follows.
	if (!Unclaimed || Unclaimed->EndTime != RankingResult.EndTime)
		ClaimButtonReleased();
}
