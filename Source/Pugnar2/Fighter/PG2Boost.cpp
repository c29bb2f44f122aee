#include "Fighter/PG2Boost.h"

#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Object/TypeRegistry.h"
#include "Shared/FindRow.h"
#include "World/World.h"

FBoostBase FBoostBase::CopyFor(UPG2FighterProfile* Owner) const
{
	FBoostBase Copy;
	Copy.BoostUID = BoostUID;
	Copy.OnlyForItems = OnlyForItems;
	for (const UPG2BoostEffect* Effect : Effects)
		Copy.AddEffect(Effect->Effect, Owner, Effect->isOnHitReset, Effect->Time, Effect->Value);
	return Copy;
}

void FBoostBase::SetOwner(UPG2FighterProfile* Owner)
{
	for (UPG2BoostEffect* Effect : Effects)
		Effect->Owner = Owner;
}

void FBoostBase::AddEffect(EBoostEffect Effect, UPG2FighterProfile* Owner, bool bOnHitReset, float Time, float Value)
{
	UPG2BoostEffect* Added = NewObject<UPG2BoostEffect>(Owner);
	Added->Owner = Owner;
	Added->Effect = Effect;
	Added->isOnHitReset = bOnHitReset;
	Added->Time = Time;
	Added->Value = Value;
	Effects.Add(Added);
}

/** Seconds. */
static float GetRoundLength(const UWorld* World)
{
	constexpr int32 UsualLength = 60;
	const APG2GameStateFight* Fight = GetGameStateFight(World);
	const int32 Length = Fight ? Fight->FightConfig.RoundLength : 0;
	return static_cast<float>(Length < 1 ? UsualLength : Length);
}

void FBoostBase::StartEffects(UWorld* World)
{
	const float RoundLength = GetRoundLength(World);
	for (UPG2BoostEffect* Effect : Effects)
		Effect->Start(World, RoundLength);
}

void FBoostBase::StopEffects()
{
	for (UPG2BoostEffect* Effect : Effects)
		Effect->Deactivate();
}

namespace
{

EBoostEffect FindEffect(const FString& Name)
{
	using enum EBoostEffect;
	FString Known = Name;
	const bool bTab = Known.RemoveFromEnd(TEXT("\t"));
	const int64 Value = StaticEnum<EBoostEffect>()->GetValueByNameString(TEXT("EBE_") + Known);
	const EBoostEffect Effect = Value == INDEX_NONE ? EBE_Max : static_cast<EBoostEffect>(Value);
	// The configuration ends three names with a tab, and no others.
	const bool bEndsWithTab = Effect >= EBE_DmgSpecialMovePart1Value && Effect <= EBE_DmgSpecialMovePart3Value;
	const bool bMarker = Effect == EBE_DmgBegin || Effect == EBE_DmgEnd || Effect == EBE_Max;
	return bMarker || bTab != bEndsWithTab ? EBE_FaceDamageByHit : Effect;
}

TArray<FString> Split(const FString& Text)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(","));
	return Pieces;
}

TArray<int32> SplitNumbers(const FString& Text)
{
	TArray<int32> Numbers;
	for (const FString& Piece : Split(Text))
		Numbers.Add(FCString::Atoi(*Piece));
	return Numbers;
}

FColor ReadColour(const TArray<int32>& Channels)
{
	FColor Colour = FColor::Black;
	uint8* Targets[] = {&Colour.R, &Colour.G, &Colour.B};
	for (int32 Index = 0; Index < FMath::Min(Channels.Num(), 3); ++Index)
		*Targets[Index] = static_cast<uint8>(Channels[Index]);
	return Colour;
}

FString GetOr(const TArray<FString>& Pieces, int32 Index)
{
	return Pieces.IsValidIndex(Index) ? Pieces[Index] : FString();
}

}

FBoost::FBoost(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	// Here a number or "yes" will do as well.
	OnlyForItems = Row.Get(TEXT("OnlyForItems")).ToBool();
	EnableInFirstRound = Row.Get(TEXT("EnableInFirstRound")).ToBool();
	UpIcon = Row.Get(TEXT("UpIcon")).ToBool();

	const TArray<FString> Values = Split(Row.Get(TEXT("EffectValue")));
	const TArray<FString> Times = Split(Row.Get(TEXT("EffectTime")));
	const TArray<FString> Resets = Split(Row.Get(TEXT("OnHitReset")));
	const TArray<FString> Types = Split(Row.Get(TEXT("EffectType")));
	for (int32 Index = 0; Index < Values.Num(); ++Index)
	{
		const EBoostEffect Effect = Types.IsValidIndex(Index) ? FindEffect(Types[Index]) : EBoostEffect();
		const float Time = FCString::Atof(*GetOr(Times, Index));
		AddEffect(Effect, nullptr, GetOr(Resets, Index).ToBool(), Time, FCString::Atof(*Values[Index]));
	}

	if (Row.Values.Contains(TEXT("HudGlowColour")))
		HudGlowColour = ReadColour(SplitNumbers(Row.Get(TEXT("HudGlowColour"))));
	AvailableFromStage = FCString::Atoi(*Row.Get(TEXT("AVAILABLE_FROM_STAGE")));
	for (int32 Sample = 0; Sample < SampleCount; ++Sample)
	{
		const FString Key = FString::Printf(TEXT("BS_SAMPLE%d"), Sample + 1);
		FShopSample& Read = BoostShopSamples[Sample];
		Read.Condition = Row.Get(*Key);
		Read.Range = SplitNumbers(Row.Get(*(Key + TEXT("_RANGE"))));
		for (int32 Reroll = 0; Reroll < RerollCount; ++Reroll)
			Read.Rerolls[Reroll] = SplitNumbers(Row.Get(*FString::Printf(TEXT("%s_ADD_REROLL%d"), *Key, Reroll)));
	}
}

FString FBoost::FindPicture(const FString& IconName)
{
	struct FIconRow
	{
		const TCHAR* Name;
		/** If it isn't called like the icon. */
		const TCHAR* Picture = nullptr;
	};
	static constexpr FIconRow Icons[] = {{TEXT("IT_boost_energy_drink_icon")}, {TEXT("IT_boost_health_icon")},
		{TEXT("IT_boost_special_up_icon")}, {TEXT("IT_boost_focus_refill_icon")}, {TEXT("IT_boost_opponent_stun_icon")},
		{TEXT("IT_boost_no_need_to_run"), TEXT("IT_boost__no_need_to_run")}, {TEXT("IT_boost_wallbreaker_icon")},
		{TEXT("IT_boost_adrenaline_icon")}, {TEXT("IT_boost_vampirism_icon")}, {TEXT("IT_boost_body_dodge_icon")},
		{TEXT("IT_boost_clinch_hit_icon")}, {TEXT("IT_boost_firestarter_icon")}, {TEXT("IT_boost_b_up_icon")},
		{TEXT("IT_boost_j_up_icon")}, {TEXT("IT_boost_h_up_icon")}, {TEXT("IT_boost_u_up_icon")},
		{TEXT("IT_boost_righty_icon")}, {TEXT("IT_boost_lefty_icon")},
		{TEXT("IT_new_boost_icon_1"), TEXT("IT_new_boost_1")}, {TEXT("IT_boost_focus_time_multi")},
		{TEXT("IT_boost_consciousses_value")}, {TEXT("IT_boost_special_dmg_bonus")},
		{TEXT("IT_boost_hammerhands_icon")}};
	const FIconRow* Icon = FindRow(Icons, &FIconRow::Name, IconName);
	return Icon ? FString(Icon->Picture ? Icon->Picture : Icon->Name) : FString();
}
