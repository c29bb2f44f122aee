#include "PostFight/PG2NewProfileInfoSectionWidget.h"

#include "PostFight/PG2NewProfileAvatarInfoWidget.h"
#include "PostFight/PG2NewProfileBoxerStatsAndSkinsInfoWidget.h"
#include "PostFight/PG2NewProfileMainStatsInfoWidget.h"
#include "PostFight/PG2NewProfileProgressBadgeInfoWidget.h"

template <typename T>
static void RefreshPart(T* Part)
{
	if (!Part)
		return;
	Part->Initialize();
	Part->Refresh();
}

void UPG2NewProfileInfoSectionWidget::Refresh()
{
	RefreshPart(AvatarInfoWidgetRef);
	RefreshPart(ProgressBadgeWidgetRef);
	RefreshPart(MainStatsWidgetRef);
	RefreshPart(BoxerStatsAndSkinsWidgetRef);
}
