#pragma once

#include "UI/Widgets/UserWidget.h"
#include "PG2SeasonThemeWidgetInterface.generated.h"

UINTERFACE()
class UPG2SeasonThemeWidgetInterface : public UInterface
{
	GENERATED_BODY()
};

/** What decorates whole menus. */
class IPG2SeasonThemeWidgetInterface
{
	GENERATED_BODY()

public:
	/** Without a count, the design's own holds. */
	virtual void SetUp(bool ParticlesEnabled, int32 ParticlesCount) = 0;
};
