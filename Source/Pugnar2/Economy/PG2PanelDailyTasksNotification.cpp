#include "Economy/PG2PanelDailyTasksNotification.h"

#include "Controls/PG2ControlRectangle.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

static const FName SlideTween(TEXT("DailyDaskNotificationIn"));

void UPG2PanelDailyTasksNotification::Build()
{
	GetAssets()->AppendLayoutPanelMainHub(LayoutsArray);
	GetAssets()->FillLayoutPanelCareerMap(LayoutsArray);
	bInputEnabled = false;
	DrawnHandle = GEngine->GameViewport->OnDrawn.AddWeakLambda(this, [this](UCanvas*) { Owner->DrawInFront(*this); });
	UPG2ControllerDailyTasks* Tasks = GetGameInstance()->GetControllerDailyTasks();
	if (!Tasks)
		return;
	ProgressHandle = Tasks->OnTaskProgress.AddUObject(this, &UPG2PanelDailyTasksNotification::OnTaskProgress);
	// The menus have opened: a new day may have begun.
	Tasks->Update(false);
}

void UPG2PanelDailyTasksNotification::Destroy()
{
	if (UPG2ControllerDailyTasks* Tasks = GetGameInstance()->GetControllerDailyTasks())
		Tasks->OnTaskProgress.Remove(ProgressHandle);
	GEngine->GameViewport->OnDrawn.Remove(DrawnHandle);
	Super::Destroy();
}

void UPG2PanelDailyTasksNotification::OnTaskProgress(EDailyTaskType Type, int32 Progress, int32 Required)
{
	SetActive(true);
	bInputEnabled = false;
	BringToFront();
	UTWHUDObject* Card = CreateFrame(DailyTaskLook::Find(Type)->GetIcon(), Progress, Required);
	Card->SetActive(false);
	NotificationsArray.Add(Card);
	if (NotificationsArray.Num() == 1)
		PlayNext();
}

UTWHUDObject* UPG2PanelDailyTasksNotification::CreateFrame(const FString& Icon, int32 Progress, int32 Required)
{
	UTWHUDObject* Card = UTWHUDObject::Create(this, TEXT("career_extendible_frame_contracts"));
	Card->ScaleWidthByHUDFactor();
	UPG2ControlRectangle::Create(Card, NAME_None, FLinearColor(0.01f, 0.015f, 0.03f, 0.92f))->SetSize(Card->GetSize());
	UTWHUDImage::Create(Card, NAME_None, GetAssets()->GetImageId(TEXT("IT_career_extendible_frame_v")))
		->SetSize(Card->GetSize());
	const auto MakeText = [&](const TCHAR* Area, const FString& Text)
	{ return UTWHUDTextBox::Create(Card, Area, Text, {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered}); };
	const UTWHUDTextBox* Value = MakeText(TEXT("area_text_sliding_value"),
		Progress < Required ? FString::Printf(TEXT("%d/%d"), Progress, Required)
							: GetText(TEXT("CAREER"), TEXT("COMPLETED_POST")));
	UTWHUDImage::Create(
		Card, TEXT("area_gold_ring_carrer_map_icon"), GetAssets()->GetImageId(TEXT("IT_gold_ring_icon")))
		->AlignToX(Value, 0.5f, 0.5f);
	UTWHUDImage::Create(Card, TEXT("area_daily_task_scarrer_map_icon"), GetAssets()->GetImageId(Icon))
		->AlignToX(Value, 0.5f, 0.5f);
	MakeText(TEXT("area_text_sliding_header"), GetText(TEXT("CAREER"), TEXT("DAILY_TASK_NAME_2")));
	return Card;
}

void UPG2PanelDailyTasksNotification::PlayNext()
{
	if (NotificationsArray.IsEmpty())
		return SetActive(false);
	constexpr float SlideSeconds = 0.3f, Pause = 0.4f, ShownSeconds = 1.8f;
	UTWHUDObject* Card = NotificationsArray[0];
	Card->SetActive(true);
	const float Hidden = Owner->GetScreenSize().X, Shown = Hidden - Card->GetSize().X;
	Card->Position.X = Hidden;
	InterfaceSound::Play(TEXT("CUE_GUI_SubMenuReveal_type_A"));
	Owner->TweenManager->AddTween(Card, SlideTween, &Card->Position.X, Hidden, Shown,
		{.Duration = SlideSeconds, .Delay = Pause, .Method = InterpolationMethod_Smoothstep});
	Owner->TweenManager->AddTween(Card, TEXT("DailyTaskNotificationOut"), &Card->Alpha, 1.0f, 0.0f,
		{.Duration = SlideSeconds,
			.Delay = Pause + SlideSeconds + ShownSeconds,
			.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, [this](UObject*, FName) { OnCardGone(); })});
}

void UPG2PanelDailyTasksNotification::OnCardGone()
{
	NotificationsArray[0]->Destroy();
	NotificationsArray.RemoveAt(0);
	PlayNext();
}
