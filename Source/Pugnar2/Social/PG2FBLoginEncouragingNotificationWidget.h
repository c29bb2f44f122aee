#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2FBLoginEncouragingNotificationWidget.generated.h"

class UPG2Button;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** Says why it is good to be logged in at the social network: the first time at length, then in one line. */
UCLASS()
class UPG2FBLoginEncouragingNotificationWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* FullCanvasRef;
	UPROPERTY() UWidget* SimpleCanvasRef;
	UPROPERTY() UPG2TextBlock* MainSmallTextRef;
	UPROPERTY() UPG2TextBlock* MainFullTextLine1Ref;
	UPROPERTY() UPG2TextBlock* LeftInfoTextRef;
	UPROPERTY() UPG2TextBlock* MiddleInfoTextRef;
	UPROPERTY() UPG2TextBlock* RightInfoTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* FacebookLoginButton;
	UPROPERTY() UPG2Button* SmallFacebookLoginButtonRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	// clang-format on

	/** The short one goes by itself. */
	void ShowNotification(bool bFull);

	// clang-format off
	UFUNCTION() void CloseButtonReleased();
	UFUNCTION() void FacebookButtonReleased();
	UFUNCTION() void CareerCarouselMenuVisibilityChanged(bool NewState);
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& Geometry, float DeltaTime) override;

private:
	/** Seconds; 0 for one that stays. */
	float TimeLeft = 0.0f;
};
