#include "Customization/ItemPhotograph.h"

#include "Animation/BonePose.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2BoxerMaterialsData.h"
#include "Customization/PG2RenderIconTask.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Object/AssetLoading.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ContentLoaderPackage.h"
#include "Scene/LightComponent.h"
#include "Scene/SceneGathering.h"
#include "Scene/ScenePainter.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/TextureRenderTarget2D.h"

namespace
{
using ESlot = ECustomizableAppearanceType;

/** A long lens: things keep their shape. */
constexpr float FieldOfView = 16.0f;
/** The camera stands a little to the side, and above. */
constexpr float SideAngle = 24.0f, DownAngle = -12.0f;
constexpr float Margin = 1.06f;
constexpr float Gap = 6.0f;

FVector GetPlace(const FSceneItem& Item, const FSceneVertex& Vertex)
{
	FVector Place;
	for (int32 Index = 0; Index < FSceneVertex::MaxBones; ++Index)
		Place += Item.Bones[Vertex.Bones[Index]].TransformPosition(Vertex.Position) * Vertex.Shares[Index];
	return Place;
}

/** How far things reach along a direction. */
struct FExtent
{
	float Low = MAX_FLT;
	float High = -MAX_FLT;

	void Add(float Value)
	{
		Low = FMath::Min(Low, Value);
		High = FMath::Max(High, Value);
	}
	float GetMiddle() const { return (Low + High) * 0.5f; }
	float GetHalf() const { return (High - Low) * 0.5f; }
};

/** "Color(16711680/255)": red and blue. */
bool ReadColors(const FString& Properties, FLinearColor& Primary, FLinearColor& Secondary)
{
	const auto ToColor = [](const FString& Number)
	{
		const int32 Value = FCString::Atoi(*Number);
		return FColor(static_cast<uint8>(Value >> 16), static_cast<uint8>(Value >> 8), static_cast<uint8>(Value))
			.ReinterpretAsLinear();
	};
	TArray<FString> Parts, Numbers;
	Properties.ParseIntoArray(Parts, TEXT(";"));
	for (const FString& Part : Parts)
	{
		if (!Part.StartsWith(TEXT("Color("))
			|| Part.Replace(TEXT("Color("), TEXT("")).Replace(TEXT(")"), TEXT("")).ParseIntoArray(Numbers, TEXT("/"))
				!= 2)
			continue;
		Primary = ToColor(Numbers[0]);
		Secondary = ToColor(Numbers[1]);
		return true;
	}
	return false;
}

bool IsOnSkin(ESlot Category)
{
	return IsHair(Category) || IsTattoo(Category);
}

USkeletalMesh* LoadClothes(const TCHAR* Path)
{
	return LoadObject<USkeletalMesh>(nullptr, *UPG2AssetItem::ToContentPath(Path));
}
}

UTextureRenderTarget2D* FItemPhotograph::Take()
{
	for (const UPG2AssetItem* Asset : Task.Package->GetAssetItems())
		AddItem(*Asset);
	if (Frame.Items.IsEmpty())
		return nullptr;
	PointCamera(90.0f + SideAngle + Crop.Turn);
	ULightComponent::AddStudioLights(Frame);
	Frame.Background = FColor::Transparent;

	UTextureRenderTarget2D* Target = NewObject<UTextureRenderTarget2D>();
	Target->InitAutoFormat(Task.Size.X, Task.Size.Y);
	Target->Resource->SetPainter([Scene = Frame](FDrawTexture& Texture) { FScenePainter::Get().Draw(Scene, Texture); });
	return Target;
}

USkeletalMesh* FItemPhotograph::FindMesh(const UPG2AssetItem& Asset, ESlot Category)
{
	if (USkeletalMesh* Own = Cast<USkeletalMesh>(Asset.GetLoadedObject()))
		return Own;
	// As boxers do: they wear their usual clothes in the item's colours.
	switch (Category)
	{
	case ESlot::ECAT_Gloves:
		return LoadClothes(TEXT("Gloves/AlwaysCook/SK_BoxerGloves_00"));
	case ESlot::ECAT_Pants:
		return LoadClothes(TEXT("Pants/AlwaysCook/SK_BoxerPants_00"));
	case ESlot::ECAT_Boots:
		return LoadClothes(TEXT("Shoes/AlwaysCook/SK_BoxerBoots_00"));
	case ESlot::ECAT_Body:
		return LoadClothes(TEXT("Body/SK_BoxerBodyWhite_00"));
	default:
		return nullptr;
	}
}

FItemPhotograph::FColors FItemPhotograph::GetColors(const FCustomizable& Item) const
{
	FColors Colors{Item.PrimaryColor.ReinterpretAsLinear(), Item.SecondaryColor.ReinterpretAsLinear()};
	if (const FString* Properties = Task.CustomParams.ItemProperties.Find(Item.ItemUID))
	{
		if (ReadColors(*Properties, Colors.Primary, Colors.Secondary))
			return Colors;
	}
	const UPG2GameInstance* Game = UPG2ControllerItems::Get()->GetGameInstance();
	const UPG2FighterProfile* Fighter = Game ? Game->GetPlayerProfile()->GetCurrentFighter() : nullptr;
	if (!Fighter || !Fighter->HasItem(Item.Category, Item.ItemUID))
		return Colors;
	const UPG2FighterProfile::FItemColors Own = Fighter->GetItemColors(Item.Category, Item.ItemUID);
	return {Own.Primary.ReinterpretAsLinear(), Own.Secondary.ReinterpretAsLinear()};
}

void FItemPhotograph::AddItem(const UPG2AssetItem& Asset)
{
	const FCustomizable* Item = UPG2ControllerItems::Get()->FindItem(Asset.GetItemUID());
	USkeletalMesh* Mesh = Item ? FindMesh(Asset, Item->Category) : nullptr;
	if (Item && IsOnSkin(Item->Category))
	{
		AddWearer(*Item, Asset.GetLoadedObject());
		if (Mesh)
			AddMesh(Mesh, GetColors(*Item));
		return;
	}
	if (!Mesh)
		return;
	const int32 First = Frame.Items.Num();
	if (Item->Category == ESlot::ECAT_Body)
		AddBoxer(Mesh, GetColors(*Item));
	else if (AddMesh(Mesh, GetColors(*Item)) && Item->Category == ESlot::ECAT_Gloves)
		RaiseGloves(Frame.Items.Last());
	if (Frame.Items.Num() > First)
		PutBesideOthers(First);
}

bool FItemPhotograph::AddMesh(USkeletalMesh* Mesh, const FColors& Colors)
{
	USkeletalMeshComponent* Component = NewObject<USkeletalMeshComponent>();
	Component->SetSkeletalMesh(Mesh);
	if (UMaterialInstanceDynamic* Material = Component->CreateDynamicMaterialInstance(0))
	{
		Material->SetVectorParameterValue(TEXT("PrimaryColor"), Colors.Primary);
		Material->SetVectorParameterValue(TEXT("SecondaryColor"), Colors.Secondary);
	}
	return AddToScene(Frame, *Component);
}

void FItemPhotograph::AddWearer(const FCustomizable& Item, UObject* Asset)
{
	struct FPlace
	{
		ESlot Category;
		int32 FBoxerMaterialsData::*Element;
		FCrop Crop;
	};
	static const FPlace Tattoos[] = {
		{ESlot::ECAT_ChestTattoo, &FBoxerMaterialsData::ChestTattooElement, {0.14f, 0.27f, -SideAngle}},
		{ESlot::ECAT_BackTattoo, &FBoxerMaterialsData::BackTattooElement, {0.14f, 0.27f, 180.0f}},
		{ESlot::ECAT_RightTattoo, &FBoxerMaterialsData::LeftTattooElement, {0.15f, 0.22f, -90.0f}},
		{ESlot::ECAT_LeftTattoo, &FBoxerMaterialsData::LeftTattooElement, {0.15f, 0.22f, -90.0f}},
	};
	if (bHasWearer)
		return;
	bHasWearer = true;
	Crop = {0.0f, 0.17f};
	USkeletalMeshComponent* Body = NewObject<USkeletalMeshComponent>();
	Body->SetSkeletalMesh(LoadClothes(TEXT("Body/SK_BoxerBodyWhite_00")));
	const FBoxerMaterialsData Slots;
	for (const FPlace& Tattoo : Tattoos)
	{
		if (Tattoo.Category != Item.Category)
			continue;
		Crop = Tattoo.Crop;
		if (UMaterialInstanceDynamic* Skin = Body->CreateDynamicMaterialInstance(Slots.*Tattoo.Element))
		{
			Skin->SetTextureParameterValue(Slots.TattooParam, Cast<UTexture>(Asset));
			Skin->SetVectorParameterValue(Slots.InkColorParam, GetColors(Item).Primary);
		}
	}
	AddToScene(Frame, *Body);
}

void FItemPhotograph::AddBoxer(USkeletalMesh* Body, const FColors& Colors)
{
	// Head and chest.
	Crop.Part = 0.27f;
	USkeletalMeshComponent* Component = NewObject<USkeletalMeshComponent>();
	Component->SetSkeletalMesh(Body);
	AddToScene(Frame, *Component);
	if (USkeletalMesh* Trunks = LoadClothes(TEXT("Pants/AlwaysCook/SK_BoxerPants_00")))
		AddMesh(Trunks, Colors);
}

/** At rest the arms hang down and outwards. */
void FItemPhotograph::RaiseGloves(FSceneItem& Item)
{
	constexpr float HalfDistance = 11.0f;
	const FSceneMesh& Mesh = *Item.Mesh;
	for (int32 Bone = 1; Bone < Mesh.Bones.Num(); ++Bone)
	{
		const FVector Hand = Mesh.BindPlaces[Bone];
		const float Side = Hand.X < 0.0f ? -1.0f : 1.0f;
		const FQuat Turn =
			FindTurn(FVector(0.72f * Side, -0.06f, -0.69f), FVector(-0.22f * Side, 0.0f, 1.0f).GetSafeNormal());
		Item.Bones[Bone] = FAffine(FTransform(-Hand) * FTransform(Turn, FVector(HalfDistance * Side, 0.0f, 0.0f)));
	}
}

void FItemPhotograph::PutBesideOthers(int32 FirstItem)
{
	FExtent Width, Height;
	for (int32 Index = FirstItem; Index < Frame.Items.Num(); ++Index)
	{
		for (const FSceneVertex& Vertex : Frame.Items[Index].Mesh->Vertices)
		{
			const FVector Place = GetPlace(Frame.Items[Index], Vertex);
			Width.Add(Place.X);
			Height.Add(Place.Z);
		}
	}
	const FVector Offset(NextPlace - Width.Low, 0.0f, -Height.GetMiddle());
	NextPlace += Width.GetHalf() * 2.0f + Gap;
	for (int32 Index = FirstItem; Index < Frame.Items.Num(); ++Index)
	{
		for (FAffine& Bone : Frame.Items[Index].Bones)
			Bone.Place += Offset;
	}
}

void FItemPhotograph::PointCamera(float Yaw)
{
	// Boxers look along Y.
	const FQuat Rotation = FRotator(DownAngle, Yaw + 180.0f, 0.0f).Quaternion();
	const FVector Axes[] = {Rotation.RotateVector(FVector::ForwardVector), Rotation.RotateVector(FVector::RightVector),
		Rotation.RotateVector(FVector::UpVector)};
	FExtent Extents[3];
	for (const FSceneItem& Item : Frame.Items)
	{
		for (const FSceneVertex& Vertex : Item.Mesh->Vertices)
		{
			const FVector Place = GetPlace(Item, Vertex);
			for (int32 Axis = 0; Axis < 3; ++Axis)
				Extents[Axis].Add(Place | Axes[Axis]);
		}
	}
	float Half = FMath::Max(Extents[1].GetHalf(), Extents[2].GetHalf());
	float Up = Extents[2].GetMiddle();
	if (Crop.Part < 1.0f)
	{
		const float Height = Extents[2].GetHalf() * 2.0f;
		Half = Height * Crop.Part / 2.0f;
		Up = Extents[2].High - Height * Crop.Top - Half;
	}
	const float Distance =
		Half * Margin / FMath::Tan(FMath::DegreesToRadians(FieldOfView * 0.5f)) + Extents[0].GetHalf();
	const FVector Middle = Axes[0] * Extents[0].GetMiddle() + Axes[1] * Extents[1].GetMiddle() + Axes[2] * Up;
	Frame.View = {Middle - Axes[0] * Distance, Rotation.Rotator(), FieldOfView};
}
