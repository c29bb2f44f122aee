#include "Customization/PG2PanelFighterCreatorPersonals.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Customization/PG2ControlFlags.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Countries.h"
#include "Shared/PG2Palette.h"

static const FName PulseTween(TEXT("TapToChangeNamePulse"));

void UPG2PanelFighterCreatorPersonals::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorPersonals(LayoutsArray);
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_tiles"));
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	Flags = UPG2ControlFlags::Create(this, TEXT("area_tiles"));
	Flags->OnFlagChanged.AddWeakLambda(this,
		[this](UPG2ControlFlags* Chosen)
		{
			if (GetFighter())
				GetFighter()->SetNationality(Chosen->GetSelectedCode());
		});

	FacebookButton = MakeFacebookButton(TEXT("area_icon_facebook_personals"));
	FacebookPicture = UPG2ControlPlayerAvatar::Create(this, TEXT("area_icon_facebook_personals"));
	FacebookPicture->SetActive(false);
	if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
		Server->OnSocialServiceStateChanged.AddWeakLambda(this,
			[this](ESocialServiceType, ESocialServiceState)
			{
				if (bVisible)
					RefreshFacebook();
			});

	ChangeNameButton = UTWHUDButton::Create(this, TEXT("area_tiles"));
	ChangeNameButton->SetSize({Frame->GetSize().X, 90.0f * Owner->UIScale});
	ChangeNameButton->SetPositionX(Frame->GetPosition().X);
	NameText = UTWHUDTextBox::Create(
		ChangeNameButton, NAME_None, FString(), {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	NameText->SetSize(ChangeNameButton->GetSize());
	ChangeNameButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnChangeName.ExecuteIfBound(); });
}

void UPG2PanelFighterCreatorPersonals::RefreshName()
{
	if (GetFighter())
		NameText->SetText(FString::Printf(TEXT("<color=cf9734>%s</color>   %s"), *GetShownName(*GetFighter()),
			*GetCreatorText(TEXT("TAP TO CHANGE"))));
}

void UPG2PanelFighterCreatorPersonals::OnSectionShown()
{
	RefreshName();
	RefreshFacebook();
	const FString Usual = PG2Countries[0].Code;
	UPG2FighterProfile* Fighter = GetFighter();
	// Some have it in small letters.
	if (Fighter && (Fighter->GetNationality().IsEmpty() || Fighter->GetNationality() == Usual))
		Fighter->SetNationality(Usual);
	if (Fighter)
		Flags->SelectCountry(Fighter->GetNationality());
	ChangeNameButton->bUseRenderTransform = true;
	Owner->TweenManager->AddOrReplaceTween(ChangeNameButton, PulseTween, &ChangeNameButton->Scale, FVector2D(1.0f),
		FVector2D(0.9f),
		{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_Personals);
}

void UPG2PanelFighterCreatorPersonals::RefreshFacebook()
{
	const bool bOffered = Flags->HasRoomAbove();
	FacebookButton->SetActive(bOffered && !IsOnFacebook());
	FacebookPicture->SetActive(bOffered && IsOnFacebook());
	// The name stands above the flags, and below that where there is room for it.
	const float Top = bOffered ? FacebookButton->GetPosition().Y + FacebookButton->GetSize().Y
							   : ChangeNameButton->GetLayoutRelativePosition(ChangeNameButton->Layout).Y;
	ChangeNameButton->SetPositionY(Top + 10.0f * Owner->UIScale);
	if (FacebookPicture->bVisible)
		FacebookPicture->SetPlayer(GetPlayerProfile());
}

void UPG2PanelFighterCreatorPersonals::OnSectionHidden()
{
	Owner->TweenManager->RemoveTweens(ChangeNameButton, PulseTween);
}

void UPG2PanelFighterCreatorPersonals::Randomize()
{
	const FPG2Country& Country = PG2Countries[FMath::RandHelper(GetArrayCount(PG2Countries))];
	if (GetFighter() && Flags->SelectCountry(Country.Code))
		GetFighter()->SetNationality(Country.Code);
}

void UPG2PanelFighterCreatorPersonals::GrantStartingResources()
{
	UPG2PlayerProfileManager* Purse = GetHUD()->GetPlayerProfileManager();
	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	if (!Purse || !Creator)
		return;
	// Who has a boxer already has had them. A new player may have coins, too: for signing in, or from a link.
	if (GetPlayerProfile()->IsCreated() && Purse->GetCurrencyAmount(ECurrencyType::ECT_Coins) > 0)
		return;
	const FString Source = TEXT("FighterCreator");
	const int32 Tickets = GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("InitialStandUpTickets"), TEXT("FighterCreatorStatisticConfigData"), 3);
	const FFighterCreatorSettings& Settings = Creator->GetSettings();
	Purse->AddCurrency(Tickets, ECurrencyType::ECT_StandUpTicket, true, Source);
	Purse->AddCurrency(Settings.InitialCoins, ECurrencyType::ECT_Coins, true, Source);
	Purse->AddCurrency(Settings.InitialGems, ECurrencyType::ECT_Gems, true, Source);
	GetPlayerProfile()->GiveFreeRefills(Settings.InitialConditionRefills, Source);
	GetPlayerProfile()->Save();
}
