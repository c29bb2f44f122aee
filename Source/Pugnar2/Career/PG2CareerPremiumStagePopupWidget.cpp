#include "Career/PG2CareerPremiumStagePopupWidget.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Career/PG2NewCareer.h"
#include "Controls/RewardLook.h"
#include "Customization/BoxerPortrait.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "TWAudioStatics.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
constexpr int32 DefaultPrice = 50;
constexpr float FadeSeconds = 0.5f;

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

void ShowPicture(UPG2Image* Image, const FString& Item)
{
	if (Image)
		Image->ShowAtlasItem(Item);
}

void SetUpButton(UPG2RhomboidButtonWidget* Button, bool bShown, const FString& Caption)
{
	Show(Button, bShown);
	if (Button)
		Button->SetButtonText(Caption);
}

/** A premium boxer is a whole body. Null for anybody else. */
const FCustomizable* FindBody(const UPG2ControllerItems& Items, const FEventOpponent& Boxer)
{
	for (const FString& Item : Boxer.ItemIds)
	{
		if (const FCustomizable* Body = Items.FindItemInCategory(ECustomizableAppearanceType::ECAT_Body, Item))
			return Body;
	}
	return nullptr;
}
}

UPG2CareerPremiumStagePopupWidget* UPG2CareerPremiumStagePopupWidget::Open(
	APG2HUD& HUD, int32 Chapter, int32 Stage, ECareerPremiumStagePopupMode Mode)
{
	const UPG2ControllerCareerWidgets* Widgets = HUD.GetGameInstance<UPG2GameInstance>()->GetControllerCareerWidgets();
	auto* Popup = Make<UPG2CareerPremiumStagePopupWidget>(&HUD, Widgets->CareerPremiuStagePopupWidgetClass);
	if (!Popup)
		return nullptr;
	Popup->SetUp(Chapter, Stage, Mode);
	Popup->Present();
	return Popup;
}

void UPG2CareerPremiumStagePopupWidget::SetUp(int32 InChapter, int32 InStage, ECareerPremiumStagePopupMode Mode)
{
	Chapter = InChapter;
	Stage = InStage;
	const bool bBuy = Mode == ECareerPremiumStagePopupMode::ECPSPM_BUY_ACCESS;
	bOnSale = bBuy;
	// An event that comes up above him may lead elsewhere.
	bMustBeAnswered = !bBuy;
	SetUpButton(AccessButtonRef, bBuy, GetText(TEXT("CAREER"), TEXT("POPUP_BUY_ACCESS")));
	SetUpButton(RhomboidButtonClaimRef, !bBuy, GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")));
	Show(PriceRef, bBuy);
	OnClick(AccessButtonRef, &UPG2CareerPremiumStagePopupWidget::ButtonAccessClicked);
	OnClick(RhomboidButtonClaimRef, &UPG2CareerPremiumStagePopupWidget::ButtonCloseClicked);
	OnClick(CloseButtonRef, &UPG2CareerPremiumStagePopupWidget::ButtonCloseClicked);

	const UPG2GameInstance& Game = *GetPG2GameInstance();
	const UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	const FCareerStageSettings& Settings = Career.GetStageInfo(Chapter, Stage);
	const TArray<FEventOpponent>& Boxers = Settings.Tiers[MainTier].Opponents;
	// Of the boxer who has been won, only the name counts, and it stands below.
	SetText(StageNameRef, Settings.StageTag);
	Show(StageNameRef, bBuy || Boxers.IsEmpty());
	ShowPicture(BackgroundImageRef, Career.GetNewCareerManager()->GetStageBackground(Chapter, Stage));
	if (!Boxers.IsEmpty())
		ShowBoxer(Boxers[0], !bBuy);

	const TArray<int32> Prices =
		FPG2PlayerParameters(Game).GetInts(TEXT("PremiumStagesEntryCost"), TEXT("30, 50, 70, 90, 110"));
	Price = Prices.IsValidIndex(Chapter) ? Prices[Chapter] : DefaultPrice;
	SetText(PriceValueRef, FString::FromInt(Price));
	StartJingle();
	if (bBuy)
		ShowLesson();
}

void UPG2CareerPremiumStagePopupWidget::StartJingle()
{
	constexpr const TCHAR* Places[] = {TEXT("CUE_Premium_Stage_1_Amazon_Jungle"),
		TEXT("CUE_Premium_Stage_2_Australian_Aboriginal"), TEXT("CUE_Premium_Stage_3_Himalayan"),
		TEXT("CUE_Premium_Stage_4_Ancient_Forest"), TEXT("CUE_Premium_Stage_5_Indian_Prairie")};
	constexpr float Seconds = 18.0f, FarAway = 0.1f;
	Jingle = InterfaceSound::Find(Places[Chapter % static_cast<int32>(std::size(Places))]);
	if (!Jingle)
		return;
	MusicVolume = UTWAudioStatics::GetMusicVolume(EVolumeClass::VolumeMusic);
	UTWAudioStatics::SetMusicVolume(EVolumeClass::VolumeMusic, FarAway * MusicVolume);
	GetHUD()->FadeOutAllSounds(FadeSeconds, true, false, FarAway);
	// It is music, though it is played as a sound.
	GetHUD()->PlayUISound(Jingle, 0.0f, MusicVolume);
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		JingleTimer, this, &UPG2CareerPremiumStagePopupWidget::StopJingle, Seconds);
}

void UPG2CareerPremiumStagePopupWidget::StopJingle()
{
	USoundBase* Playing = std::exchange(Jingle, nullptr);
	if (!Playing)
		return;
	GetPG2GameInstance()->GetTimerManager().ClearTimer(JingleTimer);
	UTWAudioStatics::SetMusicVolume(EVolumeClass::VolumeMusic, MusicVolume);
	if (GetHUD())
		GetHUD()->StopUISound(Playing, FadeSeconds);
}

void UPG2CareerPremiumStagePopupWidget::NativeDestruct()
{
	StopJingle();
	Super::NativeDestruct();
}

void UPG2CareerPremiumStagePopupWidget::ShowLesson()
{
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	if (!TutorialLayerRef || !TutorialLayerRef->ButtonAllRef || Game.IsOfflineMode()
		|| !Game.GetControllerCareer()->GetNewCareerManager()->IsNewCampaignTutorialEnabled()
		|| Game.GetPlayerProfile()->GetServerValue(EPlayerStep::PremiumStageLesson) > 1)
		return;
	TutorialLayerRef->ShowOverScreen(*this, GetText(TEXT("CAREER"), TEXT("NEWCAREER_TUTORIAL_ROAD_IN_JUNGLE")));
	TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
	OnClick(TutorialLayerRef->ButtonAllRef, &UPG2CareerPremiumStagePopupWidget::ButtonTutorialClicked);
}

void UPG2CareerPremiumStagePopupWidget::ButtonTutorialClicked()
{
	TutorialLayerRef->HideTutorialHighlights();
	GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(EPlayerStep::PremiumStageLesson, 2);
}

void UPG2CareerPremiumStagePopupWidget::ShowBoxer(const FEventOpponent& Boxer, bool bClaimed)
{
	SetText(BoxerNameRef, Boxer.DisplayName);
	if (BoxerImageRef)
		BoxerPortrait::Show(*BoxerImageRef, Boxer, UPG2CareerMenuStageOpponentTileWidget::GetPortrait(Boxer));
	const FString Character = Boxer.DisplayName.ToLower();
	const FString Everybody = GetText(TEXT("CAREER"), TEXT("POPUP_PREMIUM_BOXER_INFO"));
	SetText(StageDescriptionRef,
		bClaimed ? GetText(TEXT("CAREER"), TEXT("POPUP_PREMIUM_BOXER_CLAIM_INFO"))
				 : FText::FromKey(TEXT("SKINS"), Character + TEXT("_premium_popup_desc"), Everybody).ToString());

	const UPG2ControllerItems* Items = GetPG2GameInstance()->GetControllerItems();
	const FCustomizable* Body = Items ? FindBody(*Items, Boxer) : nullptr;
	if (Body && !bClaimed)
		ShowOtherPrize(*Body);
	const FCustomizableSet* Set =
		Body && !Body->SetUID.IsEmpty() ? Items->FindCustomizableSet(Body->SetUID[0]) : nullptr;
	const struct
	{
		const TCHAR* Picture;
		/** Of the character's own thing. */
		const TCHAR* End;
		UPG2Image* Image;
		UPG2Image* Icon;
		UPG2TextBlock* Value;
	} Parts[] = {
		{TEXT("IT_icon_gloves"), TEXT("gloves"), BoxerGlovesImageRef, BoxerGlovesStatIconImageRef,
			BoxerGlovesStatsValueRef},
		{TEXT("IT_icon_pants"), TEXT("pants"), BoxerPantsImageRef, BoxerPantsStatIconImageRef, BoxerPantsStatsValueRef},
		{TEXT("IT_icon_shoes"), TEXT("shoes"), BoxerShoesImageRef, BoxerShoesStatIconImageRef, BoxerShoesStatsValueRef},
	};
	for (int32 Index = 0; Index < FCustomizableSet::ItemCount; ++Index)
	{
		const auto& Part = Parts[Index];
		const FCustomizable* Item = Set ? Set->Items[Index] : nullptr;
		Show(Part.Image, Item != nullptr);
		Show(Part.Icon, Item != nullptr);
		Show(Part.Value, Item != nullptr);
		if (!Item)
			continue;
		const FString Own = FString::Printf(TEXT("IT_%s_%s"), *Character, Part.End);
		ShowPicture(Part.Image, UPG2HUDAssets::Get()->GetImageId(*Own) != 0 ? Own : FString(Part.Picture));
		ShowPicture(Part.Icon, GetStatIconName(Item->GetMainStat()));
		SetText(Part.Value, FString::Printf(TEXT("+%d"), Item->GetStatBonusAtLevel(Item->GetMainStat(), 0)));
	}
}

void UPG2CareerPremiumStagePopupWidget::ShowOtherPrize(const FCustomizable& Body)
{
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	const FString Boxer = TEXT("Item ") + Body.ItemUID, Prize = ChooseReward(Game, Boxer);
	if (Prize == Boxer)
		return;
	SetText(StageDescriptionRef,
		GetText(TEXT("CAREER"), TEXT("POPUP_PREMIUM_BOXER_OWNED_INFO"))
			.Replace(TEXT("<X>"), *FRewardLook::Find(Prize).GetCountedTitle()));
}

void UPG2CareerPremiumStagePopupWidget::Report(const TCHAR* Decision) const
{
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(TEXT("popup_careerPremiumStageEnter"),
		{.Texts = {{TEXT("decision"), Decision}, {TEXT("priceType"), TEXT("HC")}},
			.Integers = {{TEXT("price"), Price}, {TEXT("chapter"), Chapter}}});
}

void UPG2CareerPremiumStagePopupWidget::ButtonCloseClicked()
{
	if (bOnSale)
		Report(TEXT("exit"));
	Dismiss();
}

void UPG2CareerPremiumStagePopupWidget::OnProfileReplaced()
{
	// Nobody pays twice for a way in.
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	const int32 Place = Game.GetControllerCareer()->GetNewCareerManager()->GetPremiumStagePlace(Chapter);
	if (bOnSale && Game.GetPlayerProfile()->IsSideEventUnlocked(Place))
		Dismiss();
}

void UPG2CareerPremiumStagePopupWidget::ButtonAccessClicked()
{
	UPG2PlayerProfileManager* Purse = GetHUD()->GetPlayerProfileManager();
	const FSimpleDelegate Bought = OnAccessBought;
	// The menu tells by itself what is missing, once there is room for it.
	Dismiss();
	if (!Purse->SpendCurrencyWithEvent(Price, ECurrencyType::ECT_Gems, TEXT("Premium Stage Entry for HC")))
		return;
	Report(TEXT("fight"));
	UPG2PlayerProfile* Profile = Purse->GetPlayerProfile();
	Profile->SetSideEventUnlocked(
		GetPG2GameInstance()->GetControllerCareer()->GetNewCareerManager()->GetPremiumStagePlace(Chapter), true);
	Profile->Save();
	Bought.ExecuteIfBound();
}
