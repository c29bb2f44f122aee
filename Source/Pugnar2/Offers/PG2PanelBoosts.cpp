#include "Offers/PG2PanelBoosts.h"

#include "Boxer/PG2BoxerFight.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"
#include "Controls/PG2ControlPurse.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Core/OnScreenMessages.h"
#include "Events/Deeds.h"
#include "Fight/PG2CustomModesManager.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2IngameHUD.h"
#include "FightTuning/PG2ControllerGameState.h"
#include "Fighter/PG2BoostOffer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Net/NetDriver.h"
#include "Offers/PG2ControllerBoostShop.h"
#include "Offers/PG2FrameBoost.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "World/CameraActor.h"
#include "World/World.h"

namespace
{
constexpr float ChoiceSeconds = 10.0f;
/** Before the fight goes on, the player sees what he has taken. */
constexpr float FarewellSeconds = 0.6f;

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("INGAME"), Key);
}
}

int32 UPG2PanelBoosts::GetBoostIconAsset(const FString& IconName)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	const FString Picture = FBoost::FindPicture(IconName);
	return Assets && !Picture.IsEmpty() ? Assets->GetImageId(Picture) : INDEX_NONE;
}

bool UPG2PanelBoosts::IsOpen(const AActor& InFight)
{
	const UPG2GameInstance* Game = InFight.GetGameInstance<UPG2GameInstance>();
	const APG2HUD* HUD = Game ? Game->GetMenuHUD() : nullptr;
	return HUD && HUD->GetNavigation() && Cast<UPG2PanelBoosts>(HUD->GetNavigation()->GetCurrentPanel());
}

float UPG2PanelBoosts::GetCameraTurn(const ACameraActor& Camera)
{
	constexpr float MiddleOfHalf = 0.5f;
	if (!IsOpen(Camera))
		return 0.0f;
	const APG2HUD* HUD = Camera.GetGameInstance<UPG2GameInstance>()->GetMenuHUD();
	const float HalfAngle = FMath::DegreesToRadians(Camera.GetCameraComponent()->FieldOfView * 0.5f);
	return FMath::RadiansToDegrees(FMath::Atan(MiddleOfHalf * FMath::Tan(HalfAngle) * HUD->GetWidening()));
}

APG2GameStateFight* UPG2PanelBoosts::GetFight() const
{
	return GetGameStateFight(Owner);
}

APG2BoxerFight* UPG2PanelBoosts::GetBoxer() const
{
	return GetFight() ? GetFight()->GetBoxerPlayer() : nullptr;
}

UPG2ControllerBoostShop* UPG2PanelBoosts::GetShop() const
{
	return GetGameInstance()->GetBoostShopController();
}

// --- Making it

void UPG2PanelBoosts::Build()
{
	GetAssets()->FillLayoutPanelBoosts(LayoutsArray);
	bWantsTick = true;
	MakeTapToSkip();
	MakeHeader();
	for (int32 Slot = 0; Slot < FBoostOffer::SlotCount; ++Slot)
	{
		UPG2FrameBoost* Tile = UPG2FrameBoost::Create(this, Slot);
		Tile->BuyButton->OnReleased.AddWeakLambda(this, [this, Slot](UTWHUDButton*) { OnBoostClicked(Slot); });
		Tiles.Add(Tile);
	}
	RerollButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_reroll"), FString());
	RerollButton->ScaleWidthByHUDFactor();
	RerollButton->SetColor(PaletteSlate);
	RerollButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnRerollClicked(); });
	for (const TCHAR* Area :
		{TEXT("area_tile_boost_1"), TEXT("area_tile_boost_2"), TEXT("area_tile_boost_3"), TEXT("area_btn_reroll")})
	{
		UPG2ControlRectangle* Light = UPG2ControlRectangle::Create(this, Area, PaletteGold);
		Light->ScaleWidthByHUDFactor();
		Light->Alpha = 0.0f;
		Lights.Add(Light);
	}
	TimeCounter = UTWHUDTextBox::Create(this, TEXT("area_text_countdown_1"), FString(),
		{.Font = GetAssets()->FontHandle200, .Alignment = TBA_Centered, .Color = PaletteGold});
	Purse = UPG2ControlPurse::Create(this);
	for (int32 Slot = 0; Slot < FBoostOffer::SlotCount; ++Slot)
		TutorialArrows.Add(UPG2ControlTutorialArrow::Create(this));
	TutorialText = UPG2ControlTutorialText::Create(this);
}

void UPG2PanelBoosts::MakeHeader()
{
	// The boxer stays free; everything else stands on the other side.
	constexpr float Margin = 0.012f;
	UTWHUDTextBox* Header = UTWHUDTextBox::Create(this, TEXT("area_tile_boost_1"), GetText(TEXT("PICK A BOOST")),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	Header->ScaleWidthByHUDFactor();
	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.72f));
	const float Left = Header->GetPosition().X - Margin * Size.X;
	Shade->SetPosition({Left, 0.0f});
	Shade->SetSize({Size.X - Left, Size.Y});
	UTWHUDObject* Area = UTWHUDObject::Create(this, TEXT("area_header"));
	Header->SetPositionY(Area->GetPosition().Y);
	Header->SetSize({Header->GetSize().X, Area->GetSize().Y});
	Header->BringToFront();
}

void UPG2PanelBoosts::MakeTapToSkip()
{
	UTWHUDButton* Background = UTWHUDButton::Create(this);
	Background->Name = TEXT("BackgroundButton");
	Background->SetSize(Size);
	Background->bAnimateOnTouch = false;
	Background->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { PanelSkipStage0(); });
	UTWHUDButton* Button = UTWHUDButton::Create(this, TEXT("area_text_tap_to_continue"));
	Button->Name = TEXT("TapToSkipButton");
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { PanelSkipStage0(); });
	GetHUD()->AddTapAnywhere(Button);
	TapToSkipTextBox = UPG2ControlShadowText::Create(
		Button, NAME_None, GetText(TEXT("TAP TO SKIP")), GetAssets()->FontHandle72, TBA_Centered);
	TapToSkipTextBox->SetSize(Button->GetSize());
	Owner->TweenManager->AddTween(TapToSkipTextBox, TEXT("tap_to_skip"), &TapToSkipTextBox->Alpha, 1.0f, 0.2f,
		{.Duration = 0.7f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
}

// --- Showing it

void UPG2PanelBoosts::ShowFight(bool bShown) const
{
	if (UPG2IngameHUD* Display = GetNavigation()->IngameHUD)
		Display->bVisible = bShown;
}

void UPG2PanelBoosts::OnHide()
{
	ShowFight(true);
	EndLesson();
}

void UPG2PanelBoosts::OnShow()
{
	ShowFight(false);
	bBusy = false;
	TapToSkipTextBox->SetText(GetText(TEXT("TAP TO SKIP")));
	RerollCount = 0;
	Countdown = ChoiceSeconds;
	RoundIndex = GetFight() ? GetFight()->RoundIndex : 0;
	GetGameInstance()->GetControllerGameState()->SetValue(TEXT("LastBoughtBoost"), TEXT("None"));
	if (UPG2ControllerDevicePerformance* Performance = GetGameInstance()->GetControllerDevicePerformance())
		Performance->SendPerformanceAnalytics(TEXT("InagameTest"));
	for (UPG2FrameBoost* Tile : Tiles)
		Tile->BuyButton->Enable();
	RerollButton->Enable();
	RerollButton->SetActive(GetShop()->IsRerollActive(RoundIndex));
	Purse->Refresh(true);
	ChooseLesson();
	DrawOffer();
	ShowLesson();
	// Whoever goes on boxing after the bell hasn't seen the prices.
	FPayingTap::Note();
	ShownTime = FPayingTap::GetTime();
}

// --- The first times

void UPG2PanelBoosts::ChooseLesson()
{
	const UPG2ControllerFlexTutorials* Lessons = GetGameInstance()->GetControllerFlexTutorials();
	const int32 Next = GetPlayerProfile()->GetServerValue(EPlayerStep::BoostShopLessons);
	Lesson = ELesson::None;
	// The setting says how many there are.
	if (!Lessons || Next < 0 || Next >= Lessons->Tutorial_BoostShop || Next >= static_cast<int32>(ELesson::None))
		return;
	// Its button isn't there before every round.
	if (static_cast<ELesson>(Next) == ELesson::DealAnew && !RerollButton->bActive)
		return;
	Lesson = static_cast<ELesson>(Next);
	// What the trainer gives costs nothing only then.
	if (Lesson == ELesson::TakeOne)
		RoundIndex = 0;
	GetPlayerProfile()->SetServerValue(EPlayerStep::BoostShopLessons, Next + 1);
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::BoostShopLesson);
}

void UPG2PanelBoosts::ShowLesson()
{
	const UPG2ControllerFlexTutorials* Lessons = GetGameInstance()->GetControllerFlexTutorials();
	if (Lesson == ELesson::None || !Lessons)
		return;
	const bool bTakeOne = Lesson == ELesson::TakeOne;
	for (int32 Slot = 0; Slot < Tiles.Num() && bTakeOne; ++Slot)
	{
		if (Tiles[Slot]->bActive)
			TutorialArrows[Slot]->PointAt(Tiles[Slot]->GetArrowTarget(), ETutorialArrowSide::Left);
	}
	if (!bTakeOne)
		TutorialArrows[0]->PointAt(RerollButton, ETutorialArrowSide::Left);
	TutorialText->ShowAt(bTakeOne ? Lessons->Tutorial_BoostShop_Hints : Lessons->ResolveText(TEXT("HINT_BOOST_REROLL")),
		{0.24f, 0.74f}, {0.16f, 0.3f});
	TutorialText->SetTapHintVisible(false);
}

void UPG2PanelBoosts::EndLesson()
{
	Lesson = ELesson::None;
	for (UPG2ControlTutorialArrow* Arrow : TutorialArrows)
		Arrow->SetActive(false);
	TutorialText->SetActive(false);
}

TArray<FString> UPG2PanelBoosts::PickOffer() const
{
	if (!GetBoxer())
	{
		FOnScreenMessages::Get().Add(
			10.0f, FColor::Cyan, TEXT("UPG2FighterProfile::RandomizeBoosts      BoxerPlayer == nullptr"));
		return {};
	}
	const UPG2ControllerFlexTutorials* Lessons = GetGameInstance()->GetControllerFlexTutorials();
	if (Lesson != ELesson::TakeOne || !Lessons)
		return GetShop()->RandomizeBoosts(*GetBoxer(), RerollCount);
	TArray<FString> Known = Lessons->Tutorial_BoostShop_Available;
	const UPG2ControllerItems* Items = GetGameInstance()->GetControllerItems();
	Known.RemoveAll([Items](const FString& Boost) { return !Items->FindBoostByUID(Boost); });
	return Known.IsEmpty() ? GetShop()->RandomizeBoosts(*GetBoxer(), RerollCount) : Known;
}

void UPG2PanelBoosts::DrawOffer()
{
	const UPG2ControllerItems* Items = GetGameInstance()->GetControllerItems();
	const UPG2FighterProfile* Fighter = GetPlayerProfile()->GetCurrentFighter();
	Offered = PickOffer();
	for (int32 Slot = 0; Slot < Tiles.Num(); ++Slot)
	{
		const FBoost* Boost = Offered.IsValidIndex(Slot) ? Items->FindBoostByUID(Offered[Slot]) : nullptr;
		Tiles[Slot]->SetActive(Boost != nullptr);
		if (Boost)
			Tiles[Slot]->ShowBoost(*Boost,
				Fighter->Inventory.Boosts[UPG2ControllerBoostShop::GetBoostNumber(Boost->BoostUID)],
				GetShop()->GetBoostPrice(Boost->BoostUID, RoundIndex, RerollCount),
				GetShop()->GetBoostPriceCurrency(Boost->BoostUID, RoundIndex, RerollCount));
	}
	UpdateRerollButton();
}

bool UPG2PanelBoosts::IsRerollGiven() const
{
	const UPG2CustomModesManager* Modes = GetGameInstance()->GetCustomModesManager();
	const FCustomMode* Mode = Modes ? Modes->GetActiveMode() : nullptr;
	if (!Mode)
		return false;
	const auto& Chances = Mode->FreeBoostsChance;
	return *std::max_element(std::begin(Chances), std::end(Chances)) > FMath::FRand();
}

void UPG2PanelBoosts::UpdateRerollButton()
{
	RerollCurrency = GetShop()->GetRerollPriceCurrency(RoundIndex, RerollCount);
	const bool bFree = GetGameInstance()->IsOfflineMode() || Lesson == ELesson::DealAnew;
	BoostsRerollCost = bFree ? 0 : GetShop()->GetRerollPrice(RoundIndex, RerollCount);
	const FString Icon = TEXT("<icon_repeat> ");
	if (IsRerollGiven())
	{
		BoostsRerollCost = 0;
		return RerollButton->SetCaption(Icon + GetText(TEXT("FREE_REROLL")) + TEXT(" <icon_watch_ad>"));
	}
	if (BoostsRerollCost == 0)
		return RerollButton->SetCaption(Icon + GetText(TEXT("REROLL FREE")));
	RerollButton->SetCaption(Icon + GetText(TEXT("REROLL")) + TEXT(" ") + FString::FromInt(BoostsRerollCost) + TEXT(" ")
		+ FCurrencyLook::Find(RerollCurrency).SmallTag);
}

void UPG2PanelBoosts::Tick(float DeltaSeconds)
{
	TapToSkipTextBox->bVisible = !IsLineSilent();
	if (Countdown <= 0.0f || Owner->GetWorld()->IsPaused())
		return;
	// The other one has left, and no round comes any more.
	if (GetFight() && GetFight()->FightState == EFightState::FS_Summary)
	{
		Countdown = 0.0f;
		return GetNavigation()->CloseCurrentPanel();
	}
	Countdown -= DeltaSeconds;
	if (!bBusy)
		TimeCounter->SetText(FString::FromInt(FMath::CeilToInt(FMath::Max(Countdown, 0.0f))));
	if (Countdown > 0.0f)
		return;
	// Whoever was still reading is taught again before the next round.
	if (Lesson != ELesson::None)
		GetPlayerProfile()->SetServerValue(EPlayerStep::BoostShopLessons, static_cast<int32>(Lesson));
	GoOn();
}

// --- The choice

bool UPG2PanelBoosts::IsLineSilent() const
{
	return FNetDriver::IsSilentIn(*Owner->GetWorld());
}

bool UPG2PanelBoosts::Pay(int32 Price, ECurrencyType Currency, const FString& Reason)
{
	if (Price == 0 || GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Price, Currency, Reason))
		return true;
	Purse->Blink(Currency);
	return false;
}

void UPG2PanelBoosts::OnRerollClicked()
{
	if (bBusy || IsLineSilent() || !FPayingTap::IsMeantFor(ShownTime)
		|| !Pay(BoostsRerollCost, RerollCurrency, TEXT("BOOSTS REROLL")))
		return;
	if (BoostsRerollCost > 0)
	{
		GetPlayerProfile()->Save();
		GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::BoostsRerolled);
	}
	++RerollCount;
	// The next ones have another price, also after free ones.
	FPayingTap::Note();
	EndLesson();
	Purse->Refresh(false);
	DrawOffer();
	LightUpTiles();
}

void UPG2PanelBoosts::LightUpTiles()
{
	constexpr float GlowSeconds = 0.5f;
	for (UTWHUDObject* Light : Lights)
		Owner->TweenManager->AddOrReplaceTween(
			Light, TEXT("RerollAutogradient"), &Light->Alpha, 0.8f, 0.0f, {.Duration = GlowSeconds});
}

void UPG2PanelBoosts::OnBoostClicked(int32 Slot)
{
	if (bBusy || IsLineSilent() || !FPayingTap::IsMeantFor(ShownTime) || !GetBoxer() || !Offered.IsValidIndex(Slot))
		return;
	const FString BoostUID = Offered[Slot];
	UPG2FighterProfile* Fighter = GetPlayerProfile()->GetCurrentFighter();
	uint8& Owned = Fighter->Inventory.Boosts[UPG2ControllerBoostShop::GetBoostNumber(BoostUID)];
	if (Owned > 0)
		--Owned;
	else if (!Pay(GetShop()->GetBoostPrice(BoostUID, RoundIndex, RerollCount),
				 GetShop()->GetBoostPriceCurrency(BoostUID, RoundIndex, RerollCount), BoostUID))
		return;
	EndLesson();
	Fighter->RememberBoost(BoostUID);
	GetBoxer()->SelectBoost(BoostUID);
	GetGameInstance()->GetControllerGameState()->SetValue(TEXT("LastBoughtBoost"), BoostUID);
	Deeds::Tell(GetGameInstance(), EDeed::BoostChosen);
	InterfaceSound::Play(TEXT("CUE_usingBoost"));
	GetGameInstance()->GetControllerAnalyticsHelper()->OnBoostChosen(BoostUID);
	GetPlayerProfile()->Save();

	Purse->Refresh(false);
	for (UPG2FrameBoost* Tile : Tiles)
		Tile->BuyButton->Disable();
	RerollButton->Disable();
	bBusy = true;
	Countdown = FarewellSeconds;
}

void UPG2PanelBoosts::PanelSkipStage0()
{
	// Whoever still taps because the break was long hasn't seen the boosts.
	constexpr float FirstLook = 1.0f;
	if (bBusy || Countdown > ChoiceSeconds - FirstLook)
		return;
	if (!GetFight() || !GetFight()->IsPvP())
		return GoOn();
	// The other one chooses, too.
	TapToSkipTextBox->SetText(::GetText(TEXT("BOXER'SPRESENTATION"), TEXT("PREWAITING")));
	bBusy = true;
	Countdown = FarewellSeconds;
}

void UPG2PanelBoosts::GoOn()
{
	Countdown = 0.0f;
	GetNavigation()->CloseCurrentPanel();
	if (GetFight())
		GetFight()->RequestSkip();
}
