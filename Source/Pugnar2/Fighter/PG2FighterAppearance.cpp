#include "Fighter/PG2FighterAppearance.h"

#include "Core/Base64.h"
#include "Fighter/PG2LegacyItems.h"
#include "Fighter/PG2RecordJson.h"

FFighterAppearance::FFighterAppearance()
{
	constexpr uint8 Middle = 127;
	std::fill(std::begin(Morphs), std::end(Morphs), Middle);
	// These only go one way: features of other races, training that shows, and damage.
	for (EMorphType Type : {EMorphType::EMT_Morph_Face_LATINO, EMorphType::EMT_Morph_Face_AFRICAN,
			 EMorphType::EMT_Morph_Face_ASIAN, EMorphType::EMT_Morph_SPEED, EMorphType::EMT_Morph_HEALTH_Sculpt,
			 EMorphType::EMT_Morph_HEALTH_Mass, EMorphType::EMT_Morph_STRENGTH, EMorphType::EMT_Morph_Eye_Damage_R,
			 EMorphType::EMT_Morph_Eye_Damage_L, EMorphType::EMT_Morph_Nose_Damage})
		Morphs[static_cast<int32>(Type)] = 0;

	SetItem(ECustomizableAppearanceType::ECAT_Hair, DefaultHairItemUID);
	SetItem(ECustomizableAppearanceType::ECAT_Gloves, DefaultGlovesItemUID);
	SetItem(ECustomizableAppearanceType::ECAT_Pants, DefaultPantsItemUID);
	SetItem(ECustomizableAppearanceType::ECAT_Boots, DefaultShoesItemUID);
}

namespace
{

int32 ReadHexDigit(TCHAR Char)
{
	const TCHAR Lower = FChar::ToLower(Char);
	return FChar::IsDigit(Lower) ? Lower - '0' : Lower >= 'a' && Lower <= 'f' ? Lower - 'a' + 10 : 0;
}

TArray<uint8> ReadAppearanceCode(const FString& Code)
{
	constexpr int32 Base64Length = 62;

	TArray<uint8> Bytes;
	if (Code.Len() == Base64Length)
	{
		FBase64::Decode(Code + TEXT("=="), Bytes);
		return Bytes;
	}
	for (int32 Index = 0; Index + 1 < Code.Len(); Index += 2)
		Bytes.Add(static_cast<uint8>(ReadHexDigit(Code[Index]) * 16 + ReadHexDigit(Code[Index + 1])));
	return Bytes;
}

}

FFighterAppearance FFighterAppearance::FromHexCode(const FString& Code)
{
	// The morph of a broken nose came later than the codes.
	constexpr int32 CodedMorphs = MorphCount - 1;

	FFighterAppearance Appearance;
	const TArray<uint8> Bytes = ReadAppearanceCode(Code);
	if (Bytes.Num() < CodedMorphs + 3)
		return Appearance;
	std::copy_n(Bytes.begin(), CodedMorphs, Appearance.Morphs);
	Appearance.Race = static_cast<EFighterRace>(Bytes[CodedMorphs]);
	Appearance.SkinTone = Bytes[CodedMorphs + 1];
	Appearance.EyesColor = Bytes[CodedMorphs + 2];
	return Appearance;
}

void FFighterAppearance::SetRace(EFighterRace NewRace)
{
	Race = NewRace;
	const FString Text = TEXT("Race=") + FString::FromInt(static_cast<int32>(Race));
	OnChanged.Raise(EProfileChangeType::EPCT_AppearanceRaceChanged, Text);
}

void FFighterAppearance::SetSkinTone(uint8 Tone)
{
	SkinTone = Tone;
	OnChanged.Raise(EProfileChangeType::EPCT_AppearanceSkinToneChanged, TEXT("SkinTone=") + FString::FromInt(Tone));
}

void FFighterAppearance::SetEyesColor(uint8 Color)
{
	EyesColor = Color;
	OnChanged.Raise(EProfileChangeType::EPCT_AppearanceEyesColorChanged, TEXT("EyesColor=") + FString::FromInt(Color));
}

void FFighterAppearance::SetMorph(EMorphType Type, uint8 Value)
{
	const int32 Index = static_cast<int32>(Type);
	if (Index >= MorphCount)
		return;
	Morphs[Index] = Value;
	OnChanged.Raise(EProfileChangeType::EPCT_AppearanceMorphsChanged, TEXT("Morph=") + FString::FromInt(Index));
}

void FFighterAppearance::SetAllMorphs(const uint8 (&Values)[MorphCount])
{
	std::copy(std::begin(Values), std::end(Values), Morphs);
	OnChanged.Raise(EProfileChangeType::EPCT_AppearanceMorphsChanged, TEXT("Morphs=All"));
}

FString FFighterAppearance::GetItem(ECustomizableAppearanceType Slot) const
{
	const int32 Index = static_cast<int32>(Slot);
	return Index < AppearanceSlotCount ? EquippedItems[Index] : FString();
}

void FFighterAppearance::SetItem(ECustomizableAppearanceType Slot, const FString& ItemUID)
{
	const int32 Index = static_cast<int32>(Slot);
	if (Index < AppearanceSlotCount)
		EquippedItems[Index] = FixLegacyItemUID(ItemUID);
}

void FFighterAppearance::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("R"), Race);
	Json.Map(TEXT("T"), SkinTone);
	Json.Map(TEXT("M"), Morphs);
	Json.Map(TEXT("S"), EquippedItems);
	Json.Map(TEXT("C"), EquippedSpecialItem);
	Json.Map(TEXT("EC"), EyesColor);
}

TSharedPtr<FJsonObject> FFighterAppearance::ToJson() const
{
	return FRecordJson::Write(*this);
}

FFighterAppearance FFighterAppearance::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	// What the object lacks is nothing, not what a new fighter has.
	FFighterAppearance Appearance;
	Appearance.Race = EFighterRace::EFR_None;
	Appearance.SkinTone = 0;
	std::fill(std::begin(Appearance.Morphs), std::end(Appearance.Morphs), uint8(0));
	for (FString& ItemUID : Appearance.EquippedItems)
		ItemUID.Empty();
	FRecordJson::Read(Object, Appearance);
	for (FString& ItemUID : Appearance.EquippedItems)
		ItemUID = FixLegacyItemUID(ItemUID);
	return Appearance;
}
