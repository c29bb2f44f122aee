#include "FightHUD/PG2ComboPopup.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "FightTuning/FightTuning.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
/** Seconds. */
constexpr float FadeTime = 0.2f;
/** The next one is there already. */
constexpr float LeaveTime = 0.1f;
constexpr float JumpTime = 0.2f;

const TCHAR* GetCheer(int32 Hits)
{
	static const TCHAR* const Cheers[] = {TEXT(""), TEXT("!"), TEXT("!!"), TEXT("!!!")};
	return Cheers[FMath::Clamp(Hits / 2 - 1, 0, 3)];
}
}

UPG2ComboPopup* UPG2ComboPopup::Create(
	UTWHUDObject* Parent, const FVector2D& Place, const FVector2D& Room, bool bMirrored)
{
	constexpr float DigitsWidth = 0.36f;
	const UPG2HUDAssets* Assets = Cast<UPG2HUDAssets>(Parent->Owner->Images);
	UPG2ComboPopup* Popup = Make<UPG2ComboPopup>(Parent);
	Popup->Name = TEXT("Hits");
	Popup->Home = Place;
	Popup->SetPosition(Place);
	Popup->SetSize(Room);
	Popup->bWantsTick = true;
	Popup->bVisible = false;

	// Boards and ropes have the same colours. The ground ends beyond the longest text.
	constexpr float FadeWidth = 0.3f;
	const FLinearColor Dark = PaletteBlack.CopyWithNewOpacity(0.6f), Clear = PaletteBlack.CopyWithNewOpacity(0.0f);
	const auto AddGround = [&](float Left, float Width, const FLinearColor& Inner)
	{
		UPG2ControlRectangle* Ground = UPG2ControlRectangle::Create(Popup, NAME_None, PaletteBlack);
		Ground->SetHorizontalGradient(bMirrored ? Inner : Dark, bMirrored ? Dark : Inner);
		Ground->SetSize(Room * FVector2D(Width, 1.0f));
		Ground->SetPosition(Room * FVector2D(Left, 0.0f));
		Ground->MirrorInParent(bMirrored, false);
	};
	AddGround(0.0f, 1.0f, Dark);
	AddGround(1.0f, FadeWidth, Clear);

	const auto AddText =
		[&](int32 Font, int32 Alignment, const FLinearColor& Color, float Left, float Top, float Width, float Height)
	{
		UTWHUDTextBox* Text =
			UPG2ControlShadowText::Create(Popup, NAME_None, FString(), Font, Alignment | TBA_Middle, Color);
		Text->SetPosition(Room * FVector2D(Left, Top));
		Text->SetSize(Room * FVector2D(Width, Height));
		Text->MirrorInParent(bMirrored, false);
		return Text;
	};
	const int32 Side = bMirrored ? TBA_Right : TBA_Left;
	const float Rest = 1.0f - DigitsWidth;
	Popup->HitsText = AddText(Assets->FontHandle200, TBA_Center, PaletteGold, 0.0f, 0.0f, DigitsWidth, 1.0f);
	Popup->HitsText->bUseRenderTransform = true;
	Popup->ComboText = AddText(Assets->FontHandle52, Side, PaletteGold, DigitsWidth, 0.05f, Rest, 0.5f);
	Popup->DamageText = AddText(Assets->FontHandle40, Side, PaletteWhite, DigitsWidth, 0.52f, Rest, 0.4f);
	return Popup;
}

void UPG2ComboPopup::Show(int32 Hits, float Damage)
{
	Age = 0.0f;
	TimeLeft = TIME_TO_BREAK_COMBO;
	bLeaves = false;
	bVisible = true;
	// One hit makes no combo, but it hurts.
	constexpr int32 ShortestCombo = 2;
	const bool bCombo = Hits >= ShortestCombo;
	HitsText->SetText(bCombo ? FString::FromInt(Hits) : FString());
	ComboText->SetText(bCombo ? GetText(TEXT("INGAME"), TEXT("HUD_COMBO")) + GetCheer(Hits) : FString());
	const int32 WholeDamage = FMath::TruncToInt(Damage);
	DamageText->SetText(WholeDamage >= 1
			? FString::Printf(TEXT("%d %s"), WholeDamage, *GetText(TEXT("INGAME"), TEXT("HUD_DMG")))
			: FString());
}

void UPG2ComboPopup::Leave()
{
	TimeLeft = FMath::Min(TimeLeft, LeaveTime);
	bLeaves = true;
}

void UPG2ComboPopup::Hide()
{
	TimeLeft = 0.0f;
	bVisible = false;
}

void UPG2ComboPopup::Tick(float DeltaSeconds)
{
	constexpr float Jump = 0.7f;
	constexpr float TrembleSpeed = 70.0f;
	Age += DeltaSeconds;
	TimeLeft = FMath::Max(TimeLeft - DeltaSeconds, 0.0f);
	bVisible = TimeLeft > 0.0f;
	Alpha = FMath::Min(TimeLeft / FadeTime, 1.0f);
	const float Rest = FMath::Max(1.0f - Age / JumpTime, 0.0f);
	HitsText->Scale = FVector2D(1.0f + Jump * Rest * Rest);

	// It makes room upwards for the next one.
	const float Risen = bLeaves ? (1.0f - TimeLeft / LeaveTime) * Size.Y : 0.0f;
	const float Tremble = 0.06f * Size.Y * Rest;
	SetPosition(
		Home + FVector2D(FMath::Sin(Age * TrembleSpeed) * Tremble, FMath::Cos(Age * TrembleSpeed) * Tremble - Risen));
}
