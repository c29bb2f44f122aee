#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"

#include "HUD/PG2HUDAssets.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/PG2Image.h"

void UPG2ControlPlayerAvatarWidget::ResetAvatar()
{
	SetAvatarAtlasName(TEXT("IT_icon_avatar_basic"));
}

void UPG2ControlPlayerAvatarWidget::SetAvatarAtlasName(const FString& Name)
{
	if (AvatarImage)
		AvatarImage->ShowAtlasItem(Name);
}

void UPG2ControlPlayerAvatarWidget::SetupFromProfile(const UPG2PlayerProfile* Profile)
{
	const FString Avatar = Profile ? Profile->GetAvatarId() : FString();
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	if (Assets && Assets->GetImageId(Avatar) != 0)
		SetAvatarAtlasName(Avatar);
	else
		ResetAvatar();
}
