#pragma once

#include "Profile/PG2EconomyEvent.h"

class UPG2ControllerCareer;

/** What is told of the career's fights, for those who count. */
namespace CareerFightReport
{
/** Which fight of which stage. */
void AddPlace(const UPG2ControllerCareer& Career, FPG2EventParameters& Parameters);
/** As the stage's tier calls it, such as "contender"; any other fight has the name of its kind. */
void AddType(const UPG2ControllerCareer& Career, FPG2EventParameters& Parameters);
}
