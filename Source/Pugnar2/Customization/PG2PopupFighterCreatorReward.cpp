#include "Customization/PG2PopupFighterCreatorReward.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("POPUPS"), Key);
}

void UPG2PopupFighterCreatorReward::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutPopupFinishedFirstStageReward(LayoutsArray);
	KeepTogether();
	UTWHUDObject* Frame = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack);
	UPG2MenuPanel::MakeTileFace(Frame);
	UTWHUDTextBox::Create(this, TEXT("area_text_header"), GetText(TEXT("POP REWARD")),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	UTWHUDTextBox::Create(this, TEXT("area_text_desc2"), GetText(TEXT("YOUR FIGHTER IS READY")),
		{.Font = Assets.FontHandle72, .Alignment = TBA_Centered});
	UTWHUDTextBox::Create(this, TEXT("area_text_desc3"), GetText(TEXT("CLAIM YOUR REWARD")),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Centered, .Color = PalettePaleGold});

	const UPG2FighterCreatorStatsManager* Creator =
		Owner->GetGameInstance<UPG2GameInstance>()->GetFighterCreatorStatsManager();
	const int32 Coins = Creator ? Creator->GetSettings().InitialCoins : 0;
	const int32 Gems = Creator ? Creator->GetSettings().InitialGems : 0;
	const bool bBoth = Coins > 0 && Gems > 0;
	if (Coins > 0)
		MakeReward(Frame, bBoth ? 0.3f : 0.5f, Coins, TEXT("IT_soft_currency"));
	if (Gems > 0)
		MakeReward(Frame, bBoth ? 0.7f : 0.5f, Gems, TEXT("IT_hard_currency"));

	UPG2ControlButtonRhomboid* Thanks =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_thanks"), GetText(TEXT("POP THANKS")));
	Thanks->AlignToX(this, 0.5f, 0.5f);
	Thanks->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Close(); });
}

void UPG2PopupFighterCreatorReward::MakeReward(UTWHUDObject* Frame, float CenterX, int32 Amount, const TCHAR* Icon)
{
	constexpr float TurnSeconds = 16.0f;
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Glow =
		UTWHUDImage::Create(Frame, TEXT("area_gold_glow"), Assets.GetImageId(TEXT("IT_background_splendor_small")));
	Glow->SetColor(PaletteGold);
	Glow->bUseRenderTransform = true;
	Glow->AlignToParent({CenterX, 0.46f}, {0.5f, 0.5f});
	Owner->TweenManager->AddTween(Glow, TEXT("LightsRotation"), &Glow->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	UTWHUDImage* Picture = UTWHUDImage::Create(Frame, TEXT("area_reward_icon"), Assets.GetImageId(Icon));
	Picture->AlignToParent({CenterX, 0.43f}, {0.5f, 0.5f});
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Frame, NAME_None, FormatThousands(Amount), {.Font = Assets.FontHandle100, .Alignment = TBA_Centered});
	Text->SetSize(Frame->GetSize() * FVector2D(0.4f, 0.12f));
	Text->AlignToParent({CenterX, 0.57f}, {0.5f, 0.5f});
}

void UPG2PopupFighterCreatorReward::OnShow()
{
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
}

void UPG2PopupFighterCreatorReward::Close()
{
	const UPG2GameEventsList& Events =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetControllerGameEvents()->GetEventsList();
	Dismiss();
	OnThanks.ExecuteIfBound();
	Events.SendNamePopupEvent();
}
