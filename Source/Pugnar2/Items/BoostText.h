#pragma once

class FString;
class UPG2ControllerOnlineSettings;
struct FBoost;

/** What the boost does, with the strength of its first effect, and how long it lasts. */
FString DescribeBoost(const FBoost& Boost, const UPG2ControllerOnlineSettings& Settings);
