#include "Controls/PG2ControlPlayerAvatar.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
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
	// It has no background of its own.
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.02f, 0.04f, 0.08f))->SetSize(Size);
	Picture->BringToFront();
	Picture->SetTexture(&Portrait, false, false, FVector2D(0.21f, 0.18f) * Width, FVector2D(0.5f, 0.5f) * Width);
}

void UPG2ControlPlayerAvatar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Picture)
		Picture->SetSize(NewSize);
}
