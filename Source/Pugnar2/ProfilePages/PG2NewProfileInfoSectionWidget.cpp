#include "ProfilePages/PG2NewProfileInfoSectionWidget.h"

#include "ProfilePages/PG2NewProfileAvatarInfoWidget.h"
#include "ProfilePages/PG2NewProfileBoxerStatsAndSkinsInfoWidget.h"
#include "ProfilePages/PG2NewProfileMainStatsInfoWidget.h"
#include "ProfilePages/PG2NewProfileProgressBadgeInfoWidget.h"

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
