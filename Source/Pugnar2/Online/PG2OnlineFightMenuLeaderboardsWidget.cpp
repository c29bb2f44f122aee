#include "Online/PG2OnlineFightMenuLeaderboardsWidget.h"

#include "Career/MapTutorial.h"
#include "Controls/PG2ControlRewardWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/OnlineFightConfig.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Online/PG2ControllerOnlineFightWidgets.h"
#include "Online/PG2OnlineFightMenuPointsListElementWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/ScrollBox.h"
#include "UI/Widgets/Spacer.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2BottomButtonsWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

namespace
{
const TCHAR* const Texts = TEXT("ONLINE FIGHTS");
constexpr int32 TopCount = 3;
/** The header and the room below it. */
constexpr int32 FirstTopRow = 2;
/** Long enough to be never. */
constexpr float NoScrollBack = 1000.0f;

/** In one line. */
FString GetTitle()
{
	return GetText(Texts, TEXT("ONLINE_FIGHTS")).Replace(TEXT("\n"), TEXT(" "));
}

/** With its amount in big letters, and no other words. */
void ShowSmall(UPG2ControlRewardWidget& Widget, const FString& Reward)
{
	constexpr int32 LetterSize = 84;
	Widget.SetupRewardFromString(Reward);
	Show(Widget.DescriptionLine2Ref, false);
	if (!Widget.DescriptionLine1Ref)
		return;
	Widget.DescriptionLine1Ref->SetString(FRewardLook::Find(Reward).Amount);
	FSlateFontInfo Font = Widget.DescriptionLine1Ref->GetFont();
	Font.Size = LetterSize;
	Widget.DescriptionLine1Ref->SetFont(Font);
}
}

UPG2ControllerOnlineFight& UPG2OnlineFightMenuLeaderboardsWidget::GetController() const
{
	return *GetPG2GameInstance()->GetControllerOnlineFight();
}

void UPG2OnlineFightMenuLeaderboardsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(RulesButtonRef, &UPG2OnlineFightMenuLeaderboardsWidget::ButtonRulesClicked);
	OnClick(RewardedVideoButtonRef, &UPG2OnlineFightMenuLeaderboardsWidget::RewardedVideoButtonClicked);
	for (UPG2TextBlock* Claim : {RewardedVideoClaimTextRef, RewardedVideoInactiveClaimTextRef})
		SetText(Claim, GetText(TEXT("LOTTERY"), TEXT("CLAIM REWARD")));
	if (!BottomButtonsRef)
		return;
	BottomButtonsRef->OnButtonClicked.BindWeakLambda(this,
		[this](EBottomButtonElement Element)
		{
			if (Element == BBEButton_Left)
				ButtonBackClicked();
			else
				ButtonNextClicked();
		});
	// The way back has its own sound, also when nobody has pressed anything.
	if (BottomButtonsRef->ButtonLeftRef)
		BottomButtonsRef->ButtonLeftRef->bDisableTWSounds = true;
	BottomButtonsRef->SetElementText(BBEButton_Right, GetText(TEXT("CAREER"), TEXT("FIGHT")));
	BottomButtonsRef->SetElementVisible(BBEButton_Left, true);
	BottomButtonsRef->SetElementVisible(BBEButton_Right, true);
	BottomButtonsRef->StartShining();
}

void UPG2OnlineFightMenuLeaderboardsWidget::Setup(UPG2MenuPanel* InMenuOwner)
{
	MenuOwner = InMenuOwner;
	const UPG2ControllerOnlineFight& Controller = GetController();
	const float Delay = GetPG2GameInstance()->GetControllerOnlineSettings()->GetFloat(
		TEXT("LeaderboardGetScoresDelayed"), OnlineFightConfig::Section, 1.0f);
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		ScoresTimer, this, &UPG2OnlineFightMenuLeaderboardsWidget::RequestScores, Delay);
	SetText(TextTitleRef, GetTitle());
	SetText(TextYourRecordRef,
		GetText(Texts, TEXT("YOUR_RECORD"))
			+ FString::Printf(
				TEXT("     %d - %d - %d"), Controller.GetWins(), Controller.GetLosses(), Controller.GetDraws()));
	SetInvitationTexts();
	const bool bInvitation = !Controller.HasJoinedRanking();
	Show(CanvasInvitationScreenRef, bInvitation);
	Show(CanvasMainScreenRef, !bInvitation);

	BuildList(EOnlineFightBoard::Global);
	BuildList(EOnlineFightBoard::Regional);
	RefreshAwardTimes();
	RefreshRewardedVideoButton();
	Report(TEXT("menu_enterOnlineFight"));

	// The profile remembers that the player knows the way.
	GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(EPlayerStep::StageMenuLesson, MapTutorial::StageStepsDone);
	GetPG2GameInstance()->GetControllerOnlineFightWidgets()->ShowClaimPopup();
	if (!bInvitation)
		GetPG2GameInstance()->GetControllerOffers()->ShowTriggerOffer(EOfferTrigger::OnlineFight);
}

// --- A reward for a video

void UPG2OnlineFightMenuLeaderboardsWidget::RefreshRewardedVideoButton()
{
	const int32 Seconds = GetController().GetVideoCooldown();
	const bool bOffered = GetPG2GameInstance()->GetControllerOnlineSettings()->GetBool(
							  TEXT("RVButtonEnabled"), OnlineFightConfig::Section, true)
		&& GetPG2GameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_OnlineFightMenu)
		&& !GetController().GetVideoReward().IsEmpty();
	Show(RewardedVideoInactiveButtonRef, bOffered && Seconds > 0);
	if (RewardedVideoButtonRef)
		RewardedVideoButtonRef->SetVisibility(
			bOffered && Seconds <= 0 ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	if (!bOffered)
		return;
	if (RewardedVideoControlRewardRef)
		ShowSmall(*RewardedVideoControlRewardRef, GetController().GetVideoReward());
	constexpr int32 Hour = 3600;
	SetText(RewardedVideoCooldownTextRef,
		Seconds >= Hour ? PG2Utils::FormatTimeSpan(true, true, TEXT(":"), static_cast<float>(Seconds)).LeftChop(3)
						: FString::Printf(TEXT("%d:%02d"), Seconds / 60, Seconds % 60));
}

void UPG2OnlineFightMenuLeaderboardsWidget::RewardedVideoButtonClicked()
{
	// A ranking that ends meanwhile closes the screen.
	const auto OnFinished = [Screen = TWeakObjectPtr<UPG2OnlineFightMenuLeaderboardsWidget>(this),
								&Controller = GetController()](ERVPlacement, bool bWatched)
	{
		const FString Reward = Controller.GetVideoReward();
		if (bWatched)
			Controller.GrantVideoReward();
		if (Screen.IsValid())
		{
			Screen->SetBlocked(false);
			Screen->RefreshRewardedVideoButton();
		}
		Controller.OnReport.Broadcast(TEXT("onlineFight_RVMenu"),
			{.Texts = {{TEXT("success"), LexToString(bWatched)}, {TEXT("reward"), Reward}}});
	};
	RewardedVideoButtonRef->SetVisibility(ESlateVisibility::Collapsed);
	SetBlocked(true);
	GetPG2GameInstance()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_OnlineFightMenu, FOnRewardedVideoFinished::CreateWeakLambda(&GetController(), OnFinished));
}

void UPG2OnlineFightMenuLeaderboardsWidget::SetBlocked(bool bBlocked)
{
	if (InputBlockerRef)
		InputBlockerRef->SetVisibility(bBlocked ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	const APG2HUD* HUD = GetPG2GameInstance()->GetMenuHUD();
	const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	if (UPG2TopBarWidget* TopBar = Navigation ? Navigation->TopBar : nullptr)
		TopBar->SetDimRequest(bBlocked, TEXT("OnlineFightRV"));
}

void UPG2OnlineFightMenuLeaderboardsWidget::SetInvitationTexts()
{
	SetText(TextInvitationTopRef, GetText(Texts, TEXT("WELCOME_TO")));
	SetText(TextInvitationMainRef, GetTitle());
	SetText(TextInvitationMiddleRef, GetText(Texts, TEXT("NEW_RANKING_STARTED")));
	SetText(TextInvitationDownRef, GetText(Texts, TEXT("START_FIRST_FIGHT")));
}

UPG2OnlineFightMenuPointsListElementWidget* UPG2OnlineFightMenuLeaderboardsWidget::MakeRow() const
{
	auto* Row = CreateWidget<UPG2OnlineFightMenuPointsListElementWidget>(GetPG2GameInstance(),
		GetPG2GameInstance()->GetControllerOnlineFightWidgets()->OnlineFightMenuPointsListElementWidgetClass);
	if (Row)
		Row->Initialize();
	return Row;
}

void UPG2OnlineFightMenuLeaderboardsWidget::BuildList(EOnlineFightBoard Board)
{
	const bool bGlobal = Board == EOnlineFightBoard::Global;
	UVerticalBox* Box = bGlobal ? PointsVerticalBoxLeftRef : PointsVerticalBoxRightRef;
	UPG2OnlineFightMenuPointsListElementWidget* Header = MakeRow();
	if (!Box || !Header)
		return;
	Header->ShowHeader(bGlobal ? GetText(Texts, TEXT("GLOBAL_RANKING")) : GetController().GetRegionalRankingName());
	(bGlobal ? PointsHeaderLeftRef : PointsHeaderRightRef) = Header;
	Box->ClearChildren();
	Box->AddChildToVerticalBox(Header);
	USpacer* Room = NewObject<USpacer>(this);
	Room->Size = FVector2D(880.0f, 10.0f);
	Box->AddChildToVerticalBox(Room);
	for (int32 Place = 0; Place < TopCount; ++Place)
	{
		UPG2OnlineFightMenuPointsListElementWidget* Row = MakeRow();
		Row->ShowEmpty();
		Box->AddChildToVerticalBox(Row);
	}
	UScrollBox* List = bGlobal ? PointsScrollBoxLeftRef : PointsScrollBoxRightRef;
	if (!List)
		return;
	List->ClearChildren();
	if (bGlobal)
		List->OnUserScrolled.AddUniqueDynamic(
			this, &UPG2OnlineFightMenuLeaderboardsWidget::OnUserScrolledScrollBoxLeft);
	else
		List->OnUserScrolled.AddUniqueDynamic(
			this, &UPG2OnlineFightMenuLeaderboardsWidget::OnUserScrolledScrollBoxRight);
}

void UPG2OnlineFightMenuLeaderboardsWidget::RequestScores()
{
	const int32 Count = GetPG2GameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("LeaderboardScoresShowMax"), OnlineFightConfig::Section, 30);
	const FOnRankingScores OnScores =
		FOnRankingScores::CreateUObject(this, &UPG2OnlineFightMenuLeaderboardsWidget::OnScoresReceived);
	FOnlineFightBoards& Boards = GetController().GetBoards();
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		Boards.QueueSurroundingsScores(Board, Count, OnScores);
		Boards.QueueTopScores(Board, TopCount, OnScores);
	}
}

void UPG2OnlineFightMenuLeaderboardsWidget::OnScoresReceived(
	EOnlineFightBoard Board, bool bTop, const FLeaderboardEntries& Rows)
{
	const bool bGlobal = Board == EOnlineFightBoard::Global;
	UVerticalBox* Box = bGlobal ? PointsVerticalBoxLeftRef : PointsVerticalBoxRightRef;
	UScrollBox* List = bGlobal ? PointsScrollBoxLeftRef : PointsScrollBoxRightRef;
	if (bTop && Box)
	{
		for (int32 Place = 0; Place < TopCount; ++Place)
		{
			UPG2OnlineFightMenuPointsListElementWidget* Row = MakeRow();
			if (Rows.IsValidIndex(Place))
				FillRow(*Row, Board, *Rows[Place]);
			else
				Row->ShowEmpty();
			Box->RemoveChildAt(FirstTopRow);
			Box->AddChildToVerticalBox(Row);
		}
	}
	if (bTop || !List)
		return;
	for (const TSharedPtr<FLeaderboardEntry>& Entry : Rows)
	{
		// The best ones have their places above.
		if (Entry->Position < TopCount)
			continue;
		UPG2OnlineFightMenuPointsListElementWidget* Row = MakeRow();
		FillRow(*Row, Board, *Entry);
		List->AddChild(Row);
	}
	(bGlobal ? LeftScrollBackDelay : RightScrollBackDelay) = 0.0f;
}

void UPG2OnlineFightMenuLeaderboardsWidget::FillRow(
	UPG2OnlineFightMenuPointsListElementWidget& Row, EOnlineFightBoard Board, const FLeaderboardEntry& Entry)
{
	UPG2ControllerOnlineFight& Controller = GetController();
	const FString Award = Controller.GetRankingReward(Board, Controller.GetRegionalBoardIndex(), Entry.Position);
	if (Entry.AccountId != GetPG2GameInstance()->GetControllerServer()->GetAccountId())
		return Row.ShowEntry(Entry, Award, false, 0, 0);
	const int32 LastPosition = Controller.GetLast(Board, TEXT("Pos"), Entry.Position);
	const int32 LastScore = Controller.GetLast(Board, TEXT("Score"), Entry.Score);
	Row.ShowEntry(Entry, Award, true, Entry.Position - LastPosition, Entry.Score - LastScore);
	Controller.SetLastPosition(Board, Entry.Position, Entry.Score);
	(Board == EOnlineFightBoard::Global ? PointsPlayerLeftRef : PointsPlayerRightRef) = &Row;
}

void UPG2OnlineFightMenuLeaderboardsWidget::RefreshAwardTimes()
{
	const FOnlineFightBoards& Boards = GetController().GetBoards();
	if (!GetController().HasJoinedRanking())
		return;
	if (PointsHeaderLeftRef)
		PointsHeaderLeftRef->SetAwardTime(FMath::Max(Boards.GetSecondsLeft(EOnlineFightBoard::Global), 0));
	if (PointsHeaderRightRef)
		PointsHeaderRightRef->SetAwardTime(FMath::Max(Boards.GetSecondsLeft(EOnlineFightBoard::Regional), 0));
}

bool UPG2OnlineFightMenuLeaderboardsWidget::HasRankingEnded()
{
	// Whoever was away may hear of the end only when all is settled, or when he is in the next one.
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		const int32 End = GetController().GetBoards().GetBoardEndTime(Board);
		const int32 ShownEnd = std::exchange(ShownEnds[static_cast<int32>(Board)], End);
		if (ShownEnd > 0 && ShownEnd != End)
			return true;
	}
	return GetController().IsRankingUpdating();
}

void UPG2OnlineFightMenuLeaderboardsWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	SecondAccumulator += InDeltaTime;
	if (SecondAccumulator > 1.0f)
	{
		SecondAccumulator -= FMath::FloorToFloat(SecondAccumulator);
		if (HasRankingEnded())
			return ButtonBackClicked();
		RefreshAwardTimes();
		if (RewardedVideoInactiveButtonRef && RewardedVideoInactiveButtonRef->IsVisible())
			RefreshRewardedVideoButton();
	}
	ScrollBack(PointsScrollBoxLeftRef, PointsPlayerLeftRef, LeftScrollBackDelay, InDeltaTime);
	ScrollBack(PointsScrollBoxRightRef, PointsPlayerRightRef, RightScrollBackDelay, InDeltaTime);
}

void UPG2OnlineFightMenuLeaderboardsWidget::ScrollBack(
	UScrollBox* List, UWidget* PlayerRow, float& Delay, float DeltaTime) const
{
	if (Delay > 0.0f)
	{
		Delay -= DeltaTime;
		return;
	}
	if (!List || !PlayerRow || !PlayerRow->Slot || PlayerRow->Slot->Parent != List)
		return;
	List->ScrollWidgetIntoView(PlayerRow, true, EDescendantScrollDestination::Center);
	Delay = NoScrollBack;
}

void UPG2OnlineFightMenuLeaderboardsWidget::Report(const TCHAR* Name) const
{
	GetController().OnReport.Broadcast(Name, {});
}

void UPG2OnlineFightMenuLeaderboardsWidget::ButtonBackClicked()
{
	InterfaceSound::Play(TEXT("CUE_GUI_Back"));
	Report(TEXT("onlineFight_backButton"));
	MenuOwner->HandleBack();
}

void UPG2OnlineFightMenuLeaderboardsWidget::ButtonNextClicked()
{
	Report(TEXT("onlineFight_fightButton"));
	GetController().PrepareOnlineFight();
}

void UPG2OnlineFightMenuLeaderboardsWidget::ButtonRulesClicked()
{
	Report(TEXT("onlineFight_openRules"));
	GetPG2GameInstance()->GetControllerOnlineFightWidgets()->ShowRulesPopup();
}

void UPG2OnlineFightMenuLeaderboardsWidget::Cleanup()
{
	SetBlocked(false);
	GetController().GetBoards().ClearRequests();
	GetPG2GameInstance()->GetTimerManager().ClearTimer(ScoresTimer);
}
