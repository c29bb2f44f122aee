#pragma once

#include "UI/Widgets/Slider.h"
#include "PG2Slider.generated.h"

/** The slider of the menus' designs. */
UCLASS()
class UPG2Slider : public USlider
{
	GENERATED_BODY()
};
