#include "Controls/PG2ControlPlayerAvatar.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Canvas/Texture2D.h"

void UPG2ControlPlayerAvatar::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	Picture = UTWHUDImage::Create(this, NAME_None);
	Picture->SetSize(Size);
	SetPlayer(nullptr);
}

void UPG2ControlPlayerAvatar::SetPlayer(const UPG2PlayerProfile* Profile)
{
	SetAvatar(Profile ? Profile->GetAvatarId() : FString());
}

void UPG2ControlPlayerAvatar::SetAvatar(const FString& AvatarId)
{
	const int32 Chosen = ControlAssets::FindImage(*AvatarId);
	Picture->SetImageIndex(Chosen > 0 ? Chosen : ControlAssets::FindImage(TEXT("IT_icon_avatar_basic")));
}

void UPG2ControlPlayerAvatar::SetPortrait(UTexture2D& Portrait)
{
	const float Width = static_cast<float>(Portrait.GetSizeX());
	Picture->SetTexture(&Portrait, false, false, FVector2D(0.2f, 0.05f) * Width, FVector2D(0.6f, 0.6f) * Width);
}

void UPG2ControlPlayerAvatar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Picture)
		Picture->SetSize(NewSize);
}
