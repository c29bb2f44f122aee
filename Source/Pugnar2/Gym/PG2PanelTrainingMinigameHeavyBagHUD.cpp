/*
 * Shows the heavy bag's current sequence as a centred strip of moves above a shrinking time bar,
 * and answers hits with floating points and flashes at the screen's edges. Build makes a fixed
 * pool of pictures, as many as the longest sequence needs. Tick shows or hides the strip and lets
 * ShowSequence fill the pool from the minigame's state, so no sequence is stored here. Points and
 * flashes come from events instead: OnMinigameFound subscribes ShowPoints, while ShowGrade and
 * ShowFailure start tweens that then run without Tick's help.
 */
#include "Gym/PG2PanelTrainingMinigameHeavyBagHUD.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameHeavybag.h"

// The four inward pictures win when bInwards is set; an action without one, such as a hook, falls
// through to the ordinary table. That table is indexed by the enum's value, so its order and its
// empty places must follow EMinigameHeavyAction.
static const TCHAR* GetMovePicture(EMinigameHeavyAction Action, bool bInwards)
{
	static const TMap<EMinigameHeavyAction, const TCHAR*> Inwards = {
		{EMinigameHeavyAction::EMHA_UppercutLeftHead, TEXT("IT_move_left_uppercut_inwards")},
		{EMinigameHeavyAction::EMHA_UppercutRightHead, TEXT("IT_move_right_uppercut_inwards")},
		{EMinigameHeavyAction::EMHA_JabLeftBody, TEXT("IT_move_left_body_punch_inwards")},
		{EMinigameHeavyAction::EMHA_JabRightBody, TEXT("IT_move_right_body_punch_inwards")}};
	if (const TCHAR* const* Picture = bInwards ? Inwards.Find(Action) : nullptr)
		return *Picture;
	static constexpr const TCHAR* Pictures[] = {TEXT(""), TEXT("IT_move_left_jab"),
		TEXT("IT_move_left_body_punch_classic"), TEXT("IT_move_right_jab"), TEXT("IT_move_right_body_punch_classic"),
		TEXT("IT_move_left_hook"), TEXT(""), TEXT("IT_move_right_hook"), TEXT(""),
		TEXT("IT_move_left_uppercut_classic"), TEXT(""), TEXT("IT_move_right_uppercut_classic"), TEXT("")};
	return Pictures[static_cast<int32>(Action)];
}

void UPG2PanelTrainingMinigameHeavyBagHUD::Build()
{
	GetAssets()->AppendLayoutPanelTrainingMinigameHeavyBagHUD(LayoutsArray);
	Row = UTWHUDObject::Create(this, TEXT("area_active_space"));
	// Six pictures must be readable side by side.
	Row->SetSize({Size.X * 0.84f, Row->GetSize().Y * 0.9f});
	Row->AlignToX(this, 0.5f, 0.5f);
	UPG2MenuPanel::MakeTileFace(Row);
	MakeCorners();
	// Made before the moves, so that the light lies behind them.
	for (const TCHAR* Half : {TEXT("heavybag_underlight_active_left"), TEXT("heavybag_underlight_active_right")})
		Underlight.Add(UTWHUDImage::Create(Row, Half));
	// Cells are sized for the longest sequence; a shorter one leaves room at both ends instead of
	// getting larger pictures.
	const FVector2D Cell(Row->GetSize().X / APG2MinigameHeavybag::LongestSequence, Row->GetSize().Y);
	for (int32 Index = 0; Index < APG2MinigameHeavybag::LongestSequence; ++Index)
	{
		UTWHUDImage* Move = UTWHUDImage::Create(Row, NAME_None, GetPicture(TEXT("IT_move_left_jab")));
		Move->SetSize(Cell * FVector2D(0.9f, 0.6f));
		Moves.Add(Move);
		UTWHUDImage* Check = UTWHUDImage::Create(Row, NAME_None);
		Check->SetSize(Cell * FVector2D(0.9f, 0.7f));
		Check->SetImageIndex(GetPicture(TEXT("IT_move_done")), false, true);
		Checks.Add(Check);
		UTWHUDTextBox* Bonus = UTWHUDTextBox::Create(Row, NAME_None, FString(),
			{.Font = GetAssets()->FontHandle32, .Alignment = TBA_Centered, .Color = PaletteGold});
		Bonus->SetSize(Cell * FVector2D(0.95f, 0.2f));
		Bonuses.Add(Bonus);
	}
	TimeBar = UPG2ControlRectangle::Create(this, TEXT("area_time_bar"), PaletteLime);
	// ShowSequence overwrites the bar's width every tick, so the full width is kept to scale from.
	TimeBarWidth = Row->GetSize().X;
	TimeBar->SetPosition({Row->GetPosition().X, Row->GetPosition().Y + Row->GetSize().Y});
	InfoText = UPG2ControlShadowText::Create(
		this, TEXT("area_text_info"), GetText(TEXT("TRAINING"), TEXT("HEAVY_BAG_INFO")), GetAssets()->FontHandle52);
	InfoText->AlignToX(this, 0.5f, 0.5f);
	InfoText->SetPositionY(TimeBar->GetPosition().Y + TimeBar->GetSize().Y);
	Super::Build();
	// The glows are made last and would cover the strip and its bar, which is why both are raised
	// again afterwards.
	MakeGlows();
	// What shall be hit stays bright.
	Row->BringToFront();
	TimeBar->BringToFront();
	PointsText = UPG2ControlShadowText::Create(
		this, TEXT("area_communicat_text_box"), FString(), GetAssets()->FontHandle100, TBA_Centered, PaletteGold);
}

void UPG2PanelTrainingMinigameHeavyBagHUD::MakeCorners()
{
	// The same fraction serves as the anchor on the row and on the piece itself, so (0, 1) puts a
	// piece's bottom left corner on that of the row.
	for (const auto& [Area, Place] : {std::pair(TEXT("move_frame_horizontal_1"), FVector2D(0.0f, 0.0f)),
			 std::pair(TEXT("move_frame_horizontal_2"), FVector2D(0.0f, 1.0f)),
			 std::pair(TEXT("move_frame_horizontal_3"), FVector2D(1.0f, 0.0f)),
			 std::pair(TEXT("move_frame_horizontal_4"), FVector2D(1.0f, 1.0f)),
			 std::pair(TEXT("move_frame_vertical_1"), FVector2D(0.0f, 0.5f)),
			 std::pair(TEXT("move_frame_vertical_2"), FVector2D(1.0f, 0.5f))})
		UPG2ControlRectangle::Create(Row, Area, PaletteGold)->AlignToParent(Place, Place);
}

void UPG2PanelTrainingMinigameHeavyBagHUD::MakeGlows()
{
	for (const bool bLeft : {true, false})
	{
		UTWHUDImage* Glow = UTWHUDImage::Create(
			this, bLeft ? TEXT("minigame_glow_feedback_left") : TEXT("minigame_glow_feedback_right"));
		// Along the whole edge of the screen, as the strip of moves is gone by then.
		Glow->SetSize({Glow->GetSize().X, Size.Y});
		Glow->AlignToParent({bLeft ? 0.0f : 1.0f, 0.5f}, {bLeft ? 0.0f : 1.0f, 0.5f});
		Glow->Alpha = 0.0f;
		Glows.Add(Glow);
	}
}

void UPG2PanelTrainingMinigameHeavyBagHUD::FlashGlows(const FLinearColor& Color)
{
	for (UTWHUDImage* Glow : Glows)
	{
		Glow->SetColor(Color);
		// The tween is replaced by its name, so a second flash within 0.8 seconds starts again
		// from full strength instead of competing for Alpha.
		Owner->TweenManager->AddOrReplaceTween(Glow, TEXT("Feedback"), &Glow->Alpha, 1.0f, 0.0f, {.Duration = 0.8f});
	}
}

void UPG2PanelTrainingMinigameHeavyBagHUD::ShowFailure(EFailReason Reason)
{
	Super::ShowFailure(Reason);
	FlashGlows(PaletteRed);
}

void UPG2PanelTrainingMinigameHeavyBagHUD::OnMinigameFound()
{
	CastChecked<APG2MinigameHeavybag>(GetMinigame())
		->OnHitScored.AddUObject(this, &UPG2PanelTrainingMinigameHeavyBagHUD::ShowPoints);
}

// While a tile is still to be hit, the grade is dropped and the base class doesn't get it either;
// it counts only once the sequence has no current tile. A wrong grade gets no flash here, as the
// red one belongs to ShowFailure.
void UPG2PanelTrainingMinigameHeavyBagHUD::ShowGrade(EMinigameInput Grade)
{
	const APG2MinigameHeavybag* Minigame = CastChecked<APG2MinigameHeavybag>(GetMinigame());
	if (Minigame->GetSequence().GetCurrentTile() != INDEX_NONE)
		return;
	Super::ShowGrade(Grade);
	if (Grade != EMinigameInput::EMI_Wrong)
		FlashGlows(PaletteLime);
}

void UPG2PanelTrainingMinigameHeavyBagHUD::ShowPoints(int32 Points, bool bLeft, EMinigameInput Grade)
{
	if (Points <= 0)
		return;
	// The camera keeps the place where glove and bag meet beside the middle, however wide the screen is.
	const FVector2D Meeting(Size.X * 0.5f + Size.Y * (bLeft ? 0.02f : 0.05f), Size.Y * 0.57f);
	// Half the box is taken off so that its centre, not its corner, lies on the meeting point. At
	// 1920 by 1080 that point is (981.6, 615.6) for the left hand and (1014, 615.6) for the right.
	const FVector2D Glove = Meeting - PointsText->GetSize() * 0.5f;
	PointsText->SetText(FString::Printf(TEXT("+%d"), Points));
	PointsText->SetTextColor(Grade == EMinigameInput::EMI_Perfect ? PaletteGold : PaletteWhite);
	Owner->TweenManager->AddOrReplaceTween(PointsText, TEXT("PointsRise"), &PointsText->Position, Glove,
		Glove - Size * FVector2D(0.0f, 0.12f), {.Duration = 0.8f, .Method = InterpolationMethod_Smoothstep});
	// Fading starts halfway through the rise and ends together with it, so the number is fully
	// readable for the first 0.4 seconds.
	Owner->TweenManager->AddOrReplaceTween(
		PointsText, TEXT("PointsFade"), &PointsText->Alpha, 1.0f, 0.0f, {.Duration = 0.4f, .Delay = 0.4f});
	// A fade that was replaced midway may have left the text nearly transparent, and the new one
	// waits before it begins. Without this a quick second hit could stay unseen.
	PointsText->Alpha = 1.0f;
}

void UPG2PanelTrainingMinigameHeavyBagHUD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	const APG2MinigameHeavybag* Minigame = Cast<APG2MinigameHeavybag>(GetMinigame());
	// An empty sequence hides the strip as well, so ShowSequence runs only with at least one tile.
	const bool bShown = Minigame && !Minigame->GetSequence().Tiles.IsEmpty() && !Minigame->IsMinigameEnded();
	Row->SetActive(bShown);
	InfoText->SetActive(bShown && !IsTaught());
	TimeBar->SetActive(bShown);
	if (bShown)
		ShowSequence(*Minigame);
}

void UPG2PanelTrainingMinigameHeavyBagHUD::ShowSequence(const APG2MinigameHeavybag& Minigame)
{
	const FMinigameHeavySequence& Sequence = Minigame.GetSequence();
	const int32 Current = Sequence.GetCurrentTile();
	const int32 Count = Sequence.Tiles.Num();
	const float Width = Row->GetSize().X / Moves.Num();
	for (int32 Index = 0; Index < Moves.Num(); ++Index)
	{
		const bool bUsed = Index < Count;
		// Places beyond the sequence's length are only hidden, ready for a longer one. The check
		// is narrowed further below to tiles that are done.
		Moves[Index]->bVisible = Bonuses[Index]->bVisible = Checks[Index]->bVisible = bUsed;
		if (!bUsed)
			continue;
		const FMinigameHeavyTile& Tile = Sequence.Tiles[Index];
		// Centres the sequence whatever its length: three tiles lie -1, 0 and 1 cell widths from
		// the row's middle, two tiles -0.5 and 0.5.
		const float Middle = Row->GetSize().X * 0.5f + Width * (static_cast<float>(Index) - 0.5f * (Count - 1));
		Moves[Index]->SetSize({Width * 0.9f, Row->GetSize().Y * 0.7f});
		Moves[Index]->SetImageIndex(GetPicture(GetMovePicture(Tile.Action, Minigame.HasOneArea())), false, true);
		Moves[Index]->SetPosition({Middle - Moves[Index]->GetSize().X * 0.5f, Row->GetSize().Y * 0.07f});
		Moves[Index]->SetColor(Index == Current ? PaletteWhite : PaletteGrey70);
		Moves[Index]->Alpha = Tile.bCompleted ? 0.5f : 1.0f;
		Checks[Index]->AlignTo(Moves[Index], {0.5f, 0.5f}, {0.5f, 0.5f});
		Checks[Index]->bVisible = Tile.bCompleted;
		Bonuses[Index]->SetText(GetBonusText(Tile.Bonus));
		Bonuses[Index]->SetPosition({Middle - Bonuses[Index]->GetSize().X * 0.5f, Row->GetSize().Y * 0.76f});
	}
	for (int32 Half = 0; Half < Underlight.Num(); ++Half)
	{
		// INDEX_NONE is no valid index, so the light goes out when no tile is left. Otherwise its
		// two halves meet at the middle of the current move.
		Underlight[Half]->bVisible = Moves.IsValidIndex(Current);
		if (Underlight[Half]->bVisible)
			Underlight[Half]->AlignTo(Moves[Current], {0.5f, 0.5f}, {Half == 0 ? 1.0f : 0.0f, 0.5f});
	}
	const float Left = 1.0f - Minigame.GetSequenceProgress();
	TimeBar->SetSize({TimeBarWidth * Left, TimeBar->GetSize().Y});
	// At a progress of 0.6 there is 0.4 left, so the bar has 40 percent of its full width and is
	// orange. The limits belong to the lower colour: exactly 0.5 is orange, exactly 0.25 is red.
	TimeBar->SetColor(Left > 0.5f ? PaletteLime : Left > 0.25f ? PaletteOrange : PaletteRed);
}
