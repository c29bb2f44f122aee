/*
 * Makes a texture from the bytes of a JPEG, whether downloaded or kept, and refuses others by
 * their start.
 */
#include "AvatarsUtils.h"

#include "UI/Canvas/Texture2D.h"

UTexture2D* CreateAvatarTexture(const TArray<uint8>& Bytes)
{
	constexpr uint8 Start[] = {0xFF, 0xD8, 0xFF};
	// The length comes first, so that memcmp can't read past the end of a short or empty array.
	if (Bytes.Num() < ARRAY_COUNT(Start) || std::memcmp(Bytes.GetData(), Start, sizeof(Start)) != 0)
		return nullptr;
	return UTexture2D::CreateTransient(FPicture::Decode(Bytes, TEXT("An avatar")));
}
