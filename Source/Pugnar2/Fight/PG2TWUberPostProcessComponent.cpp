#include "Fight/PG2TWUberPostProcessComponent.h"

#include "UI/Canvas/Material.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "World/CameraComponent.h"

void UPG2TWUberPostProcessComponent::SetCamera(UCameraComponent* InCamera)
{
	if (!bIsEnabled)
		return;
	Camera = InCamera;
	if (!PostProcessMaterialInst)
		PostProcessMaterialInst = UMaterialInstanceDynamic::Create(PostProcessMaterial, this);
	if (InCamera && PostProcessMaterialInst)
		InCamera->AddOrUpdateBlendable(PostProcessMaterialInst);
}

void UPG2TWUberPostProcessComponent::SetChromaticAberration(float Intensity, float Offset)
{
	if (!Camera.IsValid())
		return;
	FPostProcessSettings& Settings = Camera->PostProcessSettings;
	Settings.SceneFringeIntensity = Intensity;
	Settings.bOverride_SceneFringeIntensity = Intensity > 0.0f;
	Settings.ChromaticAberrationStartOffset = Offset;
	Settings.bOverride_ChromaticAberrationStartOffset = Offset > 0.0f;
}

void UPG2TWUberPostProcessComponent::SetBackgroundDistance(float Distance)
{
	SetParameter(TEXT("BGDist"), Distance);
}

void UPG2TWUberPostProcessComponent::Desaturate(float Scale)
{
	SetParameter(TEXT("Desaturate"), Scale);
}

void UPG2TWUberPostProcessComponent::Darken(float Amount, float Treshold)
{
	SetParameter(TEXT("DarkenAmount"), Amount);
	SetParameter(TEXT("DarkenTreshold"), Treshold);
}

void UPG2TWUberPostProcessComponent::ClearPostprocesses()
{
	SetChromaticAberration(0.0f, 0.0f);
	Desaturate(0.0f);
	Darken(0.0f, 0.75f);
}

void UPG2TWUberPostProcessComponent::SetParameter(const TCHAR* Name, float Value)
{
	if (PostProcessMaterialInst)
		PostProcessMaterialInst->SetScalarParameterValue(Name, Value);
}
