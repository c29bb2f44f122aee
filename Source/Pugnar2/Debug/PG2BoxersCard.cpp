#include "Debug/PG2BoxersCard.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Customization/PG2RenderIconManager.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "UI/Canvas/Texture2D.h"
#include "UI/Canvas/TextureRenderTarget2D.h"
#include "World/World.h"

namespace
{
constexpr int32 Columns = 10, Rows = 3;

/** Who wears a thing wears what belongs to it. */
TArray<FString> GetOutfit(const UPG2ControllerItems& Catalogue, const FCustomizable& Item)
{
	TArray<FString> Things{Item.ItemUID};
	if (IsHair(Item.Category))
		return Things;
	const FCustomizableSet* Set =
		Item.SetUID.IsEmpty() ? Item.OwningSet : Catalogue.FindCustomizableSet(Item.SetUID[0]);
	for (int32 Index = 0; Set && Index < FCustomizableSet::ItemCount; ++Index)
	{
		if (Set->Items[Index])
			Things.AddUnique(Set->Items[Index]->ItemUID);
	}
	FString Outfit = Item.ItemUID;
	if (Outfit.RemoveFromStart(TEXT("glo_")))
		Things.Append({TEXT("pan_") + Outfit, TEXT("sho_") + Outfit});
	return Things;
}
}

void APG2BoxersCard::InitHUD()
{
	Super::InitHUD();
	GetGameInstance<UPG2GameInstance>()->BeginHere();
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(this);
	Images = Assets;
	Assets->AddFont(Assets->FontHandle32, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);
	Photographer = GetWorld()->SpawnActor<APG2RenderIconManager>();
	ShowOpponents(false, 1, 0);
}

void APG2BoxersCard::ShowOpponents(bool bNight, int32 Continent, int32 First)
{
	UPG2NewCareer* Career = GetGameInstance<UPG2GameInstance>()->GetControllerCareer()->GetNewCareerManager();
	Career->SetSecondTable(bNight);
	TArray<FEventOpponent> Models;
	const FCareerChapterSettings* Chapter = Career->FindChapter(Continent - 1);
	for (const FCareerStageSettings& Stage : Chapter ? Chapter->Stages : TArray<FCareerStageSettings>())
	{
		for (const FCareerEventSettings& Tier : Stage.Tiers)
			Models.Append(Tier.Opponents);
	}
	Show(Models, First);
}

void APG2BoxersCard::ShowItems(int32 First, const FString& Beginning)
{
	const UPG2ControllerItems& Catalogue = *UPG2ControllerItems::Get();
	TArray<FEventOpponent> Models;
	for (const FString& UID : Catalogue.GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		const FCustomizable* Item = UID.StartsWith(Beginning) ? Catalogue.FindItem(UID) : nullptr;
		if (!Item)
			continue;
		FEventOpponent& Model = Models.AddDefaulted_GetRef();
		Model.Country.Empty();
		Model.DisplayName = Catalogue.GetItemDisplayName(*Item);
		Model.ItemIds = GetOutfit(Catalogue, *Item);
	}
	Show(Models, First);
}

void APG2BoxersCard::Show(const TArray<FEventOpponent>& Models, int32 First)
{
	Photographer->CancelAll();
	Missing = 0;
	if (Sheet)
		Sheet->Destroy();
	Sheet = UTWHUDObject::Create(RootObject);
	for (int32 Index = 0; Index < Columns * Rows && Models.IsValidIndex(First + Index); ++Index)
		AddBoxer(Models[First + Index], Index);
}

void APG2BoxersCard::AddBoxer(const FEventOpponent& Model, int32 Index)
{
	constexpr float NameHeight = 0.08f;
	const FVector2D Cell = RootObject->GetSize() / FVector2D(Columns, Rows);
	const FVector2D Place = Cell * FVector2D(static_cast<float>(Index % Columns), static_cast<float>(Index / Columns));
	const FVector2D PictureSize = Cell * FVector2D(1.0f, 1.0f - NameHeight);
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(
		Sheet, NAME_None, Model.Country + TEXT(" ") + Model.DisplayName, {.Font = UPG2HUDAssets::Get()->FontHandle32});
	Name->SetAlignment(TBA_Centered);
	Name->SetPosition(Place + FVector2D(0.0f, PictureSize.Y));
	Name->SetSize({Cell.X, Cell.Y * NameHeight});
	UTWHUDImage* Image = UTWHUDImage::Create(Sheet, NAME_None);
	Image->SetPosition(Place);
	Image->SetSize(PictureSize);

	FPG2RenderIconCustomParameters Looks;
	Looks.bApplyAppearance = true;
	Looks.Appearance = Model.Appearance;
	Looks.BoxerItems = Model.ItemIds;
	UPG2ContentLoaderPackage* Package =
		GetGameInstance<UPG2GameInstance>()->GetContentLoader()->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
	++Missing;
	// Taken like those on the cards of the career.
	Photographer->RequestIcon(PictureSize, Package,
		FPG2OnIconRendered::CreateWeakLambda(Image,
			[this, Image](const UTextureRenderTarget2D* Target)
			{
				--Missing;
				UTexture2D* Picture = NewObject<UTexture2D>(Image);
				Picture->Resource = Target->Resource;
				Image->SetTexture(Picture, false, true, FVector2D(),
					FVector2D(Picture->GetSurfaceWidth(), Picture->GetSurfaceHeight()));
			}),
		FSimpleDelegate(), 0, TEXT("CareerNewIcon"), &Looks);
}
