#pragma once

#include "Object/DelegateMacros.h"

/** As the system numbers them. */
enum class ETrackingStatus : int32
{
	/** The player was never asked. */
	NotDetermined,
	Restricted,
	Denied,
	Authorized
};

DECLARE_DELEGATE_OneParam(FOnTrackingAnswered, ETrackingStatus);

/**
 * Whether the player may be recognised in other companies' apps. The system asks, once and for all. The machines that
 * this runs on have no such question; "tracking.Status 0" pretends they had, and "tracking.Answer" is what is answered.
 */
struct FTWTrackingPermission
{
	/** Older systems allow it without asking. */
	static bool IsAvailable();
	static ETrackingStatus GetStatus();
	/** The answer comes on a later frame. */
	static void Request(const FOnTrackingAnswered& OnAnswered);
};
