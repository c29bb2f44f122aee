#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2SeasonThemeChristmasLightBulb.generated.h"

class UPG2Image;

UCLASS()
class UPG2SeasonThemeChristmasLightBulb : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* LightImageRef;
	UPROPERTY() UPG2Image* GlowImageRef;
	// clang-format on
};
