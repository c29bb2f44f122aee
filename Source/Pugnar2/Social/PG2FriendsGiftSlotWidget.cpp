#include "Social/PG2FriendsGiftSlotWidget.h"

#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "Game/PG2GameInstance.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2FriendsGiftSlotWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(GiftSentToTextRef, FriendsUI::GetText(TEXT("SENT_TO")));
	SetSelected(false);
	OnClick(ButtonRef, &UPG2FriendsGiftSlotWidget::OnButtonReleased);
}

void UPG2FriendsGiftSlotWidget::SetUp(int32 InIndex)
{
	Index = InIndex;
	Initialize();
	const UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	const TArray<FString> Gifts = Friends.GetGiftList();
	Show(this, Gifts.IsValidIndex(Index));
	if (!Gifts.IsValidIndex(Index) || !RewardRef)
		return;
	RewardRef->Initialize();
	RewardRef->SetReward(Gifts[Index]);
	Show(GiftSentDimRef, Friends.IsGiftSent(Index));
	SetText(GiftSentFriendNameTextRef, Friends.GetGiftRecipientName(Index));
}

void UPG2FriendsGiftSlotWidget::SetSelected(bool bSelected)
{
	Show(GoldFrameRef, bSelected);
}
