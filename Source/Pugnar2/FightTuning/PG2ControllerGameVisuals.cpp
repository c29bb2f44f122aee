#include "FightTuning/PG2ControllerGameVisuals.h"

#include "Core/OnScreenMessages.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
constexpr const TCHAR* Section = TEXT("GameVisualsConfig");

/** "0.0, 0.8, 1.3": the place and the value of a key; more numbers may follow.
 */
bool ReadKey(const FString& Text, FVector2D& OutKey)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(","));
	for (const FString& Piece : Pieces)
		if (!Piece.TrimStartAndEnd().IsNumeric())
			return false;
	if (Pieces.Num() < 2)
		return false;
	OutKey = FVector2D(FCString::Atof(*Pieces[0]), FCString::Atof(*Pieces[1]));
	return true;
}
} // namespace

void UPG2ControllerGameVisuals::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (const UPG2ControllerOnlineSettings* Settings =
			InGameInstance ? InGameInstance->GetControllerOnlineSettings() : nullptr)
		ReadStrengths(*Settings);
}

void UPG2ControllerGameVisuals::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	ReadCameraShakeCurve(
		Settings.GetString(TEXT("CameraShakeCurve"), Section, TEXT("0.0, 0.8, 1.3, 1.5; 4.0, 7.71, 1.3, 1.5")));
}

void UPG2ControllerGameVisuals::ReadStrengths(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FProperty* Property : GetClass()->GetProperties())
	{
		FString Text;
		if (Settings.TryGetString(Property->GetName(), Section, Text))
			Property->ImportText(Text, Property->ContainerPtrToValuePtr<void>(this));
	}
	if (HaymakerSlowmoTimeDilitation <= 0.0f)
		HaymakerSlowmoTimeDilitation = 0.1f;
	if (HaymakerSlowmoEnabled)
		TurnOffDefaultHaymakerSlowmo = true; // There is one slow motion, not two.
}

void UPG2ControllerGameVisuals::ReadCameraShakeCurve(const FString& Text)
{
	CameraShakeCurve.Interpolation = ECurveInterpolation::Linear;
	CameraShakeCurve.Keys.Empty();
	TArray<FString> Groups;
	Text.ParseIntoArray(Groups, TEXT(";"));
	for (const FString& Group : Groups)
	{
		FVector2D Key;
		if (!ReadKey(Group, Key))
		{
			CameraShakeCurve.Keys = {{0.0f, 1.0f}, {5.0f, 3.0f}};
			return;
		}
		CameraShakeCurve.Keys.Add(Key);
	}
}

float UPG2ControllerGameVisuals::GetComboCameraShakeScale(int32 Combo) const
{
	if (Combo < (bShakesFromFirstPunch ? 0 : CameraShakeTreshold))
		return 0.0f;
	const float Scale = CameraShakeCurve.Eval(static_cast<float>(Combo - CameraShakeTreshold));
	FOnScreenMessages::Get().Add(10.0f, FColor::Green, FString::Printf(TEXT("camera shake scale: %f"), Scale));
	return Scale;
}

void UPG2ControllerGameVisuals::SetCameraShakeMultiplierOverride(float Value)
{
	CameraShakeMultiplyer = Value;
	bShakesFromFirstPunch = true;
}

void UPG2ControllerGameVisuals::SetSweatIntensity(int32 Value)
{
	SweatIntensity = Value;
	NewSweatEnabled = true;
}

void UPG2ControllerGameVisuals::SetHaymakerSlowmoDurationOverride(float Value)
{
	HaymakerSlowmoDuration = Value;
	HaymakerSlowmoEnabled = true;
}
