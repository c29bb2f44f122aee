#include "Boxer/PG2BoxerFight.h"

#include "AI/PG2AIFighterAttack.h"
#include "AI/PG2AIFighterClinch.h"
#include "AI/PG2AIFighterClinchMinigame.h"
#include "AI/PG2AIFighterCore.h"
#include "AI/PG2AIFighterDefense.h"
#include "AI/PG2AIFighterFocus.h"
#include "AI/PG2AIFighterKOMinigame.h"
#include "AI/PG2AIFighterMovement.h"
#include "AI/PG2AIFighterSpecialMove.h"
#include "Career/FightMode.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Online/OnlineFightConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"

// A boxer's personality: a text such as "Core=5; Aggression=8; Block=2", or the name of one in the configuration.

namespace
{
constexpr float HighestLevel = 0.95f;

struct FLevelKey
{
	const TCHAR* Name;
	float& (*Get)(APG2BoxerFight& Boxer);
	float Most = HighestLevel;
};

#define LEVEL(Part, Member) \
	[](APG2BoxerFight& Boxer) -> float& { return Boxer.Part->Member; }
#define BOXER_LEVEL(Member) \
	[](APG2BoxerFight& Boxer) -> float& { return Boxer.AI.Member; }

// A pair belongs to the first one that its key begins with, so longer names come before shorter ones.
const FLevelKey LevelKeys[] = {
	{TEXT("Core"), LEVEL(AICore, Level)},
	{TEXT("Aggression"), LEVEL(AICore, BaseAggression)},
	{TEXT("Block"), LEVEL(AIDefense, Level)},
	{TEXT("DodgeAsDash"), BOXER_LEVEL(DodgeAsDashChance)},
	{TEXT("Dodge"), LEVEL(AIDefense, DodgeChance)},
	{TEXT("PerfectDodge"), LEVEL(AIDefense, PerfectDodgeChance)},
	{TEXT("Parry"), LEVEL(AIDefense, ParryChance)},
	{TEXT("PerfectParry"), LEVEL(AIDefense, PerfectParryChance)},
	{TEXT("Attack"), LEVEL(AIAttack, Level)},
	{TEXT("Haymaker"), LEVEL(AIAttack, HaymakerChance), 0.85f},
	{TEXT("Counterattack"), LEVEL(AICore, CounterChance)},
	{TEXT("ClinchMinigame"), LEVEL(AIClinchMinigame, Level)},
	{TEXT("Clinch"), LEVEL(AIClinch, Level)},
	{TEXT("Focus"), LEVEL(AIFocus, Level)},
	{TEXT("KDMinigame"), LEVEL(AIKDMinigame, Level)},
	{TEXT("SpecialMoveEvade"), BOXER_LEVEL(SpecialMoveEvadeChance)},
	{TEXT("SpecialMove"), LEVEL(AISpecialMove, Level)},
	{TEXT("Dash"), LEVEL(AIMovement, Level)},
	{TEXT("Side"), LEVEL(AIMovement, SideChance)},
};

const TCHAR* const TickKey = TEXT("AITickTime");

void Show(float Seconds, const FColor& Color, const FString& Text)
{
	FOnScreenMessages::Get().Add(Seconds, Color, Text);
}

TArray<FString> Split(const FString& Text, const TCHAR* Separator)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, Separator);
	for (FString& Piece : Pieces)
		Piece = Piece.TrimStartAndEnd();
	return Pieces;
}

TArray<int32> ReadNumbers(const FString& Text, int32 MostNumbers)
{
	TArray<int32> Numbers;
	for (const FString& Piece : Split(Text, TEXT(";")))
		if (Numbers.Num() < MostNumbers)
			Numbers.Add(FCString::Atoi(*Piece));
	return Numbers;
}

bool IsProfileName(const FString& Text)
{
	return !Text.Contains(TEXT(":")) && !Text.Contains(TEXT(";"));
}

/** What a fighter lacks in the configuration counts for nothing, and what can't be read as a low level. */
int32 ReadLevel(const TArray<FString>& Pair)
{
	constexpr int32 UnreadableLevel = 3;
	return Pair.Num() > 1 && Pair[1].IsNumeric() ? FCString::Atoi(*Pair[1]) : UnreadableLevel;
}
} // namespace

void APG2BoxerFight::AILoadProfile(const FString& Profile, bool AtRuntime)
{
	if (!HasAuthority())
		return;
	FString Text = Profile;
	if (!AtRuntime && IsGhostAI())
		Text = GetGhostAIText(TEXT("AllGhostsAIProfile"), Text, true);
	if (!Text.IsEmpty() && IsProfileName(Text))
		Text = GetAISetting(Text, TEXT("GameplayAIProfilesConfig_New"), Text);
	if (!Text.Contains(FString(TickKey) + TEXT("=")))
		Text = FString::Printf(TEXT("%s=%d;%s"), TickKey, FMath::TruncToInt(DefaultAITickTimeMin * 1000.0f), *Text);

	for (UPG2AINeuralNetworkInterface* Part : std::initializer_list<UPG2AINeuralNetworkInterface*>{
			 AICore, AIAttack, AIDefense, AIMovement, AISpecialMove, AIFocus, AIClinch, AIClinchMinigame, AIKDMinigame})
		Part->ResetLevels();

	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (const UPG2ControllerGameDifficulty* Difficulty = Game ? Game->GetControllerGameDifficulty() : nullptr)
	{
		const EDifficultyFightKind Kind = Difficulty->GetFightKind();
		Difficulty->LogDebugMessage(
			FString::Printf(TEXT("PlayerSkillScore=%f AILevelModificator=%f AITickModificator=%f"),
				Difficulty->GetPlayerSkillScore(Kind), Difficulty->GetAILevelModificator(Kind),
				Difficulty->GetAITickModificator(Kind)));
	}

	FString Applied;
	for (const FString& Pair : Split(Text, TEXT(";")))
		if (ApplyAILevel(Pair))
			Applied += Pair + TEXT(";");
	if (!AtRuntime)
	{
		AIProfile = Applied;
		bAIProfileLowHPActive = false;
		if (FighterProfile)
			FighterProfile->AIPersonality = AIProfile;
	}
	Show(15.0f, FColor::Green, TEXT("AILoadProfile ") + AIProfile);
}

bool APG2BoxerFight::ApplyAILevel(const FString& PairText)
{
	const TArray<FString> Pair = Split(PairText, TEXT("="));
	if (Pair.IsEmpty())
		return false;
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerGameDifficulty* Difficulty = Game ? Game->GetControllerGameDifficulty() : nullptr;
	const EDifficultyFightKind Kind = Difficulty ? Difficulty->GetFightKind() : EDifficultyFightKind::None;

	if (Pair[0].StartsWith(TickKey))
	{
		const bool bReadable = Pair.Num() > 1 && Pair[1].IsNumeric();
		const float Seconds = bReadable ? FCString::Atof(*Pair[1]) / 1000.0f : DefaultAITickTimeMin;
		const float Factor = Difficulty ? Difficulty->GetAITickModificator(Kind) : 1.0f;
		AITickTimeMin = FMath::Clamp(Seconds * Factor, 0.02f, 0.5f);
		AITickTimeMax = FMath::Min(1.25f * AITickTimeMin, 0.5f);
		return true;
	}
	for (const FLevelKey& Key : LevelKeys)
	{
		if (!Pair[0].StartsWith(Key.Name))
			continue;
		const float Factor = Difficulty ? Difficulty->GetAILevelModificator(Kind) : 1.0f;
		const float Level = FMath::Clamp(Factor * static_cast<float>(ReadLevel(Pair)) / 10.0f, 0.0f, HighestLevel);
		float& Value = Key.Get(*this);
		Value = FMath::Min(Level, Key.Most);
		if (&Value == &AICore->BaseAggression)
			AICore->Aggression = Value;
		return true;
	}
	return false;
}

void APG2BoxerFight::AIAdjustProfileForStreak(int32 Direction)
{
	AI.ProfileModificator.Empty();
	if (Direction == 0 || !FighterProfile)
		return;
	const bool bEasier = Direction < 0;
	AI.ProfileModificator =
		GetGhostAIText(bEasier ? TEXT("AllGhostsAIProfileEasier") : TEXT("AllGhostsAIProfileHarder"),
			bEasier ? FighterProfile->AIPersonalityEasier : FighterProfile->AIPersonalityHarder);
	Show(15.0f, FColor::Green, TEXT("AIProfileModificator ") + AIProfile);
}

void APG2BoxerFight::AISetLowHPProfile(const FString& Text, float FullHealth)
{
	AIProfileLowHPThreshold = 0.0f;
	AIProfileLowHP.Empty();
	const FString Actions = GetGhostAIText(TEXT("AllGhostsLowHpActions"), Text);
	Show(15.0f, FColor::Green, TEXT("AILoadProfileLowHP ") + Actions);
	FString Condition;
	FString Profile;
	if (!Actions.Split(TEXT(":"), &Condition, &Profile) || !Condition.StartsWith(TEXT("HP")))
		return;
	FString Percent;
	if (!Condition.Split(TEXT("("), nullptr, &Percent) || !Percent.Split(TEXT(")"), &Percent, nullptr))
		return;
	const int32 Threshold = FCString::Atoi(*Percent);
	if (Threshold <= 0 || FullHealth <= 0.0f)
		return;
	AIProfileLowHPThreshold = static_cast<float>(Threshold) * 0.01f * FullHealth;
	AIProfileLowHP = Profile;
}

void APG2BoxerFight::AISetSpecialMoveActivation(const FString& Text)
{
	AI.SpecialMoveActivations = ReadNumbers(GetGhostAIText(TEXT("AllGhostsAISpecialMoveActivation"), Text), 6);
	for (int32& Level : AI.SpecialMoveActivations)
		Level = FMath::Clamp(Level, 1, 3);
}

void APG2BoxerFight::AISetKnockdownUps(const FString& Text)
{
	const FString Ups = GetGhostAIText(TEXT("AllGhostsKDUps"), Text);
	AI.KDUps = ReadNumbers(Ups, 3);
	Show(15.0f, FColor::Green, TEXT("AILoadProfileKDUps ") + Ups);
}

void APG2BoxerFight::AISetAggroProfile(const FString& Text)
{
	const TArray<FString> Pieces = Split(GetGhostAIText(TEXT("AllGhostAggroProfile"), Text, true), TEXT(";"));
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (Pieces.IsEmpty() || !Game || !Game->GetControllerOnlineSettings())
		return;
	AI.AggroTrigger = FPG2AIAggroTrigger(*Game->GetControllerOnlineSettings(), Pieces[0]);
	for (const FString& Piece : Pieces)
	{
		FString Ratio;
		Piece.Split(TEXT(":"), nullptr, &Ratio);
		if (Piece.StartsWith(TEXT("StaEmp")))
			StaminaEmptyRatio = FCString::Atof(*Ratio);
		else if (Piece.StartsWith(TEXT("StaFul")))
			StaminaFullRatio = FCString::Atof(*Ratio);
	}
}

// --- Ghosts of other players are all configured in one place

bool APG2BoxerFight::IsGhostAI() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return !IsLocalPlayer() && Fight && Fight->IsPvP();
}

FString APG2BoxerFight::GetAISetting(const FString& Key, const FString& Section, const FString& Default) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	const FString Text = Settings ? Settings->GetString(Key, Section) : FString();
	return Text.IsEmpty() ? Default : Text;
}

/** What the way to fight says of its ghosts comes first, then the player's league, then what holds for all of them. */
static TArray<FString> GetGhostSections(const UPG2GameInstance& Game)
{
	constexpr int32 ShortestName = 3;
	const TCHAR* const ForAll = OnlineFightConfig::GhostSection;
	const FString OfMode = FFightMode::Chosen(Game).GetGhosts(Game);
	if (OfMode.Len() >= ShortestName)
		return {OfMode, ForAll};

	const UPG2ControllerServer* Server = Game.GetControllerServer();
	if (!Server || !Server->IsCheckedIn())
		return {ForAll};
	const FPVPLeague& League = Server->GetLeaderboardsManager()->GetPVPLeaderboard()->GetCurrentLeague();
	static const TCHAR* const Metals[] = {TEXT("Bronze"), TEXT("Silver"), TEXT("Gold")};
	if (League.Tier >= 1 && League.Tier <= 3)
		return {FString::Printf(TEXT("AllGhostsMulti%s%dConfig"), Metals[League.Tier - 1], League.Division), ForAll};
	if (League.Tier == 4)
		return {TEXT("AllGhostsMultiPlatinumConfig"), ForAll};
	return {ForAll};
}

FString APG2BoxerFight::GetGhostAIText(const FString& Key, const FString& Default, bool bVariants)
{
	if (!IsGhostAI())
		return Default;
	for (const FString& Section : GetGhostSections(*GetPG2GameInstance()))
	{
		const FString Text = bVariants ? GetGhostVariant(Key, Section) : GetAISetting(Key, Section);
		if (!Text.IsEmpty())
			return Text;
	}
	return Default;
}

FString APG2BoxerFight::GetGhostVariant(const FString& Key, const FString& Section)
{
	constexpr int32 MostVariants = 10;
	int32 Count = 0;
	while (Count < MostVariants && !GetAISetting(Key + FString::FromInt(Count), Section).IsEmpty())
		++Count;
	if (Count == 0)
		return FString();
	// The profile comes first and draws; what follows takes the same variant.
	const bool bDraws = Key == TEXT("AllGhostsAIProfile");
	if (bDraws || AI.GhostProfileVariant == INDEX_NONE)
		AI.GhostProfileVariant = FMath::RandHelper(Count);
	return GetAISetting(Key + FString::FromInt(AI.GhostProfileVariant), Section);
}

// --- For developers

void APG2BoxerFight::AIOpponentLoadProfile(const FString& Profile)
{
	if (Opponent && HasAuthority())
		Opponent->AILoadProfile(Profile, false);
}

void APG2BoxerFight::DisplayAIProfile()
{
	Show(10.0f, FColor::White, TEXT("AI Profile Player: ") + AIProfile);
}

void APG2BoxerFight::DisplayAIProfileLowHP()
{
	Show(10.0f, FColor::White, TEXT("AI Profile LowHP Player: ") + AIProfileLowHP);
}

void APG2BoxerFight::DisplayAIProfileOpponent()
{
	Show(10.0f, FColor::White,
		Opponent ? TEXT("AI Profile Opponent: ") + Opponent->AIProfile
				 : FString(TEXT("Opponent is null. Can't display AI profile.")));
}

void APG2BoxerFight::DisplayAIProfileLowHPOpponent()
{
	Show(10.0f, FColor::White,
		Opponent ? TEXT("AI Profile LowHP Opponent: ") + Opponent->AIProfileLowHP
				 : FString(TEXT("Opponent is null. Can't display AI profile.")));
}
