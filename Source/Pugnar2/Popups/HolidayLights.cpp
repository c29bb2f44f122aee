#include "Popups/HolidayLights.h"

#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "Menu/PG2ControllerOptions.h"

void HolidayLights::Hang(UTWHUDObject& Popup)
{
	static constexpr const TCHAR* Colours[] = {
		TEXT("orange2"), TEXT("orange"), TEXT("red"), TEXT("pink"), TEXT("blue"), TEXT("green")};
	constexpr int32 BulbCount = 12, ColourCount = GetArrayCount(Colours);
	if (!Popup.Owner->GetGameInstance<UPG2GameInstance>()->GetOptionsController()->GetConfiguration().ChristmasTheme)
		return;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	for (float X = 0.0f; X < Popup.GetSize().X;)
	{
		UTWHUDImage* Cable = UTWHUDImage::Create(
			&Popup, TEXT("area_holliday_lights_cable"), Assets.GetImageId(TEXT("IT_area_holliday_lights_cable")));
		for (int32 Bulb = 0; Bulb < BulbCount; ++Bulb)
			// As far apart on every screen, or they would hang over the next piece of the cable.
			UTWHUDImage::Create(Cable, *FString::Printf(TEXT("area_holiday_light_%d"), Bulb + 1),
				Assets.GetImageId(*FString::Printf(TEXT("IT_holliday_light_%s"), Colours[Bulb % ColourCount])),
				EHOAP_LEFT)
				->SetImageScale(2.0f);
		Cable->SetPositionX(X);
		X += FMath::Max(Cable->GetSize().X, 1.0f);
	}
}
