#include "SeasonThemes/PG2SeasonThemeChristmasWidget.h"

#include "SeasonThemes/PG2SeasonThemeChristmasLightBulb.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UMG/Common/PG2Image.h"

namespace
{
struct FLight
{
	const TCHAR* Image;
	FLinearColor Glow;
};
constexpr FLight Lights[] = {
	{TEXT("IT_holliday_light_orange2"), {0.772549f, 0.415686f, 0.0f}},
	{TEXT("IT_holliday_light_orange"), {0.901961f, 0.631373f, 0.039216f}},
	{TEXT("IT_holliday_light_red"), {0.560784f, 0.0f, 0.058824f}},
	{TEXT("IT_holliday_light_pink"), {0.333333f, 0.0f, 0.560784f}},
	{TEXT("IT_holliday_light_blue"), {0.0f, 0.32549f, 0.556863f}},
	{TEXT("IT_holliday_light_green"), {0.360784f, 0.560784f, 0.0f}},
};
constexpr int32 LightCount = static_cast<int32>(std::size(Lights));
}

void UPG2SeasonThemeChristmasWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (LightBulbsCanvasPanelRef)
	{
		for (UWidget* Child : LightBulbsCanvasPanelRef->GetAllChildren())
		{
			if (UPG2SeasonThemeChristmasLightBulb* LightBulb = Cast<UPG2SeasonThemeChristmasLightBulb>(Child))
				AddLightToArray(LightBulb);
		}
	}
	ColorLights();
}

void UPG2SeasonThemeChristmasWidget::ColorLights()
{
	constexpr float MostAngle = 15.0f, GlowStrength = 1.67f;
	for (int32 Index = 0; Index < AllLights.Num(); ++Index)
	{
		const FLight& Light = Lights[Index % LightCount];
		AllLights[Index]->LightImageRef->ShowAtlasItem(Light.Image);
		AllLights[Index]->GlowImageRef->SetColorAndOpacity(Light.Glow * GlowStrength);
		AllLights[Index]->SetRenderTransformAngle(FMath::FRandRange(-MostAngle, MostAngle));
	}
}

void UPG2SeasonThemeChristmasWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	for (int32 Index = 0; Index < AllLights.Num(); ++Index)
	{
		const float Phase = LightsTime * 0.5f + static_cast<float>(Index % 2) * 0.25f;
		const float Brightness = FMath::Clamp(2.0f * FMath::Sin(Phase * 4.0f * PI), 0.67f, 1.0f);
		AllLights[Index]->LightImageRef->SetColorAndOpacity({Brightness, Brightness, Brightness});
		AllLights[Index]->GlowImageRef->SetOpacity((Brightness - 0.6f) * 2.5f);
	}
	LightsTime += InDeltaTime;
}

UWidget* UPG2SeasonThemeChristmasWidget::GetTop() const
{
	return LightBulbsCanvasPanelRef;
}
