#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Controls/PG2ControlRewardWidget.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "MenuHUD/PG2HUD.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2PopupStarChampionshipQualifiedWidget::Open(
	APG2HUD& HUD, int32 Round, int32 Place, const TArray<FString>& Rewards)
{
	UClass* const Class =
		HUD.GetGameInstance<UPG2GameInstance>()->GetControllerStarChampionshipWidgets()->StarChampQualifiedPopupClass;
	if (auto* Popup = Cast<UPG2PopupStarChampionshipQualifiedWidget>(OpenPopup(HUD, Class)))
		Popup->Setup(Round, Place, Rewards);
}

void UPG2PopupStarChampionshipQualifiedWidget::Setup(int32 Round, int32 Place, const TArray<FString>& Rewards)
{
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	const bool bOver = Round == 0;
	SetText(TitleTextRef, GetText(Texts, bOver ? TEXT("TOURNAMENT_OVER") : TEXT("QUALIFIED")));
	SetText(FirstLinePartATextRef, GetText(Texts, TEXT("YOU_WERE_RANKED")));
	SetText(PlaceNumberTextRef, FString::FromInt(Place));
	SetText(FirstLinePartBTextRef,
		GetText(Texts, bOver ? TEXT("IN_THE_LAST_ROUND_OF") : TEXT("IN_THE_ROUND_X_OF"))
			.Replace(TEXT("<X>"), *FString::FromInt(Round)));
	SetText(ClassNameTextRef,
		GetPG2GameInstance()->GetControllerStarChampionshipMaster()->GetWeightClassTitle(
			EStarChampionshipClass::ESCC_OPEN_CLASS));
	if (ClaimButtonRef)
	{
		ClaimButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")));
		OnClick(ClaimButtonRef, &UPG2PopupStarChampionshipQualifiedWidget::CloseButtonReleased);
	}
	constexpr int32 LastRound = 6;
	GetPG2GameInstance()->GetControllerStarChampionshipMaster()->OnReport.Broadcast(TEXT("starChampionship.endPopup"),
		{.Texts = {{TEXT("popupType"), bOver ? TEXT("TournamentOver") : TEXT("Qualified")}},
			.Integers = {{TEXT("round"), bOver ? LastRound : Round}, {TEXT("ranking"), Place}}});
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
	for (const FString& Reward : Rewards)
	{
		UPG2ControlRewardWidget* Picture = CreateWidget<UPG2ControlRewardWidget>(this);
		Picture->SetupRewardFromString(Reward);
		if (HorizontalBoxRewardsRef)
			HorizontalBoxRewardsRef->AddChildToHorizontalBox(Picture);
	}
}
