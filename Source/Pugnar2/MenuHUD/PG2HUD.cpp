#include "MenuHUD/PG2HUD.h"

#include "Career/PG2ControllerCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Culture/Internationalization.h"
#include "Core/OnScreenMessages.h"
#include "Customization/PG2RenderIconManager.h"
#include "Events/EventRewards.h"
#include "Fight/PG2GameMenu.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/HUDTables.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWDraw.h"
#include "HUD/TWTaggedText.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Menu/PG2ControllerOptions.h"
#include "OfferScreens/PG2PopupRvWidget.h"
#include "Online/PG2FightInvitationManager.h"
#include "Menu/PG2TopBarWidget.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2AssetItem.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/LanguageFont.h"
#include "Store/DueGifts.h"
#include "Store/PG2VipManager.h"
#include "UI/Canvas/Texture2D.h"
#include "World/World.h"

/** When the player has seen where he is. */
static void RunSoon(const APG2HUD& HUD, const FTimerDelegate& Action)
{
	constexpr float Delay = 2.0f;
	FTimerHandle Timer;
	HUD.GetWorldTimerManager().SetTimer(Timer, Action, Delay, false);
}

void APG2HUD::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	Images = UPG2HUDAssets::Create(this);
}

void APG2HUD::InitHUD()
{
	Super::InitHUD();
	ClearContentServerLoadedTextures();

	UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	UPG2MenuManager* MenuManager = GameInstance ? GameInstance->GetMenuManager() : nullptr;
	bOnlyFitsWindow = MenuManager && std::exchange(MenuManager->bOnlyFitsWindow, false);
	const bool bHasPlayer = GameInstance && MenuInitializeFlag != EInitializeHUD::InitLoadingScreen;
	const bool bMainMenu = GameInstance && MenuInitializeFlag == EInitializeHUD::LoadingMainMenu;
	if (bHasPlayer)
		MakeManagers(*GameInstance);
	const UPG2ControllerOptions* Options = bHasPlayer ? GameInstance->GetOptionsController() : nullptr;
	const bool bHoliday = Options && Options->GetConfiguration().ChristmasTheme;
	LoadInterfaceResources(bHoliday);
	if (bHoliday && bMainMenu && !bOnlyFitsWindow)
		InterfaceSound::Play(TEXT("CUE_XMasJingiel2k16"));
	RegisterInlineIcons();
	HUDNavigation = NewObject<UPG2HUDNavigation>();
	HUDNavigation->OnPanelChanged.AddWeakLambda(this,
		[this, GameInstance, bMainMenu](UTWHUDObject* Panel, UTWHUDObject*)
		{
			if (UPG2ControllerSeasonThemes* Themes = GameInstance ? GameInstance->GetControllerSeasonThemes() : nullptr)
				Themes->DecorateMenu(HUDNavigation->GetMenuName(Panel));
			if (bMainMenu)
				GameInstance->GetProfilesManager()->LookForNews();
		});
	// The first screen may hand over some of them.
	if (bMainMenu)
		GiveForgottenGifts();
	HUDNavigation->Setup(this, MenuInitializeFlag);
	bOnlyFitsWindow = false;
	if (bMainMenu && GameInstance->GetControllerServer())
		FollowServer(*GameInstance->GetControllerServer());
}

void APG2HUD::MakeManagers(UPG2GameInstance& GameInstance)
{
	ApplyVolumes();
	UPG2PlayerProfile& Profile = *GameInstance.GetPlayerProfile();
	Profile.GetCurrentFighter()->ValidateInventory();
	Profile.OnEconomyEvent.AddUObject(this, &APG2HUD::OnEconomyEvent);
	IconManager = GetWorld()->SpawnActor<APG2RenderIconManager>();
	DailyLotteryManager = NewObject<UPG2DailyLotteryManager>();
	DailyLotteryManager->ReadLotteryConfig(&GameInstance);
	DailyLotteryManager->Init(&GameInstance);
	DailyLotteryManager->ClearUnownedItemMarks(Profile);
	if (GameInstance.GetControllerServer())
		FightInvitationManager = UPG2FightInvitationManager::Create(RootObject);
	VipManager = UPG2VipManager::Create(this, &Profile);
	VipManager->CatchUp();
}

void APG2HUD::FollowServer(UPG2ControllerServer& Server)
{
	Server.OnSessionShared.AddUObject(this, &APG2HUD::ShowPopupProfileDetected);
	Server.OnSocialServiceStateChanged.AddWeakLambda(this,
		[this, &Server](ESocialServiceType Type, ESocialServiceState State)
		{
			if (Type == ESocialServiceType::SST_Facebook && State == ESocialServiceState::ESSS_LoggedIn
				&& Server.IsBusy())
				ShowPopupProfileSync();
		});
	// All this may have come up where nobody could hear of it.
	ShowPopupProfileDetected(Server.GetProfileConflict());
	RunSoon(*this, FTimerDelegate::CreateUObject(&Server, &UPG2ControllerServer::TellWhatWasMissed));
}

void APG2HUD::GiveForgottenGifts()
{
	const UPG2ControllerPostFight* PostFight = GetGameInstance<UPG2GameInstance>()->GetControllerPostFight();
	TArray<FString> Expected;
	if (PostFight)
		PostFight->GetSummaryData().KeptRewards.GetKeys(Expected);
	if (UPG2ControllerCareer* Career = GetGameInstance<UPG2GameInstance>()->GetControllerCareer())
		Career->OweRobes();
	ShowGiftsSoon(DueGifts::GiveForgotten(*GetPlayerProfileManager(), Expected));
}

void APG2HUD::ShowGiftsSoon(const TArray<FString>& Gifts)
{
	for (const FString& Gift : Gifts)
		AddUpReward(GiftsToShow, Gift);
	const auto Show = [this]
	{
		if (HasGiftsToShow())
			UPG2PopupRvWidget::Open(*this, std::exchange(GiftsToShow, {}));
	};
	RunSoon(*this, FTimerDelegate::CreateWeakLambda(this, Show));
}

void APG2HUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	OfferToGoOnline();
}

void APG2HUD::Destroyed()
{
	// What is shown is told that it goes, whatever led away from it.
	if (HUDNavigation)
		HUDNavigation->CloseCurrentPanel();
	// Widgets outlive their level.
	if (UPG2ControllerWidgets* Widgets = GetWidgets())
	{
		if (PopupController)
			PopupController->LeaveLevel();
		if (HUDNavigation)
			Widgets->ReleaseWidget(HUDNavigation->TopBar);
	}
	Super::Destroyed();
}

bool APG2HUD::IsWideScreen() const
{
	constexpr float TabletAspect = 1.4f;
	return GetScreenSize().X > TabletAspect * GetScreenSize().Y;
}

bool APG2HUD::IsMenuShown() const
{
	return GetWorld()->GetAuthGameMode<APG2GameMenu>() || (HUDNavigation && HUDNavigation->GetCurrentPanel());
}

bool APG2HUD::IsMenuOpen() const
{
	return MenuInitializeFlag == EInitializeHUD::LoadingMainMenu && HUDNavigation
		&& HUDNavigation->GetCurrentMenuName() != TEXT("loading");
}

void APG2HUD::ApplyVolumes()
{
	constexpr float Full = 255.0f;
	const FPlayerOptions& Options = GetGameInstance<UPG2GameInstance>()->GetPlayerProfile()->GetOptions();
	const float Effects = Options.EffectsVolume / Full, Music = Options.MusicVolume / Full;
	SetSFXVolume(Effects);
	SetMusicVolume(Music);
}

void APG2HUD::LoadInterfaceResources(bool bHoliday)
{
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	const bool bSmallDevice = GameInstance && GameInstance->GetIsLowEnd512();
	TextureScale = bSmallDevice ? 0.5f : 1.0f;

	UPG2HUDAssets* Assets = static_cast<UPG2HUDAssets*>(Images);
	Assets->RegisterResources();
	Assets->ClickSound = Assets->FindSound(TEXT("CUE_GUI_Generic_Click_FingerUp"));
	LoadFonts();
	const UPG2ControllerOnlineSettings* Settings = GameInstance ? GameInstance->GetControllerOnlineSettings() : nullptr;
	const bool bNewCampaign = Settings && Settings->GetBool(TEXT("NewCampaignEnabled"), TEXT("NewCareer"));
	const FString Suffix = bSmallDevice ? TEXT("/Low") : TEXT("");
	Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), Suffix, bHoliday, bNewCampaign);
	// The map shows what only the new campaign has in the old one, too.
	if (!bNewCampaign)
		Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), Suffix, bHoliday, true);
	Assets->AddAtlasItem(Assets->WhitePixelImage, TEXT("IT_white_pixel"), TEXT("/Game/GUI/Materials"), TEXT("WhiteDot"),
		0.0f, 0.0f, 1.0f, 1.0f);
}

void APG2HUD::LoadFonts()
{
	UPG2HUDAssets* Assets = static_cast<UPG2HUDAssets*>(Images);
	const FName Default = Assets->DefaultFontName;
	const FLanguageFont* Own = FLanguageFont::Find();
	// What stands in the font of numbers isn't always one, and that font has no Russian letters.
	const bool bRussian = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName() == TEXT("ru");
	const FName Texts = Own ? FName(Own->Name) : Default;
	const FName Numbers = Own ? Texts : bRussian ? Default : FName(TEXT("Impact"));
	for (int32* Handle : {&Assets->FontHandle72, &Assets->FontHandle52, &Assets->FontHandle40, &Assets->FontHandle32})
		Assets->AddFont(*Handle, TEXT("/Game/GUI/Fonts"), Texts);
	for (int32* Handle : {&Assets->FontHandle200, &Assets->FontHandle100, &Assets->FontHandle52Second})
		Assets->AddFont(*Handle, TEXT("/Game/GUI/Fonts"), Numbers);
}

void APG2HUD::RegisterInlineIcons()
{
	for (const FHUDTables::FTextIcon& Icon : FHUDTables::GetTextIcons())
		DrawHelper->TaggedText->RegisterImageTag(
			Icon.Tag, Images, Images->GetImageId(Icon.Image), UIScale * Icon.Size, Icon.VerticalScale);
}

UPG2PlayerProfileManager* APG2HUD::GetPlayerProfileManager()
{
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	if (!PlayerProfileManager)
		PlayerProfileManager =
			UPG2PlayerProfileManager::Create(RootObject, GameInstance ? GameInstance->GetPlayerProfile() : nullptr);
	return PlayerProfileManager;
}

UTexture2D* APG2HUD::GetContentServerTexture(const FString& Path)
{
	if (UTexture2D* const* Known = ContentServerLoadedTextures.Find(Path))
		return *Known;
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	UPG2ContentLoader* Loader = GameInstance ? GameInstance->GetContentLoader() : nullptr;
	if (Path.IsEmpty() || !Loader)
		return nullptr;
	constexpr int32 Priority = 3;
	ContentServerLoadedTextures.Add(Path, nullptr);
	Loader->LoadAssetItem(UPG2AssetItem::CreateFromPath(Path),
		FOnAssetItemLoaded::CreateWeakLambda(this,
			[this, Path](const UPG2AssetItem* Item)
			{ OnContentServerTexture(Path, Cast<UTexture2D>(Item->GetLoadedObject())); }),
		FOnAssetItemFailed::CreateWeakLambda(
			this, [this, Path](UPG2AssetItem*, EPG2AssetStatus) { OnContentServerTexture(Path, nullptr); }),
		Priority);
	return nullptr;
}

void APG2HUD::OnContentServerTexture(const FString& Path, UTexture2D* Texture)
{
	FOnScreenMessages::Get().Add(
		10.0f, FColor::Yellow, FString::Printf(TEXT("APG2HUD::GetContentLoaderPath(): [%s]"), *Path));
	if (Texture)
		ContentServerLoadedTextures.Add(Path, Texture);
	else
		ContentServerLoadedTextures.Remove(Path);
	ContentServerTextureLoadedDelegate.Broadcast(Texture);
}

UPG2ControllerWidgets* APG2HUD::GetWidgets() const
{
	UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetControllerWidgets() : nullptr;
}

void APG2HUD::AddBackButtonWidget(UTWHUDObject* Button)
{
	HUDBackButtons.AddUnique(Button);
}

void APG2HUD::AddTapAnywhere(UTWHUDObject* Button)
{
	AddBackButtonWidget(Button);
	TapAnywhereButtons.AddUnique(Button);
}

void APG2HUD::ClearContentServerLoadedTextures()
{
	ContentServerLoadedTextures.Empty();
}
