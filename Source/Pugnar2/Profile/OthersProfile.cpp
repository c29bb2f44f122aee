#include "Profile/OthersProfile.h"

#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PlayerProfileKeys.h"
#include "Server/IncomingLimits.h"
#include "Server/PG2ServerAccount.h"

namespace
{
constexpr int32 FighterSlots = static_cast<int32>(ARRAY_COUNT(FPlayerProfileKeys::Fighters));

void Weigh(UPG2FighterProfile& Fighter)
{
	const FString Name = IncomingLimits::CleanName(Fighter.GetName(), IncomingLimits::FighterNameLetters);
	if (!Name.Equals(Fighter.GetName()))
		Fighter.SetName(Name);
	for (int32 Index = 0; Index < TrainedStatCount; ++Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		const int32 Value = Fighter.GetStat(Stat);
		if (Value < 0 || Value > IncomingLimits::FighterStat)
			Fighter.SetStat(Stat, FMath::Clamp(Value, 0, IncomingLimits::FighterStat));
	}
}

/** Damaged values read as none, but there has to be somebody. */
bool HasFighter(const FJsonObject& Sent)
{
	return std::any_of(std::begin(FPlayerProfileKeys::Fighters), std::end(FPlayerProfileKeys::Fighters),
		[&Sent](const TCHAR* Key)
		{ return Sent.GetObjectField(Key)->GetObjectField(TEXT("F"))->HasTypedField<EJson::Object>(TEXT("b")); });
}

TSharedPtr<FJsonObject> Pick(const FJsonObject& Source, std::initializer_list<const TCHAR*> Keys)
{
	const TSharedPtr<FJsonObject> Picked = MakeShared<FJsonObject>();
	for (const TCHAR* Key : Keys)
	{
		if (const TSharedPtr<FJsonValue> Value = Source.TryGetField(Key))
			Picked->SetField(Key, Value);
	}
	return Picked;
}
}

UPG2PlayerProfile* OthersProfile::Read(const TSharedPtr<FJsonObject>& Sent)
{
	if (!Sent)
		return nullptr;
	FPlayerProfileKeys::Upgrade(*Sent);
	if (!HasFighter(*Sent))
		return nullptr;
	UPG2PlayerProfile* Profile = UPG2PlayerProfile::CreateFromData(Sent);
	for (int32 Slot = 0; Slot < FighterSlots; ++Slot)
	{
		if (UPG2FighterProfile* Fighter = Profile->GetFighterBySlot(Slot))
			Weigh(*Fighter);
	}
	FPlayerBasicInfo& Info = Profile->GetBasicInfo();
	Info.SocialName = IncomingLimits::CleanName(Info.SocialName, IncomingLimits::AccountNameLetters);
	// It becomes a part of an address.
	if (!Info.SocialId.IsNumeric())
		Info.SocialId.Empty();
	return Profile;
}

UPG2PlayerProfile* OthersProfile::Unpack(const FString& Packed)
{
	return Packed.IsEmpty() ? nullptr : Read(UnpackJson(Packed));
}

TSharedPtr<FJsonObject> OthersProfile::MakeOwn(UPG2PlayerProfile& Profile)
{
	const TSharedPtr<FJsonObject> Whole = Profile.SerializeToJson();
	// The version, the fighter's slot, the account, the VIP, the picture, and the belts of the boxing nights.
	const TSharedPtr<FJsonObject> Shown = Pick(*Whole,
		{TEXT("v"), TEXT("S"), TEXT("c"), TEXT("vi"), TEXT("vp"), TEXT("APA"), TEXT("BNFW"), TEXT("BNFS"),
			TEXT("FSDA")});
	for (int32 Slot = 0; Slot < FighterSlots; ++Slot)
	{
		const TCHAR* const Key = FPlayerProfileKeys::Fighters[Slot];
		const TSharedPtr<FJsonObject> Place = MakeShared<FJsonObject>();
		if (Slot == Profile.GetCurrentFighterSlot())
			Place->SetObjectField(TEXT("F"),
				Pick(*Whole->GetObjectField(Key)->GetObjectField(TEXT("F")),
					{TEXT("v"), TEXT("i"), TEXT("b"), TEXT("a"), TEXT("x"), TEXT("AI"), TEXT("GA"), TEXT("GSB"),
						TEXT("GSD"), TEXT("GSP"), TEXT("GBR"), TEXT("GDR"), TEXT("GPR"), TEXT("GCA")}));
		Shown->SetObjectField(Key, Place);
	}
	return Shown;
}
