#include "ProfilePages/PG2NewProfileBaseWidget.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAchievementsSectionWidget.h"
#include "ProfilePages/PG2NewProfileInfoSectionWidget.h"
#include "ProfilePages/PG2NewProfileTrophiesSectionWidget.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "UMG/Common/PG2TouchGestureAreaWidget.h"
#include "UMG/Common/WidgetHelpers.h"

UPG2ControllerProfileInfo* UPG2NewProfileBaseWidget::GetController() const
{
	return GetPG2GameInstance()->GetControllerProfileInfo();
}

void UPG2NewProfileBaseWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	GetController()->OnProfileInfoReady.AddUniqueDynamic(this, &UPG2NewProfileBaseWidget::ProfileInfoReceived);
	GetController()->OnNameChange.AddUniqueDynamic(this, &UPG2NewProfileBaseWidget::RefreshContent);
	GetController()->OnAvatarChanged.AddUObject(this, &UPG2NewProfileBaseWidget::RefreshContent);
	if (!NewProfileBottomButtonsRef)
		return;
	NewProfileBottomButtonsRef->Initialize();
	NewProfileBottomButtonsRef->OnBottomButtonClicked.BindUObject(this, &UPG2NewProfileBaseWidget::ShowSection);
	NewProfileBottomButtonsRef->OnLeftButtonClicked.BindWeakLambda(this,
		[this]
		{
			if (UPG2PanelNewProfile* Panel = GetHUD()->GetNavigation()->FindPanel<UPG2PanelNewProfile>())
				Panel->HandleBack();
		});
}

void UPG2NewProfileBaseWidget::NativeDestruct()
{
	if (UPG2ControllerProfileInfo* Controller = GetController())
	{
		Controller->OnProfileInfoReady.RemoveAll(this);
		Controller->OnNameChange.RemoveAll(this);
		Controller->OnAvatarChanged.RemoveAll(this);
	}
	LetFingersTurnBoxer(false);
	Super::NativeDestruct();
}

void UPG2NewProfileBaseWidget::Open(int32 AccountId, const FString& From)
{
	constexpr int32 WithoutEnd = 0;
	OpenedFrom = From;
	bEnterEventSent = false;
	ShowSection(ENPS_NONE);
	WidgetHelpers::Show(LoadingDataCanvasPanelRef, true);
	PlayAnimation(LoadingArrowsRotatorAnimationRef, 0.0f, WithoutEnd);
	GetController()->RequestProfile(AccountId);
	LetFingersTurnBoxer(true);
}

void UPG2NewProfileBaseWidget::LetFingersTurnBoxer(bool bTurn) const
{
	if (TouchAreaWidget)
		TouchAreaWidget->SetBoxerMenuTouchEnabled(bTurn);
}

void UPG2NewProfileBaseWidget::ProfileInfoReceived(int32 AccountId)
{
	WidgetHelpers::Show(LoadingDataCanvasPanelRef, false);
	StopAnimation(LoadingArrowsRotatorAnimationRef);
	// What has changed since doesn't turn the page.
	ENewProfileSection Section = CurrentSection;
	if (!std::exchange(bEnterEventSent, true))
	{
		GetController()->ReportEntered(OpenedFrom);
		if (NewProfileBottomButtonsRef)
			NewProfileBottomButtonsRef->SetSections(GetController()->IsOwnProfile());
		Section = ENPS_NEWPROFILE_INFO;
	}
	if (InfoSectionWidgetRef)
		InfoSectionWidgetRef->SelectFirstBoxer();
	ShowSection(Section);
	RefreshContent();
}

void UPG2NewProfileBaseWidget::ShowSection(ENewProfileSection Section)
{
	const bool bArrives = std::exchange(CurrentSection, Section) != Section;
	WidgetHelpers::Show(InfoSectionWidgetRef, Section == ENPS_NEWPROFILE_INFO);
	WidgetHelpers::Show(AchievementsSectionWidgetRef, Section == ENPS_NEWPROFILE_ACHIEVEMENTS);
	WidgetHelpers::Show(TrophiesSectionWidgetRef, Section == ENPS_NEWPROFILE_TROPHIES);
	if (NewProfileBottomButtonsRef)
		NewProfileBottomButtonsRef->SetSection(Section);
	if (Section == ENPS_NEWPROFILE_INFO && bArrives && InfoSectionWidgetRef)
		InfoSectionWidgetRef->ShowFirstFights();
	if (Section == ENPS_NEWPROFILE_ACHIEVEMENTS && AchievementsSectionWidgetRef)
		AchievementsSectionWidgetRef->Refresh();
	if (Section == ENPS_NEWPROFILE_TROPHIES && TrophiesSectionWidgetRef)
		TrophiesSectionWidgetRef->Refresh();
}

void UPG2NewProfileBaseWidget::RefreshContent()
{
	if (InfoSectionWidgetRef)
		InfoSectionWidgetRef->Refresh();
	if (UPG2TopBarWidget* TopBar = GetHUD()->GetNavigation()->TopBar)
		TopBar->Refresh();
}
