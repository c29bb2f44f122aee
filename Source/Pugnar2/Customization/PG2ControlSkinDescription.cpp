#include "Customization/PG2ControlSkinDescription.h"

#include "Controls/PG2ControlRectangle.h"
#include "Customization/ItemOffer.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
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
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(this, NAME_None, GetNameText(),
		{.Font = UPG2HUDAssets::Get()->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	Name->SetSize(CardSize * FVector2D(1.0f, 0.1f));
	MakeDescription();
	RefreshOwnedState();
}

void UPG2ControlSkinDescription::MakeDescription()
{
	constexpr FLinearColor Box(0.01953125f, 0.06640625f, 0.1640625f, 0.8f);
	DescriptionGroup = UTWHUDObject::Create(this);
	DescriptionGroup->SetSize(GetSize() * FVector2D(0.8f, 0.15f));
	DescriptionGroup->SetPosition(GetSize() * FVector2D(0.1f, 0.84f));
	UPG2ControlRectangle::Create(DescriptionGroup, NAME_None, Box)->SetSize(DescriptionGroup->GetSize());
	if (!Owner->GetGameInstance<UPG2GameInstance>()->IsShopInventoryEnabled())
	{
		UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(DescriptionGroup, NAME_None, PaletteWhite);
		Frame->SetSize(DescriptionGroup->GetSize());
		Frame->OutlineThickness = 4.0f * Owner->UIScale;
	}
	// Some can do what nobody else can.
	const FString Ability =
		Skin && Skin->ResolvedBoost ? UPG2ControllerItems::Get()->GetItemDescription(*Skin) : FString();
	const FVector2D LineSize = DescriptionGroup->GetSize() * FVector2D(1.0f, Ability.IsEmpty() ? 0.5f : 0.333f);
	UTWHUDTextBox* AbilityLine = UTWHUDTextBox::Create(
		DescriptionGroup, NAME_None, Ability, {.Font = UPG2HUDAssets::Get()->FontHandle32, .Alignment = TBA_Centered});
	AbilityLine->SetSize(LineSize);
	AbilityLine->SetPositionY(LineSize.Y);
	UTWHUDTextBox* Bonuses = UTWHUDTextBox::Create(DescriptionGroup, NAME_None, GetBonusText(),
		{.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered});
	Bonuses->SetSize(LineSize);
	XpLine = UTWHUDTextBox::Create(DescriptionGroup, NAME_None, FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered, .Color = PalettePaleGold});
	XpLine->SetSize(LineSize);
	XpLine->SetPositionY(DescriptionGroup->GetSize().Y - LineSize.Y);
	XpValue = Skin ? static_cast<float>(Skin->ExperienceOnPurchase) : 0.0f;
	XpLine->SetActive(XpValue > 0.0f);
}

FString UPG2ControlSkinDescription::GetBonusText() const
{
	const TArray<const FCustomizable*> Things = GetThings();
	FString Text;
	for (const FStatTag& Tag : StatTags)
	{
		const int32 Bonus = UPG2ControllerItems::GetTotalBonus(Tag.Stat, Things);
		if (Bonus > 0)
			Text += FString::Printf(TEXT("%s +%d  "), Tag.Icon, Bonus);
	}
	return Text;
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
	const FString Name = Skin ? Skin->ItemUID : FString();
	GetFighter()->SetEquippedItem(BodySlot, Name);
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::BoxerWorn,
		{{.Name = TEXT("Type of equipped skin"), .StringValue = Skin ? Name : FString(TEXT("default"))}});
	GetHUD()->GetPlayerProfileManager()->GetPlayerProfile()->Save(bSaveToServer);
}

void UPG2ControlSkinDescription::RefreshOwnedState()
{
	DescriptionGroup->SetActive(!IsOwned());
}

void UPG2ControlSkinDescription::Tick(float DeltaSeconds)
{
	const int32 Shown = FMath::TruncToInt(XpValue);
	if (Shown == LastShownXp)
		return;
	LastShownXp = Shown;
	XpLine->SetText(FString::Printf(TEXT("+ %d %s"), Shown, *GetText(TEXT("TRAINING"), TEXT("XP"))));
}

void UPG2ControlSkinDescription::SetCarouselOffset(float Offset)
{
	const float Nearness = FMath::Clamp((2.0f - FMath::Abs(Offset)) * 0.5f, 0.0f, 1.0f);
	const float Share = FMath::Clamp((Nearness + 0.25f) * 0.8f, 0.0f, 1.0f);
	// Only the one in the middle says what it costs and brings.
	DescriptionGroup->SetActive(!IsOwned() && FMath::Abs(Offset) < 0.5f);
	Pivot = {0.5f, 0.0f};
	Scale = FVector2D(0.5f + 0.5f * (1.0f - FMath::Cos(PI / 2.0f * Nearness)));
	Alpha = FMath::Clamp(2.4f * FMath::Sin(PI / 2.0f * FMath::Pow(Share, 4.0f)), 0.0f, 1.0f);
}
