#include "Social/PG2FBLoginEncouragingNotificationWidget.h"

#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

void UPG2FBLoginEncouragingNotificationWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const FString Rewards = FriendsUI::NameRewards(GetPG2GameInstance()->GetFriendsController()->GetLoginRewards());
	const auto GetOffer = [&Rewards](const TCHAR* Plain, const TCHAR* WithReward)
	{
		return Rewards.IsEmpty() ? FriendsUI::GetText(Plain)
								 : FriendsUI::GetText(WithReward).Replace(TEXT("<X>"), *Rewards);
	};
	SetText(MainSmallTextRef, GetOffer(TEXT("SYNC_YOUR_PROFILE"), TEXT("LOG_IN_WITH_FB_X")));
	SetText(MainFullTextLine1Ref, GetOffer(TEXT("SYNC_YOUR_PROFILE"), TEXT("AND_GET_X")));
	SetText(LeftInfoTextRef, FriendsUI::GetText(TEXT("SEND_RECEIVE_GIFTS")));
	SetText(MiddleInfoTextRef, FriendsUI::GetText(TEXT("SAVE_PROGRESS")));
	SetText(RightInfoTextRef, FriendsUI::GetText(TEXT("TRANSFER_TO_DEVICE")));
	FriendsUI::SetCaption(FacebookLoginButton, TEXT("LOG_IN_WITH_FB"));
	OnClick(FacebookLoginButton, &UPG2FBLoginEncouragingNotificationWidget::FacebookButtonReleased);
	OnClick(SmallFacebookLoginButtonRef, &UPG2FBLoginEncouragingNotificationWidget::FacebookButtonReleased);
	OnClick(CloseButtonRef, &UPG2FBLoginEncouragingNotificationWidget::CloseButtonReleased);
	if (UPG2ControllerCareerCarouselMenu* Carousel = GetPG2GameInstance()->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.AddUObject(
			this, &UPG2FBLoginEncouragingNotificationWidget::CareerCarouselMenuVisibilityChanged);
}

void UPG2FBLoginEncouragingNotificationWidget::CareerCarouselMenuVisibilityChanged(bool NewState)
{
	if (NewState)
		CloseButtonReleased();
}

void UPG2FBLoginEncouragingNotificationWidget::ShowNotification(bool bFull)
{
	Show(FullCanvasRef, bFull);
	Show(SimpleCanvasRef, !bFull);
	TimeLeft =
		bFull ? 0.0f : static_cast<float>(GetPG2GameInstance()->GetFriendsController()->GetFBEncourageAutoHideTime());
}

void UPG2FBLoginEncouragingNotificationWidget::NativeTick(const FGeometry& Geometry, float DeltaTime)
{
	Super::NativeTick(Geometry, DeltaTime);
	if (TimeLeft <= 0.0f)
		return;
	TimeLeft -= DeltaTime;
	if (TimeLeft <= 0.0f)
		CloseButtonReleased();
}

void UPG2FBLoginEncouragingNotificationWidget::CloseButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->CloseFriendWidget();
}

void UPG2FBLoginEncouragingNotificationWidget::FacebookButtonReleased()
{
	GetPG2GameInstance()->GetControllerServer()->LogIn(static_cast<uint8>(ESocialServiceType::SST_Facebook));
	CloseButtonReleased();
}
