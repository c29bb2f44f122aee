#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2NewProfileAvatarContainerWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (SelectButtonRef)
		SelectButtonRef->OnClicked.AddUniqueDynamic(this, &UPG2NewProfileAvatarContainerWidget::SelectButtonReleased);
}

void UPG2NewProfileAvatarContainerWidget::Setup(const FString& InAvatarId, const FString& PriceText)
{
	AvatarId = InAvatarId;
	FString Amount, Word;
	if (PriceText.Split(TEXT("-"), &Amount, &Word))
	{
		Price = FCString::Atoi(*Amount);
		Currency = Word == TEXT("HC") ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
	}
	if (ImageRef)
		ImageRef->ShowAtlasItem(GetPG2GameInstance()->GetControllerProfileInfo()->GetAvatarForConnector(AvatarId));
	SetText(PriceTextBoxRef, FString::FromInt(Price));
	if (PriceTypeIconRef)
		PriceTypeIconRef->ShowAtlasItem(FCurrencyLook::Find(Currency).Icon);
	Refresh();
}

bool UPG2NewProfileAvatarContainerWidget::IsOwned() const
{
	return Price < 1 || GetPG2GameInstance()->GetPlayerProfile()->HasAvatar(AvatarId);
}

void UPG2NewProfileAvatarContainerWidget::Refresh()
{
	Show(PriceRef, !IsOwned());
	// Who hasn't chosen yet has everybody's picture.
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	const FString Chosen = Controller.GetAvatarForConnector(GetPG2GameInstance()->GetPlayerProfile()->GetAvatarId());
	Show(SelectedFrameImageRef, Chosen == Controller.GetAvatarForConnector(AvatarId));
}

void UPG2NewProfileAvatarContainerWidget::SelectButtonReleased()
{
	if (!IsOwned())
		return (void)OnBuyRequested.ExecuteIfBound();
	GetPG2GameInstance()->GetControllerProfileInfo()->SetAvatar(AvatarId);
	GetPG2GameInstance()->GetControllerProfileInfo()->ReportAction(
		TEXT("avatar_change"), {.Texts = {{TEXT("avatar"), AvatarId}}});
}
