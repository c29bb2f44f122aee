#pragma once

class FString;
class UPG2ControllerOnlineSettings;
struct FBoost;

/** Puts the strength of its first effect in place of "<X>", and how long that lasts in place of "<T>". */
FString FillIn(const FString& Text, const FBoost& Boost);
/** What the boost does, with its numbers. */
FString DescribeBoost(const FBoost& Boost, const UPG2ControllerOnlineSettings& Settings);
