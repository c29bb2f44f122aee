#include "Scene/SceneGathering.h"

#include "Animation/BonePose.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Scene/LightComponent.h"
#include "Scene/SolidsFile.h"
#include "UI/Canvas/MaterialInterface.h"
#include "UI/Canvas/Texture.h"
#include "World/ParticleSystemComponent.h"
#include "World/SceneCaptureComponent2D.h"
#include "World/StaticMeshComponent.h"
#include "World/World.h"

namespace
{
FLinearColor Mix(const FLinearColor& A, const FLinearColor& B, float Share)
{
	return A + (B - A) * FMath::Clamp(Share, 0.0f, 1.0f);
}

/** Materials have the colours that the screen shall show; light needs them without the screen's curve. */
void ReadParameter(const FName& Parameter, const UMaterialInterface& Material, FLinearColor& Value)
{
	if (FLinearColor Shown; Material.GetVectorParameterValue(Parameter, Shown))
		Value = FLinearColor(Shown.Quantize());
}

FLinearColor Read(const FSceneColor& Color, const UMaterialInterface& Material)
{
	FLinearColor Value = Color.Color;
	if (!Color.Parameter.IsNone())
		ReadParameter(Color.Parameter, Material, Value);
	return Value;
}

/** The share goes along all the colours. */
FLinearColor ReadRamp(const TArray<FSceneColor>& Colors, const UMaterialInterface& Material, float Share)
{
	const float Place = FMath::Clamp(Share, 0.0f, 1.0f) * (Colors.Num() - 1);
	const int32 First = FMath::Min(FMath::TruncToInt(Place), FMath::Max(Colors.Num() - 2, 0));
	const int32 Second = FMath::Min(First + 1, Colors.Num() - 1);
	return Mix(Read(Colors[First], Material), Read(Colors[Second], Material), Place - First);
}

FLinearColor GetColor(const FSceneElement& Element, const UMaterialInterface* Material)
{
	FLinearColor Color = Element.Color;
	if (!Material)
		return Color;
	for (const FSceneTint& Tint : Element.Tints)
	{
		float Value = 0.0f;
		if (Tint.Colors.IsEmpty())
			ReadParameter(Tint.Parameter, *Material, Color);
		else if (Material->GetScalarParameterValue(Tint.Parameter, Value))
			Color = Tint.bCovers ? Mix(Color, Read(Tint.Colors[0], *Material), Value)
								 : ReadRamp(Tint.Colors, *Material, Value);
	}
	return Color;
}

bool AddMesh(FSceneFrame& Frame, const UMeshComponent& Component, const FSceneMeshRef& Mesh)
{
	if (!Mesh || Mesh->Vertices.IsEmpty())
		return false;
	FSceneItem& Item = Frame.Items.AddDefaulted_GetRef();
	Item.Mesh = Mesh;
	Item.Bones.Init(FAffine(Component.GetComponentTransform()), Mesh->Bones.Num());
	for (int32 Index = 0; Index < Mesh->Elements.Num(); ++Index)
	{
		// Seams and trimmings go by the cloth's material.
		const UMaterialInterface* Own = Component.GetMaterial(Index);
		Item.Colors.Add(GetColor(Mesh->Elements[Index], Own ? Own : Component.GetMaterial(0)));
	}
	return true;
}

void AddPrints(FSceneItem& Item, const UMeshComponent& Component)
{
	for (int32 Index = 0; Index < Item.Mesh->Prints.Num(); ++Index)
	{
		const FScenePrint& Print = Item.Mesh->Prints[Index];
		const UMaterialInterface* Material = Component.GetMaterial(Print.Element);
		UTexture* Texture = nullptr;
		if (!Material || !Material->GetTextureParameterValue(Print.Texture, Texture) || !Texture || !Texture->Resource)
			continue;
		FLinearColor Color = FLinearColor::Black;
		Material->GetVectorParameterValue(Print.Color, Color);
		float Strength = 1.0f;
		if (Material->GetScalarParameterValue(Print.Strength, Strength) && Print.bFades)
			Strength = 1.0f - Strength;
		// White ink doesn't show.
		if (Strength > 0.0f)
			Item.Prints.Add({Index, Texture->Resource, Mix(FLinearColor::White, Color, Strength)});
	}
}

void Swell(FSceneItem& Item, const TMap<FName, float>& Weights)
{
	for (const FSceneMorph& Morph : Item.Mesh->Morphs)
	{
		const float Weight = FMath::Clamp(Weights.FindRef(Morph.Name), -1.0f, 2.0f);
		if (Weight == 0.0f)
			continue;
		if (Item.Swelling.IsEmpty())
			Item.Swelling.Init(0.0f, Item.Mesh->Vertices.Num());
		float* Swelling = Item.Swelling.GetData();
		for (int32 Index = 0; Index < Morph.Vertices.Num(); ++Index)
			Swelling[Morph.Vertices.GetData()[Index]] += Morph.Distances.GetData()[Index] * Weight;
	}
}

void AddBody(FSceneFrame& Frame, const USkeletalMeshComponent& Component)
{
	const USkeletalMesh* Asset = Component.SkeletalMesh;
	if (!Asset)
		return;
	if (!AddMesh(Frame, Component, FSolidsFile::Find(TEXT("body"), Asset->GetName(), GetBindPlaces(*Asset))))
		return;

	FSceneItem& Item = Frame.Items.Last();
	Item.bCastsShadow = true;
	float Sweat = 0.0f;
	if (const UMaterialInterface* Skin = Component.GetMaterial(0);
		Skin && Skin->GetScalarParameterValue(TEXT("Sweat"), Sweat))
		Item.Wetness = FMath::Clamp(Sweat, 0.0f, 1.0f) * 0.45f;
	Swell(Item, Component.GetMorphTargets());
	// Clothes and beards lie on what swells below them.
	if (const USkeletalMeshComponent* Body = Component.GetMasterPoseComponent())
		Swell(Item, Body->GetMorphTargets());
	AddPrints(Item, Component);
	PoseItem(Item, *Asset, Component.GetBoneTransforms(), Component.GetComponentTransform());
}

void AddThing(FSceneFrame& Frame, const UStaticMeshComponent& Component)
{
	const UStaticMesh* Asset = Component.GetStaticMesh();
	if (Asset && AddMesh(Frame, Component, FSolidsFile::Find(TEXT("solids"), Asset->GetName(), {})))
		Frame.Items.Last().bStill = true;
}
}

TMap<FName, FVector> GetBindPlaces(const USkeletalMesh& Asset)
{
	const TArray<FTransform> Rest = FBonePose(Asset).ToMeshSpace();
	TMap<FName, FVector> Places;
	for (int32 Index = 0; Index < Rest.Num(); ++Index)
		Places.Add(Asset.GetBones()[Index].Name, Rest[Index].GetLocation());
	return Places;
}

void PoseItem(
	FSceneItem& Item, const USkeletalMesh& Skeleton, const TArray<FTransform>& Places, const FTransform& ToLevel)
{
	const FSceneMesh& Mesh = *Item.Mesh;
	TArray<FTransform> Now;
	Now.Init(FTransform(), Mesh.Bones.Num());
	const auto Move = [&](int32 Index)
	{ Item.Bones[Index] = FAffine(FTransform(-Mesh.BindPlaces[Index]) * Now[Index] * ToLevel); };
	for (int32 Index = 1; Index < Mesh.Bones.Num(); ++Index)
	{
		const int32 Bone = Skeleton.FindBoneIndex(Mesh.Bones[Index]);
		if (!Places.IsValidIndex(Bone))
			continue;
		Now[Index] = Places[Bone];
		Move(Index);
	}
	for (const FSceneJoint& Joint : Mesh.Joints)
	{
		Now[Joint.Bone] = Now[Joint.Lower];
		Now[Joint.Bone].SetRotation(FQuat::Slerp(Now[Joint.Upper].GetRotation(), Now[Joint.Lower].GetRotation(), 0.5f));
		Move(Joint.Bone);
	}
}

bool HasScene(const UWorld& World)
{
	for (const AActor* Actor : World.GetActors())
	{
		if (!Actor->IsHidden() && Actor->FindComponentByClass<UMeshComponent>())
			return true;
	}
	return false;
}

FSceneFrame GatherScene(const UWorld& World, const FMinimalViewInfo& View, const USceneCaptureComponent2D* Capture)
{
	FSceneFrame Frame;
	Frame.View = View;
	for (const AActor* Actor : World.GetActors())
	{
		for (UActorComponent* Component : Actor->GetComponents())
		{
			const USceneComponent* Placed = Cast<USceneComponent>(Component);
			if (!Placed || !Placed->IsVisible() || (Capture && !Capture->Shows(*Placed)))
				continue;
			if (const USkeletalMeshComponent* Body = Cast<USkeletalMeshComponent>(Component))
				AddBody(Frame, *Body);
			else if (const UStaticMeshComponent* Thing = Cast<UStaticMeshComponent>(Component))
				AddThing(Frame, *Thing);
			else if (const UParticleSystemComponent* Effect = Cast<UParticleSystemComponent>(Component))
				FParticleView::Gather(*Effect, Frame.Particles);
			else if (const ULightComponent* Light = Cast<ULightComponent>(Component))
				Light->AddTo(Frame);
		}
	}
	// What stands in front comes first, so that less is painted over.
	Frame.Items.Sort([](const FSceneItem& A, const FSceneItem& B) { return A.bStill < B.bStill; });
	if (Frame.Lights.IsEmpty())
		ULightComponent::AddStudioLights(Frame);
	return Frame;
}

bool AddToScene(FSceneFrame& Frame, const USkeletalMeshComponent& Component)
{
	const int32 Before = Frame.Items.Num();
	AddBody(Frame, Component);
	return Frame.Items.Num() > Before;
}
