#include "Customization/PG2PanelChooseFighter.h"

#include "Appearance/PG2ControllerFighterCreator.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Customization/PG2PanelFighterCreator.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"

void UPG2PanelChooseFighter::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorNavigation(LayoutsArray);
	if (!APG2BoxerMenu::GetInstance())
		ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	Welcome = UTWHUDObject::Create(this);
	UPG2ControlFrameHeader::Create(
		Welcome, TEXT("area_text_choose"), 2, GetText(TEXT("CAREER"), TEXT("WELCOME_TO_THE_WORLD")));
	GetRandomFighterBtn = UPG2ControlButtonRhomboid::Create(
		Welcome, TEXT("area_btn_random_fighter_skip_creator2"), GetCreatorText(TEXT("GET RANDOM FIGHTER")));
	GetRandomFighterBtn->SetColor(PaletteMidGrey);
	GetRandomFighterBtn->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GetRandomFighter(); });
	GoToFighterCreatorBtn = UPG2ControlButtonRhomboid::Create(
		Welcome, TEXT("area_btn_fighter_creator2"), GetCreatorText(TEXT("GO TO FIGHTER CREATOR")));
	GoToFighterCreatorBtn->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GoToFighterCreator(); });

	GetAssets()->FillLayoutPanelFighterCreatorPersonals(LayoutsArray);
	FacebookButton = MakeFacebookButton(TEXT("area_icon_facebook"));
	FighterCreatorPanel = Make<UPG2PanelFighterCreator>(this);
	FighterCreatorPanel->OnLeft.BindWeakLambda(this, [this] { ShowCreator(false); });
	// Something may arrive while he makes his boxer, who would put it on at once.
	GetPlayerProfile()->OnProfileChanged.AddWeakLambda(this,
		[this](const FProfileChangedEventArgs& Change)
		{
			if (Change.ChangeType == EProfileChangeType::EPCT_AppearanceSlotChanged && FighterCreatorPanel->bVisible
				&& GetNavigation()->GetCurrentPanel() == this)
				FighterCreatorPanel->SetEarlierItemsAside();
		});
	GetGameInstance()->OnNetReachabilityChanged.AddWeakLambda(this, [this](bool) { ShowNoInternetPopupIfNeeded(); });
}

void UPG2PanelChooseFighter::OnShow()
{
	GetHUD()->ChangeTopBarState(false);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetAppearancePanels(
			FighterCreatorPanel->FacePanel, FighterCreatorPanel->BodyPanel, FighterCreatorPanel->SpecializationPanel);
		Scene->bCreatorMode = true;
		Scene->SetInteractionEnabled(false, true);
	}
	DressBoxer();
	ShowCreator(false);
	ShowNoInternetPopupIfNeeded();
	const FString Offer = FPG2PlayerParameters(*GetGameInstance()).GetText(TEXT("FighterCreatorOffer"));
	if (!bOfferShown && !Offer.IsEmpty())
		bOfferShown =
			GetGameInstance()->GetControllerOffers()->ShowOfferIfAllowed(Offer, EOfferTrigger::FighterCreator);
	if (std::exchange(bButtonsMovedIn, true))
		return;
	for (UPG2ControlButtonRhomboid* Button : {GetRandomFighterBtn, GoToFighterCreatorBtn})
	{
		Button->Position.X = Size.X;
		Owner->TweenManager->AddOrReplaceTween(Button, TEXT("MoveButton"), &Button->Position.X, Size.X,
			Button->Layout.Position.X,
			{.Duration = 1.0f,
				.Delay = 0.1f,
				.Method = InterpolationMethod_Smoothstep,
				.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(
					Button, [Button](UObject*, FName) { Button->bInputEnabled = true; })});
	}
	// On its way it crosses the place of the other one, which the player may be about to tap.
	GetRandomFighterBtn->bInputEnabled = false;
}

void UPG2PanelChooseFighter::ShowNoInternetPopupIfNeeded()
{
	if (!bVisible || bNoInternetPopupShown || !GetGameInstance()->IsNetMissing())
		return;
	bNoInternetPopupShown = true;
	const auto TryAgain = [this]
	{
		bNoInternetPopupShown = false;
		ShowNoInternetPopupIfNeeded();
	};
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("ERRORMESSAGES"), Key); };
	GetHUD()->ShowMessagePopup(true,
		{{SMK_Title, GetText(TEXT("EMSG CONNECTIONERROR"))},
			{SMK_Message, GetText(TEXT("START_NO_INTERNET_DESCRIPTION"))},
			{SMK_CenterButton, GetText(TEXT("START_TRY_RECONNECT_BUTTON")),
				FSimpleDelegate::CreateWeakLambda(this, TryAgain)}});
}

void UPG2PanelChooseFighter::OnHide()
{
	APG2SceneManager* Scene = APG2SceneManager::Get();
	if (!Scene)
		return;
	Scene->bCreatorMode = false;
	Scene->SetInteractionEnabled(false, false);
	Scene->ResetBoxerAndCamera();
}

void UPG2PanelChooseFighter::OnProfileReplaced()
{
	if (GetPlayerProfile()->IsCreated())
		return GetNavigation()->OpenPanel(TEXT("mainHub"));
	// The boxer that he was making belonged to the other profile.
	FighterCreatorPanel->ForgetChoices();
	DressBoxer();
	ShowCreator(false);
}

void UPG2PanelChooseFighter::ShowCreator(bool bShown)
{
	Welcome->SetActive(!bShown);
	FighterCreatorPanel->SetActive(bShown);
	if (bShown)
		FighterCreatorPanel->SetEarlierItemsAside();
	APG2SceneManager* Scene = APG2SceneManager::Get();
	if (!bShown && Scene)
		Scene->ShowBoxer(ECameraTarget::ECT_ChooseFighter);
	const UPG2ControllerFighterCreator* Creator = GetGameInstance()->GetControllerFighterCreator();
	const FFighterCreatorConfig Config = Creator ? Creator->GetConfig() : FFighterCreatorConfig();
	FacebookButton->SetActive(!bShown && Config.FacebookLoginAtStart && Config.IsFBLoginEnabled && !IsOnFacebook());
	if (bShown && Config.NamePopupAtStart)
		FighterCreatorPanel->ShowNamePopup();
}

void UPG2PanelChooseFighter::ReportChoice(bool bRandom) const
{
	GetGameInstance()->GetControllerGameEvents()->GetEventsList()->SendCreatorEntry(bRandom);
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Tutorial menu] Fighter Creator"));
	GetGameInstance()->GetControllerAnalytics()->LogEvent(
		TEXT("fighterCreator_choice"), {.Texts = {{TEXT("decision"), bRandom ? TEXT("random") : TEXT("custom")}}});
}

void UPG2PanelChooseFighter::GoToFighterCreator()
{
	ReportChoice(false);
	ShowCreator(true);
	FighterCreatorPanel->ShowSectionGroup(0);
}

void UPG2PanelChooseFighter::GetRandomFighter()
{
	ReportChoice(true);
	ShowCreator(true);
	FighterCreatorPanel->RandomizeEverything();
	FighterCreatorPanel->ShowLastSection();
}
