#include "Training/PG2ControllerFlexTutorials.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
TWeakObjectPtr<UPG2ControllerFlexTutorials> Instance;

/** Scripted lessons with numbers below are part of the program. */
constexpr int32 FirstId = 20;
const TCHAR* const TextSection = TEXT("ONBOARDING&TUTORIALS");
const TCHAR* const Nothing = TEXT("null");
}

UPG2ControllerFlexTutorials* UPG2ControllerFlexTutorials::Get()
{
	return Instance.Get();
}

void UPG2ControllerFlexTutorials::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Instance = this;
}

// --- What the configuration says

void UPG2ControllerFlexTutorials::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	ReadEvents(Settings);
	ReadHints(Settings);
	ReadMechanicUnlocks(Settings);
}

static FString Take(const FPG2ConfigRow& Row, const TCHAR* Kind, int32 Round, int32 Part)
{
	FString Text = Nothing;
	Row.Read(*FString::Printf(TEXT("Round%dPart%d%s"), Round, Part, Kind), Text);
	return Text;
}

/** They end with the first one that is missing. */
static TArray<FFlexEventPart> ReadParts(const FPG2ConfigRow& Row, int32 Round)
{
	TArray<FFlexEventPart> Parts;
	for (int32 Part = 1;; ++Part)
	{
		const FString Type = Take(Row, TEXT("Type"), Round, Part);
		if (Type == Nothing)
			return Parts;
		Parts.Add({Take(Row, TEXT("Hints"), Round, Part), Take(Row, TEXT("Options"), Round, Part), Type});
	}
}

void UPG2ControllerFlexTutorials::ReadEvents(const UPG2ControllerOnlineSettings& Settings)
{
	Events.Empty();
	Tutorials.Empty();
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("FlexTutorial")))
	{
		FFlexEvent Event(Row);
		Event.Id = FirstId + Events.Num();
		for (TArray<FFlexEventPart> Parts = ReadParts(Row, 1); !Parts.IsEmpty();
			 Parts = ReadParts(Row, Event.Rounds.Num() + 1))
			Event.Rounds.Add(Parts);
		Tutorials.Add(BuildTutorial(Event));
		Events.Add(Event);
	}
}

void UPG2ControllerFlexTutorials::ReadHints(const UPG2ControllerOnlineSettings& Settings)
{
	const FString Section = TEXT("ScenarioSelect");
	const auto GetHint = [&](const TCHAR* Key)
	{ return Settings.GetGlossetText(TextSection, Settings.GetString(Key, Section, Nothing)); };
	Tutorial_BoostShop = static_cast<uint8>(Settings.GetInt(TEXT("Tutorial_BoostShop"), Section));
	Tutorial_Stamina = static_cast<uint8>(Settings.GetInt(TEXT("Tutorial_Stamina"), Section));
	Tutorial_KD = static_cast<uint8>(Settings.GetInt(TEXT("Tutorial_KD"), Section));
	Tutorial_KD_Hints = GetHint(TEXT("Tutorial_KD_Hints"));
	Tutorial_BoostShop_Hints = GetHint(TEXT("Tutorial_BoostShop_Hints"));
	Tutorial_Stamina_Hints = GetHint(TEXT("Tutorial_Stamina_Hints"));
	Tutorial_BoostShop_Available = PG2Utils::SplitString(
		Settings.GetString(TEXT("Tutorial_BoostShop_Available"), Section, Nothing), TEXT(";"), true, false);
}

void UPG2ControllerFlexTutorials::ReadMechanicUnlocks(const UPG2ControllerOnlineSettings& Settings)
{
	const TPair<const TCHAR*, FGameMechanicUnlock*> Mechanics[] = {{TEXT("Dash"), &Dash}, {TEXT("Dodge"), &Dodge},
		{TEXT("Focus"), &Focus}, {TEXT("Parry"), &Parry}, {TEXT("Sidestep"), &Sidestep},
		{TEXT("SpecialMove"), &SpecialMove}, {TEXT("ParryPopup"), &ParryPopup},
		{TEXT("SpecialMovePopup"), &SpecialMovePopup}, {TEXT("FocusPopup"), &FocusPopup}};
	for (const auto& [Key, Unlock] : Mechanics)
		ReadMechanicUnlock(*Unlock, Settings.GetString(Key, TEXT("GameMechanicsUnlock"), TEXT("none")));
}

/** "Stage3" or "Stage3.Event2". With any other text, everybody has it. */
void UPG2ControllerFlexTutorials::ReadMechanicUnlock(FGameMechanicUnlock& Unlock, const FString& Text)
{
	const auto ReadNumber = [](const FString& Piece, const TCHAR* LastLetter, int32& Number)
	{
		const TArray<FString> Parts = PG2Utils::SplitString(Piece, LastLetter, true, false);
		if (Parts.Num() >= 2)
			Number = static_cast<int8>(FCString::Atoi(*Parts[1]));
	};
	Unlock = FGameMechanicUnlock();
	Unlock.bEvent = Text.Contains(TEXT("Event"));
	if (!Unlock.bEvent)
		return ReadNumber(Text, TEXT("e"), Unlock.Stage);
	const TArray<FString> Pieces = PG2Utils::SplitString(Text, TEXT("."), true, false);
	if (Pieces.Num() < 2)
		return;
	ReadNumber(Pieces[0], TEXT("e"), Unlock.Stage);
	ReadNumber(Pieces[1], TEXT("t"), Unlock.Event);
}

// --- Who asks for a lesson

const FFlexTutorial* UPG2ControllerFlexTutorials::FindTutorial(int32 Id) const
{
	return Tutorials.FindByPredicate([Id](const FFlexTutorial& Tutorial) { return Tutorial.Id == Id; });
}

const FFlexTutorial* UPG2ControllerFlexTutorials::FindStageZero() const
{
	return Tutorials.FindByPredicate([](const FFlexTutorial& Tutorial) { return Tutorial.IsStageZero(); });
}

FString UPG2ControllerFlexTutorials::ResolveText(const FString& Text) const
{
	const FString Plain = TEXT("#:");
	if (Text.StartsWith(Plain))
		return Text.Mid(Plain.Len());
	const UPG2ControllerOnlineSettings* Settings =
		GameInstance.IsValid() ? GameInstance->GetControllerOnlineSettings() : nullptr;
	return Settings ? Settings->GetGlossetText(TextSection, Text) : Text;
}
