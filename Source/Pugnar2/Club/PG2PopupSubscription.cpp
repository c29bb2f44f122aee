#include "Club/PG2PopupSubscription.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTimer.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Popups/PopupReport.h"
#include "RemoteConfig/ConfigSection.h"
#include "Store/PG2ControllerStore.h"
#include "Store/SubscriptionTexts.h"

namespace
{
const TCHAR* const Section = TEXT("Subscription.Config");
const TCHAR* const PeriodNames[] = {TEXT("Weekly"), TEXT("Monthly"), TEXT("Yearly")};
}

UPG2PopupSubscription* UPG2PopupSubscription::Create(UTWHUDObject* Parent, int32 Group, const FString& Where)
{
	UPG2PopupSubscription* Popup = NewObject<UPG2PopupSubscription>();
	Popup->Where = Where;
	Popup->Init(Parent, Group);
	return Popup;
}

UPG2ControllerStore& UPG2PopupSubscription::GetStore() const
{
	return *GetGame().GetControllerStore();
}

const FStoreSubscriptionConfig& UPG2PopupSubscription::GetConfig() const
{
	return GetStore().GetSubscriptionConfig(GroupType);
}

void UPG2PopupSubscription::Init(UTWHUDObject* NewParent, int32 Group)
{
	Super::Init(NewParent);
	bFullScreen = true;
	GroupType = Group;
	bOwned = GetStore().IsSubscriptionActive(GroupType) || GetConfig().bDebugClaim;
	ReadLayoutStyle();
	if (LayoutNumber == 0)
		GetAssets().AppendLayoutPopupSubscriptionIntroductory(LayoutsArray);
	else
		GetAssets().AppendLayoutPopupSubscriptionFreeTrial(LayoutsArray);
	MakeBackground();
	MakeCorners();
	KeepTogether();
	MakeLogo();
	ContentList = UTWHUDObject::Create(this, ResolveSideAreaName(TEXT("area_content_list[SIDE]")));
	if (bOwned)
	{
		MakeMemberList();
		MakeClaimButton();
		return;
	}

	GetStore().OpenSubscriptionBonus();
	MakeLimitedBonus();
	MakeContentList();
	PlanList = UTWHUDObject::Create(this, TEXT("area_subscription_list"));
	for (int32 Period = 0; Period < GetArrayCount(PeriodNames); ++Period)
		MakeTile(Period);
	MakeBottom();
	ArrangePlanTiles();
	ShowPrices();
	GetStore().OnPricesReceived.AddUObject(this, &UPG2PopupSubscription::ShowPrices);
	GetStore().OnPurchaseResult.AddUObject(this, &UPG2PopupSubscription::OnPurchaseResult);
}

// --- What it looks like

bool UPG2PopupSubscription::ParseColor(const FString& Text, FLinearColor& Colour)
{
	TArray<FString> Parts;
	if (Text.ParseIntoArray(Parts, TEXT(",")) != 4)
		return false;
	const auto GetPart = [&Parts](int32 Index) { return static_cast<uint8>(FCString::Atoi(*Parts[Index])); };
	Colour = FColor(GetPart(0), GetPart(1), GetPart(2), GetPart(3)).ReinterpretAsLinear();
	return true;
}

void UPG2PopupSubscription::ReadLayoutStyle()
{
	const FColor Ice(129, 254, 249, 100), Silver(231, 232, 233, 100), Night(0, 16, 45, 100);
	const FConfigSection Settings(*GetGame().GetControllerOnlineSettings(), Section);
	LayoutNumber = bOwned ? 0 : Settings.GetInt(TEXT("SubscriptionLayout"));
	Color1 = Color2 = FLinearColor(0.0f, 0.0f, 0.0f, 0.4f);
	if (LayoutNumber >= 1 && LayoutNumber <= 3)
	{
		Color1 = (LayoutNumber == 3 ? Silver : Ice).ReinterpretAsLinear();
		Color2 = Night.ReinterpretAsLinear();
		const int32 Side = Settings.GetInt(TEXT("SubscriptionLayoutSide"), INDEX_NONE);
		bLeftSide = Side >= 0 ? Side == 0 : LayoutNumber == 1;
	}
	const FString Prefix = bOwned ? TEXT("Reward") : FString::Printf(TEXT("Layout_%d"), LayoutNumber);
	ParseColor(Settings.GetString(Prefix + TEXT("_Color1")), Color1);
	ParseColor(Settings.GetString(Prefix + TEXT("_Color2")), Color2);
}

FName UPG2PopupSubscription::ResolveSideAreaName(const FString& Name) const
{
	const TCHAR* const Side = LayoutNumber == 0 ? TEXT("") : bLeftSide ? TEXT("_L") : TEXT("_R");
	return *Name.Replace(TEXT("[SIDE]"), Side);
}

void UPG2PopupSubscription::MakeBackground()
{
	// What is behind the popup would only disturb it.
	MakeImage(this, NAME_None, TEXT("IT_Tournaments_BG"))->SetSize(Size);
	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(this, NAME_None, Color1);
	Shade->SetSize(Size);
	const int32 Gradient = bOwned
		? GetGame().GetControllerOnlineSettings()->GetInt(TEXT("Reward_Layout"), Section, LayoutNumber)
		: LayoutNumber;
	if (Gradient != 0)
		Shade->SetHorizontalGradient(Color1, Color2);
	else
		Shade->SetVerticalGradient(Color2, Color1);
}

void UPG2PopupSubscription::MakeCorners()
{
	MakeNoAdsRibbon();
	// Members claim what they get.
	if (!bOwned)
		MakeCross(this, TEXT("img_icon_x_tap_area"), LayoutNumber == 0 ? TEXT("img_icon_x") : TEXT("icon_x"),
			[this] { Leave(); });
}

void UPG2PopupSubscription::MakeLogo()
{
	const bool bClassic = LayoutNumber == 0;
	if (bClassic)
		MakeImage(this, TEXT("area_tournaments_gold_glow_icon_1"), TEXT("IT_Tournaments_gold_glow"));
	if (LayoutNumber == 1)
		MakeImage(this, ResolveSideAreaName(TEXT("area_bg_gold_glow[SIDE]")), TEXT("IT_bg_gold_glow"))->bFlipX =
			!bLeftSide;
	UTWHUDImage* Boxer = MakeImage(this, ResolveSideAreaName(TEXT("area_skeleton_skin_icon[SIDE]")));
	Boxer->SetImageIndex(GetAssets().GetImageId(TEXT("IT_Subscription_sceleton_boxer")), false, true);
	Boxer->bFlipX = !bClassic && bLeftSide;
	UTWHUDObject* Logo = UTWHUDObject::Create(this, TEXT("area_boxing_club_logo_center"));
	MakeImage(Logo, TEXT("area_tournaments_gold_glow_icon_2"), TEXT("IT_Tournaments_gold_glow"));
	MakeImage(Logo, TEXT("area_boxing_club_logo_icon"))
		->SetImageIndex(GetAssets().GetImageId(TEXT("IT_boxing_club_logo")), false, true);
	MakeText(Logo, TEXT("area_boxing_club_text_icon"), SubscriptionTexts::Get(TEXT("BOXING_CLUB")),
		GetAssets().FontHandle100, PaletteLightOrange, TBA_Left | TBA_Middle);
	MakeText(Logo, TEXT("area_text_membership"), SubscriptionTexts::Get(TEXT("TEXT_MEMBERSHIP")),
		GetAssets().FontHandle52, PaletteWhite, TBA_Left | TBA_Top);
}

void UPG2PopupSubscription::MakeLimitedBonus()
{
	BonusGroup = UTWHUDObject::Create(this, ResolveSideAreaName(TEXT("area_limited_bonus[SIDE]")));
	MakeImage(BonusGroup, ResolveSideAreaName(TEXT("area_limited_bonus[SIDE]")), TEXT("IT_Tournaments_gold_glow"))
		->Alpha = 0.4f;
	MakeImage(
		BonusGroup, ResolveSideAreaName(TEXT("area_gold_ring_icon_limited_bonus[SIDE]")), TEXT("IT_gold_ring_icon"));
	MakeText(BonusGroup, ResolveSideAreaName(TEXT("area_text_limited_bonus[SIDE]")),
		SubscriptionTexts::Get(TEXT("LIMITED_BONUS")), GetAssets().FontHandle32, PaletteLightOrange, TBA_Centered);
	BonusValueText = MakeText(BonusGroup, ResolveSideAreaName(TEXT("area_text_value_of_rewards[SIDE]")), FString(),
		GetAssets().FontHandle52, PaletteWhite);
	BonusTimer = UPG2ControlTimer::Create(BonusGroup, ResolveSideAreaName(TEXT("area_clock_limited_bonus[SIDE]")),
		PalettePaleGold, true, TBA_Centered, 0.0f);
	BonusTimer->bShowClockIcon = false;
	// Below the ring, where it can be read.
	BonusTimer->SetPositionY(BonusTimer->GetPosition().Y + BonusTimer->GetSize().Y);
	BonusTimer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { BonusGroup->SetActive(false); });
}

UTWHUDTextBox* UPG2PopupSubscription::MakeContentLine(const FString& Area, const FString& Text) const
{
	return MakeText(
		ContentList, ResolveSideAreaName(Area), Text, GetAssets().FontHandle40, PaletteWhite, TBA_Left | TBA_Middle);
}

void UPG2PopupSubscription::MakeDot(const FString& Area) const
{
	UTWHUDImage* Dot = MakeImage(ContentList, ResolveSideAreaName(Area), TEXT("IT_white_dot"));
	Dot->SetImageScale(0.45f);
	Dot->SetColor(PaletteGold);
}

FString UPG2PopupSubscription::GetBonusLine() const
{
	const bool bClassic = LayoutNumber == 0;
	return SubscriptionTexts::Get(TEXT("TEXT_X_MORE_AND"))
		.Replace(TEXT("<X>"), *FString::FromInt(GetConfig().RewardXPandCoinsPercentageBonus))
		.Replace(TEXT("<COINS>"), bClassic ? TEXT(" <coins> ") : TEXT(" <small_coin> "))
		.Replace(TEXT("<XP>"), bClassic ? TEXT(" <subscription_xp> ") : TEXT(" <subscription_xp_70p> "));
}

void UPG2PopupSubscription::MakeContentList()
{
	constexpr int32 DotCount = 6;
	const FString Line = TEXT("area_text_subscription_content[SIDE]_");
	for (const auto& [Area, Key] : {std::pair(TEXT("area_text_exclusive[SIDE]_1"), TEXT("TEXT_EXCLUSIVE")),
			 std::pair(TEXT("area_text_daily[SIDE]_1"), TEXT("TEXT_DAILY"))})
		MakeText(ContentList, ResolveSideAreaName(Area), SubscriptionTexts::Get(Key), GetAssets().FontHandle52,
			PaletteLightOrange, TBA_Left | TBA_Middle);
	MakeContentLine(Line + TEXT("1"), SubscriptionTexts::Get(TEXT("TEXT_EXCL_SKEL")));
	MakeContentLine(Line + TEXT("2"),
		(LayoutNumber == 0 ? TEXT("<no_ads8> ") : TEXT("<no_ads6> ")) + SubscriptionTexts::Get(TEXT("TEXT_NO_ADS")));
	MakeContentLine(Line + TEXT("3"), GetBonusLine());
	VipLine = MakeContentLine(Line + TEXT("4"), FString());
	DiamondsLine = MakeContentLine(Line + TEXT("5"), FString());
	CardsLine = MakeContentLine(Line + TEXT("6"), FString());
	for (int32 Number = 1; Number <= DotCount; ++Number)
		MakeDot(TEXT("area_white_dot_icon[SIDE]_") + FString::FromInt(Number));
}

void UPG2PopupSubscription::MakeMemberList()
{
	UTWHUDImage* Treasure = MakeImage(this, TEXT("area_subscription_list"));
	Treasure->SetImageIndex(GetAssets().GetImageId(TEXT("IT_hc_big")), false, true);
	const FString Line = TEXT("area_text_subscription_content_daily_");
	const FStoreSubscriptionConfig& Config = GetConfig();
	const FString Lines[] = {FString::Printf(TEXT("%d <diamond_store>"), Config.RewardDiamondsCount),
		FString::Printf(TEXT("%d <coins>"), Config.RewardCoinsCount),
		FString::Printf(TEXT("%d <subscription_cards>"), Config.RewardCardsCount),
		SubscriptionTexts::Get(TEXT("TEXT_ALSO_IN_PCKG")), SubscriptionTexts::Get(TEXT("TEXT_EXCL_SKEL")),
		TEXT("<no_ads8> ") + SubscriptionTexts::Get(TEXT("TEXT_NO_ADS")), GetBonusLine()};
	constexpr int32 Caption = 4;
	for (int32 Number = 1; Number <= GetArrayCount(Lines); ++Number)
	{
		UTWHUDTextBox* Text = MakeContentLine(Line + FString::FromInt(Number), Lines[Number - 1]);
		if (Number == Caption)
			Text->SetTextColor(PaletteLightOrange);
		else
			MakeDot(TEXT("area_white_dot_icon_daily_") + FString::FromInt(Number));
	}
	UPG2ControlRectangle::Create(ContentList, TEXT("area_whire_line_daily"), PaletteGold)
		->SetHorizontalGradient(PaletteGold, FLinearColor(1.0f, 1.0f, 1.0f, 0.0f));
}

void UPG2PopupSubscription::MakeClaimButton()
{
	const bool bCanClaim = GetStore().CanClaimSubscriptionReward(GroupType);
	UPG2ControlButtonRhomboid* Claim = MakeButton(this, TEXT("area_btn_claim"),
		GetText(TEXT("LOTTERY"), TEXT("CLAIM")).ToUpper(), PaletteOrange, [this] { ClaimDailyReward(); });
	if (bCanClaim)
		return;
	Claim->SetCaption(GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")));
	const int32 Left = GetStore().GetSecondsToNextReward();
	if (Left == 0)
		return;
	UPG2ControlTimer* Timer = UPG2ControlTimer::Create(
		this, TEXT("area_btn_claim"), PalettePaleGold, true, TBA_Centered, static_cast<float>(Left));
	Timer->SetPositionY(Timer->GetPosition().Y - 1.1f * Timer->GetSize().Y);
}

void UPG2PopupSubscription::MakeBottom()
{
	const bool bClassic = LayoutNumber == 0;
	LegalText = MakeText(this, bClassic ? TEXT("area_text_tiny_descrption") : TEXT("area_text_tiny_description"),
		FString(), GetAssets().FontHandle32, PaletteGrey70);
	MakeButton(this, TEXT("area_btn_Terms_of_services"), SubscriptionTexts::Get(TEXT("ToS_PP")), PaletteSlate,
		[this] { SubscriptionTexts::OpenTerms(GetGame()); });
}

// --- Buying and claiming

void UPG2PopupSubscription::Buy(int32 Period)
{
	if (bPurchasePending || GetStore().IsPurchaseRunning())
		return;
	SetPurchasePending(true);
	GetStore().BuySubscriptionByType(PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period));
}

void UPG2PopupSubscription::SetPurchasePending(bool bPending)
{
	bPurchasePending = bPending;
	for (const FSubscriptionTile& Tile : Tiles)
	{
		if (bPending)
			Tile.StartButton->Disable();
		else
			Tile.StartButton->Enable();
	}
}

void UPG2PopupSubscription::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	const int32 Type = PG2StoreSubscriptions::ParseProduct(Purchase.ProductId).Type;
	if (!IsStoreSuccess(Result) || PG2StoreSubscriptions::GetGroupOfType(Type) != GroupType)
		return SetPurchasePending(false);
	for (int32 Period = 0; Period < GetArrayCount(PeriodNames); ++Period)
	{
		if (Type == PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period))
			SendDecisionEvent(FString(TEXT("Purchase")) + PeriodNames[Period]);
	}
	// Who was a member before waits for his day.
	if (bRestored)
		Leave();
	else
		ClaimDailyReward(true);
}

void UPG2PopupSubscription::ClaimDailyReward(bool bNewMember)
{
	const FStoreSubscriptionConfig& Config = GetConfig();
	const FString Cards = FString::FromInt(Config.RewardCardsCount);
	GetStore().ClaimSubscriptionReward(GroupType,
		{TEXT("Coins ") + FString::FromInt(Config.RewardCoinsCount),
			TEXT("Diamonds ") + FString::FromInt(Config.RewardDiamondsCount), TEXT("BronzeTicket ") + Cards,
			TEXT("GoldTicket ") + Cards},
		bNewMember);
	Leave();
}

void UPG2PopupSubscription::SendDecisionEvent(const FString& Decision)
{
	PopupReport::SendDecision(GetGame(), TEXT("popup.subscriptionOffer"), Decision, Where);
	bDecisionSent = true;
}

void UPG2PopupSubscription::OnCloseRequested()
{
	if (bPurchasePending)
		return;
	if (bOwned)
		ClaimDailyReward();
	else
		Leave();
}

void UPG2PopupSubscription::Leave()
{
	if (!bOwned && !bDecisionSent)
		SendDecisionEvent(TEXT("Exit"));
	Dismiss();
}

void UPG2PopupSubscription::OnHide()
{
	Super::OnHide();
	GetStore().OnPricesReceived.RemoveAll(this);
	GetStore().OnPurchaseResult.RemoveAll(this);
}
