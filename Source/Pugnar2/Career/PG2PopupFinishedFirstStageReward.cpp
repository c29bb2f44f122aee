#include "Career/PG2PopupFinishedFirstStageReward.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2PanelFireworks.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2ControllerMenuTutorial.h"

static constexpr uint8 RewardTaken = 2;

void UPG2PopupFinishedFirstStageReward::OpenIfEarned(APG2HUD& HUD)
{
	const UPG2GameInstance* Game = HUD.GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerCareer* Career = Game->GetControllerCareer();
	const UPG2ControllerMenuTutorial* Lessons = Game->GetMenuTutorialController();
	if (!Career || !Lessons || !Career->GetNewCareerManager()->IsStageWon(0, 0)
		|| Career->GetTotalStars() < Lessons->StarsNeededToShowTutorialFinishedPopup
		|| Career->GetCurrentFighter()->Career.FirstStageReward == RewardTaken
		|| HUD.GetPopupController()->IsPopupOfClassShown(StaticClass()))
		return;
	UPG2PopupFinishedFirstStageReward* Popup = Make<UPG2PopupFinishedFirstStageReward>(HUD.GetPopupController());
	HUD.GetPopupController()->PresentPopup(Popup);
}

APG2HUD* UPG2PopupFinishedFirstStageReward::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

int32 UPG2PopupFinishedFirstStageReward::GetReward() const
{
	return Owner->GetGameInstance<UPG2GameInstance>()->GetMenuTutorialController()->TutorialFinishedRewardAmount;
}

void UPG2PopupFinishedFirstStageReward::Init(UTWHUDObject* NewParent)
{
	constexpr float TurnSeconds = 16.0f;
	Super::Init(NewParent);
	// Its two buttons are the only way out.
	bClosableByBack = false;
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutPopupFinishedFirstStageReward(LayoutsArray);
	KeepTogether();
	// Nothing of the map shines through.
	UPG2MenuPanel::MakeTileFace(UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack));

	UTWHUDImage* Glow =
		UTWHUDImage::Create(this, TEXT("area_gold_glow"), Assets.GetImageId(TEXT("IT_background_splendor_small")));
	Glow->SetColor(PaletteGold);
	Glow->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Glow, TEXT("LightsRotation1"), &Glow->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	for (const bool bRight : {false, true})
	{
		UTWHUDImage* Laurel = UTWHUDImage::Create(this, bRight ? TEXT("area_laur_icon1_r") : TEXT("area_laur_icon1_l"),
			Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold")));
		Laurel->bFlipX = !bRight;
	}
	UTWHUDImage::Create(this, TEXT("area_reward_icon"), Assets.GetImageId(TEXT("IT_hard_currency")));
	MakeTexts();

	UPG2ControlButtonRhomboid* Claim =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_thanks"), GetText(TEXT("LOTTERY"), TEXT("CLAIM")));
	Claim->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ClaimClicked(); });
	UPG2ControlButtonRhomboid* Double = UPG2ControlButtonRhomboid::Create(
		this, TEXT("area_btn_tutorial"), GetText(TEXT("POPUP BUTTON"), TEXT("POP_BUTTON")) + TEXT(" <icon_watch_ad>"));
	Double->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { DoubleClicked(); });
	Double->SetActive(
		Owner->GetGameInstance<UPG2GameInstance>()->GetFighterCreatorStatsManager()->GetSettings().EnableAd);
	if (!Double->bActive)
		Claim->AlignToX(this, 0.5f, 0.5f);
}

void UPG2PopupFinishedFirstStageReward::MakeTexts()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDTextBox::Create(this, TEXT("area_text_header"), GetText(TEXT("POPUPS"), TEXT("POP REWARD")),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	const UPG2NewCareer& Career =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetControllerCareer()->GetNewCareerManager();
	// It speaks of a way that this career doesn't have.
	UTWHUDTextBox::Create(this, TEXT("area_text_desc2"), GetText(TEXT("POPUPS"), TEXT("TUT_REW")),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Centered})
		->SetActive(!Career.IsNewCareerEnabled());
	UTWHUDTextBox::Create(this, TEXT("area_text_desc3"), GetText(TEXT("POPUPS"), TEXT("TUT_REW1")),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Centered, .Color = PalettePaleGold});
	UTWHUDTextBox::Create(this, TEXT("area_text_value_of_points"), FString::FromInt(GetReward()),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Right | TBA_Middle});
}

void UPG2PopupFinishedFirstStageReward::OnShow()
{
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
	UPG2PanelFireworks::Celebrate(*Owner);
}

void UPG2PopupFinishedFirstStageReward::ClaimClicked()
{
	Claim(TEXT("Claim"));
}

void UPG2PopupFinishedFirstStageReward::DoubleClicked()
{
	Claim(TEXT("DoubleReward"));
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAnalytics()->HandleRateUsAction(
		1, FString::Printf(TEXT("ad:rewardedvideo : %dd"), GetReward()));
}

void UPG2PopupFinishedFirstStageReward::Claim(const TCHAR* Decision)
{
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAnalytics()->LogEvent(
		TEXT("popup.tutorialDouble"), {.Texts = {{TEXT("Decision"), Decision}}});
	UPG2PlayerProfileManager* Purse = GetHUD()->GetPlayerProfileManager();
	UPG2PlayerProfile* Profile = Purse->GetPlayerProfile();
	uint8& State = Profile->GetCurrentFighter()->Career.FirstStageReward;
	if (State != RewardTaken)
	{
		State = RewardTaken;
		Purse->AddCurrency(GetReward(), ECurrencyType::ECT_Gems, true, TEXT("TutorialDouble"));
		Profile->SetServerValue(EPlayerStep::FirstStageReward, 1);
	}
	Dismiss();
}
