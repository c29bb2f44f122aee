#include "Gym/PG2PanelTrainingMinigameChallengeStarsHUD.h"

#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "Controls/RewardLook.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameTraining.h"
#include "Training/PG2TrainingMinigameChallenge.h"

void UPG2PanelTrainingMinigameChallengeStarsHUD::Build()
{
	GetAssets()->AppendLayoutPanelTrainingMinigameHUD(LayoutsArray);
	ProgressBar = UPG2ControlFillBar::Create(this, TEXT("area_challenge_progress_bar"), true);
	ProgressBar->ScaleWidthByHUDFactor();
	Ground = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.7f));
	for (int32 Star = 1; Star <= UPG2TrainingMinigameChallenge::StarCount; ++Star)
	{
		UTWHUDImage::Create(this, FName(FString::Printf(TEXT("star_gold_small_empty_%d"), Star)));
		FullStars.Add(UTWHUDImage::Create(this, FName(FString::Printf(TEXT("star_gold_small_full_%d"), Star))));
		FullStars.Last()->bUseRenderTransform = true;
		FullStars.Last()->bVisible = false;
	}
	PrizeText = UPG2ControlShadowText::Create(this, TEXT("area_text_challange_prize"), FString(),
		GetAssets()->FontHandle52, TBA_Left | TBA_Middle, PaletteGold);
	// The stars stand where the text would begin.
	PrizeText->SetPositionX(FullStars.Last()->GetPosition().X + FullStars.Last()->GetSize().X * 1.3f);
	SetActive(false);
}

void UPG2PanelTrainingMinigameChallengeStarsHUD::Show(const APG2MinigameTraining& Minigame)
{
	const UPG2TrainingMinigameChallenge* Challenge = Minigame.GetChallenge();
	SetActive(Challenge != nullptr);
	if (Challenge && std::exchange(ShownScore, Minigame.GetScore()) != Minigame.GetScore())
		ShowScore(*Challenge, Minigame.GetScore());
}

void UPG2PanelTrainingMinigameChallengeStarsHUD::ShowScore(const UPG2TrainingMinigameChallenge& Challenge, int32 Score)
{
	ProgressBar->SetFillValue(0, FMath::Min(Challenge.GetProgress(Score), UPG2ControlFillBar::Full));
	TArray<FString> Prizes;
	for (const FString& Prize : Challenge.GetPrizes())
	{
		const FRewardLook Look = FRewardLook::Find(Prize);
		Prizes.Add(Look.GetCaption() + TEXT(" ") + Look.Tag);
	}
	PrizeText->SetText(FString::Join(Prizes, TEXT("  |  ")));
	const FVector2D Margin = FullStars[0]->GetSize() * FVector2D(0.3f, 0.1f);
	const FVector2D Start = FullStars[0]->GetPosition() - Margin;
	Ground->SetPosition(Start);
	Ground->SetSize({PrizeText->GetPosition().X + PrizeText->GetTextSize().X + Margin.X - Start.X,
		FullStars[0]->GetSize().Y + 2.0f * Margin.Y});
	// There is a prize for the whole, and none for a part.
	if (Score >= Challenge.GetTarget() && !std::exchange(bCelebrated, true))
		Celebrate();
}

void UPG2PanelTrainingMinigameChallengeStarsHUD::Celebrate() const
{
	for (UTWHUDImage* Star : FullStars)
	{
		Star->bVisible = true;
		Owner->TweenManager->AddOrReplaceTween(Star, TEXT("Bump"), &Star->Scale, FVector2D(2.5f, 2.5f),
			FVector2D(1.0f, 1.0f), {.Duration = 0.4f, .Method = InterpolationMethod_Bounce});
	}
	InterfaceSound::Play(TEXT("CUE_miniGameSmallPrize"));
}
