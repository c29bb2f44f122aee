#include "ProfilePages/PG2NewProfileAvatarInfoWidget.h"

#include "Game/PG2GameInstance.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileProgressLineWidget.h"
#include "Shared/PG2Countries.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2NewProfileAvatarInfoWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(EditAvatarButtonRef, &UPG2NewProfileAvatarInfoWidget::EditAvatarButtonReleased);
	OnClick(EditNameButtonRef, &UPG2NewProfileAvatarInfoWidget::EditFlagAndNameButtonReleased);
}

void UPG2NewProfileAvatarInfoWidget::Refresh()
{
	const UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	const FPIBasicInfo Info = Controller.GetBasicInfo();
	SetText(PlayerNameTextRef, Info.Name);
	SetText(LevelTextRef, FString::Printf(TEXT("%s %d"), *GetText(TEXT("PROFILE"), TEXT("LVL")), Info.Level));
	for (const FPG2Country& Country : PG2Countries)
	{
		if (FlagImageRef && Info.Nationality == Country.Code)
			FlagImageRef->ShowAtlasItem(Country.FlagItem);
	}
	if (AvatarImageRef)
	{
		AvatarImageRef->Initialize();
		AvatarImageRef->SetupFromProfile(Controller.GetShownProfile());
	}

	UPG2NewProfileProgressLineWidget* const Lines[] = {ProgressLine1Ref, ProgressLine2Ref, ProgressLine3Ref};
	for (int32 Index = 0; Index < 3 && Index < Info.Progress.Num(); ++Index)
	{
		if (!Lines[Index])
			continue;
		Lines[Index]->Initialize();
		Lines[Index]->Show(Info.Progress[Index]);
	}
	for (UWidget* Icon : {EditAvatarIconImageRef, EditNameIconImageRef})
		Show(Icon, Controller.IsOwnProfile());
}

void UPG2NewProfileAvatarInfoWidget::EditAvatarButtonReleased()
{
	if (GetPG2GameInstance()->GetControllerProfileInfo()->IsOwnProfile())
		UPG2NewProfileAvatarChangePopupWidget::Open(*GetHUD());
}

void UPG2NewProfileAvatarInfoWidget::EditFlagAndNameButtonReleased()
{
	if (GetPG2GameInstance()->GetControllerProfileInfo()->IsOwnProfile())
		UPG2NewProfileFlagNameChangePopupWidget::Open(*GetHUD());
}
