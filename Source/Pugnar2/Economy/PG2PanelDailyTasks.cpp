#include "Economy/PG2PanelDailyTasks.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareerMap.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Customization/PG2PanelCustomization.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Economy/PG2PanelDailyTasksElement.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/ServerTime.h"

namespace
{
constexpr float FadeSeconds = 0.2f;
const FLinearColor HeaderColor = FColor(50, 70, 103).ReinterpretAsLinear(),
				   HeaderEdgeColor = FColor(73, 94, 137).ReinterpretAsLinear(),
				   ColumnColor = FColor(24, 36, 52).ReinterpretAsLinear(),
				   RewardsHeaderColor = FColor(32, 41, 58).ReinterpretAsLinear(),
				   ListColor = FColor(32, 35, 42).ReinterpretAsLinear(),
				   RewardsColor = FColor(38, 39, 44).ReinterpretAsLinear();

FString GetTaskText(const TCHAR* Key)
{
	return GetText(TEXT("DAILY TASKS"), Key);
}
}

APG2HUD* UPG2PanelDailyTasks::GetHUD() const
{
	return Cast<APG2HUD>(Owner);
}

UPG2ControllerDailyTasks& UPG2PanelDailyTasks::GetTasks() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerDailyTasks();
}

void UPG2PanelDailyTasks::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	UPG2HUDAssets::Get()->FillLayoutPanelDailyTasks(LayoutsArray);
	SetSize(Owner->GetScreenSize());
	MakeFrame();
	List = UPG2ControlStandardScrollbox::Create(this, TEXT("area_scroll_list_frame"));
	List->ScaleWidthByHUDFactor();
	List->bClipChildren = List->bClipTouches = true;
	List->SetGradientColor(ListColor);
	MakeEndView();

	UPG2ControlButtonRhomboid* Back =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_back"), GetText(TEXT("CUSTOMIZATION"), TEXT("BACK")));
	Back->SetColor(PaletteRed);
	Back->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Hide(); });
	GetHUD()->AddBackButtonWidget(Back);
	ActionButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_claim"), FString());
	ActionButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ActionButtonReleased(); });
	// The player may have put the device away with the list on the screen.
	GetTasks().OnNewTasks.AddWeakLambda(this,
		[this]
		{
			if (bShown)
				RefreshTaskList();
		});
	SetActive(false);
}

void UPG2PanelDailyTasks::Destroy()
{
	Hide();
	Super::Destroy();
}

void UPG2PanelDailyTasks::MakeFrame()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	UPG2ControlRectangle* Dim = UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.9f));
	Dim->SetSize(Size);
	// Nothing behind it can be touched.
	Dim->bTouchable = true;
	UPG2ControlRectangle::Create(this, TEXT("area_big_main_frame_daily_task"), PaletteBlack)->ScaleWidthByHUDFactor();
	for (const bool bRight : {false, true})
	{
		// It is darkest in the middle.
		UPG2ControlRectangle* Half =
			UPG2ControlRectangle::Create(this, TEXT("area_header_daily_tasks_frame"), HeaderColor);
		Half->ScaleWidthByHUDFactor();
		Half->SetSize(Half->GetSize() * FVector2D(0.5f, 1.0f));
		if (bRight)
			Half->SetPositionX(Half->GetPosition().X + Half->GetSize().X);
		Half->SetHorizontalGradient(bRight ? HeaderColor : HeaderEdgeColor, bRight ? HeaderEdgeColor : HeaderColor);
	}
	HeaderText = UTWHUDTextBox::Create(this, TEXT("area_text_header"), GetTaskText(TEXT("DT_PANEL_DT")),
		{.Font = Assets->FontHandle52, .Alignment = TBA_Centered});
	const auto MakeHeader = [&](const TCHAR* Area, const TCHAR* TextArea, const TCHAR* Key, const FLinearColor& Color)
	{
		UPG2ControlRectangle::Create(this, Area, Color)->ScaleWidthByHUDFactor();
		UTWHUDTextBox::Create(
			this, TextArea, GetTaskText(Key), {.Font = Assets->FontHandle40, .Alignment = TBA_Centered});
	};
	MakeHeader(
		TEXT("area_frame_tasks_header_sector"), TEXT("area_text_name_of_tasks"), TEXT("DT_PANEL_TASKS"), ColumnColor);
	MakeHeader(TEXT("area_frame_rewards_header_sector"), TEXT("area_text_name_of_rewards"), TEXT("DT_REW"),
		RewardsHeaderColor);
	MakeHeader(
		TEXT("area_frame_status_header_sector"), TEXT("area_text_name_of_status"), TEXT("DT_PANEL_STAT"), ColumnColor);
	UPG2ControlRectangle* ListFrame = UPG2ControlRectangle::Create(this, TEXT("area_scroll_list_frame"), ListColor);
	ListFrame->ScaleWidthByHUDFactor();
	UPG2ControlRectangle* Rewards = UPG2ControlRectangle::Create(this, TEXT("area_frame_rewards_sector"), RewardsColor);
	Rewards->ScaleWidthByHUDFactor();
	Rewards->SetPosition({Rewards->GetPosition().X, ListFrame->GetPosition().Y});
	Rewards->SetSize({Rewards->GetSize().X, ListFrame->GetSize().Y});
	for (const TCHAR* Line : {TEXT("area_header_line_1"), TEXT("area_header_line_2")})
		UPG2ControlRectangle::Create(this, Line, PaletteGold)->ScaleWidthByHUDFactor();
}

void UPG2PanelDailyTasks::MakeEndView()
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	EndView = UTWHUDObject::Create(this);
	EndView->SetSize(Size);
	UPG2ControlRectangle::Create(EndView, TEXT("area_scroll_list_frame"), ColumnColor)->ScaleWidthByHUDFactor();
	const auto MakeTurning = [&](const TCHAR* Area, const TCHAR* Picture, float Alpha, float Seconds, bool bBackwards)
	{
		UTWHUDImage* Image = UTWHUDImage::Create(EndView, Area, Assets->GetImageId(Picture));
		Image->Alpha = Alpha;
		Image->bUseRenderTransform = true;
		Owner->TweenManager->AddTween(Image, TEXT("RotatedThingAnimation"), &Image->Angle, bBackwards ? 360.0f : 0.0f,
			bBackwards ? 0.0f : 360.0f, {.Duration = Seconds, .LoopMode = TweenLoopMode_Repeat});
		return Image;
	};
	MakeTurning(TEXT("area_end_tasks_glow"), TEXT("IT_background_splendor"), 0.2f, 20.0f, false);
	RewardGlow = MakeTurning(TEXT("area_end_tasks_reward_glow"), TEXT("IT_Tournaments_gold_glow"), 1.0f, 30.0f, true);
	UTWHUDTextBox::Create(EndView, TEXT("area_text_end_tasks_des1"), GetTaskText(TEXT("DT_PANEL_DT")),
		{.Font = Assets->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteGold});
	EndIcon = UTWHUDImage::Create(EndView, TEXT("area_reward_end_tasks_icon_1"));
	const int32 Leaf = Assets->GetImageId(TEXT("IT_icon_prize_leaves_gold"));
	for (const TCHAR* Area : {TEXT("area_laur_end_tasks_icon1_l"), TEXT("area_laur_end_tasks_icon1_r")})
		Laurels.Add(UTWHUDImage::Create(EndView, Area, Leaf));
	Laurels[0]->bFlipX = true;
	EndText = UTWHUDTextBox::Create(EndView, TEXT("area_text_end_tasks_des2"), FString(),
		{.Font = Assets->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	EndView->SetActive(false);
}

void UPG2PanelDailyTasks::Show()
{
	bShown = true;
	GetTasks().SetPanelOpen(true);
	GetTasks().Update(false);
	GetTasks().UpdateUnlocks(false);
	BringToFront();
	SetActive(true);
	RefreshTaskList();
	SelectDefaultTask();
	UpdateTimer();
	GetHUD()->GetWorldTimerManager().SetTimer(UpdateTimerHandle, this, &UPG2PanelDailyTasks::UpdateTimer, 1.0f, true);
	UPG2ControllerAnalytics& Analytics = *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAnalytics();
	Analytics.LogDesignEvent(TEXT("[MENU] Player entered to daily tasks panel"));
	Analytics.LogEvent(TEXT("menu.enterDaily"));
	if (UPG2ControllerOffers* Offers = Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOffers())
		Offers->ShowTriggerOffer(EOfferTrigger::DailyTasks);
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("WholePanel"), &Alpha, 0.0f, 1.0f, {.Duration = FadeSeconds});
}

void UPG2PanelDailyTasks::Hide()
{
	if (!std::exchange(bShown, false))
		return;
	GetTasks().SetPanelOpen(false);
	GetHUD()->GetWorldTimerManager().ClearTimer(UpdateTimerHandle);
	const auto OnFaded = [this](UObject*, FName)
	{
		SetActive(false);
		OnHidden.ExecuteIfBound();
	};
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("WholePanel"), &Alpha, Alpha, 0.0f,
		{.Duration = FadeSeconds, .OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, OnFaded)});
}

void UPG2PanelDailyTasks::RefreshTaskList()
{
	Select(nullptr);
	for (UPG2PanelDailyTasksElement* Row : DailyTasksElementsArray)
		Row->Destroy();
	DailyTasksElementsArray.Empty();
	float Height = 0.0f;
	for (const FDailyTaskRewardItem& Task : GetTasks().GetTasks())
	{
		if (!Task.bUnlocked || Task.bClaimFinished)
			continue;
		UPG2PanelDailyTasksElement* Row =
			UPG2PanelDailyTasksElement::Create(List->ScrollArea, Task, DailyTasksElementsArray.Num() % 2 == 0);
		Row->SetPosition({0.0f, Height});
		Row->OnClicked.AddUObject(this, &UPG2PanelDailyTasks::Select);
		Height += Row->GetSize().Y;
		DailyTasksElementsArray.Add(Row);
	}
	FitList();
	UpdateEndView();
}

void UPG2PanelDailyTasks::FitList()
{
	float Height = 0.0f;
	for (const UPG2PanelDailyTasksElement* Row : DailyTasksElementsArray)
		Height += Row->GetSize().Y;
	List->ScrollArea->SetSize({List->GetSize().X, Height});
	// It stays where it is, as far as it still reaches.
	List->ScrollToDistance(-List->ScrollArea->GetPosition().Y);
}

void UPG2PanelDailyTasks::SelectDefaultTask()
{
	// What can be taken comes first.
	const auto Find = [this](bool bComplete)
	{
		UPG2PanelDailyTasksElement* const* Found = DailyTasksElementsArray.FindByPredicate(
			[=](const UPG2PanelDailyTasksElement* Row) { return Row->GetTask().IsComplete() == bComplete; });
		return Found ? *Found : nullptr;
	};
	UPG2PanelDailyTasksElement* Complete = Find(true);
	Select(Complete ? Complete : Find(false));
	if (Selected)
		List->ScrollToDistance(FMath::Max(Selected->GetPosition().Y + Selected->GetSize().Y - List->GetSize().Y, 0.0f));
}

void UPG2PanelDailyTasks::Select(UPG2PanelDailyTasksElement* Row)
{
	if (Selected && Selected != Row)
		Selected->SetMarked(false);
	Selected = Row;
	if (Selected)
		Selected->SetMarked(true);
	UpdateActionButton();
}

void UPG2PanelDailyTasks::UpdateActionButton()
{
	const FDailyTaskRewardItem* Task = Selected ? &Selected->GetTask() : nullptr;
	ActionButton->SetActive(Task && (Task->IsClaimable() || Task->Type != EDailyTaskType::DT_ALL_TASKS));
	if (!Task)
		return;
	ActionButton->SetCaption(
		Task->IsClaimable() ? GetText(TEXT("LOTTERY"), TEXT("CLAIM")) : GetTaskText(TEXT("DT_BUTTON_GO")));
	ActionButton->SetColor(Task->IsClaimable() ? PaletteGold : PaletteRed);
}

void UPG2PanelDailyTasks::ActionButtonReleased()
{
	if (!Selected || !bShown)
		return;
	const EDailyTaskType Type = Selected->GetTask().Type;
	if (!Selected->GetTask().IsClaimable())
		return GoTo(Type);
	if (!GetTasks().ClaimTask(Type, *GetHUD()->GetPlayerProfileManager()))
		return RefreshTaskList();
	InterfaceSound::Play(TEXT("CUE_miniGameSmallPrize"));
	Collapse(Selected);
}

void UPG2PanelDailyTasks::Collapse(UPG2PanelDailyTasksElement* Claimed)
{
	constexpr float Seconds = 0.3f;
	Select(nullptr);
	DailyTasksElementsArray.Remove(Claimed);
	float Top = 0.0f;
	for (int32 Index = 0; Index < DailyTasksElementsArray.Num(); ++Index)
	{
		DailyTasksElementsArray[Index]->MoveTo(Top, Index % 2 == 0, Seconds);
		Top += DailyTasksElementsArray[Index]->GetSize().Y;
	}
	Claimed->bClipChildren = true;
	Claimed->bInputEnabled = false;
	const auto OnCollapsed = [this](UObject* Row, FName)
	{
		CastChecked<UPG2PanelDailyTasksElement>(Row)->Destroy();
		FitList();
	};
	Owner->TweenManager->AddTween(Claimed, TEXT("DailyTaskElementCollapse"), &Claimed->Size.Y, Claimed->Size.Y, 0.0f,
		{.Duration = Seconds, .OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, OnCollapsed)});
	UpdateEndView();
}

void UPG2PanelDailyTasks::GoTo(EDailyTaskType Type)
{
	using EType = EDailyTaskType;
	static const TMap<EType, const TCHAR*> Menus = {{EType::DT_LOTTERY, TEXT("lotteryDeck")},
		{EType::DT_STATISTICS, TEXT("gym")}, {EType::DT_MINIGAMES, TEXT("gym")}, {EType::DT_SPECIAL_MOVE, TEXT("gym")},
		{EType::DT_CUSTOMIZATION, TEXT("customization")}, {EType::DT_PREMIUM_SET, TEXT("customization")},
		{EType::DT_UPGRADE_IN_CUSTOMIZATION, TEXT("customization")}, {EType::DT_FRIENDS, TEXT("friends")},
		{EType::DT_TOURNAMENT, TEXT("tournaments")}, {EType::DT_ONLINE_FIGHT, TEXT("onlineFight")}};
	Hide();
	UPG2PanelTrainingMain* Training = GetHUD()->GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	if (Training && Type == EType::DT_MINIGAMES)
		Training->OpenGymTab();
	else if (Training && Type == EType::DT_SPECIAL_MOVE)
		Training->OpenSpecialMovesTab();
	else if (Training && Type == EType::DT_STATISTICS)
		Training->OpenStatsTab();
	const TCHAR* const* Menu = Menus.Find(Type);
	if (!Menu)
		return GoToFight(Type);
	GetHUD()->GetNavigation()->OpenPanel(*Menu);
	UPG2PanelCustomization* Customization = GetHUD()->GetNavigation()->FindPanel<UPG2PanelCustomization>();
	if (Customization && Type == EType::DT_PREMIUM_SET)
		Customization->SetGroup(UPG2PanelCustomization::Clothes);
	const TArray<FString> Upgradable = GetTasks().FindUpgradableItems();
	if (Customization && Type == EType::DT_UPGRADE_IN_CUSTOMIZATION && !Upgradable.IsEmpty())
		Customization->ShowItemCategory(Upgradable[0]);
}

void UPG2PanelDailyTasks::GoToFight(EDailyTaskType Type) const
{
	UPG2PanelCareerMap& Map = *GetHUD()->GetNavigation()->FindPanel<UPG2PanelCareerMap>();
	if (const TOptional<FDailyTaskStage> Wanted = GetTasks().FindStageOf(Type))
	{
		Map.SwitchCareerTable(Wanted->bNight);
		return Map.GoToStage(Wanted->Chapter, Wanted->Stage);
	}
	const UPG2ControllerCareer& Career = *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerCareer();
	const UPG2NewCareer::FStagePlace Last = Career.GetNewCareerManager()->GetLastUnlockedStage();
	Map.GoToStage(Last.Chapter, Last.Stage);
}

FString UPG2PanelDailyTasks::GetTimerText() const
{
	// Which day it is, the server says.
	if (ServerTime::GetNow() < 0)
		return GetText(TEXT("ERRORMESSAGES"), TEXT("FUNCTIONALITY_TEMPORARILY_UNAVAILABLE"));
	const int64 Seconds = FMath::Max<int64>(GetTasks().GetSecondsLeft(), 0);
	const auto Format = [](int64 Value) { return FString::Printf(TEXT("%02d"), static_cast<int32>(Value)); };
	return GetTaskText(TEXT("DT_PANEL_RES"))
		.Replace(TEXT("<H>"), *Format(Seconds / 3600 % 24))
		.Replace(TEXT("<M>"), *Format(Seconds / 60 % 60))
		.Replace(TEXT("<S>"), *Format(Seconds % 60));
}

void UPG2PanelDailyTasks::UpdateTimer()
{
	if (GetTasks().GetSecondsLeft() < 1)
	{
		// The server's clock may only be known now, and the day's tasks be in the save.
		GetTasks().Update(false);
		RefreshTaskList();
	}
	// The end view shows the time by itself.
	HeaderText->SetText(
		GetTaskText(TEXT("DT_PANEL_DT")) + (EndView->bVisible ? FString() : TEXT(" (") + GetTimerText() + TEXT(")")));
	if (GetTasks().GetState() != EDailyTaskDay::Active)
		EndText->SetText(GetTimerText());
}

void UPG2PanelDailyTasks::UpdateEndView()
{
	const bool bActive = GetTasks().GetState() == EDailyTaskDay::Active;
	const bool bDone = DailyTasksElementsArray.IsEmpty() && GetTasks().GetUnlockedTaskCount() > 0;
	GetTasks().SetPanelStatus(bDone);
	const bool bWasShown = EndView->bVisible;
	EndView->SetActive(bDone || !bActive);
	if (EndView->bVisible && !bWasShown)
	{
		EndView->Alpha = 0.0f;
		Owner->TweenManager->AddOrReplaceTween(
			EndView, TEXT("FadeIn"), &EndView->Alpha, 0.0f, 1.0f, {.Duration = 1.0f, .Delay = 0.5f});
	}
	EndIcon->SetImageIndex(
		UPG2HUDAssets::Get()->GetImageId(bActive ? TEXT("IT_complete_task") : TEXT("IT_icon_clock")), false, true);
	RewardGlow->SetActive(bActive);
	for (UTWHUDImage* Laurel : Laurels)
		Laurel->SetActive(bActive && EndView->bVisible);
	EndText->SetText(bActive ? GetText(TEXT("CAREER"), TEXT("COMPLETED_POST")) : GetTimerText());
}
