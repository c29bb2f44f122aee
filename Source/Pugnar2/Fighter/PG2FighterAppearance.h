#pragma once

#include "Fighter/PG2FighterMorphs.h"
#include "Fighter/PG2ProfileChange.h"

class FJsonObject;
class FRecordJson;

inline constexpr int32 AppearanceSlotCount = static_cast<int32>(ECustomizableAppearanceType::ECAT_Max);

/** How a fighter looks and what it wears. */
struct FFighterAppearance
{
	EFighterRace Race = EFighterRace::EFR_White;
	uint8 SkinTone = 127;
	uint8 Morphs[MorphCount];
	/** Item UIDs by ECustomizableAppearanceType. */
	FString EquippedItems[AppearanceSlotCount];
	/** The special move that the fighter is ready to use. */
	FString EquippedSpecialItem;
	uint8 EyesColor = 0;

	FProfileChangedEvent OnChanged;

	/** A white fighter of middling build in plain clothes. */
	FFighterAppearance();
	/**
	 * From a code of the configuration: all morphs but the last, race, skin tone and eyes, as hexadecimal digits or as
	 * Base64 without its end. Any other text gives the usual appearance.
	 */
	static FFighterAppearance FromHexCode(const FString& Code);

	void SetRace(EFighterRace NewRace);
	void SetSkinTone(uint8 Tone);
	void SetEyesColor(uint8 Color);
	void SetMorph(EMorphType Type, uint8 Value);
	void SetAllMorphs(const uint8 (&Values)[MorphCount]);

	/** Empty for a slot that doesn't exist. */
	FString GetItem(ECustomizableAppearanceType Slot) const;
	void SetItem(ECustomizableAppearanceType Slot, const FString& ItemUID);

	void MapJson(FRecordJson& Json);
	TSharedPtr<FJsonObject> ToJson() const;
	static FFighterAppearance FromJson(const TSharedPtr<FJsonObject>& Object);
};
