#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"
#include "Social/PG2ControllerAvatars.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2NewProfileAvatarContainerWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(SelectButtonRef, &UPG2NewProfileAvatarContainerWidget::SelectButtonReleased);
}

void UPG2NewProfileAvatarContainerWidget::Setup(const FString& InAvatarId, const FString& PriceText)
{
	AvatarId = InAvatarId;
	bFree = PriceText.Equals(TEXT("FREE"));
	FString Amount, Word;
	if (PriceText.Split(TEXT("-"), &Amount, &Word))
		Currency = FCurrencyLook::Find(Word).Currency;
	if (Currency != ECurrencyType::ECT_None)
		Price = FCString::Atoi(*Amount);
	const FString Picture = GetPG2GameInstance()->GetControllerProfileInfo()->GetAvatarForConnector(AvatarId);
	if (ImageRef && !Picture.IsEmpty())
		ImageRef->ShowAtlasItem(Picture);
	else if (ImageRef)
		ShowOwnPicture();
	SetText(PriceTextBoxRef, FString::FromInt(Price));
	if (PriceTypeIconRef)
		PriceTypeIconRef->ShowAtlasItem(FCurrencyLook::Find(Currency).Icon);
	Refresh();
}

void UPG2NewProfileAvatarContainerWidget::ShowOwnPicture()
{
	ImageRef->ShowAtlasItem(TEXT("IT_social_facebook"));
	UPG2ControllerAvatars* Avatars = GetPG2GameInstance()->GetControllerAvatars();
	const int32 Player = GetPG2GameInstance()->GetPlayerProfile()->GetAccountId();
	Avatars->OnAvatarReceived.AddWeakLambda(this,
		[this, Player](int32 AccountId, UTexture2D* Texture)
		{
			if (AccountId == Player)
				ImageRef->SetBrushFromTexture(Texture);
		});
	Avatars->RequestAvatar(Player);
}

bool UPG2NewProfileAvatarContainerWidget::IsOwned() const
{
	return bFree || GetPG2GameInstance()->GetPlayerProfile()->HasAvatar(AvatarId);
}

void UPG2NewProfileAvatarContainerWidget::Refresh()
{
	Show(PriceRef, Price > 0 && !IsOwned());
	// Who hasn't chosen yet has none of them.
	bSelected = AvatarId == GetPG2GameInstance()->GetPlayerProfile()->GetAvatarId();
	Show(SelectedFrameImageRef, bSelected);
}

void UPG2NewProfileAvatarContainerWidget::SelectButtonReleased()
{
	if (bSelected)
		return;
	if (!IsOwned())
	{
		// What has no price can't be had.
		if (Price > 0)
			OnBuyRequested.ExecuteIfBound();
		return;
	}
	GetPG2GameInstance()->GetControllerProfileInfo()->SetAvatar(AvatarId);
	GetPG2GameInstance()->GetControllerProfileInfo()->ReportAction(
		TEXT("avatar_change"), {.Texts = {{TEXT("avatar"), AvatarId}}});
}
