#include "Fight/PG2DebugHUD.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fighter/PG2FightModifier.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "HUD/TWDraw.h"
#include "Object/Enum.h"
#include "Object/Property.h"
#include "Object/ScriptStruct.h"
#include "Object/TypeRegistry.h"
#include "UI/Canvas/Canvas.h"
#include "World/World.h"

namespace
{
/** Whatever has happened. */
FString Describe(const FFightStatistic& Statistic)
{
	static const FFightStatistic Untouched;
	FString Text;
	for (const FProperty* Property : FFightStatistic::StaticStruct()->GetProperties())
	{
		const void* Value = Property->ContainerPtrToValuePtr(&Statistic);
		if (!Property->Identical(Value, Property->ContainerPtrToValuePtr(&Untouched)))
			Text += FString::Printf(TEXT("%s %s  "), *Property->GetName(), *Property->ExportText(Value));
	}
	return Text;
}
}

void APG2DebugHUD::DrawLine(const FString& Text)
{
	constexpr float Left = 20.0f;
	LineY += Canvas->DrawText(HUDFont, Text, Left, LineY);
}

void APG2DebugHUD::AddDamage(float Damage, const FVector2D& Place, const FColor& Color)
{
	if (bShowFight)
		DamageTexts.Add({Damage, Place, Color, GetWorld()->GetTimeSeconds()});
}

void APG2DebugHUD::DrawDamage()
{
	constexpr float Duration = 1.0f;
	constexpr float Rise = 60.0f;
	const float Now = GetWorld()->GetTimeSeconds();
	DamageTexts.RemoveAll([&](const FDamageText& Text) { return Now - Text.Time > Duration; });
	const FColor Usual = Canvas->DrawColor;
	for (const FDamageText& Text : DamageTexts)
	{
		Canvas->DrawColor = Text.Color;
		Canvas->DrawText(
			HUDFont, FString::Printf(TEXT("%.0f"), Text.Damage), Text.Place.X, Text.Place.Y - (Now - Text.Time) * Rise);
	}
	Canvas->DrawColor = Usual;
}

void APG2DebugHUD::DrawHUD()
{
	constexpr float Top = 120.0f;
	Super::DrawHUD();
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const UPG2CurrentFightController* Controller = UPG2CurrentFightController::Get();
	if (!DrawHelper->IsSeen() || !Fight || !Fight->IsFightPossible() || !Controller)
		return;
	DrawDamage();
	LineY = Top;
	if (bShowFight)
		DrawLine(FString::Printf(TEXT("%s  round %d  %d s"),
			*StaticEnum<EFightState>()->GetNameStringByValue(static_cast<int64>(Fight->FightState)),
			Fight->RoundIndex + 1, Fight->RoundTime));
	for (const APG2BoxerFight* Boxer : {Fight->GetBoxerPlayer(), Fight->GetBoxerOpponent()})
		DrawBoxer(*Boxer);
	if (bShowSumStats)
		DrawLine(Describe(Controller->GetFightStatisticTotal()));
}

void APG2DebugHUD::DrawBoxer(const APG2BoxerFight& Boxer)
{
	if (bShowFight)
		DrawLine(FString::Printf(TEXT("health %.0f / %.0f  stamina %.0f / %.0f  focus %.0f  knockdowns %d"),
			Boxer.Health, Boxer.MaxHealth, Boxer.Stamina, Boxer.MaxStamina, Boxer.Focus, Boxer.KDcounter));
	if (bShowStats)
		DrawLine(Describe(Boxer.FightStatistic));
	if (bShowAI)
		DrawLine(FString::Printf(TEXT("mind %s  passive %.1f s"), *Boxer.AIProfile, Boxer.PassiveTime));
	DrawBoosts(Boxer);
}

void APG2DebugHUD::DebugBoost(const FString& Mode)
{
	bool& bShow = Mode == TEXT("Dmg") ? bShowDamageBoosts : Mode == TEXT("Hp") ? bShowHealthBoosts : bShowOtherBoosts;
	bShow = !bShow;
}

bool APG2DebugHUD::ShowsBoost(const FString& Name) const
{
	if (Name.Contains(TEXT("Dmg")))
		return bShowDamageBoosts;
	if (Name.Contains(TEXT("Hp")))
		return bShowHealthBoosts;
	return bShowOtherBoosts;
}

void APG2DebugHUD::DrawBoosts(const APG2BoxerFight& Boxer)
{
	FFightModifier Usual;
	FFightModifier Boosted = Boxer.GetModifiers();
	FString Text;
	for (int32 Index = 0; Index < static_cast<int32>(EBoostEffect::EBE_Max); ++Index)
	{
		const EBoostEffect Effect = static_cast<EBoostEffect>(Index);
		const float* Value = Boosted.Find(Effect);
		if (!Value || *Value == *Usual.Find(Effect))
			continue;
		const FString Name = StaticEnum<EBoostEffect>()->GetNameStringByValue(Index);
		if (ShowsBoost(Name))
			Text += FString::Printf(TEXT("%s %.2f  "), *Name, *Value);
	}
	if (!Text.IsEmpty())
		DrawLine(Text);
}
