#include "ServerData/PG2CustomDataManager.h"

#include "Core/Base64.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Json/JsonObject.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "Shared/PG2Constants.h"
#include "Social/PG2ControllerFishingSystem.h"
#include "Store/PG2VipManager.h"

namespace
{
constexpr int32 StarBits = 1500;

/**
 * Two bits a star, up to the first that has no room. A chapter begins 20 bits after the last one, and takes back what
 * reached into its room.
 */
void WriteStars(const FFighterCareerProgress& Career, TArray<uint8>& Bytes)
{
	constexpr int32 BitsPerChapter = 20, BitsPerStage = 6, StagesPerChapter = 10;
	for (int32 Chapter = 0; Chapter < Career.Chapters.Num(); ++Chapter)
	{
		const TArray<FCareerStageProgress>& Stages = Career.Chapters[Chapter].Stages;
		for (int32 Stage = 0; Stage < Stages.Num(); ++Stage)
		{
			for (int32 Tier = 0; Tier < FCareerStageProgress::TierCount; ++Tier)
			{
				const int32 Bit = BitsPerChapter * Chapter + BitsPerStage * Stage + 2 * Tier;
				const int32 Stars = Stages[Stage].Stars[Tier];
				if (Stage >= StagesPerChapter || Bit + 1 >= StarBits || Stars > 3)
					return;
				const int32 Value = (Stars >> 1 & 1) | (Stars & 1) << 1;
				Bytes[Bit / 8] = static_cast<uint8>((Bytes[Bit / 8] & ~(3 << Bit % 8)) | Value << Bit % 8);
			}
		}
	}
}

FString EncodeStars(const FFighterCareerProgress& Career)
{
	int32 Last = -1;
	TArray<uint8> Bytes;
	Bytes.SetNum((StarBits + 31) / 32 * 4);
	WriteStars(Career, Bytes);
	for (int32 Index = 0; Index < Bytes.Num(); ++Index)
		Last = Bytes[Index] != 0 ? Index : Last;
	Bytes.SetNum((Last + 4) / 4 * 4);
	return Bytes.IsEmpty() ? FString() : FBase64::Encode(Bytes);
}

int32 ReadPart(const TArray<FString>& Parts, int32 Index)
{
	return Parts.IsValidIndex(Index) ? FCString::Atoi(*Parts[Index]) : 0;
}
}

void UPG2CustomDataManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	BeginAnew();
	GConfig->GetFloat(TEXT("ControllerServer"), TEXT("CustomDataUploadPeriod"), CustomDataUploadPeriod, GGameIni);
}

void UPG2CustomDataManager::BeginAnew()
{
	CustomData = MakeShared<FJsonObject>();
	CustomData->SetStringField(CustomDataTagS, FString());
	CustomData->SetNumberField(CustomDataTagL, 0);
	CustomData->SetNumberField(CustomDataTagV, 0);
	CustomData->SetStringField(CustomDataTagF, TEXT("0.0.0.0"));
	// Other versions of the game look for the next three, though none of them has more to say.
	CustomData->SetStringField(CustomDataTagB, TEXT("0.0.0.0"));
	CustomData->SetNumberField(CustomDataTagT, 0);
	CustomData->SetStringField(CustomDataTagU, FString());
	CustomData->SetStringField(CustomDataTagE, FString());
}

void UPG2CustomDataManager::SetCustomData(const TSharedPtr<FJsonObject>& Data)
{
	// What this device told of another account, the server doesn't know of this one.
	if (Data)
		CustomData = Data;
	else
		BeginAnew();
	bRequestInProgress = false;
}

void UPG2CustomDataManager::Tick(float DeltaTime)
{
	UploadTimer -= DeltaTime;
	if (bDirty && !bRequestInProgress && UploadTimer <= 0.0f)
		SendCD();
}

void UPG2CustomDataManager::SendCD()
{
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		bRequestInProgress = false;
		bDirty |= !bSuccess;
	};
	bRequestInProgress = Server->GetServerApi()->SetCustomData(
		TEXT("SendCD"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), CustomData);
	bDirty = !bRequestInProgress;
	// Begins before the answer, which mustn't hold up somebody who is in a hurry by then.
	if (bRequestInProgress)
		UploadTimer = CustomDataUploadPeriod;
}

void UPG2CustomDataManager::SetNumber(const TCHAR* Key, int32 Value)
{
	int32 Known = 0;
	if (CustomData->TryGetNumberField(Key, Known) && Known == Value)
		return;
	CustomData->SetNumberField(Key, Value);
	bDirty = true;
}

void UPG2CustomDataManager::SetText(const TCHAR* Key, const FString& Value)
{
	if (CustomData->GetStringField(Key).Equals(Value))
		return;
	CustomData->SetStringField(Key, Value);
	bDirty = true;
}

void UPG2CustomDataManager::UpdateFromProfile(const UPG2PlayerProfile& Profile)
{
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	SetNumber(CustomDataTagL, Profile.GetPlayerLevel());
	SetNumber(CustomDataTagR, Fighter.GetStrength());
	if (const UPG2VipManager* Vips = UPG2VipManager::Find(Server->GetGameInstance()))
		SetNumber(CustomDataTagV, Vips->GetVipLevel());
	SetText(CustomDataTagA, Profile.GetAvatarId());
	if (const UPG2ControllerFishingSystem* MailingList = Server->GetGameInstance()->GetControllerFishingSystem())
		SetText(CustomDataTagE, MailingList->GetEmail());
	SetText(CustomDataTagF,
		FString::Printf(
			TEXT("%i.%i.%i.%i"), Fighter.GetWins(), Fighter.GetLosses(), Fighter.GetDraws(), Fighter.GetKnockouts()));
	const FFighterCareerProgress& Career = Fighter.Career;
	SetNumber(
		CustomDataTagC, FMath::Max<int32>(Career.CurrentChapter, 0) * 100 + FMath::Max<int32>(Career.CurrentStage, 0));
	SetText(CustomDataTagS, EncodeStars(Career));
}

void UPG2CustomDataManager::SetMailingAddress(const FString& Address)
{
	SetText(CustomDataTagE, Address);
}

int32 UPG2CustomDataManager::GetLevel(const TSharedPtr<FJsonObject>& Data) const
{
	return Choose(Data).GetIntegerField(CustomDataTagL);
}

int32 UPG2CustomDataManager::GetVipLevel(const TSharedPtr<FJsonObject>& Data) const
{
	return Choose(Data).GetIntegerField(CustomDataTagV);
}

int32 UPG2CustomDataManager::GetStrength(const TSharedPtr<FJsonObject>& Data) const
{
	return Choose(Data).GetIntegerField(CustomDataTagR);
}

FString UPG2CustomDataManager::GetAvatar(const TSharedPtr<FJsonObject>& Data) const
{
	return Choose(Data).GetStringField(CustomDataTagA);
}

FString UPG2CustomDataManager::GetMailingAddress(const TSharedPtr<FJsonObject>& Data) const
{
	return Choose(Data).GetStringField(CustomDataTagE);
}

FCustomFightRecord UPG2CustomDataManager::GetFightRecord(const TSharedPtr<FJsonObject>& Data) const
{
	TArray<FString> Parts;
	Choose(Data).GetStringField(CustomDataTagF).ParseIntoArray(Parts, TEXT("."), false);
	return {ReadPart(Parts, 0), ReadPart(Parts, 1), ReadPart(Parts, 2), ReadPart(Parts, 3)};
}

TArray<uint8> UPG2CustomDataManager::GetStars(const TSharedPtr<FJsonObject>& Data) const
{
	TArray<uint8> Stars;
	FBase64::Decode(Choose(Data).GetStringField(CustomDataTagS), Stars);
	return Stars;
}
