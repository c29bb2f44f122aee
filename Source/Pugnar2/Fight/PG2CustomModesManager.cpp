#include "Fight/PG2CustomModesManager.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/PG2ControllerGameplayConfig.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Object/Enum.h"
#include "Object/TypeRegistry.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "World/Engine.h"

namespace
{
/** In the order of their bits. */
const TCHAR* const ActionNames[] = {TEXT("UppercutLeftHead"), TEXT("UppercutRightHead"), TEXT("UppercutLeftBody"),
	TEXT("UppercutRightBody"), TEXT("HookLeftHead"), TEXT("HookRightHead"), TEXT("HookLeftBody"), TEXT("HookRightBody"),
	TEXT("JabLeftHead"), TEXT("JabRightHead"), TEXT("JabLeftBody"), TEXT("JabRightBody"), TEXT("DoubleTouchGestures"),
	TEXT("FocusButton"), TEXT("SpecialMoveButton"), TEXT("DodgeButton"), TEXT("BlockButton"), TEXT("ClinchButton"),
	TEXT("BlockParry"), TEXT("Haymaker"), TEXT("SideStepLeft"), TEXT("SideStepRight"), TEXT("DashForward"),
	TEXT("DashBack")};

uint32 GetActionBit(const FString& Name)
{
	constexpr uint32 UnknownAction = 0x80000000;
	uint32 Bit = 1;
	for (const TCHAR* Known : ActionNames)
	{
		if (Name.Equals(Known, ESearchCase::CaseSensitive))
			return Bit;
		Bit <<= 1;
	}
	return UnknownAction;
}

/** "Disable:HookLeftHead,Haymaker" takes away from everything; a plain list is all there is. */
int32 ReadAllowedActions(FString Text)
{
	const bool bDisable = Text.RemoveFromStart(TEXT("Disable:"));
	Text.RemoveFromStart(TEXT("Enable:"));
	TArray<FString> Names;
	Text.ParseIntoArray(Names, TEXT(","));
	uint32 Listed = 0;
	for (const FString& Name : Names)
		Listed |= GetActionBit(Name);
	return static_cast<int32>(bDisable ? ~Listed : Listed);
}

/** "Health=0.5,MaxKD=1" */
void ReadRanges(const FString& Text, float (&Values)[FBoxerStatLimits::Count])
{
	TArray<FString> Pairs;
	Text.ParseIntoArray(Pairs, TEXT(","));
	for (const FString& Pair : Pairs)
	{
		FString Name, Value;
		if (!Pair.Split(TEXT("="), &Name, &Value))
			continue;
		const int64 Index =
			StaticEnum<EBoxerStatsRange>()->GetValueByNameString(TEXT("EBSR_") + Name.TrimStartAndEnd());
		if (FMath::IsWithin<int64>(Index, 0, FBoxerStatLimits::Count))
			Values[Index] = FCString::Atof(*Value);
	}
}
}

UPG2CustomModesManager* UPG2CustomModesManager::Get()
{
	const UPG2GameInstance* Game = GEngine ? Cast<UPG2GameInstance>(GEngine->GameInstance) : nullptr;
	return Game ? Game->GetCustomModesManager() : nullptr;
}

void UPG2CustomModesManager::BindToFight(APG2GameStateFight* InFightState)
{
	FightState = InFightState;
	bPaused = false;
	ActiveRules.Empty();
	if (!FightState)
		return;
	FightState->OnRoundStart.Clear();
	FightState->OnRoundEnd.Clear();
	FightState->OnRoundStart.AddDynamic(this, &UPG2CustomModesManager::OnRoundStart);
	FightState->OnRoundEnd.AddDynamic(this, &UPG2CustomModesManager::OnRoundEnd);
}

// --- Modes

void UPG2CustomModesManager::SelectMode(const FString& Name)
{
	ActiveMode = FindOrLoad(Name);
	UPG2ControllerGameplayConfig* Config = GetGameInstance()->GetControllerGameplayConfig();
	if (ActiveMode && Config && !ActiveMode->GameplayConfig.IsEmpty())
		Config->LoadGameplayConfigSection(ActiveMode->GameplayConfig);
}

void UPG2CustomModesManager::AttachBoosts(UPG2FighterProfile& Fighter) const
{
	const UPG2ControllerItems* Catalogue = GetGameInstance()->GetControllerItems();
	if (!ActiveMode || !Catalogue)
		return;
	for (const FString& BoostUID : ActiveMode->Boosts)
	{
		if (const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID))
			Fighter.AttachBoost(*Boost);
	}
}

TSharedPtr<FCustomMode> UPG2CustomModesManager::FindOrLoad(const FString& Name)
{
	if (Name.IsEmpty())
		return nullptr;
	for (const TSharedPtr<FCustomMode>& Mode : Modes)
	{
		if (Mode->ResourceUID.Equals(Name, ESearchCase::CaseSensitive))
			return Mode;
	}

	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	const auto Read = [&](const TCHAR* Key)
	{
		const FString Text = Settings ? Settings->GetString(Key, Name) : FString();
		return Text == TEXT("0") ? FString() : Text;
	};
	const TSharedPtr<FCustomMode> Mode = MakeShared<FCustomMode>();
	Mode->ResourceUID = Name;
	Mode->GameplayConfig = Read(TEXT("GameplayConfig"));
	Read(TEXT("Boosts")).ParseIntoArray(Mode->Boosts, TEXT(","));
	if (const FString Actions = Read(TEXT("Disabler")); !Actions.IsEmpty())
		Mode->AllowedActions = ReadAllowedActions(Actions);
	TArray<FString> Chances;
	Read(TEXT("FreeBoostsChance")).ParseIntoArray(Chances, TEXT(","));
	for (int32 Index = 0; Index < FMath::Min(Chances.Num(), 4); ++Index)
		Mode->FreeBoostsChance[Index] = FCString::Atof(*Chances[Index]);
	ReadRanges(Read(TEXT("StatsMin")), Mode->StatsRanges.StatsMin);
	ReadRanges(Read(TEXT("StatsMax")), Mode->StatsRanges.StatsMax);
	ReadRanges(Read(TEXT("StatsScale")), Mode->StatsRanges.StatsScale);
	Modes.Add(Mode);
	return Mode;
}

// --- Rounds

void UPG2CustomModesManager::OnRoundStart()
{
	if (!FightState || !FightState->IsFightPossible())
		return;
	for (APG2BoxerFight* Boxer : {FightState->Boxer1, FightState->Boxer2})
	{
		if (!ActiveMode)
			continue;
		Boxer->LimitStats(ActiveMode->StatsRanges, FightState->RoundIndex);
		// What the career hasn't opened yet stays closed.
		Boxer->FeatureMask &= ActiveMode->AllowedActions;
	}
	ApplyRules();
}

void UPG2CustomModesManager::OnRoundEnd()
{
	bPaused = false;
}

void UPG2CustomModesManager::SetRule(const FString& Name, int32 AllowedActions)
{
	RemoveRule(Name);
	ActiveRules.Add({Name, AllowedActions});
	ApplyRules();
}

void UPG2CustomModesManager::RemoveRule(const FString& Name)
{
	ActiveRules.RemoveAll([&Name](const FRule& Rule) { return Rule.Name == Name; });
}

void UPG2CustomModesManager::ApplyRules() const
{
	APG2BoxerFight* Player = FightState ? FightState->GetBoxerPlayer() : nullptr;
	if (!Player)
		return;
	for (const FRule& Rule : ActiveRules)
		Player->FeatureMask = Rule.AllowedActions;
}

void UPG2CustomModesManager::ProcessPendingEvents()
{
	ActiveRules.Empty();
}

bool UPG2CustomModesManager::OnFightEvent(ECustomModeEvent Event, APG2BoxerFight* Boxer, float Value)
{
	// The rest is for the machine that runs the fight.
	const bool bPausing = Event == ECustomModeEvent::Pause || Event == ECustomModeEvent::Resume;
	if (!Boxer || (Boxer->GetNetMode() == NM_Client && !bPausing))
		return false;
	switch (Event)
	{
	case ECustomModeEvent::Pause:
	case ECustomModeEvent::Resume:
		bPaused = Event == ECustomModeEvent::Pause;
		return true;
	case ECustomModeEvent::FinishRound:
	case ECustomModeEvent::EndRound:
		if (FightState)
			FightState->ForceFinishRound();
		return true;
	case ECustomModeEvent::SetRoundTime:
		if (FightState)
			FightState->RoundTime = FMath::TruncToInt(Value);
		return true;
	case ECustomModeEvent::SetHealth:
		Boxer->ChangeHealth(false, Value);
		return true;
	case ECustomModeEvent::SetStamina:
		Boxer->ChangeStamina(false, Value);
		return true;
	case ECustomModeEvent::SetConsciousness:
		Boxer->ChangeConsciousness(false, Value);
		return true;
	case ECustomModeEvent::KnockDown:
		Boxer->KDcounter = FMath::TruncToInt(Value);
		Boxer->ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
		return true;
	default:
		return false;
	}
}
