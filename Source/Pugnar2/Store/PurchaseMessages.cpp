#include "Store/PurchaseMessages.h"

#include "MenuHUD/PG2HUD.h"
#include "Online/PlatformStore.h"
#include "UMG/Common/WidgetHelpers.h"

static const TCHAR* const Table = TEXT("SHOP_AND_INVENTORY");

/** Over whatever it was bought in. */
static void Show(APG2HUD& HUD, const FString& Title, const TCHAR* Message)
{
	HUD.ShowMessagePopup(true,
		{{SMK_Title, Title}, {SMK_Message, GetText(Table, Message)},
			{.Kind = SMK_CenterButton, .Text = GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")), .bBack = true}});
}

void PurchaseMessages::ShowFailure(APG2HUD* HUD, EStoreResult Result)
{
	if (HUD && !IsStoreSuccess(Result) && Result != EStoreResult::Cancelled)
		Show(*HUD, GetText(Table, TEXT("NO_SALE_HEADER")), TEXT("NO_SALE_MESSAGE"));
}

void PurchaseMessages::ShowRestored(APG2HUD& HUD, EStoreResult Result, bool bAnything)
{
	Show(HUD, GetText(TEXT("STORE"), TEXT("RESTORE")),
		bAnything					 ? TEXT("RESTORED")
			: IsStoreSuccess(Result) ? TEXT("NOTHING_TO_RESTORE")
									 : TEXT("NOT_RESTORED"));
}
