#pragma once

#include "Controllers/PG2Controller.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2ControllerSocialConfig.generated.h"

/** What the player gets, once, for logging in to Facebook. */
USTRUCT()
struct FControllerSocialConfigData
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() int32 FBRewardExpValue = 10;
	UPROPERTY() int32 FBRewardHardValue = 10;
	UPROPERTY() int32 FBRewardSoftValue = 10;
	UPROPERTY() bool IsUsedFBRewardExp = false;
	UPROPERTY() bool IsUsedFBRewardHard = false;
	UPROPERTY() bool IsUsedFBRewardSoft = true;
	// clang-format on

	FControllerSocialConfigData() = default;
	explicit FControllerSocialConfigData(const FPG2ConfigRow& Row) { Row.ReadRecord(*this); }
};

/** Reads the rewards from "SocialConfig"; of several rows the last one counts. */
UCLASS()
class UPG2ControllerSocialConfig : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	const FControllerSocialConfigData& GetData() const { return Data; }

private:
	FControllerSocialConfigData Data;
};
