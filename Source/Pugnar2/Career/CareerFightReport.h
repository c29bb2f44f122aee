#pragma once

#include "Profile/PG2EconomyEvent.h"

class UPG2ControllerCareer;

/** What is told of the career's fights, for those who count. */
namespace CareerFightReport
{
/** Which fight of which stage. */
void AddPlace(const UPG2ControllerCareer& Career, FPG2EventParameters& Parameters);
}
