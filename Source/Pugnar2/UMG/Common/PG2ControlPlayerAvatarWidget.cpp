#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Customization/BoxerPortrait.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/PG2ControllerAvatars.h"
#include "UMG/Common/PG2Image.h"

void UPG2ControlPlayerAvatarWidget::ResetAvatar()
{
	SetAvatarAtlasName(TEXT("IT_icon_avatar_basic"));
}

void UPG2ControlPlayerAvatarWidget::SetAvatarAtlasName(const FString& Name)
{
	// A picture that is still on its way comes too late.
	PlayerId = 0;
	if (!AvatarImage)
		return;
	// Somebody's own picture may have been there in between.
	BoxerPortrait::Forget(*AvatarImage);
	AvatarImage->SetTWImageAtlasName(Name);
	AvatarImage->ApplyTWImageAtlas(true);
}

void UPG2ControlPlayerAvatarWidget::SetupFromProfile(const UPG2PlayerProfile* Profile)
{
	const FString Avatar = Profile ? Profile->GetAvatarId() : FString();
	const bool bChosen = UPG2ControlPlayerAvatar::HasChosenPicture(Avatar);
	if (bChosen)
		SetAvatarAtlasName(Avatar);
	else
		ResetAvatar();
	if (!bChosen && AvatarImage && Profile && Profile == GetPG2GameInstance()->GetPlayerProfile())
		BoxerPortrait::ShowFace(*AvatarImage, *Profile->GetCurrentFighter());
	PlayerId = Profile ? Profile->GetAccountId() : 0;
	UPG2ControllerAvatars* Avatars = GetPG2GameInstance() ? GetPG2GameInstance()->GetControllerAvatars() : nullptr;
	if (!Avatars || !Profile || !UPG2ControllerAvatars::IsWanted(Avatar))
		return;
	if (!Avatars->OnAvatarReceived.IsBoundToObject(this))
		Avatars->OnAvatarReceived.AddUObject(this, &UPG2ControlPlayerAvatarWidget::OnFacebookAvatarReceived);
	Avatars->RequestAvatar(*Profile);
}

void UPG2ControlPlayerAvatarWidget::OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture)
{
	if (PlayerId == 0 || AccountId != PlayerId || !AvatarImage)
		return;
	BoxerPortrait::Forget(*AvatarImage);
	AvatarImage->SetBrushFromTexture(Texture);
}
