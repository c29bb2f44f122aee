#include "Popups/PG2PopupConditionRefill.h"

#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "Popups/PG2ControllerRefillEnergyWidgets.h"
#include "Controls/ButtonShine.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PriceText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("CONDITION_POPUP_REFILL"), Key);
}

void UPG2PopupConditionRefill::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	// It keeps the condition while it is closed.
	bKeepAttachedOnClose = true;
	SetSize(Owner->GetScreenSize());
	Build();
	SetActive(false);
	// Its countdown stands still while the device sleeps; the boxer rests.
	GetGameInstance().OnApplicationHasReactivated.AddUObject(this, &UPG2PopupConditionRefill::UpdateCondition);
	// He may have boxed elsewhere.
	GetGameInstance().OnPlayerProfileReplaced.AddUObject(this, &UPG2PopupConditionRefill::UpdateCondition);
	// Who has condition without end needn't pay for a point, wherever he got it.
	if (UPG2ProfilesManager* Profiles = GetGameInstance().GetProfilesManager())
		Profiles->OnProfileChanged.AddUObject(this, &UPG2PopupConditionRefill::UpdateCondition);
	if (UPG2VipManager* Vips = GetHUD()->GetVipManager())
		Vips->OnLevelChanged.AddWeakLambda(this, [this](int32) { UpdateMaxCondition(); });
	// Memberships bring some.
	if (UPG2ControllerStore* Store = GetGameInstance().GetControllerStore())
		Store->OnPurchaseResult.AddWeakLambda(this,
			[this](const auto&...)
			{
				UpdateMaxCondition();
				UpdateCondition();
				// There is no other popup to wait for, perhaps.
				if (GetHUD()->GetNavigation()->GetCurrentMenuName() != TEXT("loading"))
					GetHUD()->GetPopupController()->ShowNextQueuedPopup();
			});
}

APG2HUD* UPG2PopupConditionRefill::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2GameInstance& UPG2PopupConditionRefill::GetGameInstance() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2PlayerProfile& UPG2PopupConditionRefill::GetProfile() const
{
	return *GetGameInstance().GetPlayerProfile();
}

void UPG2PopupConditionRefill::Build()
{
	constexpr float TurnSeconds = 16.0f;
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutPopupConditionRefill(LayoutsArray);
	KeepTogether();
	UPG2MenuPanel::MakeTileFace(UPG2ControlRectangle::Create(this, TEXT("area_popup"), PaletteBlack));
	UTWHUDTextBox::Create(this, TEXT("area_header"), GetText(TEXT("CONDITION")),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});

	// Between the header and what the popup says.
	UTWHUDImage* Picture = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_condition_gold")));
	Picture->AlignToX(this, 0.5f, 0.5f);
	Picture->SetPositionY(GetLayoutPosition(LayoutsArray, TEXT("area_header")).Y + 125.0f * Owner->UIScale);
	UTWHUDImage* Glow = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_background_splendor_small")));
	Glow->AlignTo(Picture, {0.5f, 0.5f}, {0.5f, 0.5f});
	Glow->SetColor(PaletteGold);
	Glow->Alpha = 0.4f;
	Glow->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Glow, TEXT("LightsRotation5"), &Glow->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	Picture->BringToFront();

	TitleText = UTWHUDTextBox::Create(this, TEXT("area_text_your_condition_is_full"), FString(),
		{.Font = Assets.FontHandle72, .Alignment = TBA_Centered});
	ProgressBar = UPG2ControlFillBar::Create(this, TEXT("area_progress_bar"), true);
	TimeText = UTWHUDTextBox::Create(
		this, TEXT("area_text_time"), FString(), {.Font = Assets.FontHandle72, .Alignment = TBA_Centered});
	CountText = UTWHUDTextBox::Create(this, TEXT("area_text_progress_bar_count"), FString(),
		{.Font = Assets.FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	UnlimitedCountIcon = UTWHUDImage::Create(this, TEXT("area_text_progress_bar_count"));
	UnlimitedCountIcon->SetImageIndex(Assets.GetImageId(TEXT("IT_energy_unlimited_gold_icon_small")), false, true);
	BuildButtons();
}

void UPG2PopupConditionRefill::BuildButtons()
{
	using ThisClass = UPG2PopupConditionRefill;
	UPG2ControlButtonRhomboid* Back = MakeButton(TEXT("area_btn_back"), FString(), &ThisClass::Close);
	UPG2MenuPanel::MarkAsWayBack(Back);
	BackButton = Back;
	FreeRefillButton = MakeButton(TEXT("area_btn_refill"), GetText(TEXT("1_REFILL")), &ThisClass::RefillOne);
	FreeFullRefillButton =
		MakeButton(TEXT("area_btn_full_refill"), GetText(TEXT("FULL_REFILL")), &ThisClass::RefillAll);
	SingleCashButton = MakeCashButton(TEXT("area_btn_refill"), GetText(TEXT("1_REFILL")), &ThisClass::RefillOne);
	FullCashButton = MakeCashButton(TEXT("area_btn_full_refill"), GetText(TEXT("FULL_REFILL")), &ThisClass::RefillAll);
	FightButton =
		MakeButton(TEXT("area_btn_fight"), GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")), &ThisClass::FightClicked);
	AddShine(*FightButton);
	ThanksButton =
		MakeButton(TEXT("area_btn_refill"), GetText(TEXT("STORE"), TEXT("THANKS")), &ThisClass::ThanksClicked);
	ThanksButton->AlignToX(this, 0.5f, 0.5f);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	for (const auto& [Area, Picture] : {std::pair(TEXT("area_unlimited_button_glow"), TEXT("IT_light_round")),
			 std::pair(TEXT("energy_drink_icon"), TEXT("IT_energy_drink_icon"))})
		UnlimitedPictures.Add(UTWHUDImage::Create(this, Area, Assets.GetImageId(Picture)));
	UPG2ControlButtonRhomboid* Unlimited = MakeButton(
		TEXT("area_btn_unlimited"), GetText(TEXT("STORE"), TEXT("TEXT_UNLIMITED")), &ThisClass::OfferUnlimited);
	Unlimited->SetColor(PaletteBlue);
	// Its slanted end stays on the popup.
	Unlimited->SetSize(Unlimited->GetSize() * FVector2D(0.88f, 1.0f));
	UnlimitedButton = Unlimited;
	WatchAdSingleButton = MakeButton(TEXT("area_btn_refill"), FString(), &ThisClass::RefillOne);
	WatchAdFullButton = MakeButton(TEXT("area_btn_full_refill"), FString(), &ThisClass::RefillAll);
	TutorialText = UPG2ControlTutorialText::Create(this);
	TutorialText->TapToSkip->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ContinueLesson(); });
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
}

UPG2ControlButtonRhomboid* UPG2PopupConditionRefill::MakeButton(
	const TCHAR* Area, const FString& Text, void (UPG2PopupConditionRefill::*Action)())
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Text);
	Button->OnReleased.AddWeakLambda(this, [this, Action](UTWHUDButton*) { (this->*Action)(); });
	return Button;
}

UPG2ControlButtonRhomboidCash* UPG2PopupConditionRefill::MakeCashButton(
	const TCHAR* Area, const FString& Text, void (UPG2PopupConditionRefill::*Action)())
{
	UPG2ControlButtonRhomboidCash* Button =
		UPG2ControlButtonRhomboidCashWithSkewLeft::Create(this, Area, Text, Text, 0, ECurrencyType::ECT_Gems);
	// There may be more to buy.
	Button->bCollapseWhenBought = false;
	Button->OnReleased.AddWeakLambda(this, [this, Action](UTWHUDButton*) { (this->*Action)(); });
	return Button;
}

void UPG2PopupConditionRefill::Open()
{
	// Whoever closed it has kept the trainer's money.
	bLesson = false;
	if (UPG2ControllerStore* Store = GetGameInstance().GetControllerStore())
	{
		Store->OnPricesReceived.RemoveAll(this);
		Store->OnPricesReceived.AddUObject(this, &UPG2PopupConditionRefill::RefreshView);
		Store->TriggerQuery();
	}
	if (IsNewerPopupUsed())
		return GetGameInstance().GetControllerRefillEnergyWidgets()->Open(*this);
	GetHUD()->GetPopupController()->ShowPopup(this);
}

bool UPG2PopupConditionRefill::IsNewerPopupUsed() const
{
	const UPG2ControllerRefillEnergyWidgets* Widgets = GetGameInstance().GetControllerRefillEnergyWidgets();
	return Widgets && Widgets->IsEnabled();
}

void UPG2PopupConditionRefill::OnShow()
{
	bReported = false;
	UpdateCondition();
	ShowLesson();
}

void UPG2PopupConditionRefill::ShowLesson()
{
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
	if (!IsFirstRefillDue())
		return;
	TutorialText->ShowAt(GetText(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_45_1_3")), {0.5f, 0.9f}, {0.6f, 0.12f});
	TutorialText->SetTapHintVisible(true);
}

void UPG2PopupConditionRefill::ContinueLesson()
{
	if (!IsFirstRefillDue())
		return;
	const FString Price = FString::FromInt(PayFirstRefill().Amount);
	TutorialText->SetText(
		GetText(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_46_1_3")).Replace(TEXT("<number>"), *Price));
	TutorialText->SetTapHintVisible(false);
	RefreshView();
	TutorialArrow->PointAt(FullCashButton, ETutorialArrowSide::Top);
}

void UPG2PopupConditionRefill::RefreshView()
{
	const UPG2PlayerProfile& Profile = GetProfile();
	const int32 Missing = Profile.GetMaxCondition() - Profile.GetCondition();
	if (Profile.GetCondition() > 0)
	{
		bLesson = false;
		TutorialArrow->SetActive(false);
		TutorialText->SetActive(false);
	}
	TitleText->SetText(GetTitle(Missing));
	const bool bUnlimited = IsConditionUnlimited();
	if (bUnlimited)
		ProgressBar->SetFillColor({0.9f, 0.7f, 0.1f}, {0.5f, 0.5f, 0.1f});
	else
		ProgressBar->SetFillColor({0.3f, 0.5f, 1.0f}, {0.3f, 0.5f, 1.0f});
	UnlimitedCountIcon->SetActive(bUnlimited);
	CountText->SetText(
		bUnlimited ? FString() : FString::Printf(TEXT("%d/%d"), Profile.GetCondition(), Profile.GetMaxCondition()));
	RefreshButtons();
	OnConditionShown.Broadcast();
	// No point comes back then, but the time runs out.
	if (GetProfile().IsEnergyUnlimitedTimeActive())
		Owner->GetWorldTimerManager().SetTimer(UnlimitedTimer, this, &UPG2PopupConditionRefill::RefreshView, 1.0f);
}

FString UPG2PopupConditionRefill::GetTitle(int32 MissingPoints) const
{
	if (bLevelUpShown)
		return GetText(TEXT("LEVEL UP!"));
	if (MissingPoints <= 0)
		return GetText(TEXT("YOUR FIGHTER IS READY TO FIGHT!"));
	return GetText(GetProfile().GetCondition() > 0 ? TEXT("YOUR CONDITION WILL RECOVER WITH TIME.")
												   : TEXT("YOUR FIGHTER IS TO TIRED TO FIGHT"));
}

void UPG2PopupConditionRefill::RefreshButtons()
{
	const FConditionOffer& Offer = ShowOffer();
	// While the trainer explains it, there is nothing else to press.
	const bool bTaught = bLesson || IsFirstRefillDue();
	const bool bSingle = Offer.bSingle && !bLevelUpShown && !bTaught, bFull = Offer.bFull && !bLevelUpShown;
	const auto ShowPrice = [](const FRefillPrice& Price, bool bShown, UTWHUDButton& Free,
							   UPG2ControlButtonRhomboid& Video, UPG2ControlButtonRhomboidCash& Cash)
	{
		Free.SetActive(bShown && Price.Amount == 0);
		Video.SetActive(bShown && Price.IsVideo());
		Video.SetCaption(GetVideoCaption(Price));
		Cash.SetActive(bShown && Price.Amount > 0 && !Price.IsVideo());
		Cash.SetPriceList({Price.Amount}, {Price.Currency});
	};
	ShowPrice(Offer.SinglePrice, bSingle, *FreeRefillButton, *WatchAdSingleButton, *SingleCashButton);
	ShowPrice(Offer.FullPrice, bFull, *FreeFullRefillButton, *WatchAdFullButton, *FullCashButton);

	FightButton->SetActive(Offer.bRested && !bLevelUpShown);
	ThanksButton->SetActive(bLevelUpShown);
	ShowUnlimitedOffer(!bLevelUpShown && !bTaught && IsUnlimitedOnSale());
	BackButton->SetActive(!bLevelUpShown && !bTaught);
}

void UPG2PopupConditionRefill::ShowUnlimitedOffer(bool bShown)
{
	UnlimitedButton->SetActive(bShown);
	for (UTWHUDImage* Picture : UnlimitedPictures)
		Picture->SetActive(bShown);
	// Its place is taken then.
	FightButton->AlignTo(bShown ? FullCashButton : UnlimitedButton, {0.5f, 0.5f}, {0.5f, 0.5f});
}

FString UPG2PopupConditionRefill::GetVideoCaption(const FRefillPrice& Price)
{
	const FString Caption = TEXT("<icon_watch_ad> ") + GetText(TEXT("WATCH AD"));
	const int32 Needed = Price.Watched + Price.Amount;
	return Needed < 2 ? Caption : Caption + FString::Printf(TEXT(" %d/%d"), Price.Watched, Needed);
}

FRefillPrice UPG2PopupConditionRefill::ReadPrice(const FString& Text)
{
	const TMap<FString, ECurrencyType> Currencies = {{TEXT("hc"), ECurrencyType::ECT_Gems},
		{TEXT("sc"), ECurrencyType::ECT_Coins}, {TEXT("rv"), ECurrencyType::ECT_Ad}};
	const FPriceText Price(Text);
	const ECurrencyType* Currency = Currencies.Find(Price.Word.ToLower());
	return Currency ? FRefillPrice{Price.Amount, *Currency} : FRefillPrice();
}

FRefillPrice UPG2PopupConditionRefill::GetPrice(bool bFull) const
{
	// What the trainer has paid is a price in money.
	if (bLesson)
		return GetCashPrice(bFull);
	const FPG2PlayerParameters Parameters(GetGameInstance());
	FRefillPrice Price;
	if (!GetProfile().IsNewEnergySystem())
		Price = ReadPrice(Parameters.GetElement(TEXT("ConditionRefill"), bFull ? 1 : 0));
	else
	{
		constexpr int32 Videos = 0, Pause = 3;
		const TCHAR* const Key = bFull ? TEXT("EnergyCostFull") : TEXT("EnergyCostBase");
		if (FCString::Atoi(*Parameters.GetElement(Key, Pause)) > 0)
			Price = {FCString::Atoi(*Parameters.GetElement(Key, Videos)), ECurrencyType::ECT_Ad};
	}
	if (Price.IsVideo())
	{
		const int32 Needed = std::exchange(Price.Amount, GetVideosLeft(Price.Amount, bFull));
		Price.Watched = Needed - Price.Amount;
	}
	return Price.Amount > 0 ? Price : GetCashPrice(bFull);
}

FRefillPrice UPG2PopupConditionRefill::GetCashPrice(bool bFull) const
{
	const UPG2ControllerRangeValues* Ranges = GetGameInstance().GetControllerRangeValues();
	if (!Ranges)
		return {};
	const UPG2PlayerProfile& Profile = GetProfile();
	const int32 Missing = Profile.GetMaxCondition() - Profile.GetCondition();
	const FRefillPrice Usual = {bFull ? Ranges->GetFullRefillPrice(Profile.GetCondition(), Profile.GetMaxCondition())
									  : Ranges->GetSingleRefillPrice(FMath::Max(Missing - 1, 0))};
	if (!Profile.IsNewEnergySystem())
		return Usual;

	constexpr int32 Money = 1;
	const FPG2PlayerParameters Parameters(GetGameInstance());
	FRefillPrice Price = bFull ? ReadPrice(Parameters.GetElement(TEXT("EnergyCostFull"), Money, TEXT("5 HC")))
							   : ReadPrice(Parameters.GetElement(TEXT("EnergyCostBase"), Money, TEXT("2 HC")));
	// Only the player's own refills are free.
	if (Price.Amount < 1 || Price.IsVideo())
		Price = Usual;
	if (!bFull)
		return Price;
	// Only what is missing, of the most that anybody can have: members have two slots more than others.
	constexpr int32 UsualMax = 8, MemberSlots = 2;
	const int32 Max = FMath::Max(Parameters.GetInt(TEXT("MaxEnergy"), UsualMax) + MemberSlots, 1);
	Price.Amount = FMath::Clamp((Missing * Price.Amount + Max - 1) / Max, 1, Price.Amount);
	return Price;
}
