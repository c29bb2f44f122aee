#include "Controls/PG2ControlPlayerAvatar.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"
#include "Profile/PG2PlayerProfile.h"

void UPG2ControlPlayerAvatar::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	Picture = UTWHUDImage::Create(this, NAME_None);
	Picture->SetSize(Size);
	SetPlayer(nullptr);
}

void UPG2ControlPlayerAvatar::SetPlayer(const UPG2PlayerProfile* Profile)
{
	const int32 Chosen = Profile ? ControlAssets::FindImage(*Profile->GetAvatarId()) : 0;
	Picture->SetImageIndex(Chosen > 0 ? Chosen : ControlAssets::FindImage(TEXT("IT_icon_avatar_basic")));
}

void UPG2ControlPlayerAvatar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Picture)
		Picture->SetSize(NewSize);
}
