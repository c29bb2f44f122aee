#include "Controls/PG2ControlPlayerAvatar.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Customization/BoxerPortrait.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/PG2ControllerAvatars.h"
#include "Store/PG2VipManager.h"
#include "UI/Canvas/Texture2D.h"

void UPG2ControlPlayerAvatar::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	Ground = UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.02f, 0.04f, 0.08f));
	Ground->SetSize(Size);
	Picture = UTWHUDImage::Create(this, NAME_None);
	Picture->SetSize(Size);
	VipFrame = UTWHUDImage::Create(this, NAME_None);
	VipFrame->SetActive(false);
	if (UPG2ControllerAvatars* Avatars = FindAvatars())
		Avatars->OnAvatarReceived.AddUObject(this, &UPG2ControlPlayerAvatar::OnFacebookAvatarReceived);
	SetPlayer(nullptr);
}

UPG2ControllerAvatars* UPG2ControlPlayerAvatar::FindAvatars() const
{
	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetControllerAvatars() : nullptr;
}

void UPG2ControlPlayerAvatar::SetPlayer(const UPG2PlayerProfile* Profile)
{
	if (ShowAvatar(Profile ? Profile->GetAccountId() : 0, Profile ? Profile->GetAvatarId() : FString()))
		FindAvatars()->RequestAvatar(*Profile);
}

void UPG2ControlPlayerAvatar::ShowFace(const UPG2FighterProfile& Fighter)
{
	if (!bHasPicture)
		BoxerPortrait::Show(*this, Fighter);
}

bool UPG2ControlPlayerAvatar::HasChosenPicture(const FString& AvatarId)
{
	return !AvatarId.IsEmpty() && ControlAssets::FindImage(*AvatarId) > 0;
}

void UPG2ControlPlayerAvatar::SetPlayer(int32 AccountId, const FString& AvatarId)
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	if (Game && AccountId == Game->GetPlayerProfile()->GetAccountId())
		SetPlayer(Game->GetPlayerProfile());
	else if (ShowAvatar(AccountId, AvatarId))
		FindAvatars()->RequestAvatar(AccountId);
}

bool UPG2ControlPlayerAvatar::ShowAvatar(int32 AccountId, const FString& AvatarId)
{
	BoxerPortrait::Forget(*this);
	Ground->SetActive(false);
	bHasPicture = HasChosenPicture(AvatarId);
	Picture->SetImageIndex(ControlAssets::FindImage(bHasPicture ? *AvatarId : TEXT("IT_icon_avatar_basic")));
	// Somebody else may ask for the own picture of a player who has chosen one of the game's.
	PlayerId = FindAvatars() && UPG2ControllerAvatars::IsWanted(AvatarId) ? AccountId : 0;
	return PlayerId != 0;
}

void UPG2ControlPlayerAvatar::OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture)
{
	if (PlayerId == 0 || AccountId != PlayerId)
		return;
	BoxerPortrait::Forget(*this);
	bHasPicture = true;
	Picture->SetTexture(Texture, false, false, FVector2D(), FVector2D(Texture->GetSizeX(), Texture->GetSizeY()));
}

void UPG2ControlPlayerAvatar::SetPortrait(UTexture2D& Portrait)
{
	const float Width = static_cast<float>(Portrait.GetSizeX());
	// It has no background of its own.
	Ground->SetActive(true);
	Picture->SetTexture(
		&Portrait, false, false, BoxerPortrait::FaceStart * Width, FVector2D(BoxerPortrait::FaceSize) * Width);
}

void UPG2ControlPlayerAvatar::SetVipLevel(int32 Level)
{
	constexpr float FrameScale = 1.16f;
	const FString Frame = UPG2VipManager::GetAvatarFrame(Level);
	VipFrame->SetActive(!Frame.IsEmpty());
	if (Frame.IsEmpty())
		return;
	VipFrame->SetImageIndex(ControlAssets::FindImage(*Frame));
	VipFrame->SetSize(Size * FrameScale);
	VipFrame->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2ControlPlayerAvatar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!Picture)
		return;
	Ground->SetSize(NewSize);
	Picture->SetSize(NewSize);
}
