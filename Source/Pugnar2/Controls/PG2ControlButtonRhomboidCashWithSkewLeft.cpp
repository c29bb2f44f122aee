#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"

#include "Controls/PG2ControlRhomboid.h"

UTWHUDObject* UPG2ControlButtonRhomboidCashWithSkewLeft::MakePricePanel()
{
	return UPG2ControlRhomboid::Create(GetChild(0), NAME_None, PaletteDarkGrey);
}
