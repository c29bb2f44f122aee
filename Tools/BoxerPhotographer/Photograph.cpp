/*
 * Dresses a boxer from words and paints him. PutOn is called first, once for each word, and only
 * notes a mesh and its JSON item for each part, or the skin. Take then loads the parts into Frame,
 * poses them together, sets the camera and draws. Parts nobody named keep the default meshes from
 * the header.
 */
#include "Photograph.h"

#include "Animation/BonePose.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/BoxerRig.h"
#include "Catalogue.h"
#include "Object/AssetLoading.h"
#include "Scene/LightComponent.h"
#include "Scene/SceneGathering.h"
#include "Scene/ProcessorScenePainter.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"

namespace
{
/** Like those of the largest pictures that are made of them. */
const FIntPoint PictureSize(736, 1024);
/** Centimetres above the floor: his thighs, and how much of him there is. Some wear feathers. */
constexpr float Bottom = 64.0f, Height = 108.0f;
/** His chest is turned to his right, so the camera stands there. */
constexpr float FieldOfView = 14.0f, SideAngle = -14.0f;

const FString Clothes = TEXT("/Game/Characters/Boxer/Customization/");

template <typename T>
T* Load(const FString& Path)
{
	return LoadObject<T>(nullptr, *(Clothes + Path));
}

/** "200,30,25" */
void SetColor(UMaterialInstanceDynamic& Material, const TCHAR* Parameter, const FString& Text)
{
	TArray<FString> Parts;
	// "200,30,25" becomes about (0.78, 0.12, 0.10). Without exactly three parts, the material
	// keeps its own colour.
	if (Text.ParseIntoArray(Parts, TEXT(",")) == 3)
		Material.SetVectorParameterValue(Parameter,
			{FCString::Atof(*Parts[0]) / 255.0f, FCString::Atof(*Parts[1]) / 255.0f,
				FCString::Atof(*Parts[2]) / 255.0f});
}
}

bool FPhotograph::PutOn(const FString& Word)
{
	FString Tone;
	if (Word.Split(TEXT(":"), &Origin, &Tone))
	{
		SkinTone = FCString::Atof(*Tone);
		return true;
	}
	FString Name = Word, Color;
	// Without "=", Name stays the whole word and Color stays empty.
	Word.Split(TEXT("="), &Name, &Color);
	TSharedPtr<FJsonObject> Item = Catalogue.Find(Name);
	if (Item && !Color.IsEmpty())
	{
		// The catalogue shares its items, so the colour goes into a copy and other photographs
		// don't get it.
		Item = MakeShared<FJsonObject>(*Item);
		Item->SetStringField(TEXT("PrimaryColor"), Color);
	}
	return PutOnItem(Item);
}

bool FPhotograph::PutOnItem(const TSharedPtr<FJsonObject>& Item)
{
	if (!Item)
		return false;
	const FString Asset = Item->GetStringField(TEXT("Asset"));
	if (Asset.IsEmpty())
	{
		// A set.
		return PutOnItem(Catalogue.Find(Item->GetStringField(TEXT("Item1UID"))))
			&& PutOnItem(Catalogue.Find(Item->GetStringField(TEXT("Item2UID"))));
	}
	// The start of the mesh path picks the part. Later gloves, trunks and bodies replace earlier
	// ones, while hair adds up.
	if (Asset.StartsWith(TEXT("Gloves")))
		Gloves = {Asset, Item};
	else if (Asset.StartsWith(TEXT("Pants")))
		Trunks = {Asset, Item};
	else if (Asset.StartsWith(TEXT("Hair")))
		Hair.Add({Asset, Item});
	else
	{
		// A body brings its own set, which replaces gloves and trunks from earlier words. The
		// result is ignored, so a body without a known set is still fine.
		Body = {Asset, Item};
		PutOnItem(Catalogue.Find(Item->GetStringField(TEXT("SetUID"))));
	}
	return true;
}

FPicture FPhotograph::Take()
{
	AddPart(Body);
	AddPart(Gloves);
	AddPart(Trunks);
	for (const FPart& Part : Hair)
		AddPart(Part);
	// Pose goes through the items in Frame, so all parts must be added before it.
	Pose(*Load<USkeletalMesh>(TEXT("Body/SK_BoxerBodyWhite_00")));

	// Boxers look along Y.
	const FRotator Rotation(-2.0f, 270.0f - SideAngle, 0.0f);
	const float HalfWidth = Height * 0.5f * static_cast<float>(PictureSize.X) / static_cast<float>(PictureSize.Y);
	// The field of view spans the width: 54 * 736 / 1024 = 38.8 cm to each side, and 38.8 /
	// tan(7°) puts the camera about 316 cm away.
	const float Distance = HalfWidth / FMath::Tan(FMath::DegreesToRadians(FieldOfView * 0.5f));
	Frame.View = {FVector(0.0f, -4.0f, Bottom + Height * 0.5f) - Rotation.Vector() * Distance, Rotation, FieldOfView};
	Frame.Background = FColor::Transparent;
	Frame.FloorHeight = -1000.0f;
	ULightComponent::AddStudioLights(Frame);
	return FProcessorScenePainter().Draw(Frame, PictureSize);
}

void FPhotograph::AddPart(const FPart& Part)
{
	USkeletalMeshComponent* Component = NewObject<USkeletalMeshComponent>();
	Component->SetSkeletalMesh(Load<USkeletalMesh>(Part.Mesh));
	// The body is recognised by its address, so pass the member itself and not a copy.
	if (&Part == &Body && !Origin.IsEmpty())
		ColorSkin(*Component);
	if (Part.Item)
	{
		SetMorphs(*Component, Part.Item->GetStringField(TEXT("CustomBodyMorphs")));
		for (int32 Element = 0; &Part != &Body && Element < Component->GetNumMaterials(); ++Element)
		{
			UMaterialInstanceDynamic* Material = Component->CreateDynamicMaterialInstance(Element);
			for (const TCHAR* Color : {TEXT("PrimaryColor"), TEXT("SecondaryColor")})
				SetColor(*Material, Color, Part.Item->GetStringField(Color));
		}
	}
	// Comes last, when mesh, colours and morphs are set.
	AddToScene(Frame, *Component);
}

void FPhotograph::ColorSkin(USkeletalMeshComponent& Component) const
{
	constexpr int32 Eyes[] = {9, 10};
	for (int32 Element = 0; Element < Component.GetNumMaterials(); ++Element)
	{
		// These two keep the materials of the mesh.
		if (Element == Eyes[0] || Element == Eyes[1])
			continue;
		UMaterialInterface* Skin =
			Load<UMaterialInterface>(FString::Printf(TEXT("Skins/M_Skin%sFace_00_Inst"), *Origin));
		if (UMaterialInstanceDynamic* Material = Component.CreateDynamicMaterialInstance(Element, Skin))
			Material->SetScalarParameterValue(TEXT("SkinTone"), SkinTone);
	}
}

void FPhotograph::SetMorphs(USkeletalMeshComponent& Component, const FString& Morphs)
{
	TArray<FString> Parts;
	Morphs.ParseIntoArray(Parts, TEXT(","));
	FString Name, Weight;
	for (const FString& Part : Parts)
	{
		// Takes "A:0.5,B:1" as two morphs with their weights. A part without a colon is skipped.
		if (Part.Split(TEXT(":"), &Name, &Weight))
			Component.SetMorphTarget(FName(Name), FCString::Atof(*Weight));
	}
}

void FPhotograph::Pose(const USkeletalMesh& Skeleton)
{
	FBonePose Bones(Skeleton);
	FBoxerRig(Bones, FBoxerPoses::Get().GetGuard(), {}).Solve();
	// Solved once and used for every item, so that clothes and hair follow the body.
	const TArray<FTransform> Places = Bones.ToMeshSpace();
	for (FSceneItem& Item : Frame.Items)
		PoseItem(Item, Skeleton, Places, FTransform());
}
