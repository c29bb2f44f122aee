#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileInfoSectionWidget.generated.h"

class UPG2NewProfileAvatarInfoWidget;
class UPG2NewProfileBoxerStatsAndSkinsInfoWidget;
class UPG2NewProfileMainStatsInfoWidget;
class UPG2NewProfileProgressBadgeInfoWidget;

/** Who the player is, and what he has done. */
UCLASS()
class UPG2NewProfileInfoSectionWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2NewProfileAvatarInfoWidget* AvatarInfoWidgetRef;
	UPROPERTY() UPG2NewProfileProgressBadgeInfoWidget* ProgressBadgeWidgetRef;
	UPROPERTY() UPG2NewProfileMainStatsInfoWidget* MainStatsWidgetRef;
	UPROPERTY() UPG2NewProfileBoxerStatsAndSkinsInfoWidget* BoxerStatsAndSkinsWidgetRef;
	// clang-format on

	void Refresh();
};
