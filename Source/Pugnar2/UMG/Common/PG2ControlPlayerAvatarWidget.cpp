#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/PG2ControllerAvatars.h"
#include "UMG/Common/PG2Image.h"

UPG2ControllerAvatars* UPG2ControlPlayerAvatarWidget::FindAvatars() const
{
	return GetPG2GameInstance() ? GetPG2GameInstance()->GetControllerAvatars() : nullptr;
}

bool UPG2ControlPlayerAvatarWidget::ShowAvatar(int32 AccountId, const FString& AvatarId)
{
	PlayerId = 0;
	if (AvatarImage)
	{
		const bool bChosen = UPG2ControlPlayerAvatar::HasChosenPicture(AvatarId);
		AvatarImage->SetTWImageAtlasName(bChosen ? AvatarId : FString(TEXT("IT_icon_avatar_basic")));
		AvatarImage->ApplyTWImageAtlas(true);
	}
	UPG2ControllerAvatars* Avatars = FindAvatars();
	if (!Avatars || !UPG2ControllerAvatars::IsWanted(AvatarId))
		return false;
	if (!Avatars->OnAvatarReceived.IsBoundToObject(this))
		Avatars->OnAvatarReceived.AddUObject(this, &UPG2ControlPlayerAvatarWidget::OnFacebookAvatarReceived);
	PlayerId = AccountId;
	return PlayerId != 0;
}

void UPG2ControlPlayerAvatarWidget::SetPlayer(int32 AccountId, const FString& AvatarId)
{
	const UPG2PlayerProfile* Own = GetPG2GameInstance() ? GetPG2GameInstance()->GetPlayerProfile() : nullptr;
	if (Own && AccountId == Own->GetAccountId())
		SetupFromProfile(Own);
	else if (ShowAvatar(AccountId, AvatarId))
		FindAvatars()->RequestAvatar(AccountId);
}

void UPG2ControlPlayerAvatarWidget::SetupFromProfile(const UPG2PlayerProfile* Profile)
{
	if (ShowAvatar(Profile ? Profile->GetAccountId() : 0, Profile ? Profile->GetAvatarId() : FString()))
		FindAvatars()->RequestAvatar(*Profile);
}

void UPG2ControlPlayerAvatarWidget::OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture)
{
	if (PlayerId == 0 || AccountId != PlayerId || !AvatarImage)
		return;
	AvatarImage->SetBrushFromTexture(Texture);
}
