#include "Training/PG2ControllerMenuTutorial.h"

#include "Object/PropertyKinds.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

void UPG2ControllerMenuTutorial::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	const FString Section = TEXT("MenuTutorialConfig");
	for (const FProperty* Property : GetClass()->GetProperties())
	{
		const FString Key = Property->GetName();
		void* Value = Property->ContainerPtrToValuePtr(this);
		if (const FBoolProperty* Flag = CastField<FBoolProperty>(Property))
			Flag->SetPropertyValue(Value, Settings.GetBool(Key, Section, Flag->GetPropertyValue(Value)));
		else if (const FNumericProperty* Number = CastField<FNumericProperty>(Property))
			Number->SetIntPropertyValue(
				Value, Settings.GetInt(Key, Section, static_cast<int32>(Number->GetSignedIntPropertyValue(Value))));
		else
			*static_cast<FPosition*>(Value) = ParsePosition(Settings.GetString(Key, Section));
	}

	EventsScreenPositions.Add(ECareerEventType::CareerEventType_Tutorial, EventsScreenTutorialPosition);
	EventsScreenPositions.Add(ECareerEventType::CareerEventType_PVP, EventsScreenRankingFightPosition);
	EventsScreenPositions.Add(ECareerEventType::CareerEventType_StoryBoss, EventsScreenBossFightPosition);
	EventsScreenPositions.Add(ECareerEventType::CareerEventType_Story, EventsScreenStoryPosition);
	EventsScreenPositions.Add(ECareerEventType::CareerEventType_Legendary, EventsScreenLegendaryFightPosition);
}

UPG2ControllerMenuTutorial::FPosition UPG2ControllerMenuTutorial::ParsePosition(const FString& Text)
{
	const TArray<FString> Pieces = PG2Utils::SplitString(Text, TEXT(","), true, false);
	FPosition Position;
	for (int32 Index = 0; Index < 3; ++Index)
		Position.Add(Pieces.IsValidIndex(Index) ? FCString::Atoi(*Pieces[Index]) : -1);
	return Position;
}
