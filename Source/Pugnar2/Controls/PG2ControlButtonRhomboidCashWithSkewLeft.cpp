#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"

#include "Controls/PG2ControlRhomboid.h"

UPG2ControlButtonRhomboidCashWithSkewLeft* UPG2ControlButtonRhomboidCashWithSkewLeft::Create(UTWHUDObject* Parent,
	const FName& LayoutName, const FString& BuyText, const FString& UseText, int32 Price, ECurrencyType Currency)
{
	UPG2ControlButtonRhomboidCashWithSkewLeft* Button = NewObject<UPG2ControlButtonRhomboidCashWithSkewLeft>();
	Button->Init(Parent, LayoutName, BuyText, UseText, {Price}, {Currency});
	return Button;
}

UTWHUDObject* UPG2ControlButtonRhomboidCashWithSkewLeft::MakePricePanel()
{
	return UPG2ControlRhomboid::Create(GetChild(0), NAME_None, PaletteDarkGrey);
}
