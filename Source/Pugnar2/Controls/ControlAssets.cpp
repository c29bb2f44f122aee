#include "Controls/ControlAssets.h"

#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"

int32 ControlAssets::FindImage(const TCHAR* ItemName)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	return Assets ? Assets->GetImageId(ItemName) : 0;
}

static int32 GetFont(int32 UPG2HUDAssets::*Handle)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	return Assets ? Assets->*Handle : 0;
}

int32 ControlAssets::GetMenuFont()
{
	return GetFont(&UPG2HUDAssets::FontHandle52);
}

int32 ControlAssets::GetSecondMenuFont()
{
	return GetFont(&UPG2HUDAssets::FontHandle40);
}

int32 ControlAssets::GetSmallFont()
{
	return GetFont(&UPG2HUDAssets::FontHandle32);
}

int32 ControlAssets::GetRatingFont()
{
	return GetFont(&UPG2HUDAssets::FontHandle72);
}

float ControlAssets::GetScale()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	return Assets && Assets->OwnerHUD ? Assets->OwnerHUD->UIScale : 1.0f;
}
