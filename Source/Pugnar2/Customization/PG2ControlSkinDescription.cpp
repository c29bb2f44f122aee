#include "Customization/PG2ControlSkinDescription.h"

#include "Controls/PG2ControlRectangle.h"
#include "Customization/ItemOffer.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/ItemTrade.h"

namespace
{
constexpr ECustomizableAppearanceType BodySlot = ECustomizableAppearanceType::ECAT_Body;

struct FStatTag
{
	EFighterStat Stat;
	const TCHAR* Icon;
};
constexpr FStatTag StatTags[] = {
	{EFighterStat::EFS_Strength, TEXT("<icon_strength_smaller>")},
	{EFighterStat::EFS_Stamina, TEXT("<icon_stamina_smaller>")},
	{EFighterStat::EFS_Speed, TEXT("<icon_speed_smaller>")},
	{EFighterStat::EFS_Health, TEXT("<icon_health_smaller>")},
};
}

void UPG2ControlSkinDescription::Init(UTWHUDObject* NewParent, const FCustomizable* NewSkin, const FVector2D& CardSize)
{
	Super::Init(NewParent);
	SetSize(CardSize);
	Skin = NewSkin;
	bUseRenderTransform = true;
	bWantsTick = true;
	// The areas are those of the card in the middle.
	SetAbsolutePosition((Owner->GetScreenSize().X - CardSize.X) * 0.5f, NewParent->GetAbsolutePosition().Y);
	MakeDescription();
}

void UPG2ControlSkinDescription::MakeDescription()
{
	const bool bShop = Owner->GetGameInstance<UPG2GameInstance>()->IsShopInventoryEnabled();
	// Its own areas: the panel may have been made while the shop was different.
	if (bShop)
		UPG2HUDAssets::Get()->FillLayoutControlSkinDescriptionShopInventory(LayoutsArray);
	else
		UPG2HUDAssets::Get()->FillLayoutControlSkinDescription(LayoutsArray);
	const int32 NameFont = bShop ? UPG2HUDAssets::Get()->FontHandle52 : UPG2HUDAssets::Get()->FontHandle72;
	UTWHUDObject* NameBox = bShop ? MakeBox(this) : this;
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(
		NameBox, TEXT("area_text_boxer_name"), GetNameText(), {.Font = NameFont, .Color = PaletteGold});
	DescriptionGroup = UTWHUDObject::Create(this);
	// Members of a club don't buy theirs.
	if (Skin && Skin->OnlyAvailableWithSubscriptionType.IsEmpty())
		XpValue = static_cast<float>(Skin->ExperienceOnPurchase);
	if (bShop)
		MakeColumn(*NameBox, *Name);
	else
		MakeFrame();
}

UTWHUDObject* UPG2ControlSkinDescription::MakeBox(UTWHUDObject* Parent)
{
	constexpr FLinearColor Color(0.01953125f, 0.06640625f, 0.1640625f, 0.8f);
	return UPG2ControlRectangle::Create(Parent, TEXT("area_new_text_box"), Color);
}

/** One line below the other, in a box that is as high as they need. */
void UPG2ControlSkinDescription::MakeColumn(UTWHUDObject& NameBox, const UTWHUDTextBox& Name)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	NameBox.SetSize({NameBox.GetSize().X, Name.GetPosition().Y + Name.GetSize().Y});
	UTWHUDObject* Box = MakeBox(DescriptionGroup);
	Box->SetPositionY(Box->GetPosition().Y + NameBox.GetSize().Y);
	float Bottom = 0.0f;
	const auto Add = [&](UTWHUDObject* Part)
	{
		Part->SetPositionY(Bottom);
		Bottom += Part->GetSize().Y;
	};
	const auto AddLine = [&](const FString& Text, const TCHAR* Area = TEXT("area_text_boxer_info_0"))
	{
		UTWHUDTextBox* Line = UTWHUDTextBox::Create(
			Box, Area, Text, {.Font = Assets.FontHandle40, .bWraps = true, .Color = PaletteWhite});
		Add(Line);
		return Line;
	};
	const auto AddHeading = [&](const TCHAR* TextKey)
	{
		Add(UPG2ControlRectangle::Create(Box, TEXT("area_line_adjustable"), PaletteGold));
		AddLine(GetText(TEXT("CUSTOMIZATION"), TextKey) + TEXT(":"));
	};
	const TArray<FString> Bonuses = GetBonuses();
	if (!Bonuses.IsEmpty())
		AddHeading(TEXT("ITEMS_1_15"));
	for (const FString& Bonus : Bonuses)
		AddLine(Bonus);
	if (const FString Ability = GetAbility(); !Ability.IsEmpty())
		AddLine(Ability, TEXT("area_text_boxer_info_5"));
	if (XpValue > 0.0f)
	{
		AddHeading(TEXT("SKIN_1_15"));
		XpLine = AddLine(FString());
		XpLine->SetTextColor(PalettePaleGold);
	}
	Box->SetSize({Box->GetSize().X, Bottom});
}

void UPG2ControlSkinDescription::MakeFrame()
{
	const int32 Corner = UPG2HUDAssets::Get()->GetImageId(TEXT("IT_customization_skins__white_line_corner"));
	const UTWHUDImage* Left = UTWHUDImage::Create(DescriptionGroup, TEXT("area_white_line_left_corner"), Corner);
	UTWHUDImage* Right = UTWHUDImage::Create(DescriptionGroup, TEXT("area_white_line_right_corner"), Corner);
	Right->bFlipX = Right->bFlipY = true;
	// From one to the other, however far apart a wide screen has them.
	UTWHUDObject* Middle = UPG2ControlRectangle::Create(DescriptionGroup, TEXT("area_white_line_middle"), PaletteWhite);
	Middle->SetPositionX(Left->GetPosition().X + Left->GetSize().X);
	Middle->SetSize({Right->GetPosition().X - Middle->GetPosition().X, Middle->GetSize().Y});
	const auto Write = [this](const TCHAR* Area, const FString& Text)
	{ return UTWHUDTextBox::Create(DescriptionGroup, Area, Text, {.Font = UPG2HUDAssets::Get()->FontHandle40}); };
	const FString Bonuses = FString::Join(GetBonuses(), TEXT("  "));
	Write(
		TEXT("area_text_items"), Bonuses.IsEmpty() ? GetAbility() : GetText(TEXT("CUSTOMIZATION"), TEXT("ITEMS_1_15")));
	Write(TEXT("area_text_strength"), Bonuses);
	Write(TEXT("area_text_skins"), GetText(TEXT("CUSTOMIZATION"), TEXT("SKIN_1_15")) + TEXT(":"));
	if (XpValue > 0.0f)
		XpLine = Write(TEXT("area_text_xp_points"), FString());
}

/** Some can do what nobody else can. */
FString UPG2ControlSkinDescription::GetAbility() const
{
	return Skin && Skin->ResolvedBoost ? UPG2ControllerItems::Get()->GetItemDescription(*Skin) : FString();
}

TArray<FString> UPG2ControlSkinDescription::GetBonuses() const
{
	const TArray<const FCustomizable*> Things = GetThings();
	TArray<FString> Texts;
	for (const FStatTag& Tag : StatTags)
	{
		const int32 Bonus = UPG2ControllerItems::GetTotalBonus(Tag.Stat, Things);
		if (Bonus > 0)
			Texts.Add(FString::Printf(TEXT("%s +%d"), Tag.Icon, Bonus));
	}
	return Texts;
}

APG2HUD* UPG2ControlSkinDescription::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2FighterProfile* UPG2ControlSkinDescription::GetFighter() const
{
	return Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile()->GetCurrentFighter();
}

TArray<const FCustomizable*> UPG2ControlSkinDescription::GetThings() const
{
	return Skin ? UPG2ControllerItems::Get()->GetWithClothes(*Skin) : TArray<const FCustomizable*>();
}

FString UPG2ControlSkinDescription::GetNameText() const
{
	return Skin ? UPG2ControllerItems::Get()->GetItemDisplayName(*Skin) : GetShownName(*GetFighter());
}

FCustomizable::FPrice UPG2ControlSkinDescription::GetPrice() const
{
	const FCustomizable::FPrice Price = Skin ? ItemOffer::GetItemPrice(*Skin) : FCustomizable::FPrice();
	return Price.Currency == ECurrencyType::ECT_BoxerContract ? FCustomizable::FPrice() : Price;
}

FCustomizable::FPrice UPG2ControlSkinDescription::GetContractPrice() const
{
	const FCustomizable::FPrice Price = Skin ? ItemTrade::GetPrice(*Skin) : FCustomizable::FPrice();
	return Price.Currency == ECurrencyType::ECT_BoxerContract ? Price : FCustomizable::FPrice();
}

bool UPG2ControlSkinDescription::IsOwned() const
{
	return !Skin || GetFighter()->HasItem(BodySlot, Skin->ItemUID);
}

bool UPG2ControlSkinDescription::IsEquipped() const
{
	return GetFighter()->GetEquippedItemUID(BodySlot) == (Skin ? Skin->ItemUID : FString());
}

void UPG2ControlSkinDescription::DressModel(UPG2FighterProfile& Model) const
{
	Model.SetEquippedItem(BodySlot, Skin ? Skin->ItemUID : FString());
	for (const FCustomizable* Thing : IsOwned() ? TArray<const FCustomizable*>() : GetThings())
		Model.SetEquippedItem(Thing->Category, Thing->ItemUID);
}

// --- Buying and wearing

bool UPG2ControlSkinDescription::BuySkin(bool bWithContracts)
{
	if (!Skin || !ItemTrade::IsForSale(*Skin)
		|| !ItemTrade::BuyFor(
			bWithContracts ? GetContractPrice() : GetPrice(), *GetHUD()->GetPlayerProfileManager(), {Skin}))
		return false;
	EquipSkin(true);
	constexpr float Seconds = 2.0f;
	Owner->TweenManager->AddTween(this, TEXT("ExpCountdown"), &XpValue, XpValue, 0.0f, {.Duration = Seconds});
	Owner->TweenManager->AddTween(DescriptionGroup, TEXT("DescFadeout"), &DescriptionGroup->Alpha, 1.0f, 0.0f,
		{.Duration = Seconds, .Delay = Seconds});
	return true;
}

void UPG2ControlSkinDescription::EquipSkin(bool bSaveToServer)
{
	GetFighter()->SetEquippedItem(BodySlot, Skin ? Skin->ItemUID : FString());
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::BoxerWorn,
		{{.Name = TEXT("Type of equipped skin"), .StringValue = Skin ? Skin->Name : FString(TEXT("default"))}});
	GetHUD()->GetPlayerProfileManager()->GetPlayerProfile()->Save(bSaveToServer);
}

void UPG2ControlSkinDescription::Tick(float DeltaSeconds)
{
	const int32 Shown = FMath::TruncToInt(XpValue);
	if (!XpLine || Shown == LastShownXp)
		return;
	LastShownXp = Shown;
	XpLine->SetText(FString::Printf(TEXT("+ %d %s"), Shown, *GetText(TEXT("TRAINING"), TEXT("XP"))));
}

void UPG2ControlSkinDescription::SetCarouselOffset(float Offset)
{
	const float Nearness = FMath::Clamp((2.0f - FMath::Abs(Offset)) * 0.5f, 0.0f, 1.0f);
	const float Share = FMath::Clamp((Nearness + 0.25f) * 0.8f, 0.0f, 1.0f);
	// Only the one in the middle says what it costs and brings. Whoever has just bought him still reads what he got.
	const bool bTells = !IsOwned() || Owner->TweenManager->FindTween(DescriptionGroup, TEXT("DescFadeout"));
	DescriptionGroup->SetActive(bTells && FMath::Abs(Offset) < 0.5f);
	Pivot = {0.5f, 0.0f};
	Scale = FVector2D(0.5f + 0.5f * (1.0f - FMath::Cos(PI / 2.0f * Nearness)));
	Alpha = FMath::Clamp(2.4f * FMath::Sin(PI / 2.0f * FMath::Pow(Share, 4.0f)), 0.0f, 1.0f);
}
