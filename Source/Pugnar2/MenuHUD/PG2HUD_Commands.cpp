#include "MenuHUD/PG2HUD.h"

#include "Core/Crypto/Digest.h"
#include "Core/Culture/Internationalization.h"
#include "Core/OnScreenMessages.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fight/PG2HostessMenu.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUDObject.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Object/ObjectIterator.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2VipManager.h"
#include "TWIOSPlatformMisc.h"
#include "UI/Canvas/Texture.h"

namespace
{
constexpr float FullVolume = 255.0f;

constexpr uint64 OwnLine = static_cast<uint64>(-1);

void Post(const FString& Text, const FColor& Color, float Seconds, uint64 Key = OwnLine)
{
	FOnScreenMessages::Get().Add(Key, Seconds, Color, Text);
}

/** Four bytes for each texel. */
int64 GetTextureBytes(const UTexture& Texture)
{
	return static_cast<int64>(Texture.GetSurfaceWidth() * Texture.GetSurfaceHeight()) * 4;
}

void PostTotal(int64 Bytes)
{
	constexpr double Megabyte = 1024.0 * 1024.0;
	Post(FString::Printf(TEXT("Total textures size: %f MB"), static_cast<double>(Bytes) / Megabyte), FColor::Green,
		40.0f);
}
}

UPG2FighterProfile* APG2HUD::GetFighter()
{
	return GetPlayerProfileManager()->GetPlayerProfile()->GetCurrentFighter();
}

void APG2HUD::SaveProfile()
{
	GetPlayerProfileManager()->GetPlayerProfile()->Save();
}

void APG2HUD::DebugShowPopup(int32 PopupId)
{
	if (PopupId == 0)
		ShowPopupGameOutdated();
	else if (PopupId == 1)
		ShowPopupNoVideo();
	else if (PopupId == 2)
		ShowPopupLackOfSpace();
}

void APG2HUD::AddExp(int32 Value)
{
	if (Value <= 0)
		return;
	GetPlayerProfileManager()->AddExperience(Value);
	SaveProfile();
}

void APG2HUD::AddVipPoints(int32 Value)
{
	if (VipManager)
		VipManager->AddVipPoints(Value);
}

void APG2HUD::PG2UnlockAll()
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	for (const FString& ItemUID : Items->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		const FCustomizable* Item = Items->FindItem(ItemUID);
		GetFighter()->AddInventoryItem(Item->Category, ItemUID);
	}
	SaveProfile();
}

void APG2HUD::LockAllItems()
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	for (const FString& ItemUID : Items->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		if (FFighterInventoryItem* Item = GetFighter()->FindInventoryItem(Items->FindItem(ItemUID)))
			Item->ResetOwnership();
	}
	SaveProfile();
}

void APG2HUD::PG2SetSFX(int32 SFXLevel)
{
	const float Volume = static_cast<float>(SFXLevel) / 100.0f;
	SetSFXVolume(Volume);
	GetPlayerProfileManager()->GetPlayerProfile()->GetOptions().EffectsVolume = Volume * FullVolume;
	SaveProfile();
}

void APG2HUD::PG2SetMusic(int32 MusicLevel)
{
	const float Volume = static_cast<float>(MusicLevel) / 100.0f;
	SetMusicVolume(Volume);
	GetPlayerProfileManager()->GetPlayerProfile()->GetOptions().MusicVolume = Volume * FullVolume;
	SaveProfile();
}

void APG2HUD::PG2ToggleHUD()
{
	RootObject->bVisible = !RootObject->bVisible;
}

void APG2HUD::BoxerMenuVisible(int32 InValue)
{
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->SetActorHiddenInGame(InValue == 0);
}

void APG2HUD::SetHostessesVisible(bool bVisible)
{
	for (APG2HostessMenu* Hostess : Hostesses)
		Hostess->SetActorHiddenInGame(!bVisible);
}

void APG2HUD::ResetSpecialMovesLevels()
{
	if (UPG2ControllerTimedEvents* Events = GetGameInstance<UPG2GameInstance>()->GetControllerTimedEvents())
		Events->RemoveTimedEvents(ETimedEvent::SpecialMoveTraining);
	GetFighter()->Inventory.SpecialMoves.Empty();
	SaveProfile();
}

void APG2HUD::SetStatValue(EFighterStat Stat, int32 Value)
{
	GetFighter()->SetStat(Stat, Value);
	SaveProfile();
}

void APG2HUD::SetStatAllValue(int32 InValue)
{
	for (const EFighterStat Stat :
		{EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed, EFighterStat::EFS_Health})
		SetStatValue(Stat, InValue);
}

void APG2HUD::SetLang(const FString& InLanguage)
{
	FInternationalization::Get().SetCurrentCulture(InLanguage);
	if (UPG2ControllerOnlineSettings* Settings = GetGameInstance<UPG2GameInstance>()->GetControllerOnlineSettings())
		Settings->DetermineLanguageCode();
}

void APG2HUD::MenuAtlases()
{
	constexpr uint64 ListKey = 54545;
	Post(TEXT("UPG2PanelDebugConsole::Exec( menuatlases )"), FColor::Green, 40.0f);
	FString Text;
	for (TObjectIterator<UTexture> Texture; Texture; ++Texture)
	{
		if (Texture->GetName().StartsWith(TEXT("Menu")))
			Text += FString::Printf(TEXT("texture: %s size: %s bytes\n"), *Texture->GetName(),
				*UTWHUDObject::FormatThousands(GetTextureBytes(**Texture)));
	}
	Post(Text, FColor::Green, 40.0f, ListKey);
}

void APG2HUD::MenuDumpTextureMemory()
{
	Post(TEXT("UPG2PanelDebugConsole::Exec( MenuDumpTextureMemory )"), FColor::Green, 40.0f);
	int64 Total = 0;
	for (TObjectIterator<UTexture> Texture; Texture; ++Texture)
		Total += GetTextureBytes(**Texture);
	PostTotal(Total);
}

void APG2HUD::DumpSkinsMemory()
{
	TArray<FString> Skins = {TEXT("Shadow"), TEXT("Santa"), TEXT("Caveman"), TEXT("Clown"), TEXT("Djinn"),
		TEXT("HeavyMetal"), TEXT("Indian"), TEXT("Iceman"), TEXT("Skeleton"), TEXT("Demon")};
	int64 Total = 0;
	for (TObjectIterator<UTexture> Texture; Texture; ++Texture)
	{
		const FString Name = Texture->GetName();
		const int32 Skin = Skins.IndexOfByPredicate([&Name](const FString& Word) { return Name.Contains(*Word); });
		if (Skin == INDEX_NONE)
			continue;
		// One texture for each.
		Skins.RemoveAt(Skin);
		Total += GetTextureBytes(**Texture);
	}
	PostTotal(Total);
}

void APG2HUD::DeviceInfo()
{
	// The system doesn't tell it.
	const FString MacAddress;
	for (const FString& Line :
		{TEXT("Device MAC Address: ") + MacAddress, TEXT("Device Hashed UDID: ") + FMD5::HashString(MacAddress),
			TEXT("Device UDID: ") + FTWIOSPlatformMisc::GetDeviceUdid()})
		Post(Line, FColor::White, 60.0f);
}
