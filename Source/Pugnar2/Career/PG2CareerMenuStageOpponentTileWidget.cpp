#include "Career/PG2CareerMenuStageOpponentTileWidget.h"

#include "Career/PG2CareerMenuStageWidget.h"
#include "Career/PG2CareerSettings.h"
#include "Core/Hash.h"
#include "Customization/BoxerPortrait.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "Shared/PG2Countries.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
struct FPictureRow
{
	const TCHAR* Key;
	const TCHAR* Picture;
};

constexpr FPictureRow Flags[] = {{TEXT("IN"), TEXT("India")}, {TEXT("AU"), TEXT("Australia")},
	{TEXT("CL"), TEXT("Chile")}, {TEXT("GB"), TEXT("United_Kingdom")}, {TEXT("IT"), TEXT("Italy")},
	{TEXT("MX"), TEXT("Mexico")}, {TEXT("TR"), TEXT("Turkey")}, {TEXT("CA"), TEXT("Canada")},
	{TEXT("PH"), TEXT("Philippines")}, {TEXT("BR"), TEXT("Brazil")}, {TEXT("NZ"), TEXT("New_Zealand")},
	{TEXT("AR"), TEXT("Argentina")}, {TEXT("TH"), TEXT("Thailand")}, {TEXT("RU"), TEXT("Russia")},
	{TEXT("KR"), TEXT("South_Korea")}, {TEXT("PL"), TEXT("Poland")}, {TEXT("JP"), TEXT("Japan")},
	{TEXT("DE"), TEXT("Germany")}, {TEXT("FR"), TEXT("France")}, {TEXT("IE"), TEXT("Ireland")},
	{TEXT("US"), TEXT("USA")}};

/** By the item that is the whole boxer. */
constexpr FPictureRow Characters[] = {{TEXT("body_19"), TEXT("IT_husk_boxer")},
	{TEXT("body_9"), TEXT("IT_iceberg_boxer")}, {TEXT("body_21"), TEXT("IT_golem_boxer")},
	{TEXT("body_8"), TEXT("IT_chief_boxer")}, {TEXT("body_4"), TEXT("IT_caveman_boxer")},
	{TEXT("body_33"), TEXT("IT_Kostrov_boxer")}, {TEXT("body_23"), TEXT("IT_irish_boxer")},
	{TEXT("body_36"), TEXT("IT_RageTyron_boxer")}};

struct FPortraits
{
	EFighterRace Race;
	TArray<const TCHAR*> Pictures;
};

const TArray<const TCHAR*>& GetPortraits(EFighterRace Race)
{
	static const FPortraits Portraits[] = {
		{EFighterRace::EFR_White, {TEXT("IT_Kostrov_boxer"), TEXT("IT_butcher_boxer"), TEXT("IT_tollander_boxer")}},
		{EFighterRace::EFR_Asian, {TEXT("IT_masaru_boxer")}},
		{EFighterRace::EFR_Black, {TEXT("IT_Jax_boxer"), TEXT("IT_Marlo_boxer"), TEXT("IT_JJ_boxer")}},
		{EFighterRace::EFR_Indian, {TEXT("IT_fighter_002_boxer")}},
	};
	const FPortraits* Row = FindRow(Portraits, &FPortraits::Race, Race);
	return Row ? Row->Pictures : Portraits[0].Pictures;
}

// By ECareerEventType, as far as a tile can have it; keys of table "CAREER".
constexpr const TCHAR* Captions[] = {TEXT("LEGENDARY FIGHT"), TEXT("SUPER FIGHT"), TEXT("BOXING NIGHT"), TEXT(""),
	TEXT("HEAVY BAG"), TEXT("DOUBLE END BAG"), TEXT("JUMPING ROPE"), TEXT("STORY"), TEXT("BOSS FIGHT"), TEXT("PVP"),
	TEXT("TUTORIAL"), TEXT("PVP")};

using WidgetHelpers::SetText;

void Show(UWidget* Widget, bool bShown)
{
	if (Widget)
		Widget->SetVisibility(bShown ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
}
}

void UPG2CareerMenuStageOpponentTileWidget::Init(UPG2CareerMenuStageWidget* InOwner, int32 InKind)
{
	StageMenu = InOwner;
	Kind = InKind;
	const bool bCentre = Kind == CNMFT_Center;
	Show(ImageBGRef, !bCentre);
	Show(ImageBGGoldRef, bCentre);
	for (UWidget* Part : {CanvasWonRef, CanvasBlockRef, CanvasMinigameHeavyBag, CanvasMinigameJumpingRope,
			 CanvasMinigameSpeedBag, static_cast<UWidget*>(ImageBoxerRef)})
		Show(Part, false);
	OnClick(ButtonAllRef, &UPG2CareerMenuStageOpponentTileWidget::ButtonAllClicked);
}

void UPG2CareerMenuStageOpponentTileWidget::SetStars(int32 Stars, int32 Most)
{
	bWon = Stars >= Most;
	SetText(TextStarCountRef, FString::Printf(TEXT("%d/%d"), Stars, Most));
	Show(CanvasWonRef, bWon);
}

void UPG2CareerMenuStageOpponentTileWidget::SetUpFight(const FCareerEventSettings& Tier, int32 Stars, bool bUnlocked)
{
	bLocked = !bUnlocked;
	SetText(TextNameRef, Tier.DisplayName);
	SetStars(Stars, Tier.GetFightCount());
	Show(CanvasBlockRef, bLocked);
	ShowMinigame(ECareerEventType::CareerEventType_Max);
	if (!Tier.Opponents.IsEmpty())
	{
		constexpr int32 GlowCount = 3;
		constexpr const TCHAR* Glows[GlowCount] = {TEXT("IT_Boxing_night_interior_boxer_frame_boxer_glow_2"),
			TEXT("IT_Boxing_night_interior_boxer_frame_boxer_glow_3"),
			TEXT("IT_Boxing_night_interior_boxer_frame_boxer_glow_1")};
		const int32 Opponent = FMath::Clamp(Stars, 0, Tier.Opponents.Num() - 1);
		if (ImageGlowRef)
			ImageGlowRef->ShowAtlasItem(Glows[Opponent % GlowCount]);
		ShowOpponent(Tier.Opponents[Opponent], Opponent % BoxerPortrait::PoseCount);
	}
}

void UPG2CareerMenuStageOpponentTileWidget::ShowBoxerDefeated()
{
	constexpr FLinearColor Shadow(0.0f, 0.0f, 0.0f, 0.6f);
	if (ImageBoxerRef)
		ImageBoxerRef->SetColorAndOpacity(Shadow);
	Show(ImageFlagRef, false);
}

void UPG2CareerMenuStageOpponentTileWidget::ShowOpponent(const FEventOpponent& Opponent, int32 Pose)
{
	// The last word is the surname.
	FString First, Surname = Opponent.DisplayName;
	Opponent.DisplayName.Split(TEXT(" "), &First, &Surname, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	SetText(TextOpponentNameRef, First);
	SetText(TextOpponenSurnameRef, Surname);
	constexpr FLinearColor Gold(0.91f, 0.6f, 0.12f), Dim(0.45f, 0.45f, 0.45f);
	if (Kind == CNMFT_Center && TextOpponenSurnameRef)
		TextOpponenSurnameRef->SetColorAndOpacity(Gold);
	const FLinearColor Tint = bLocked ? Dim : FLinearColor::White;
	if (ImageFlagRef)
	{
		const FString Flag = GetFlag(Opponent.Country);
		Show(ImageFlagRef, !Flag.IsEmpty());
		ImageFlagRef->ShowAtlasItem(Flag);
		ImageFlagRef->SetColorAndOpacity(Tint);
		ImageFlagRef->bGrey = bLocked;
	}
	if (ImageBoxerRef)
	{
		BoxerPortrait::Show(*ImageBoxerRef, Opponent, GetPortrait(Opponent), Pose);
		ImageBoxerRef->SetColorAndOpacity(Tint);
		ImageBoxerRef->bGrey = bLocked;
	}
	Show(ImageBoxerRef, true);
}

void UPG2CareerMenuStageOpponentTileWidget::SetUpMinigame(const FCareerEventSettings& Tier, int32 Stars)
{
	const FCareerMinigameSettings& Minigame = Tier.Minigames[FMath::Clamp(Stars, 0, Tier.Minigames.Num() - 1)];
	SetText(TextNameRef, GetEventCaption(Minigame.EventType));
	SetText(TextOpponentNameRef, GetText(TEXT("CAREER"), TEXT("TARGET")));
	SetText(TextOpponenSurnameRef, FString::Printf(TEXT("%d PTS"), Minigame.Value));
	SetStars(Stars, Tier.GetFightCount());
	Show(ImageFlagRef, false);
	Show(ImageBoxerRef, false);
	ShowMinigame(Minigame.EventType);
}

void UPG2CareerMenuStageOpponentTileWidget::ShowMinigame(ECareerEventType Type)
{
	Show(CanvasMinigameHeavyBag, Type == ECareerEventType::CareerEventType_Gym_HeavyBag);
	Show(CanvasMinigameSpeedBag, Type == ECareerEventType::CareerEventType_Gym_SpeedBag);
	Show(CanvasMinigameJumpingRope, Type == ECareerEventType::CareerEventType_Gym_JumpRope);
}

void UPG2CareerMenuStageOpponentTileWidget::PlayShowAnimation()
{
	bBusy = false;
	Show(CanvasAllRef, true);
	if (CanvasAllRef)
		CanvasAllRef->SetVisibility(ESlateVisibility::SelfHitTestInvisible);
	PlayAnimation(AnimationShowRef);
}

void UPG2CareerMenuStageOpponentTileWidget::PlayHideAnimation()
{
	bBusy = true;
	PlayAnimationReverse(AnimationShowRef);
}

void UPG2CareerMenuStageOpponentTileWidget::ButtonAllClicked()
{
	if (bBusy || !StageMenu)
		return;
	if (bLocked)
		StageMenu->ShowHint(TEXT("NEWCAREER_GET_MORE_STARS_TO_UNLOCK"));
	else if (!bWon)
		StageMenu->SelectTile(Kind, false);
}

FString UPG2CareerMenuStageOpponentTileWidget::GetFlag(const FString& Country)
{
	const FPictureRow* Row = FindRow(Flags, &FPictureRow::Key, Country);
	if (Row)
		return FString(TEXT("IT_career_flag_")) + Row->Picture;
	// Others only have a small one.
	const FPG2Country* Other = FindRow(PG2Countries, &FPG2Country::Code, Country);
	return Other ? Other->FlagItem : TEXT("IT_career_flag_USA");
}

FString UPG2CareerMenuStageOpponentTileWidget::GetPortrait(const FEventOpponent& Opponent)
{
	for (const FPictureRow& Row : Characters)
	{
		if (Opponent.ItemIds.Contains(Row.Key))
			return Row.Picture;
	}
	// Everybody keeps his picture.
	uint32 Sum = 0;
	for (int32 Index = 0; Index < Opponent.Name.Len(); ++Index)
		Sum = Sum * 31 + static_cast<uint32>(Opponent.Name[Index]);
	const TArray<const TCHAR*>& Pictures = GetPortraits(Opponent.Appearance.Race);
	return Pictures[static_cast<int32>(Sum % static_cast<uint32>(Pictures.Num()))];
}

FString UPG2CareerMenuStageOpponentTileWidget::GetEventCaption(ECareerEventType Type)
{
	const int32 Index = static_cast<int32>(Type);
	if (Index >= static_cast<int32>(std::size(Captions)) || !*Captions[Index])
		return FString();
	return GetText(TEXT("CAREER"), Captions[Index]);
}
