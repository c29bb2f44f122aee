#include "Segmentation/SegmentParameters.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

static const TCHAR* const Section = TEXT("SegmentationFeatures");

FString SegmentParameters::GetText(const UPG2GameInstance* GameInstance, const FString& Key, const FString& Default)
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance ? GameInstance->GetControllerOnlineSettings() : nullptr;
	const FString Text = Settings ? Settings->GetString(Key, Section) : FString();
	return Text.IsEmpty() ? Default : Text;
}

float SegmentParameters::GetFloat(const UPG2GameInstance* GameInstance, const FString& Key, float Default)
{
	const FString Text = GetText(GameInstance, Key);
	return Text.IsEmpty() ? Default : FCString::Atof(*Text);
}

int32 SegmentParameters::GetInt(const UPG2GameInstance* GameInstance, const FString& Key, int32 Default)
{
	const FString Text = GetText(GameInstance, Key);
	return Text.IsEmpty() ? Default : FCString::Atoi(*Text);
}

FString SegmentParameters::GetElement(
	const UPG2GameInstance* GameInstance, const FString& Key, int32 Index, const FString& Default)
{
	TArray<FString> Elements;
	GetText(GameInstance, Key).ParseIntoArray(Elements, TEXT(","), false);
	return Elements.IsValidIndex(Index) ? Elements[Index].TrimStartAndEnd() : Default;
}
