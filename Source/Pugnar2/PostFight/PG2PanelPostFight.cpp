#include "PostFight/PG2PanelPostFight.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "PostFight/PG2PostFightWidget.h"
#include "Profile/PG2PlayerProfile.h"

static void PlayOnBoxer(const TCHAR* Animation)
{
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	UAnimInstance* Animations = Boxer ? Boxer->Mesh->GetAnimInstance() : nullptr;
	if (Animations)
		Animations->Montage_Play(
			LoadObject<UAnimMontage>(nullptr, *(FString(TEXT("/Game/Characters/Boxer/Animations")) / Animation)));
}

void UPG2PanelPostFight::Build()
{
	// The title stands before the boxer, who is lit from above.
	constexpr FLinearColor Shade(0.0f, 0.002f, 0.008f, 0.88f);
	constexpr float FadeTop = 0.42f, FadeBottom = 0.6f;
	UPG2ControlRectangle* Fade = UPG2ControlRectangle::Create(this, NAME_None, Shade);
	Fade->SetVerticalGradient(Shade.CopyWithNewOpacity(0.0f), Shade);
	Fade->SetPosition({0.0f, FadeTop * Size.Y});
	Fade->SetSize({Size.X, (FadeBottom - FadeTop) * Size.Y});
	UPG2ControlRectangle* Floor = UPG2ControlRectangle::Create(this, NAME_None, Shade);
	Floor->SetPosition({0.0f, FadeBottom * Size.Y});
	Floor->SetSize({Size.X, (1.0f - FadeBottom) * Size.Y});
}

void UPG2PanelPostFight::OnShow()
{
	const UPG2GameInstance& Game = *GetGameInstance();
	UPG2ControllerPostFight& PostFight = *Game.GetControllerPostFight();
	GetHUD()->ChangeTopBarState(true);
	if (FFightMode::Of(PostFight.GetSummaryData().EventType).bShowsResult)
		return PostFight.OnPostFightNext();
	// Only NEXT leads on: it offers what there is after this fight.
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(true, TEXT("PostFight"));
	ShowBoxer(IsWin(PostFight.GetSummaryData().FightResult));
	Game.GetControllerCareerWidgets()->OpenPostFight(this, PostFight.GetSummaryData());
}

void UPG2PanelPostFight::ShowBoxer(bool bVictory) const
{
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_ChooseFighter, false);
	// Who has won a boxer is that boxer now.
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->SetProfile(GetPlayerProfile()->GetCurrentFighter(), false);
	PlayOnBoxer(bVictory ? TEXT("VictoryMenu") : TEXT("DefeatLoop"));
}

void UPG2PanelPostFight::HideBoxer() const
{
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_Main, false);
	PlayOnBoxer(TEXT("MenuIdle"));
}

void UPG2PanelPostFight::OnHide()
{
	HideBoxer();
	CloseWidget();
}

void UPG2PanelPostFight::HandleBack()
{
	if (UPG2PostFightWidget* Widget = GetGameInstance()->GetControllerCareerWidgets()->PostFightPopupWidget)
		Widget->NextClicked();
}

void UPG2PanelPostFight::CloseWidget() const
{
	// The panels are also made in levels that come before the controllers.
	if (UPG2ControllerCareerWidgets* Widgets = GetGameInstance()->GetControllerCareerWidgets())
		Widgets->ClosePostFight();
}
