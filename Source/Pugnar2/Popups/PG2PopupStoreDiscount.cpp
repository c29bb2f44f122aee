#include "Popups/PG2PopupStoreDiscount.h"

#include "HUD/PG2HUDAssets.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

UPG2PopupStoreDiscount* UPG2PopupStoreDiscount::Create(UTWHUDObject* Parent)
{
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("POPUPS"), Key); };
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UPG2PopupStoreDiscount* Popup = Make<UPG2PopupStoreDiscount>(Parent);
	Assets.AppendLayoutPopupStoreDiscount(Popup->LayoutsArray);
	Popup->MakePicture(TEXT("area_popup_diamond_discount"), TEXT("IT_popup_diamond_discount"));
	Popup->MakeText(TEXT("area_text_exclusive_for_you"), GetText(TEXT("EXCLUSIVE FOR YOU!")), Assets.FontHandle72);
	Popup->MakeText(
		TEXT("area_text_huge_diamond_discount"), GetText(TEXT("HUGE DIAMOND DISCOUNTS!")), Assets.FontHandle200);
	Popup->MakeText(TEXT("area_text_in_the_store"), GetText(TEXT("IN THE STORE!")), Assets.FontHandle72);
	Popup->MakeButtons();
	return Popup;
}

bool UPG2PopupStoreDiscount::IsDiscountNewer(const FString& Current, const FString& Seen)
{
	// A blank piece keeps its place.
	const TArray<FString> New = PG2Utils::SplitString(Current, TEXT(","), true, false);
	const TArray<FString> Old = PG2Utils::SplitString(Seen, TEXT(","), true, false);
	for (int32 Index = 0; Index < FMath::Min(New.Num(), Old.Num()); ++Index)
	{
		const FString Now = New[Index].TrimStartAndEnd(), Before = Old[Index].TrimStartAndEnd();
		if (Now.IsNumeric() && Before.IsNumeric() && FCString::Atoi(*Now) > FCString::Atoi(*Before))
			return true;
	}
	return false;
}
