#include "Store/PurchaseMessages.h"

#include "MenuHUD/PG2HUD.h"
#include "Online/PlatformStore.h"
#include "UMG/Common/WidgetHelpers.h"

void PurchaseMessages::ShowFailure(APG2HUD* HUD, EStoreResult Result)
{
	const TCHAR* const Table = TEXT("SHOP_AND_INVENTORY");
	if (!HUD || IsStoreSuccess(Result) || Result == EStoreResult::Cancelled)
		return;
	// Over whatever it was bought in.
	HUD->ShowMessagePopup(true,
		{{SMK_Title, GetText(Table, TEXT("NO_SALE_HEADER"))}, {SMK_Message, GetText(Table, TEXT("NO_SALE_MESSAGE"))},
			{SMK_CenterButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
}
