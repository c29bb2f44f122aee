#pragma once

class FString;
class UPG2ControllerOnlineSettings;
struct FBoost;

/** What the boost does, with the numbers of its first effect. */
FString DescribeBoost(const FBoost& Boost, const UPG2ControllerOnlineSettings& Settings);
